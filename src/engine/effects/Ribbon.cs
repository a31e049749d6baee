using System.Numerics;

namespace Engine;

/// <summary>Draws bands that follow points and are turned to the camera. Lines and trails are made of it.</summary>
static class Ribbon
{
    /// <summary>How far a sharp corner may reach out, in half widths.</summary>
    const float LongestCorner = 2;

    /// <param name="Along">Its place in the texture from left to right.</param>
    public readonly record struct Point(Vector3 Place, float Width, Color Color, float Along = 0);

    public static void Draw(
        Painter painter,
        ReadOnlySpan<Point> points,
        bool closed,
        Texture? texture,
        Material? material
    )
    {
        if (points.Length < 2)
            return;
        var segments = closed ? points.Length : points.Length - 1;
        var quads = painter.Quads(material, texture, segments);
        var side = Side(painter.Camera, points, 0, closed);
        for (var i = 0; i < segments; i++)
        {
            var (from, to) = (points[i], points[(i + 1) % points.Length]);
            var nextSide = Side(painter.Camera, points, (i + 1) % points.Length, closed);
            var (color, nextColor) = (from.Color.Packed, to.Color.Packed);
            var along = to.Along < from.Along ? 1 : to.Along;
            quads[i * 4] = new Vertex(from.Place - side, new Vector2(from.Along, 0), color);
            quads[i * 4 + 1] = new Vertex(from.Place + side, new Vector2(from.Along, 1), color);
            quads[i * 4 + 2] = new Vertex(to.Place + nextSide, new Vector2(along, 1), nextColor);
            quads[i * 4 + 3] = new Vertex(to.Place - nextSide, new Vector2(along, 0), nextColor);
            side = nextSide;
        }
    }

    /// <summary>From the middle of the band to its left edge, where the two segments at a point meet.</summary>
    static Vector3 Side(Camera camera, ReadOnlySpan<Point> points, int i, bool closed)
    {
        var at = points[i].Place;
        var away = camera.Orthographic
            ? Vector3.Transform(Vector3.UnitZ, camera.Object.Rotation)
            : Vector3.Normalize(at - camera.Object.Position);
        var last = points.Length - 1;
        var before = i > 0 || closed ? Across(at - points[i > 0 ? i - 1 : last].Place, away) : Vector3.Zero;
        var after = i < last || closed ? Across(points[i < last ? i + 1 : 0].Place - at, away) : Vector3.Zero;
        var middle = Unit(before + after);
        if (middle == Vector3.Zero)
            middle = before;
        var reach = before == Vector3.Zero || after == Vector3.Zero ? 1 : Vector3.Dot(middle, after);
        return middle * points[i].Width / 2 / MathF.Max(reach, 1 / LongestCorner);
    }

    static Vector3 Across(Vector3 way, Vector3 away) => Unit(Vector3.Cross(away, way));

    static Vector3 Unit(Vector3 way) => way.LengthSquared() < 1e-12f ? Vector3.Zero : Vector3.Normalize(way);
}
