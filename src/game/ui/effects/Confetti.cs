using System.Numerics;

namespace Zorvane;

/// <summary>A shower of confetti, made of the particle systems among its object's descendants.</summary>
public sealed class Confetti : Component
{
    /// <summary>
    /// Seconds before the end of the first particle system's duration at which the object is destroyed.
    /// </summary>
    const float KillEarly = 1.5f;

    /// <summary>If true, the object destroys itself after playing.</summary>
    public bool AutoKill = true;

    List<ParticleEmitter> Systems => Object.GetAllInChildren<ParticleEmitter>();

    /// <summary>Builds two confetti fountains that lean towards each other, offset down and to either side.</summary>
    public static SceneObject Template(float below, float aside)
    {
        // The delay lets the panel that holds the confetti reach its full size first.
        var effect = ParticlePresets.Confetti with
        {
            Delay = 0.15f,
            Duration = ParticlePresets.Confetti.Lifetime.Max + 2,
        };
        return new SceneObject("Confetti") { new Confetti(), Fountain(-1), Fountain(1) };

        SceneObject Fountain(int side) =>
            new("Fountain", at: new Vector3(side * aside, -below, 0), angle: side * 24, scale: 1.35f)
            {
                new ParticleEmitter
                {
                    Effect = effect,
                    PlayOnEnable = false,
                    SortingOrder = 10,
                },
            };
    }

    public void Play()
    {
        Stop();
        Systems.ForEach(static system => system.Play());
        if (AutoKill)
            CallLater(Kill, Systems[0].Effect.Duration - KillEarly);
    }

    public void Stop()
    {
        CancelCalls();
        foreach (var system in Systems)
        {
            system.Clear();
            system.Stop();
        }
    }

    public void Kill() => Object.Destroy();
}
