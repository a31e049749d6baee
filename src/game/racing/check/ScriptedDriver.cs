using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Steers the player's car along the driving line, no harder than a finger resting on the screen can.</summary>
public sealed class ScriptedDriver(BaseRacingGameVehicle car, RacingTrackBuilder track)
{
    const float LookAhead = 8;
    const float MaxSteering = 0.5f;
    const float DegreesPerFullLock = 40;

    /// <summary>Farther ahead, an objective may lie behind a bend.</summary>
    const float ObjectiveSight = 8;

    /// <summary>The driving line, from the start to a point beyond the finish.</summary>
    readonly Vector3[] _line =
    [
        track.TrackPath[0],
        .. track.SplinePath,
        track.TrackPath[^1],
        2 * track.TrackPath[^1] - track.TrackPath[^2],
    ];

    /// <summary>If true, the driver leaves the line for objectives.</summary>
    public bool CollectsObjectives { get; init; }

    /// <summary>Returns the steering for this frame.</summary>
    public float? Steer()
    {
        var position = car.Object.Position;
        var nearest = NearestOnLine(position);
        var target = (CollectsObjectives ? NextObjective(nearest) : null) ?? _line[Ahead(nearest, LookAhead)];
        var angle = Space.SignedAngle(car.Object.Forward, (target - position) with { Y = 0 }, Vector3.UnitY);
        return Math.Clamp(angle / DegreesPerFullLock, -MaxSteering, MaxSteering);
    }

    /// <summary>Searches only around the car's path index, because the road may pass close to itself.</summary>
    int NearestOnLine(Vector3 position)
    {
        const int perCell = TrackSpline.PointsPerCell;
        var nearest = Math.Clamp((car.TrackIndex - 2) * perCell, 0, _line.Length - 1);
        var end = Math.Min(nearest + 3 * perCell, _line.Length);
        for (var i = nearest; i < end; i++)
            if (Vector3.Distance(_line[i], position) < Vector3.Distance(_line[nearest], position))
                nearest = i;
        return nearest;
    }

    int Ahead(int index, float distance)
    {
        for (; index < _line.Length - 1 && distance > 0; index++)
            distance -= Vector3.Distance(_line[index], _line[index + 1]);
        return index;
    }

    Vector3? NextObjective(int nearest)
    {
        var last = Ahead(nearest, ObjectiveSight);
        for (var i = nearest; i <= last; i++)
            foreach (var objective in track.Objectives)
                if (
                    objective.Require<Collider>().Enabled
                    && ((objective.Position - _line[i]) with { Y = 0 }).Length() < RoadShape.HalfWidth
                    && Vector3.Dot(objective.Position - car.Object.Position, car.Object.Forward) > 0
                )
                    return objective.Position;
        return null;
    }
}
