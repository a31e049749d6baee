using System.Numerics;

namespace Zorvane;

/// <summary>What a hero's feet raise. It stands beside the animator, whose clips call it.</summary>
public sealed class HeroDust : Component
{
    /// <summary>At the feet.</summary>
    public Particles Dust = null!;

    public void Step() => Puff(-26);

    public void Landed()
    {
        foreach (var speed in (ReadOnlySpan<float>)[-62, -34, 34, 62])
            Puff(speed);
    }

    /// <param name="speed">To the right, in the hero's units.</param>
    void Puff(float speed)
    {
        var size = Object.WorldScale.Y;
        Dust.Emit(
            Dust.Object.Position + new Vector3(speed / 6 * size, 0, 0),
            new Vector3(speed, 12, 0) * size,
            life: 0.45f
        );
    }
}
