using System.Numerics;

namespace Engine;

/// <summary>Where particles begin and which way they go, in their object's own space.</summary>
/// <param name="Kind">What the other values mean.</param>
/// <param name="Size">Radius as x, or half the sizes of a box.</param>
/// <param name="Angle">Half the opening of a cone.</param>
/// <param name="Turn">Which way a cone or a box sends them: 0 up, 90 left.</param>
/// <param name="Position">Its middle.</param>
public readonly record struct EmitterShape(
    EmitterKind Kind,
    Vector3 Size = default,
    float Angle = 0,
    float Turn = 0,
    Vector3 Position = default
)
{
    /// <summary>From one point, all around.</summary>
    public static readonly EmitterShape Point = new(EmitterKind.Circle);

    /// <summary>From anywhere in a circle, outwards.</summary>
    public static EmitterShape Circle(float radius) => new(EmitterKind.Circle, new Vector3(radius));

    /// <summary>From anywhere in a box.</summary>
    public static EmitterShape Box(float width, float height, float depth = 0, float turn = 0) =>
        new(EmitterKind.Box, new Vector3(width, height, depth) / 2, Turn: turn);

    /// <summary>From a line as wide as the cone's foot, within an angle.</summary>
    public static EmitterShape Cone(float angle, float radius = 0, float turn = 0) =>
        new(EmitterKind.Cone, new Vector3(radius), angle, turn);

    /// <param name="random">Chance.</param>
    /// <param name="share">Which way around a circle or across a cone, from 0 to 1.</param>
    internal (Vector3 Place, Vector3 Direction) Pick(Random random, float share)
    {
        switch (Kind)
        {
            case EmitterKind.Circle:
                var away = Direction(share * 360);
                return (Position + away * Size.X * MathF.Sqrt(random.NextSingle()), away);
            case EmitterKind.Box:
                var place = new Vector3(Share(random), Share(random), Share(random)) * Size;
                return (Position + place, Direction(Turn));
            default:
                var side = share * 2 - 1;
                var across = Direction(Turn - 90) * side * Size.X;
                // Those at the rim of the foot lean out the most.
                return (Position + across, Direction(Turn - side * Angle));
        }
    }

    static float Share(Random random) => random.NextSingle() * 2 - 1;

    static Vector3 Direction(float turn)
    {
        var (sine, cosine) = MathF.SinCos(turn * MathF.PI / 180);
        return new Vector3(-sine, cosine, 0);
    }
}

public enum EmitterKind
{
    Circle,
    Box,
    Cone,
}
