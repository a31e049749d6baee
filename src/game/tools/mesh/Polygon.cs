using System.Numerics;
using Clipper2Lib;

namespace MeshTools;

/// <summary>A triangulated outline.</summary>
public sealed class Polygon
{
    /// <summary>The clipping library computes with whole numbers: coordinates are rounded to this many decimals.</summary>
    internal const int Decimals = 4;

    /// <exception cref="ArgumentException">The outline crosses itself or encloses nothing.</exception>
    public Polygon(IReadOnlyList<Vector2> outline)
    {
        Bounds = MeshUtils.BoundsOf(outline);
        // The triangulator can hang on an outline that crosses itself. Resolving the crossings changes its area.
        var path = ToPath(outline);
        var simplified = Clipper.BooleanOp(ClipType.Union, [path], null, FillRule.EvenOdd, Decimals);
        var tolerance = (Bounds.Size.X + Bounds.Size.Y) * outline.Count * Math.Pow(10, -Decimals);
        if (
            simplified is not [var only]
            || Math.Abs(Clipper.Area(only) - Math.Abs(Clipper.Area(path))) > tolerance
            || Clipper.Triangulate(simplified, Decimals, out var triangles) != TriangulateResult.success
        )
            throw new ArgumentException("The outline crosses itself or encloses nothing.");
        Corners = [.. triangles.SelectMany(t => FromPath(Clipper.IsPositive(t) ? t : Clipper.ReversePath(t)))];
    }

    public Rect Bounds { get; }

    /// <summary>Three corners for each triangle, anticlockwise.</summary>
    public IReadOnlyList<Vector2> Corners { get; }

    internal static PathD ToPath(IEnumerable<Vector2> points) => [.. points.Select(p => new PointD(p.X, p.Y))];

    internal static List<Vector2> FromPath(PathD path) => [.. path.Select(p => new Vector2((float)p.x, (float)p.y))];
}
