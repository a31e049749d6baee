namespace Zorvane;

/// <summary>The stripes of a tape that is wound back, over the level while a run plays backwards.</summary>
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
