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

    /// <summary>A star that is nearer than this can no longer be reached from the other side of the road.</summary>
    const float StarSight = 4;

    /// <summary>The distance at which the driver passes an obstacle.</summary>
    const float Berth = 2;

    /// <summary>If true, the driver leaves the line to collect objectives and to pass obstacles.</summary>
    public bool IsCareful { get; init; }

    /// <summary>If true, a careful driver also follows the stars.</summary>
    public bool CollectsStars { get; init; }

    /// <summary>Returns the steering for this frame.</summary>
    public float? Steer()
    {
        var position = car.Object.Position;
        var nearest = track.Line.Nearest(position, car.TrackIndex);
        var target = (IsCareful ? NextDetour(nearest) : null) ?? track.Line[track.Line.Ahead(nearest, LookAhead)];
        var angle = Space.SignedAngle(car.Object.Forward, (target - position) with { Y = 0 }, Vector3.UnitY);
        return Math.Clamp(angle / DegreesPerFullLock, -MaxSteering, MaxSteering);
    }

    /// <summary>Returns the next objective or a point beside the next obstacle, whichever comes first; or null.</summary>
    Vector3? NextDetour(int nearest)
    {
        var last = track.Line.Ahead(nearest, Sight);
        for (var i = nearest; i <= last; i++)
        {
            foreach (var objective in track.Objectives)
                if (IsAhead(objective, i))
                    return objective.Position;
            foreach (var obstacle in track.Obstacles)
                if (obstacle.Get<BaseRacingObstacle>() is not null && IsAhead(obstacle, i))
                {
                    var isOnTheLeft = Vector3.Dot(obstacle.Position - track.Line[i], obstacle.Forward) > 0;
                    return obstacle.Position + obstacle.Forward * (isOnTheLeft ? -Berth : Berth);
                }
        }
        if (CollectsStars)
            for (var i = track.Line.Ahead(nearest, StarSight); i <= last; i++)
                foreach (var star in track.Stars)
                    if (IsAhead(star, i) && Vector3.Distance(star.Position, car.Object.Position) > StarSight)
                        return star.Position;
        return null;
    }

    /// <summary>Returns true if an item is untouched, in front of the car, and near a point of the line.</summary>
    bool IsAhead(SceneObject item, int index) =>
        item.Require<Collider>().Enabled
        && ((item.Position - track.Line[index]) with { Y = 0 }).Length() < RoadShape.HalfWidth
        && Vector3.Dot(item.Position - car.Object.Position, car.Object.Forward) > 0;
}
