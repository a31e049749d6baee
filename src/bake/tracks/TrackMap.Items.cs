using System.Numerics;
using Engine;
using Zorvane;
using Zorvane.Racing;

namespace Bake.Tracks;

// Obstacles, objectives and the opponent stand where the map says. The game's generator fills in the stars.
public sealed partial class TrackMap
{
    /// <summary>The index of a cell's middle among its spline points.</summary>
    const int Middle = 3;

    /// <summary>What a track may list among its obstacles, although no pack's catalogue has it.</summary>
    static readonly string[] _harmless = ["SpeedBoostArea", "LooseScenery"];

    void AddItems(SerializedRacingGrid track, List<RacingTrackPathItem> path)
    {
        var items = new ItemGenerator(path, track.Seeds(), isSandbox: false);
        foreach (var entry in Entries("obstacles"))
        {
            var (position, direction) = Place(entry[1..]);
            items.Obstacles.Add(new(position, direction, entry[0], BundleOfObstacle(entry[0])));
        }
        foreach (var (position, direction) in Entries("objectives").Select(Place))
            items.Objectives.Add(new(position with { Z = 0 }, direction));
        if (items.Objectives.Count != ZVRacingData.ObjectivesPerLevel)
            throw new InvalidDataException($"a track needs {ZVRacingData.ObjectivesPerLevel} objectives");
        if (items.Obstacles.Exists(obstacle => IsAtObjective(obstacle.position)))
            throw new InvalidDataException("an obstacle and an objective share a place");
        // The first lesson keeps the generator's stars, which lead straight to its objectives.
        if (Setting("lesson") is not "1")
            PlaceTrail(items, path, new Random(track.Seeds().Generation));
        else
        {
            items.PlaceMegaStars();
            items.MegaStars.RemoveAll(star =>
                items.Obstacles.Exists(obstacle => AreClose(obstacle.position, star.position))
            );
            items.PlaceStars();
        }
        items.MegaStars.RemoveAll(star => IsAtObjective(star.position));
        items.Stars.RemoveAll(star => IsAtObjective(star.position));

        track.RacingObstaclesData.ObstaclesData = items.Obstacles;
        track.RacingObjectivesData.ObjectiveData = items.Objectives;
        track.MegaStarData.StarData = items.MegaStars;
        track.StarData.StarData = items.Stars;
        if (Setting("opponent") is not "" and var opponent)
        {
            // In view from the start line, but beside the way of a car that drives straight on.
            const int start = TrackSpline.PointsPerCell - 1;
            var direction = items.Spline.DirectionAt(start);
            var position = ItemGenerator.InLane(items.Spline.Points[start], direction, lane: 1);
            track.OpponentData.OpponentData = [new(position, direction, opponent, ZVRacingData.SharedBundle)];
        }

        bool IsAtObjective(RacingTrackCollectablePoint point) =>
            items.Objectives.Exists(objective => AreClose(objective.position, point));

        (Vector3 Position, Vector3 Direction) Place(string[] words)
        {
            var cell = path.FindIndex(item => $"{item.GridPoint.x},{item.GridPoint.y}" == words.FirstOrDefault());
            if (cell < 1 || cell > path.Count - 2)
                throw new InvalidDataException($"\"{words.FirstOrDefault()}\" is no cell between start and finish");
            var lane = words switch
            {
                [_] => 0,
                [_, "left"] => -1,
                [_, "right"] => 1,
                _ => throw new InvalidDataException($"only \"left\" or \"right\" may follow {words[0]}"),
            };
            var index = (cell - 1) * TrackSpline.PointsPerCell + Middle;
            var direction = items.Spline.DirectionAt(index);
            // The race looks for the ground from this height down, and half of a ramp lies above its lower end.
            var height = MathF.Max(path[cell].StartHeight, path[cell].ExitHeight);
            return (ItemGenerator.InLane(items.Spline.Points[index] with { Z = height }, direction, lane), direction);
        }
    }

    static bool AreClose(RacingTrackCollectablePoint one, RacingTrackCollectablePoint other) =>
        Vector3.Distance(one.Vector2(), other.Vector2()) < ItemGenerator.Clearance;

    /// <summary>Returns the bundle of an obstacle, which must be the tutorial's or of this world's pack.</summary>
    string BundleOfObstacle(string name)
    {
        if (_harmless.Contains(name))
            return ZVRacingData.SharedBundle;
        foreach (var pack in (string[])[ZVRacingData.TUTORIAL_PACK, _set.Pack])
        foreach (var folder in (string[])["bundles", "store"])
        {
            var bundle = pack.ToLowerInvariant();
            var list = Path.Combine(_assets, folder, bundle, "data", nameof(ObstaclesForPackData) + ".json");
            if (
                File.Exists(list)
                && Json.Read<ObstaclesForPackData>(File.ReadAllText(list))?.Obstacles is { } obstacles
                && obstacles.Exists(obstacle => obstacle.ObstacleName == name)
            )
                return ZVRacingData.ObstacleBundle(bundle);
        }
        throw new InvalidDataException($"{_set.Pack} has no obstacle \"{name}\"");
    }
}
