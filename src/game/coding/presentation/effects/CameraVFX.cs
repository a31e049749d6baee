/*
 * Runs the glitch pass as two chained tweens on its material: the intensity rises to the maximum,
 * then falls to 0, and only then is the pass disabled.
 */
namespace Zorvane;

/// <summary>Plays the camera effect that a level specifies for a failed run.</summary>
public sealed class CameraVFX : Component
{
    public float digitalGlitchMaxAmount = 0.5f;

    public void Play(CameraFXType type)
    {
        if (type != CameraFXType.Glitch)
            return;
        var glitch = Object.Require<DigitalGlitch>();
        glitch.Enabled = true;
        // A fade-out left from an earlier call would otherwise switch the pass off during this
        // one.
        World.Tweens.Stop(glitch.Material);
        glitch.Material.ValueTo(DigitalGlitch.Intensity, digitalGlitchMaxAmount, new Motion(0.5f) { Done = FadeOut });

        void FadeOut() =>
            glitch.Material.ValueTo(
                DigitalGlitch.Intensity,
                0,
                new Motion(0.5f, Ease.InQuad) { Done = () => glitch.Enabled = false }
            );
    }
}
