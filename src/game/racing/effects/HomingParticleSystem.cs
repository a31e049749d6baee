using System.Numerics;

namespace Zorvane;

/// <summary>
/// Makes the particles of the emitter on its object fly to a target, which may move. Each arrives at the end of its
/// life. The emitter must work in world space.
/// </summary>
public sealed class HomingParticleSystem : Component
{
    /// <summary>How much faster the particles of a burst start.</summary>
    const float BurstSpeed = 8;

    /// <summary>The higher, the earlier a particle turns towards the target.</summary>
    const float Pull = 2.5f;

    /// <summary>The radius of the circle on which particles start.</summary>
    public float Radius;

    [NotAuthored]
    public SceneObject? Target;

    ParticleEmitter _pfx = null!;

    protected override void OnCreated() => _pfx = Object.Require<ParticleEmitter>();

    /// <summary>Emits particles one by one, which share the time.</summary>
    public void PlayAmount(SceneObject target, int amount, float time, float delay = 0)
    {
        var lifetime = time / amount;
        Target = target;
        Run(Emit(Object.Position, amount, lifetime, gap: (time - lifetime) / 2 / amount, speedFactor: 1, delay));
    }

    /// <summary>Emits a quick burst of particles, each of which flies for the whole time.</summary>
    public void PlayBurst(SceneObject target, int amount, float time, float delay = 0) =>
        PlayBurstFromPoint(Object.Position, target, amount, time, delay);

    public void PlayBurstFromPoint(Vector3 point, SceneObject target, int amount, float time, float delay = 0)
    {
        Target = target;
        Run(Emit(point, amount, time, gap: time / amount / amount, BurstSpeed, delay));
    }

    /// <summary>Plays the emitter's own emission until the time is up or the amount has been emitted.</summary>
    public void PlayedTimed(SceneObject target, int amount, float time, float delay = 0)
    {
        Target = target;
        (_pfx.Effect.Duration, _pfx.Effect.Delay) = (MathF.Min(time, amount / _pfx.Effect.Rate), delay);
        _pfx.Play();
    }

    /// <summary>Switches the emitter's own emission off.</summary>
    public void Stop() => _pfx.Emits = false;

    public void SetMaterial(Material material) => _pfx.Material = material;

    IEnumerator<Wait> Emit(Vector3 center, int amount, float lifetime, float gap, float speedFactor, float delay)
    {
        if (delay > 0)
            yield return Wait.Seconds(delay);
        var start = World.Time.Now;
        for (var i = 0; i < amount; i++)
        {
            // A large burst emits several particles in one frame.
            while (World.Time.Now + Clock.Tolerance < start + i * gap)
                yield return Wait.Frame;
            var (sin, cos) = MathF.SinCos(World.Random.NextSingle() * MathF.Tau);
            var direction = new Vector3(cos, sin, 0);
            _pfx.Emit(center + direction * Radius, direction * _pfx.Effect.Speed.Max * speedFactor, lifetime);
        }
    }

    protected override void OnFrame()
    {
        var seconds = World.Time.FrameTime;
        if (!Target.Exists() || seconds == 0)
            return;
        foreach (ref var particle in _pfx.Particles)
        {
            var fraction = Pull * particle.Age / particle.Lifetime * seconds / (particle.Lifetime - particle.Age);
            particle.Position = Vector3.Lerp(particle.Position, Target.Position, MathF.Min(fraction, 1));
        }
    }
}
