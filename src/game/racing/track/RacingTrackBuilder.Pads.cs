using System.Numerics;

namespace Zorvane.Racing;

// The pads of the player's power-up. They are placed last, so that they never crowd out an obstacle or an objective.
public sealed partial class RacingTrackBuilder
{
    const float ClearingRadius = 3;
    const float ClearingStep = 2;
    const int MaxClearingSteps = 15;

    // A pad keeps these distances from the kind of obstacle that its power-up avoids, and from any other.
    const float AvoidedDistance = 8;
    const float ObstacleDistance = 4;

    /// <summary>The least distance from one star to the next for a pad to be placed.</summary>
    const float StarGap = 2 * Conversion;

    void PlacePads()
    {
        if (CurrentPowerup is not { } powerup || PadTemplate is null)
            return;
        if (powerup.PlaceBeforeStars)
            PlacePadsAtStars(powerup);
        if (powerup.PlaceInfrontOfObstacle)
            foreach (var obstacle in _obstacles)
                if (powerup.ObstacleToPlaceInfrontOf?.Contains(obstacle.Name) == true)
                {
                    var heading = (obstacle.Right with { Y = 0 }).Unit();
                    PlacePowerupOnTrack(obstacle.Position - powerup.DistanceToPlaceInFront * heading, heading, heading);
                }
        if (powerup.UseBeforeCorner || powerup.UseBeforeStraight)
            PlaceTrackBasedPowerups(powerup);
    }

    void PlacePadsAtStars(PowerupData powerup)
    {
        var reference = ConvertTrackPositionToWorld(Vector3.Zero);
        foreach (var star in _stars.Skip(1).Select(static star => star.Position).ToList())
        {
            var back = (reference - star).Unit();
            var isDue = Vector3.Distance(star, reference) > StarGap;
            reference = isDue ? star - back * powerup.DistanceToPlaceInFront : star;
            if (isDue)
                PlacePowerupOnTrack(reference, back, back);
        }
    }

    /// <summary>Places pads before corners or straights, and their partners where those end.</summary>
    void PlaceTrackBasedPowerups(PowerupData powerup)
    {
        TrackPowerup? waiting = null;
        for (var i = 2; i < _trackPath.Count - 1; i++)
        {
            var point = _trackPath[i];
            var (previous, current, next) = (SegmentDirection(i - 2), SegmentDirection(i - 1), SegmentDirection(i));
            var (wasStraight, isStraight) = (IsSame(previous, current), IsSame(current, next));
            var (cornerBegins, straightBegins) = (wasStraight && !isStraight, isStraight && !wasStraight);
            var offsetDir = powerup.UseBeforeStraight ? next : previous;

            var candidate = point - powerup.DistanceToPlaceInFront * (powerup.UseBeforeCorner ? previous : next);
            var isDue = (powerup.UseBeforeCorner && cornerBegins) || (powerup.UseBeforeStraight && straightBegins);
            if (isDue && !IsNearObstacle(candidate, powerup))
            {
                var pad = PlacePowerupOnTrack(candidate, next, offsetDir);
                waiting = powerup.PairWithPreviouslyPlacedPowerup ? pad : null;
            }

            var hasEnded = (powerup.UseBeforeCorner && straightBegins) || (powerup.UseBeforeStraight && cornerBegins);
            if (waiting is not null && hasEnded)
            {
                var partner = PlacePowerupOnTrack(point - powerup.DistanceToPlaceInFront * next, next, offsetDir)!;
                (waiting.PairedTrackPowerup, partner.PairedTrackPowerup) = (partner, waiting);
                (partner.IsSecondOfPair, partner.PathIndex) = (true, i - 1);
                waiting = null;
            }
        }
        waiting?.Object.Destroy(immediately: true);
    }

    Vector3 SegmentDirection(int from) => (_trackPath[from + 1] - _trackPath[from]).Unit();

    static bool IsSame(Vector3 a, Vector3 b) => Vector3.DistanceSquared(a, b) < 1e-10f;

    bool IsNearObstacle(Vector3 position, PowerupData powerup) =>
        _obstacles.Exists(obstacle =>
            Vector3.Distance(obstacle.Position, position)
            < (obstacle.Name == powerup.ObstacleToAvoidPlacingNear ? AvoidedDistance : ObstacleDistance)
        );

    /// <summary>Places a pad on the driving line near a position. Returns null if the power-up has no pads.</summary>
    /// <param name="position">Where the pad is wanted.</param>
    /// <param name="dir">The pad's forward axis.</param>
    /// <param name="offsetDir">The pad moves against this direction while something is in its way.</param>
    public TrackPowerup? PlacePowerupOnTrack(Vector3 position, Vector3 dir, Vector3 offsetDir)
    {
        if (PadTemplate is null)
            return null;
        var up = Vector3.UnitY;
        for (var i = 0; i < MaxClearingSteps && Sweep(position + up, -up) is { } below; i++)
            if (!RemoveIfStar(below.Object) && below.Object.Layer != RaceLayers.Walls)
                position -= ClearingStep * offsetDir;
        position = PullOntoPath(position);
        for (var i = 0; i < MaxClearingSteps && Sweep(position, up) is not null; i++)
            position = PullOntoPath(position - ClearingStep * offsetDir);

        // The path runs up to a unit above or below the road.
        var road = RoadAt(position);
        position = road?.Point ?? position;
        if (World.Physics.Raycast(position + 2 * up, -up, 5, RaceLayers.Crowding) is { } covered)
            RemoveIfStar(covered.Object);

        var pad = PadTemplate.Copy(Object).Require<TrackPowerup>();
        pad.Object.Position = position;
        pad.Object.Rotation = Space.FromToRotation(up, road?.Normal ?? up) * Space.Yaw(Space.YawOf(dir));
        pad.Data = CurrentPowerup;
        pad.Setup();
        return pad;
    }

    Hit? Sweep(Vector3 from, Vector3 direction) =>
        World.Physics.SphereCast(from, ClearingRadius, direction, layers: RaceLayers.Crowding);

    Vector3 PullOntoPath(Vector3 position) =>
        GameService.Data.ZVData.SelectedDifficulty == Difficulty.Hard
            ? ClampPositionToPath(position)
            : ClampPositionToCenterOfPath(position);

    bool RemoveIfStar(SceneObject item)
    {
        if (item.Name is not ("Star" or "MegaStar"))
            return false;
        _stars.Remove(item);
        item.Destroy(immediately: true);
        return true;
    }
}
