using System.Numerics;

namespace MeshTools;

/// <summary>
/// Builds thick lines with a quad for each segment. The quads of an unlinked line are independent. In a linked line
/// each starts at the previous one's far edge, and a style places the edges.
/// </summary>
public sealed class Line2D : ShapeBuilder<Line2D>
{
    static readonly Vector2[] _unlinkedUvs = [new(0, 0), new(0, 1), new(1, 0), new(1, 1)];

    public Shape Build(IReadOnlyList<Vector2> points, float width, Color color, Material? material = null)
    {
        var shape = NewShape("Line", color, material);
        Rebuild(shape, points, width);
        return shape;
    }

    /// <param name="loop">True to end on the line's first edge, whatever its last point. Needs three points.</param>
    public Shape BuildLinked<TStyle>(
        IReadOnlyList<Vector2> points,
        float width,
        Color color,
        Material? material = null,
        bool loop = false
    )
        where TStyle : BaseLineStyle, new()
    {
        var shape = NewShape("Line", color, material);
        shape.LineStyle = new TStyle();
        RebuildLinked(shape, points, width, loop);
        return shape;
    }

    /// <summary>Builds a linked line along a smooth curve through the points.</summary>
    public Shape BuildLinkedSpline<TStyle>(
        IReadOnlyList<Vector2> points,
        float width,
        Color color,
        Material? material = null,
        bool loop = false
    )
        where TStyle : BaseLineStyle, new() => BuildLinked<TStyle>(Smooth(points), width, color, material, loop);

    public void Rebuild(Shape shape, IReadOnlyList<Vector2> points, float width, Color? color = null)
    {
        shape.Col = color ?? shape.Col;
        List<Vector2> vertices = [];
        List<Vector2> uvs = [];
        foreach (var (start, end) in points.Zip(points.Skip(1)))
        {
            var left = MeshUtils.LeftNormal(start, end) * width / 2;
            vertices.AddRange(end - left, start - left, end + left, start + left);
            uvs.AddRange(_unlinkedUvs);
        }
        FillLine(shape, points, vertices, uvs);
    }

    public void RebuildLinked(Shape shape, IReadOnlyList<Vector2> points, float width, bool loop = false)
    {
        var style = shape.LineStyle ??= new BaseLineStyle();
        style.Setup();
        List<Vector2> vertices = [];
        List<Vector2> uvs = [];
        var startU = 0f;
        for (var k = 0; k + 1 < points.Count; k++)
        {
            var left = MeshUtils.LeftNormal(points[k], points[k + 1]);
            var isLast = k == points.Count - 2;
            var closes = loop && isLast && k > 0;
            var endRight = closes ? vertices[1] : style.Style(points, k + 1, -left, width);
            var startRight = k > 0 ? vertices[^4] : style.Style(points, 0, -left, width);
            var endLeft = closes ? vertices[3] : style.Style(points, k + 1, left, width);
            var startLeft = k > 0 ? vertices[^2] : style.Style(points, 0, left, width);
            vertices.AddRange(endRight, startRight, endLeft, startLeft);

            // Ending on a whole number lets a repeating texture meet its own start.
            var endU = isLast ? MathF.Round(startU) : startU + 2 * Vector2.Distance(points[k], points[k + 1]);
            uvs.AddRange(new(endU, 1), new(startU, 1), new(endU, 0), new(startU, 0));
            startU = endU;
        }
        FillLine(shape, points, vertices, uvs);
    }

    public void RebuildLinkedSpline(Shape shape, IReadOnlyList<Vector2> points, float width, bool loop = false) =>
        RebuildLinked(shape, Smooth(points), width, loop);

    static List<Vector2> Smooth(IReadOnlyList<Vector2> points) =>
        MeshUtils.Vector3ToVector2(MeshUtils.CatmullRom(MeshUtils.Vector2ToVector3(points)));

    /// <param name="vertices">For each segment: right edge at its end, at its start; left edge at its end, at its start.</param>
    static void FillLine(Shape shape, IReadOnlyList<Vector2> points, List<Vector2> vertices, List<Vector2> uvs)
    {
        int[] quads = [.. Enumerable.Range(0, vertices.Count / 4).Select(segment => 4 * segment)];
        int[] triangles = [.. quads.SelectMany(IEnumerable<int> (v) => [v, v + 1, v + 2, v + 1, v + 3, v + 2])];
        Fill(shape.Mesh, vertices, [.. uvs], triangles, shape.Col);
        shape.LinePoints = [.. points];
        shape.Points = [.. quads.Select(v => vertices[v]), .. quads.Select(v => vertices[^(v + 1)])];
    }
}
