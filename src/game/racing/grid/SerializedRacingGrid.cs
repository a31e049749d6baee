using System.Numerics;
using Newtonsoft.Json;

namespace Zorvane.Racing;

/// <summary>
/// The track document: a pack's level, a slot of My Tracks, or the track that the designer hands to the race. Field
/// names and their order are the file format, misspellings included. Any list may be null, which counts as empty.
/// </summary>
public sealed class SerializedRacingGrid
{
    public const int DefaultSeed = 1234;

    public int Width;
    public int Height;

    /// <summary>The cells, column by column.</summary>
    public List<SerializedRacingTile>? Tiles;
    public RacingOpponentsData OpponentData;
    public RacingCollectableStarsData StarData;
    public RacingMegaStarsData MegaStarData;
    public RacingObjectivesData RacingObjectivesData;
    public RacingObstaclesData RacingObstaclesData;

    /// <summary>Despite its name, the offset of the noise that places stars.</summary>
    public int GenerationSeed;

    /// <summary>The offset of the noise that places obstacles and mega stars.</summary>
    public int BlockagesSeed;

    /// <summary>The seed of item generation, and of the scenery's yaws in the race.</summary>
    public int RandomSeed = DefaultSeed;

    /// <summary>The designer's position of cell (0, 0). Items are positioned in the same space.</summary>
    public Vector3 MainTileOffset;

    /// <summary>The road's cells from start to finish.</summary>
    public List<RacingTrackPoint>? GeneratedPath;

    /// <summary>The number of path cells that a level was designed with, which sets its par time; 0 if unset.</summary>
    public int CorrectPathLength;

    /// <summary>The pieces that the child places, with the cells where they belong.</summary>
    public List<SerializedUsableRacingTile>? UseableTiles;

    /// <summary>Decoys, which are offered on Hard and belong nowhere.</summary>
    public List<SerializedUsableRacingTile>? RedHerringTiles;

    /// <summary>Movable pieces that are on the grid from the start, possibly in the wrong cell.</summary>
    public List<SerializedUsableRacingTile>? PrePlacedUsableTiles;

    // An empty list of names allows all.
    public List<string>? UseableDrivers;
    public List<string>? UsableVehicles;
    public bool CanUsePowerups;
    public List<string>? UseablePowerups;

    /// <summary>"RacingTutorialStep1", "RacingTutorialStep2", or anything else for no driving lesson.</summary>
    public string? TutorialStepToUse;

    /// <summary>Parses a document. Returns null if the text is empty or isn't a track document.</summary>
    public static SerializedRacingGrid? Parse(string? json)
    {
        try
        {
            return Json.Read<SerializedRacingGrid>(json ?? "");
        }
        catch (Exception failure) when (failure is JsonException or OverflowException or InvalidCastException)
        {
            return null;
        }
    }

    /// <summary>Returns a document with the given cells, path and seeds, and nothing else.</summary>
    /// <param name="isOpenEnded">True drops the path's last point, which lies on the edge of its last cell.</param>
    public static SerializedRacingGrid Of(
        ITrackCells cells,
        IEnumerable<RacingTrackPathItem> path,
        bool isOpenEnded,
        TrackSeeds seeds
    ) =>
        new()
        {
            Width = GridGeometry.MAX_X_TILES,
            Height = GridGeometry.MAX_Y_TILES,
            Tiles =
            [
                .. GridGeometry.Cells.Select(cell => new SerializedRacingTile(cells.GetDataFromTile(cell.X, cell.Y))),
            ],
            GeneratedPath = [.. path.SkipLast(isOpenEnded ? 1 : 0).Select(static item => item.GridPoint)],
            MainTileOffset = GridGeometry.MasterCell,
            GenerationSeed = seeds.StarNoise,
            BlockagesSeed = seeds.BlockageNoise,
            RandomSeed = seeds.Generation,
        };

    public TrackSeeds Seeds() => new(RandomSeed, GenerationSeed, BlockagesSeed);

    /// <summary>
    /// Puts every usable piece into its cell, as the child would, and returns this document. A pack's level may start
    /// with wrong pieces, so it can only be raced after this.
    /// </summary>
    public SerializedRacingGrid Solve()
    {
        foreach (var usable in UseableTiles ?? [])
            if (GridGeometry.Contains(usable.x, usable.y) && GridGeometry.IndexOf(usable.x, usable.y) < Tiles?.Count)
                Tiles[GridGeometry.IndexOf(usable.x, usable.y)] = new()
                {
                    AssetBundle = usable.AssetBundle,
                    TileDataName = usable.TileDataName,
                };
        PrePlacedUsableTiles = [.. UseableTiles ?? []];
        return this;
    }

    public string ToJson() => Json.Write(this);
}
