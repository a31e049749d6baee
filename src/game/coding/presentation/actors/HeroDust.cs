using System.Numerics;

namespace Zorvane;

/// <summary>Emits dust at a hero's feet. Animation clips on the same object call its methods by name.</summary>
public sealed class HeroDust : Component
{
    /// <summary>The particle emitter at the hero's feet.</summary>
    public ParticleEmitter Dust = null!;

    public void Step() => Puff(-26);

    public void Landed()
    {
        foreach (var speed in (ReadOnlySpan<float>)[-62, -34, 34, 62])
            Puff(speed);
    }

    /// <summary>Emits one dust particle.</summary>
    /// <param name="speed">Horizontal speed in the model's local units per second; positive is right.</param>
    void Puff(float speed)
    {
        var size = Object.WorldScale.Y;
        Dust.Emit(
            Dust.Object.Position + new Vector3(speed / 6 * size, 0, 0),
            new Vector3(speed, 12, 0) * size,
            lifetime: 0.45f
        );
    }
}
