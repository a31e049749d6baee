using System.Numerics;

namespace Zorvane.Racing;

// The path, with a point for each cell of the road, and the smooth driving line along it.
public sealed partial class RacingTrackBuilder
{
    /// <summary>Seconds of par time for each path point.</summary>
    const float TRACK_TIME_BONUS_MODIFIER = 1.8f;

    /// <summary>A road passes no cell more than twice. A damaged length would earn millions of bonus stars.</summary>
    const int MaxPathLength = 2 * GridGeometry.MAX_X_TILES * GridGeometry.MAX_Y_TILES;

    /// <summary>The height of a raised path point, which is a little above the road.</summary>
    const float LevelHeight = 5;

    /// <summary>A car has reached a path point within this distance.</summary>
    const float ReachedDistance = 5;

    /// <summary>A car that is farther than this from its next path point has lost its place.</summary>
    const float LostDistance = 20;

    const float SplineOffset = 0.08f;

    readonly List<Vector3> _trackPath = [];
    readonly List<Vector3> _splinePath = [];

    /// <summary>The centres of the road's cells, in driving order.</summary>
    public IReadOnlyList<Vector3> TrackPath => _trackPath;

    /// <summary>The driving line: six points for each path point but the first and the last.</summary>
    public IReadOnlyList<Vector3> SplinePath => _splinePath;

    /// <summary>The same line with its ends, for drivers to follow.</summary>
    public DrivingLine Line { get; private set; } = null!;

    /// <summary>The par time in seconds. A faster lap earns bonus stars.</summary>
    public float EstimatedLapTime { get; private set; }

    void BuildPath()
    {
        foreach (var point in _grid.GeneratedPath!)
            _trackPath.Add(CellPosition(point.x, point.y) with { Y = point.z * LevelHeight });
        var length = _grid.CorrectPathLength is > 0 and <= MaxPathLength ? _grid.CorrectPathLength : _trackPath.Count;
        EstimatedLapTime = length * TRACK_TIME_BONUS_MODIFIER;
        for (var i = 1; i < _trackPath.Count - 1; i++)
        for (var tenths = 2; tenths <= 7; tenths++)
            _splinePath.Add(
                GetSplinePoint(_trackPath[i - 1], _trackPath[i], _trackPath[i], _trackPath[i + 1], tenths / 10f)
            );
        Line = new DrivingLine(_trackPath, _splinePath);
    }

    /// <summary>Returns a point of a cubic Bézier curve.</summary>
    public static Vector3 GetSplinePoint(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        t = Math.Clamp(t, 0, 1);
        var u = 1 - t;
        return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
    }

    /// <summary>Returns the nearest point of the driving line, or the point itself if the path is too short for one.</summary>
    public Vector3 ClampPositionToCenterOfPath(Vector3 point) =>
        _splinePath.Count == 0 ? point : _splinePath[IndexOfNearest(_splinePath, point)];

    /// <summary>Like <see cref="ClampPositionToCenterOfPath"/>, but allows a slight offset from the line.</summary>
    public Vector3 ClampPositionToPath(Vector3 point)
    {
        var candidates = new List<Vector3>();
        foreach (var (i, center) in _splinePath.Index())
        {
            candidates.Add(center);
            if (i < 2)
                continue;
            var offset = SplineOffset * Vector3.Cross((center - _splinePath[i - 1]).Unit(), Vector3.UnitZ);
            candidates.AddRange(center + offset, center - offset);
        }
        return candidates.Count == 0 ? point : candidates[IndexOfNearest(candidates, point)];
    }

    /// <summary>Returns the length of the road from a car to the finish line.</summary>
    public float DistanceToFinish(BaseRacingGameVehicle car) =>
        Line.LengthFrom(Line.Nearest(car.Object.Position, car.TrackIndex)) - FinishOffset;

    public int GetClosestPathIndex(Vector3 position) => IndexOfNearest(_trackPath, position);

    /// <summary>Returns the point of the driving line that is nearest to a path point.</summary>
    public Vector3 GetPathPoint(int index) => ClampPositionToCenterOfPath(_trackPath[index]);

    /// <summary>Returns the rotation that looks along the road from a path point.</summary>
    public Quaternion GetRotationAtPathPoint(int index)
    {
        index = Math.Min(index, _trackPath.Count - 2);
        return Space.LookRotation(GetPathPoint(index + 1) - GetPathPoint(index));
    }

    /// <summary>Follows a car along the path, and returns the direction of the segment that it is on.</summary>
    /// <param name="position">The car's position.</param>
    /// <param name="lastIndex">The car's previous path index, or -1 to search the whole path.</param>
    /// <param name="index">The car's new path index; -1 if there is no path.</param>
    public Vector3 GetTargetForwardDirection(Vector3 position, int lastIndex, out int index)
    {
        index = -1;
        if (_trackPath.Count == 0)
            return Vector3.Zero;
        index = lastIndex == -1 ? GetClosestPathIndex(position) : NextIndex(position, lastIndex);
        var from = Math.Min(index, _trackPath.Count - 2);
        return (_trackPath[from + 1] - _trackPath[from]).Unit();
    }

    /// <summary>Finds the place of a car that has been moved.</summary>
    public Vector3 JumpingToPositionOnTrack(Vector3 position, out int index) =>
        GetTargetForwardDirection(position, -1, out index);

    int NextIndex(Vector3 position, int index)
    {
        var hasNext = index + 1 < _trackPath.Count;
        var toNext = hasNext ? DistanceTo(index + 1) : 0;
        if (hasNext && toNext < ReachedDistance)
            return index + 1;
        // Without this step back, the steering help would guide a car that has turned round into a wall.
        if (index > 0 && DistanceTo(index - 1) < ReachedDistance)
            return index - 1;
        return toNext > LostDistance ? GetClosestPathIndex(position) : index;

        // Without the height, a car that flies over a point has reached it too.
        float DistanceTo(int point) => ((_trackPath[point] - position) with { Y = 0 }).Length();
    }

    static int IndexOfNearest(List<Vector3> points, Vector3 point)
    {
        var nearest = 0;
        for (var i = 1; i < points.Count; i++)
            if (Vector3.DistanceSquared(points[i], point) < Vector3.DistanceSquared(points[nearest], point))
                nearest = i;
        return nearest;
    }
}
