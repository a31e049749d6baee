using System.Numerics;

namespace MeshTools;

/// <summary>Geometry in the x-y plane.</summary>
public static class MeshUtils
{
    const int SamplesPerSegment = 11;
    const float ZeroLength = 0.00001f;

    /// <summary>Returns true if the segments from p1 to p2 and from p3 to p4 meet, also at their ends.</summary>
    /// <param name="intersection">Where the segments' lines cross. Not finite if they are parallel.</param>
    public static bool LineIntersection(Vector2 p1, Vector2 p2, Vector2 p3, Vector2 p4, out Vector2 intersection)
    {
        var (first, second, between) = (p2 - p1, p3 - p4, p1 - p3);
        var denominator = Cross(second, first);
        var alongFirst = Cross(between, second) / denominator;
        var alongSecond = Cross(first, between) / denominator;
        intersection = p1 + first * alongFirst;
        return alongFirst is >= 0 and <= 1 && alongSecond is >= 0 and <= 1;
    }

    /// <summary>Tests a point by the even-odd rule.</summary>
    public static bool IsPointInPolygon(IReadOnlyList<Vector2> polygon, Vector2 point)
    {
        var inside = false;
        for (int i = 0, j = polygon.Count - 1; i < polygon.Count; j = i++)
        {
            var (a, b) = (polygon[i], polygon[j]);
            if (point.Y < a.Y != point.Y < b.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X)
                inside = !inside;
        }
        return inside;
    }

    /// <summary>Returns the point at t on the Catmull-Rom curve from p1 to p2, with z = 0.</summary>
    public static Vector3 CatmullRomSpline(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t) =>
        Interpolate(p0, p1, p2, p3, t) with
        {
            Z = 0,
        };

    /// <summary>Returns a smooth line through all the points, or an empty one if there are fewer than two.</summary>
    public static List<Vector3> CatmullRom(IReadOnlyList<Vector3> points)
    {
        if (points.Count < 2)
            return [];
        List<Vector3> line = [points[0]];
        for (var k = 0; k + 1 < points.Count; k++)
        {
            var (previous, next) = (points[Math.Max(k - 1, 0)], points[Math.Min(k + 2, points.Count - 1)]);
            for (var s = 1; s <= SamplesPerSegment; s++)
                line.Add(Interpolate(previous, points[k], points[k + 1], next, (float)s / SamplesPerSegment));
        }
        return line;
    }

    public static List<Vector3> Vector2ToVector3(IEnumerable<Vector2> points) =>
        [.. points.Select(point => new Vector3(point, 0))];

    public static List<Vector2> Vector3ToVector2(IEnumerable<Vector3> points) =>
        [.. points.Select(point => point.AsVector2())];

    /// <summary>Returns the unit vector, or zero for a vector without length.</summary>
    internal static Vector2 Direction(Vector2 vector) =>
        vector.Length() > ZeroLength ? Vector2.Normalize(vector) : Vector2.Zero;

    internal static Vector2 LeftNormal(Vector2 start, Vector2 end) =>
        Direction(new Vector2(start.Y - end.Y, end.X - start.X));

    internal static Rect BoundsOf(IReadOnlyList<Vector2> points) =>
        points.Count == 0 ? default : Rect.FromMinMax(points.Aggregate(Vector2.Min), points.Aggregate(Vector2.Max));

    static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;

    static Vector3 Interpolate(Vector3 previous, Vector3 start, Vector3 end, Vector3 next, float t) =>
        previous * ((-0.5f * t + 1) * t - 0.5f) * t
        + start * ((1.5f * t - 2.5f) * t * t + 1)
        + end * ((-1.5f * t + 2) * t + 0.5f) * t
        + next * (0.5f * t - 0.5f) * t * t;
}
