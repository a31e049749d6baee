using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The driving line of a track, from the start to a point beyond the finish.</summary>
/// <param name="path">The centres of the road's cells, at least two.</param>
/// <param name="spline">The smooth line through the cells between the first and the last.</param>
public sealed class DrivingLine(IReadOnlyList<Vector3> path, IReadOnlyList<Vector3> spline)
{
    readonly Vector3[] _points = [path[0], .. spline, path[^1], 2 * path[^1] - path[^2]];

    public int Count => _points.Length;

    public Vector3 this[int index] => _points[index];

    /// <summary>
    /// Returns the index of the point nearest to a car. It searches only around the car's path point, because the road
    /// may pass close to itself.
    /// </summary>
    public int Nearest(Vector3 position, int pathIndex)
    {
        const int perCell = TrackSpline.PointsPerCell;
        var nearest = Math.Clamp((pathIndex - 2) * perCell, 0, Count - 1);
        var end = Math.Min(nearest + 3 * perCell, Count);
        for (var i = nearest; i < end; i++)
            if (Vector3.DistanceSquared(_points[i], position) < Vector3.DistanceSquared(_points[nearest], position))
                nearest = i;
        return nearest;
    }

    /// <summary>Returns the line's length from a point to the centre of the last cell.</summary>
    public float LengthFrom(int index)
    {
        var length = 0f;
        for (; index < Count - 2; index++)
            length += Vector3.Distance(_points[index], _points[index + 1]);
        return length;
    }

    /// <summary>Returns the index of the first point that lies at least a distance ahead of another.</summary>
    public int Ahead(int index, float distance)
    {
        for (; index < Count - 1 && distance > 0; index++)
            distance -= Vector3.Distance(_points[index], _points[index + 1]);
        return index;
    }
}
