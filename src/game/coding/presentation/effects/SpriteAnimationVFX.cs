namespace Zorvane;

/// <summary>An effect that plays once and hides itself.</summary>
public sealed class SpriteAnimationVFX : BaseVFX
{
    public override void Play() { }

    public override void Play(float delay) { }

    public override void Stop() { }
}
