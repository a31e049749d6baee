using System.Numerics;

namespace Zorvane.Racing;

/// <summary>The line that the test car follows on the grid: a Catmull-Rom curve with a knot for each path point.</summary>
sealed class DriveLine
{
    const int SamplesPerSegment = 10;

    /// <summary>How far along each axis the middle of a bend's quarter circle lies from its cell's centre, in cells.</summary>
    const float BendInset = 0.146f;

    /// <summary>The curve's points, each with its distance from the start.</summary>
    readonly List<(Vector2 Point, float Distance)> _samples = [];

    /// <param name="path">At least two points.</param>
    /// <param name="overshoot">How far beyond the last point the line ends; negative to stop short.</param>
    public DriveLine(List<RacingTrackPathItem> path, float overshoot)
    {
        Vector2[] knots = [.. path.Select((_, i) => Knot(path, i))];
        knots[^1] += (path[^1].Position - path[^2].Position).Unit().AsVector2() * overshoot;
        _samples.Add((knots[0], 0));
        for (var i = 0; i < knots.Length - 1; i++)
        for (var step = 1; step <= SamplesPerSegment; step++)
        {
            var (from, to) = (knots[i], knots[i + 1]);
            var (before, after) = (knots[Math.Max(i - 1, 0)], knots[Math.Min(i + 2, knots.Length - 1)]);
            // The same segment as a Bézier curve.
            var point = TrackSpline
                .GetSplinePoint(
                    new(from, 0),
                    new(from + (to - before) / 6, 0),
                    new(to - (after - from) / 6, 0),
                    new(to, 0),
                    (float)step / SamplesPerSegment
                )
                .AsVector2();
            _samples.Add((point, _samples[^1].Distance + Vector2.Distance(point, _samples[^1].Point)));
        }
    }

    /// <summary>Returns the point after a share of the line's length, and the index of the last knot reached.</summary>
    public (Vector2 Point, int Knot) At(float progress)
    {
        var distance = Math.Clamp(progress, 0, 1) * _samples[^1].Distance;
        for (var i = 1; i < _samples.Count; i++)
        {
            var (from, to) = (_samples[i - 1], _samples[i]);
            if (distance < to.Distance)
                return (
                    Vector2.Lerp(from.Point, to.Point, (distance - from.Distance) / (to.Distance - from.Distance)),
                    (i - 1) / SamplesPerSegment
                );
        }
        return (_samples[^1].Point, _samples.Count / SamplesPerSegment);
    }

    static Vector2 Knot(List<RacingTrackPathItem> path, int i)
    {
        var here = path[i].Position;
        var knot = new Vector2(here.X, here.Y + here.Z * GridGeometry.RisePerLevel);
        if (i == 0 || i == path.Count - 1)
            return knot;
        var (previous, next) = (path[i - 1].Position, path[i + 1].Position);
        // A jump is highest beyond its cell's centre.
        if (previous.Z < here.Z && next.Z < here.Z)
            knot.X += Math.Sign(here.X - previous.X) * here.Z / 2;
        // A ramp's point has the height of its far end, but lies halfway along.
        if (MathF.Abs(here.Z - previous.Z) >= 1)
            knot.Y += (previous.Z - here.Z) / 2 * GridGeometry.RisePerLevel;
        return knot + (Towards(previous) + Towards(next)) * BendInset * GridGeometry.TILE_WIDTH;

        Vector2 Towards(Vector3 neighbour) => ((neighbour - here) with { Z = 0 }).Unit().AsVector2();
    }
}
