/*
 * Turns a row of points into one textured quad per pair of neighbours. Draw walks the row and asks
 * EdgeOffset for a sideways vector at each point, then adds it to and subtracts it from the
 * position to get the two edges. EdgeOffset combines the perpendiculars of the adjoining segments,
 * and a zero vector stands for "no direction" throughout. Nothing is kept between calls.
 */
using System.Numerics;

namespace Engine;

/// <summary>Draws a line or trail as a strip of quads, which faces the camera unless it has a normal.</summary>
static class Ribbon
{
    /// <summary>The longest that the mitre of a sharp corner may be, in half widths.</summary>
    const float MiterLimit = 2;

    /// <param name="U">The texture's u coordinate at this point.</param>
    public readonly record struct Point(Vector3 Position, float Width, Color Color, float U = 0);

    public static void Draw(
        DrawContext context,
        ReadOnlySpan<Point> points,
        bool closed,
        Texture? texture,
        Material? material,
        Vector3? normal = null
    )
    {
        if (points.Length < 2)
            return;
        // A closed strip has an extra segment from the last point back to the first: four points
        // give four quads, or three if open.
        var segments = closed ? points.Length : points.Length - 1;
        var quads = context.AllocateQuads(material, texture, segments);
        var side = EdgeOffset(context.Camera, points, 0, closed, normal);
        for (var i = 0; i < segments; i++)
        {
            var (from, to) = (points[i], points[(i + 1) % points.Length]);
            var nextSide = EdgeOffset(context.Camera, points, (i + 1) % points.Length, closed, normal);
            var (color, nextColor) = (from.Color.Packed, to.Color.Packed);
            // U must not fall along the strip. Where a closed one wraps, say from 0.75 to 0, the
            // quad ends at 1 so that the texture doesn't run backwards.
            var nextU = to.U < from.U ? 1 : to.U;
            quads[i * 4] = new Vertex(from.Position - side, new Vector2(from.U, 0), color);
            quads[i * 4 + 1] = new Vertex(from.Position + side, new Vector2(from.U, 1), color);
            quads[i * 4 + 2] = new Vertex(to.Position + nextSide, new Vector2(nextU, 1), nextColor);
            quads[i * 4 + 3] = new Vertex(to.Position - nextSide, new Vector2(nextU, 0), nextColor);
            // Reusing the offset makes neighbouring quads share an edge, without gaps.
            side = nextSide;
        }
    }

    /// <summary>Returns the mitred offset from the strip's centre line to its left edge at a point.</summary>
    static Vector3 EdgeOffset(Camera camera, ReadOnlySpan<Point> points, int i, bool closed, Vector3? normal)
    {
        var at = points[i].Position;
        // A null normal stays null when negated, which selects the camera's direction.
        var viewDirection =
            -normal
            ?? (
                camera.Orthographic
                    ? Vector3.Transform(Vector3.UnitZ, camera.Object.Rotation)
                    : Vector3.Normalize(at - camera.Object.Position)
            );
        var last = points.Length - 1;
        var before =
            i > 0 || closed ? Perpendicular(at - points[i > 0 ? i - 1 : last].Position, viewDirection) : Vector3.Zero;
        var after =
            i < last || closed
                ? Perpendicular(points[i < last ? i + 1 : 0].Position - at, viewDirection)
                : Vector3.Zero;
        var miter = NormalizeOrZero(before + after);
        if (miter == Vector3.Zero)
            miter = before;
        var cosine = before == Vector3.Zero || after == Vector3.Zero ? 1 : Vector3.Dot(miter, after);
        // Dividing by the cosine keeps the width constant around corners: a right-angled turn
        // gives 1 / 0.707 = 1.41 half widths. Turns beyond 120 degrees stop at 2.
        return miter * points[i].Width / 2 / MathF.Max(cosine, 1 / MiterLimit);
    }

    static Vector3 Perpendicular(Vector3 direction, Vector3 viewDirection) =>
        NormalizeOrZero(Vector3.Cross(viewDirection, direction));

    /// <summary>
    /// Coincident points, or a segment along the view direction, would otherwise normalize to NaN.
    /// </summary>
    static Vector3 NormalizeOrZero(Vector3 direction) =>
        direction.LengthSquared() < 1e-12f ? Vector3.Zero : Vector3.Normalize(direction);
}
