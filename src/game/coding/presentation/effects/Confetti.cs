using System.Numerics;

namespace Zorvane;

/// <summary>A shower of coloured paper, made of the particles below its object.</summary>
public sealed class Confetti : Component
{
    /// <summary>Seconds before the end of its first particles' duration at which it goes.</summary>
    const float KillEarly = 1.5f;

    /// <summary>It takes itself away when it has played.</summary>
    public bool AutoKill = true;

    List<Particles> Systems => Object.GetAllBelow<Particles>();

    /// <summary>Two fountains, so far below and to the sides of its place, that lean towards each other.</summary>
    public static SceneObject Template(float below, float aside)
    {
        // It waits for the panel that it is on to have its size.
        var effect = ReadyEffects.Confetti with
        {
            Delay = 0.15f,
            Duration = ReadyEffects.Confetti.Life.Most + 2,
        };
        return new SceneObject("Confetti") { new Confetti(), Fountain(-1), Fountain(1) };

        SceneObject Fountain(int side) =>
            new("Fountain", at: new Vector3(side * aside, -below, 0), turn: side * 24, scale: 1.35f)
            {
                new Particles
                {
                    Effect = effect,
                    PlaysWhenShown = false,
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
