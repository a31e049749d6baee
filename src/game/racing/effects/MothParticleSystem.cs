namespace Zorvane;

/// <summary>Makes the world-space particles of its object's emitter swarm after a target for a while.</summary>
public sealed class MothParticleSystem : Component
{
    /// <summary>The acceleration per unit of distance. The particles overshoot, and so circle the target.</summary>
    const float Pull = 22;

    /// <summary>The share of its speed that a particle loses per second.</summary>
    const float Damping = 2;

    [NotAuthored]
    public SceneObject? Target { get; set; }

    public void Play(SceneObject t, float time, float delay) => Run(Follow(t, time, delay));

    IEnumerator<Wait> Follow(SceneObject target, float time, float delay)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        Target = target;
        yield return Wait.Seconds(time);
        Target = null;
    }

    protected override void OnFrame()
    {
        if (!Target.Exists())
            return;
        foreach (ref var moth in Object.Require<ParticleEmitter>().Particles)
            moth.Velocity +=
                ((Target.Position - moth.Position) * Pull - moth.Velocity * Damping) * World.Time.FrameTime;
    }
}
