using System.Numerics;

namespace MeshTools;

/// <summary>
/// Builds discs, rings and pies. Two child strips fade to transparent outside the outer edge and inside the inner one,
/// which softens the edges.
/// </summary>
public sealed class Circle2D : ShapeBuilder<Circle2D>
{
    const string Outer = "CircleOuter";
    const string Inner = "CircleInner";

    /// <summary>The width of the soft edges as a share of the radius.</summary>
    const float FadeWidth = 0.1f;

    /// <param name="color">White by default.</param>
    /// <param name="percentFilled">Less than 100 makes a pie, clockwise from one step past the top.</param>
    public Shape Build(
        float radius,
        int segments,
        Color? color = null,
        Material? material = null,
        float innerHoleRadius = 0,
        float percentFilled = 100
    )
    {
        var shape = NewShape("Circle", color ?? Color.White, material);
        shape.Object.Add(NewMeshObject(Outer, material));
        shape.Object.Add(NewMeshObject(Inner, material));
        Rebuild(shape.Object, radius, segments, null, innerHoleRadius, percentFilled);
        shape.BoundingBox = MeshUtils.BoundsOf(MeshUtils.Vector3ToVector2(shape.Mesh.Vertices)).Size;
        return shape;
    }

    /// <summary>Refills a built circle. Its shape keeps the colour and the bounding box of the first build.</summary>
    public void Rebuild(
        SceneObject circle,
        float radius,
        int segments,
        Color? color = null,
        float innerHoleRadius = 0,
        float percentFilled = 100
    )
    {
        var shape = circle.Require<Shape>();
        var directions = Directions(segments, percentFilled);
        var fade = radius * FadeWidth;
        shape.Points = [.. directions.Select(direction => direction * radius)];
        FillStrip(circle, innerHoleRadius, radius);
        FillStrip(circle.Require(Outer), radius + fade, radius);
        FillStrip(circle.Require(Inner), innerHoleRadius == 0 ? 0 : innerHoleRadius - fade, innerHoleRadius);

        // Even vertices lie at the first radius, odd ones at the second.
        void FillStrip(SceneObject strip, float evenRadius, float oddRadius)
        {
            Vector2[] points = [.. directions.SelectMany(IEnumerable<Vector2> (d) => [d * evenRadius, d * oddRadius])];
            var triangles = Enumerable
                .Range(0, Math.Max(0, points.Length - 2))
                .SelectMany(IEnumerable<int> (i) => i % 4 == 0 ? [i, i + 2, i + 1] : [i, i + 1, i + 2]);
            var mesh = strip.Require<MeshRenderer>().Mesh!;
            Fill(
                mesh,
                points,
                [.. points.Select((_, i) => new Vector2(i / 2, i % 2))],
                [.. triangles],
                color ?? shape.Col
            );
            mesh.Normals = [.. points.Select(point => new Vector3(MeshUtils.Direction(point), 0))];
            for (var i = 0; strip != circle && i < points.Length; i += 2)
                mesh.Colors[i].A = 0;
        }
    }

    /// <summary>Returns a unit vector for each step. A full circle repeats its first one at the end.</summary>
    static List<Vector2> Directions(int segments, float percentFilled)
    {
        List<Vector2> directions = [];
        for (var step = 1; step <= segments; step++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * percentFilled / 100 * step / segments);
            directions.Add(new Vector2(sin, cos));
        }
        if (percentFilled == 100 && segments > 0)
            directions.Add(directions[0]);
        return directions;
    }
}
