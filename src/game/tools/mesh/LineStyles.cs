using System.Numerics;

namespace MeshTools;

/// <summary>Places the edge vertices of a linked line. The base style gives it a constant width.</summary>
public class BaseLineStyle
{
    /// <summary>Called before each fill of the mesh.</summary>
    public virtual void Setup() { }

    /// <summary>Returns the edge vertex beside the line's point at an index.</summary>
    /// <param name="side">A unit vector from the point towards the edge, or zero on a segment without length.</param>
    public virtual Vector2 Style(IReadOnlyList<Vector2> points, int index, Vector2 side, float width) =>
        points[index] + side * width / 2;
}

/// <summary>A marker's stroke: it swells over its first ten points, wobbles, and thins out over its last nine.</summary>
public sealed class MarkerLineStyle : BaseLineStyle
{
    internal const int EndPoints = 10;

    Random _random = NewWobble();

    public override void Setup() => _random = NewWobble();

    public override Vector2 Style(IReadOnlyList<Vector2> points, int index, Vector2 side, float width)
    {
        var styled = Wobble(width, index, _random);
        var tail = points.Count - EndPoints;
        if (index < EndPoints)
            styled = width * Math.Max(0, index - 1) / 10;
        else if (index > tail)
            styled = Taper(width, index - tail, Vector2.Distance(points[index], points[tail]));
        return base.Style(points, index, side, styled);
    }

    /// <summary>Returns a generator that always gives the same wobble, so that a redrawn line doesn't shiver.</summary>
    internal static Random NewWobble() => new(1);

    internal static float Wobble(float width, int index, Random random) =>
        0.75f * width + MathF.Sin(random.Next(-20, 20) / 5f + index) / 50;

    /// <summary>Returns the width at a number of points, and a distance, past the start of the line's tail.</summary>
    internal static float Taper(float width, int points, float distance) => width - points / 80f - distance / 10;
}
