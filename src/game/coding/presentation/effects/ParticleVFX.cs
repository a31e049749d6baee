namespace Zorvane;

/// <summary>An effect made of the particles on its object and below it. It has no sound of its own.</summary>
public class ParticleVFX : BaseVFX
{
    public override void Play() => Object.Get<Particles>()?.Play();

    public override void Play(float delay)
    {
        if (delay > 0)
            CallLater(Play, delay);
        else
            Play();
    }

    /// <summary>Those that fly finish their way.</summary>
    public override void Stop()
    {
        CancelCalls();
        Object.Get<Particles>()?.Stop();
    }
}
