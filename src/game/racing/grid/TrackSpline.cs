using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// The smoothed centre line of a path in the designer, without its first and last cell. It lies at z = 0.
/// </summary>
public sealed class TrackSpline
{
    public const int PointsPerCell = 6;

    /// <summary>The distance of the two side lanes from the centre line.</summary>
    public const float LaneOffset = 0.08f;

    readonly List<Vector3> _points = [];

    public TrackSpline(IReadOnlyList<RacingTrackPathItem> path)
    {
        for (var i = 1; i < path.Count - 1; i++)
        for (var n = 0; n < PointsPerCell; n++)
            _points.Add(GetSplinePoint(Cell(i - 1), Cell(i), Cell(i), Cell(i + 1), (n + 2) / 10f));

        Vector3 Cell(int i) => GridGeometry.Surface(path[i].GridPoint.x, path[i].GridPoint.y);
    }

    public IReadOnlyList<Vector3> Points => _points;

    /// <summary>Returns a point of a cubic Bézier curve in the xy plane.</summary>
    public static Vector3 GetSplinePoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var u = 1 - t;
        return (u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3) with { Z = 0 };
    }

    /// <summary>Returns the unit vector to the right of a direction.</summary>
    public static Vector3 Side(Vector3 direction) => new Vector3(direction.Y, -direction.X, 0).Unit();

    /// <summary>
    /// Returns the direction in which the line arrives at a point; at the first, that in which it leaves.
    /// </summary>
    public Vector3 DirectionAt(int index) => (_points[Math.Max(index, 1)] - _points[Math.Max(index, 1) - 1]).Unit();

    /// <summary>Returns the nearest point of the line, or the point itself if the line is empty.</summary>
    public Vector3 ClampToCentre(Vector3 point) =>
        _points.DefaultIfEmpty(point).MinBy(other => Vector3.DistanceSquared(other, point));

    /// <summary>
    /// Returns the nearest point of the centre line and the two lanes, which begin at its third point.
    /// </summary>
    /// <param name="index">The index of the centre point that it belongs to; -1 if the line is empty.</param>
    public Vector3 ClampToLanes(Vector3 point, out int index)
    {
        var (nearest, best) = (point, float.MaxValue);
        index = -1;
        for (var i = 0; i < _points.Count; i++)
        {
            var side = i < 2 ? Vector3.Zero : Side(DirectionAt(i)) * LaneOffset;
            foreach (var candidate in (ReadOnlySpan<Vector3>)[_points[i], _points[i] + side, _points[i] - side])
                if (Vector3.Distance(candidate, point) is var distance && distance < best)
                    (nearest, best, index) = (candidate, distance, i);
        }
        return nearest;
    }
}
