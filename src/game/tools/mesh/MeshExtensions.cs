using System.Numerics;
using Clipper2Lib;

namespace MeshTools;

/// <summary>
/// Union and difference of built shapes. Both return world coordinates and use them as the new local outline, so the
/// first shape should be at the origin. A hole comes back as a filled piece.
/// </summary>
public static class MeshExtensions
{
    /// <summary>Rebuilds a shape as its union with another, and returns the outline. Separate pieces are dropped.</summary>
    public static List<Vector2> Add(this Shape shape, Shape secondShape, Action<Shape>? completed = null)
    {
        var outline = Clip(ClipType.Union, shape, secondShape).FirstOrDefault() ?? [];
        Mesh2D.Instance.ReBuild(shape.Object, outline, completed, shape.Col);
        return outline;
    }

    /// <summary>
    /// Cuts another shape out of a shape, which keeps the first piece or is destroyed if none is left. Further pieces
    /// become new shapes. Calls back for each piece and returns the outline of the last.
    /// </summary>
    public static List<Vector2> Subtract(this Shape shape, Shape secondShape, Action<Shape>? completed = null)
    {
        if (Clip(ClipType.Difference, shape, secondShape) is not [var first, .. var further] pieces)
        {
            shape.Object.Destroy();
            return [];
        }
        Mesh2D.Instance.ReBuild(shape.Object, first, completed, shape.Col);
        foreach (var piece in further)
            Mesh2D.Instance.Build(piece, completed, shape.Col);
        return pieces[^1];
    }

    static List<List<Vector2>> Clip(ClipType operation, Shape subject, Shape clip) =>
        [
            .. Clipper
                .BooleanOp(operation, [WorldOutline(subject)], [WorldOutline(clip)], FillRule.EvenOdd, Polygon.Decimals)
                .Select(Polygon.FromPath)
                // A triangular piece repeats its first corner, since the builder drops outlines of three points.
                .Select(piece => piece.Count < Mesh2D.MINIMUM_POINTS_FOR_MESH ? [.. piece, piece[0]] : piece),
        ];

    static PathD WorldOutline(Shape shape) =>
        Polygon.ToPath(shape.Points.Select(point => point + shape.Object.Position.AsVector2()));
}
