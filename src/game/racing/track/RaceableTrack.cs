using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Decides whether a track document, which may come from a damaged file, can be built and raced.</summary>
static class RaceableTrack
{
    const int MaxSide = 64;

    /// <summary>Far beyond any grid, and small enough that no calculation overflows.</summary>
    const float MaxCoordinate = 10_000;

    /// <summary>Returns the reason why a document can't be raced, or null if it can.</summary>
    public static string? FindFault(SerializedRacingGrid? grid) =>
        grid switch
        {
            null => "it is unreadable",
            { Width: < 1 or > MaxSide } or { Height: < 1 or > MaxSide } => "its size is impossible",
            _ when Cells(grid).All(static tile => string.IsNullOrEmpty(tile.AssetBundle)) => "it has no piece",
            { GeneratedPath: null or { Count: < 2 } } => "its path has fewer than two points",
            _ when !grid.GeneratedPath.All(point => IsOnGrid(point, grid)) => "its path leaves the grid",
            _ when !Vectors(grid).All(IsInRange) => "it has a number that is out of range",
            _ when Names(grid).Any(HoldsPath) => "it has a name that holds a path",
            _ => null,
        };

    /// <summary>Returns the document's tiles, without any that lie outside its grid.</summary>
    public static IEnumerable<SerializedRacingTile> Cells(SerializedRacingGrid grid) =>
        grid.Tiles?.Take(grid.Width * grid.Height) ?? [];

    static bool IsOnGrid(RacingTrackPoint point, SerializedRacingGrid grid) =>
        point.x >= 0 && point.x < grid.Width && point.y >= 0 && point.y < grid.Height;

    static bool IsInRange(Vector3 vector) => vector.Length() < MaxCoordinate;

    static bool HoldsPath(string? name) => name is not null && name.AsSpan().ContainsAny('/', '\\', ':');

    static IEnumerable<Vector3> Vectors(SerializedRacingGrid grid)
    {
        RacingItemPositionData[] items =
        [
            .. grid.StarData.StarData ?? [],
            .. grid.MegaStarData.StarData ?? [],
            .. grid.RacingObjectivesData.ObjectiveData ?? [],
        ];
        return
        [
            grid.MainTileOffset,
            .. grid.GeneratedPath!.Select(static point => new Vector3(point.z)),
            .. items.SelectMany(static item => Both(item.position, item.direction)),
            .. Obstacles(grid).SelectMany(static obstacle => Both(obstacle.position, obstacle.direction)),
            .. Opponents(grid).SelectMany(static opponent => Both(opponent.Position, opponent.Direction)),
        ];

        static Vector3[] Both(RacingTrackCollectablePoint one, RacingTrackCollectablePoint other) =>
            [one.Vector(), other.Vector()];
    }

    static IEnumerable<string?> Names(SerializedRacingGrid grid) =>
        [
            .. Cells(grid).Select(static tile => tile.AssetBundle + tile.TileDataName),
            .. Obstacles(grid).Select(static obstacle => obstacle.obstacleAssetBundle + obstacle.obstacleType),
            .. Opponents(grid).Select(static car => car.OpponentVehicleAssetBundle + car.OpponentVehiclePrefab),
        ];

    static List<RacingObstacleData> Obstacles(SerializedRacingGrid grid) =>
        grid.RacingObstaclesData.ObstaclesData ?? [];

    static List<RacingOpponentData> Opponents(SerializedRacingGrid grid) => grid.OpponentData.OpponentData ?? [];
}
