namespace Zorvane;

/// <summary>A camera pass that draws video-tape scanlines over the level during a rewind.</summary>
public sealed class ScanlinesEffect : CameraPass
{
    const string Speed = "_Speed";

    public ScanlinesEffect() => (Enabled, ShaderName) = (false, "Screen/Scanlines");

    public void StartEffect()
    {
        Enabled = true;
        World.Tweens.Stop(Material);
        Material.ValueTo(Speed, 1, new Motion(0.5f, Ease.InOutQuad));
    }

    public void StopEffect()
    {
        World.Tweens.Stop(Material);
        Material.ValueTo(Speed, 0, new Motion(0.2f, Ease.InOutQuad) { Done = () => Enabled = false });
    }
}
