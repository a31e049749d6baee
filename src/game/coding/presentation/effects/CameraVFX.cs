using Zorvane.Core.Data;

namespace Zorvane;

/// <summary>Does to the picture what a level wants done when a run fails.</summary>
public sealed class CameraVFX : Component
{
    public float digitalGlitchMaxAmount = 0.5f;

    public void Play(CameraFXType type)
    {
        if (type != CameraFXType.Glitch)
            return;
        var glitch = Object.Get<DigitalGlitch>()!;
        glitch.Enabled = true;
        World.Tweens.Stop(glitch.Material);
        glitch.Material.ValueTo(DigitalGlitch.Intensity, digitalGlitchMaxAmount, new Motion(0.5f) { Done = Calm });

        void Calm() =>
            glitch.Material.ValueTo(
                DigitalGlitch.Intensity,
                0,
                new Motion(0.5f, Ease.InQuad) { Done = () => glitch.Enabled = false }
            );
    }
}
