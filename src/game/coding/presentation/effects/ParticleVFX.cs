namespace Zorvane;

/// <summary>A silent effect made of the particle systems on its object and its descendants.</summary>
public class ParticleVFX : BaseVFX
{
    public override void Play() => Object.Get<ParticleEmitter>()?.Play();

    public override void Play(float delay)
    {
        if (delay > 0)
            CallLater(Play, delay);
        else
            Play();
    }

    /// <summary>Stops emitting. Particles already emitted live out their lifetime.</summary>
    public override void Stop()
    {
        CancelCalls();
        Object.Get<ParticleEmitter>()?.Stop();
    }
}
