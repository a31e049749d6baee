using System.Numerics;

namespace Engine;

/// <summary>Where particles spawn and in which direction they start, in the emitter's local space.</summary>
/// <param name="Kind">The kind of shape.</param>
/// <param name="Size">The radius (in x) of a circle or a cone's base, or the half extents of a box.</param>
/// <param name="Angle">Half the opening angle of a cone, in degrees.</param>
/// <param name="Rotation">The direction of a cone or box, in degrees: 0 is up, 90 is left.</param>
/// <param name="Position">The centre of the shape.</param>
public readonly record struct EmitterShape(
    EmitterKind Kind,
    Vector3 Size = default,
    float Angle = 0,
    float Rotation = 0,
    Vector3 Position = default
)
{
    /// <summary>Emits from a single point, in all directions of the xy plane.</summary>
    public static readonly EmitterShape Point = new(EmitterKind.Circle);

    /// <summary>Creates a shape that emits outwards from anywhere inside a circle.</summary>
    public static EmitterShape Circle(float radius) => new(EmitterKind.Circle, new Vector3(radius));

    /// <summary>Creates a shape that emits in one direction from anywhere inside a box.</summary>
    public static EmitterShape Box(float width, float height, float depth = 0, float rotation = 0) =>
        new(EmitterKind.Box, new Vector3(width, height, depth) / 2, Rotation: rotation);

    /// <summary>
    /// Creates a flat cone that emits from its base line, up to <paramref name="angle"/> degrees to each side.
    /// </summary>
    public static EmitterShape Cone(float angle, float radius = 0, float rotation = 0) =>
        new(EmitterKind.Cone, new Vector3(radius), angle, rotation);

    /// <summary>Picks a spawn position and direction.</summary>
    /// <param name="random">The random source.</param>
    /// <param name="fraction">The position around a circle or across a cone, from 0 to 1.</param>
    internal (Vector3 Position, Vector3 Direction) Pick(Random random, float fraction)
    {
        switch (Kind)
        {
            case EmitterKind.Circle:
                var away = Direction(fraction * 360);
                return (Position + away * Size.X * MathF.Sqrt(random.NextSingle()), away);
            case EmitterKind.Box:
                var offset = new Vector3(SignedRandom(random), SignedRandom(random), SignedRandom(random)) * Size;
                return (Position + offset, Direction(Rotation));
            default:
                var side = fraction * 2 - 1;
                var across = Direction(Rotation - 90) * side * Size.X;
                // Particles at the edge of the base lean outwards the most.
                return (Position + across, Direction(Rotation - side * Angle));
        }
    }

    static float SignedRandom(Random random) => random.NextSingle() * 2 - 1;

    static Vector3 Direction(float degrees)
    {
        var (sine, cosine) = MathF.SinCos(degrees * MathF.PI / 180);
        return new Vector3(-sine, cosine, 0);
    }
}

public enum EmitterKind
{
    Circle,
    Box,
    Cone,
}
