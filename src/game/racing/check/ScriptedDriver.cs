using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Steers the player's car along the driving line, no harder than a finger resting on the screen can.</summary>
public sealed class ScriptedDriver(BaseRacingGameVehicle car, RacingTrackBuilder track)
{
    const float LookAhead = 8;
    const float MaxSteering = 0.5f;
    const float DegreesPerFullLock = 40;

    /// <summary>Farther ahead, an item may lie behind a bend.</summary>
    const float Sight = 8;

    /// <summary>The distance at which the driver passes an obstacle.</summary>
    const float Berth = 2;

    /// <summary>The driving line, from the start to a point beyond the finish.</summary>
    readonly Vector3[] _line =
    [
        track.TrackPath[0],
        .. track.SplinePath,
        track.TrackPath[^1],
        2 * track.TrackPath[^1] - track.TrackPath[^2],
    ];

    /// <summary>If true, the driver leaves the line to collect objectives and to pass obstacles.</summary>
    public bool IsCareful { get; init; }

    /// <summary>Returns the steering for this frame.</summary>
    public float? Steer()
    {
        var position = car.Object.Position;
        var nearest = NearestOnLine(position);
        var target = (IsCareful ? NextDetour(nearest) : null) ?? _line[Ahead(nearest, LookAhead)];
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

    /// <summary>Returns the next objective or a point beside the next obstacle, whichever comes first; or null.</summary>
    Vector3? NextDetour(int nearest)
    {
        var last = Ahead(nearest, Sight);
        for (var i = nearest; i <= last; i++)
        {
            foreach (var objective in track.Objectives)
                if (IsAhead(objective, i))
                    return objective.Position;
            foreach (var obstacle in track.Obstacles)
                if (obstacle.Get<BaseRacingObstacle>() is not null && IsAhead(obstacle, i))
                {
                    var isOnTheLeft = Vector3.Dot(obstacle.Position - _line[i], obstacle.Forward) > 0;
                    return obstacle.Position + obstacle.Forward * (isOnTheLeft ? -Berth : Berth);
                }
        }
        return null;
    }

    /// <summary>Returns true if an item is untouched, in front of the car, and near a point of the line.</summary>
    bool IsAhead(SceneObject item, int index) =>
        item.Require<Collider>().Enabled
        && ((item.Position - _line[index]) with { Y = 0 }).Length() < RoadShape.HalfWidth
        && Vector3.Dot(item.Position - car.Object.Position, car.Object.Forward) > 0;
}
