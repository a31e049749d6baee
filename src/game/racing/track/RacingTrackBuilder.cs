using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Builds the drivable track from a track document: pieces, surroundings, items and opponents. During the race it
/// answers the cars' path queries.
/// </summary>
public sealed partial class RacingTrackBuilder : Component
{
    /// <summary>The text resource with the track that is raced when none was handed over.</summary>
    public const string TestTrack = "TestRacingData";

    /// <summary>The scenery of a cell that holds nothing else.</summary>
    public const string DefaultDecoration = "Decoration-Default";

    /// <summary>The distance from an open end's finish line to the centre of the last cell.</summary>
    const float FinishOffset = 2.5f;

    SerializedRacingGrid _grid = null!;
    Action? _trackLoadedCallback;

    /// <summary>The player's power-up, which decides where pads go; null if the race has none.</summary>
    public PowerupData? CurrentPowerup { get; private set; }

    /// <summary>The world of the bundle that most pieces come from.</summary>
    public RaceTheme Theme { get; private set; }

    public Vector3 StartTilePosition { get; private set; }

    /// <summary>The position of the finish line, at ground level.</summary>
    public Vector3 EndTilePosition { get; private set; }

    /// <summary>The finish line's Euler angles, which turn its x axis along the road.</summary>
    public Vector3 EndTileRotation { get; private set; }

    static ZVRacingData Racing => GameService.Data.ZVData.Racing;

    /// <summary>Returns the top of the road or ground at a point's x and z, or null beyond the ground.</summary>
    public static Hit? RoadAt(Vector3 point) => RoadBelow(point with { Y = RoadShape.DeckHeight + 2 });

    /// <summary>Returns the first road or ground straight below a point, or null if there is none within reach.</summary>
    public static Hit? RoadBelow(Vector3 point, float reach = float.PositiveInfinity) =>
        World.Current.Physics.Raycast(point, -Vector3.UnitY, reach, RaceLayers.Mask(RaceLayers.Road));

    /// <summary>Returns true for a point below a raised piece of road.</summary>
    public static bool IsRoadAbove(Vector3 point) =>
        World.Current.Physics.Raycast(point, Vector3.UnitY, RoadShape.DeckHeight, RaceLayers.Mask(RaceLayers.Road))
            is not null;

    /// <summary>Starts to build a track, and calls back when everything is in place.</summary>
    /// <returns>False, after logging the reason, if the document can't be raced. Nothing is built then.</returns>
    public bool LoadTrack(string? trackJSON, PowerupData? currentPowerup, Action callback)
    {
        if (string.IsNullOrEmpty(trackJSON))
            trackJSON = World.Resource<string>(TestTrack);
        var grid = SerializedRacingGrid.Parse(trackJSON);
        if (RaceableTrack.FindFault(grid) is { } fault)
        {
            World.Log.Error($"The track can't be raced: {fault}.");
            return false;
        }
        (_grid, _trackLoadedCallback) = (grid!, callback);
        // The show room skips the choice for such a track, so the selected power-up is that of an earlier race.
        CurrentPowerup = _grid.CanUsePowerups ? currentPowerup : null;
        BuildPath();
        MarkStartAndFinish();
        Run(LoadTiles());
        return true;
    }

    void MarkStartAndFinish()
    {
        var end = _trackPath[^1] with { Y = 0 };
        var heading = (end - _trackPath[^2] with { Y = 0 }).Unit();
        StartTilePosition = _trackPath[0] with { Y = 0 };
        EndTilePosition = end - FinishOffset * heading;
        EndTileRotation = new Vector3(0, Space.SignedAngle(Vector3.UnitX, heading, Vector3.UnitY), 0);
    }

    IEnumerator<Wait> LoadTiles()
    {
        var random = new Random(_grid.RandomSeed);
        var tiles = RaceableTrack.Cells(_grid).ToList();
        var bundles = tiles
            .Select(static tile => tile.AssetBundle ?? "")
            .Where(static bundle => bundle != "")
            .CountBy(static bundle => bundle)
            .ToList();
        var mostUsed = bundles.MaxBy(static bundle => bundle.Value).Key;
        Theme = TrackTemplates.ThemeOf(mostUsed);
        Object.Add(PieceColliders.Ground(_grid.Width, _grid.Height));

        foreach (var (i, tile) in tiles.Index())
        {
            var (bundle, name) =
                tile.IsNull() && !tile.IsUsedByAnotherTile
                    ? (mostUsed, DefaultDecoration)
                    : (tile.AssetBundle, tile.TileDataName);
            if (string.IsNullOrEmpty(bundle) || string.IsNullOrEmpty(name))
                continue;
            var piece = new AssetRequest<TrackPieceData>(bundle, name);
            while (!piece.IsDone)
                yield return Wait.Frame;
            if (piece.Asset is null)
                World.Log.Error($"Failed to load data for AssetBundle: {bundle} TileDataName: {name}");
            else
                PlacePiece(piece.Asset, CellPosition(i / _grid.Height, i % _grid.Height), random);
        }

        var borders = new AssetRequest<TrackPieceData>(mostUsed, "Borders");
        while (!borders.IsDone)
            yield return Wait.Frame;
        PlaceBorders(borders.Asset?.BorderTemplateNames ?? []);
        Object.Add(TrackLooks.Surroundings(Theme));
        foreach (var (bundle, _) in bundles)
            GameService.Resources.UnloadUnsuedAssets(bundle);
        BeginLoadTrackObjects();
    }

    static Vector3 CellPosition(int x, int y) => new Vector3(x, 0, -y) * RoadShape.CellSize;

    void PlacePiece(TrackPieceData data, Vector3 position, Random random)
    {
        if (TrackTemplates.Piece(data, Theme) is not { } piece)
            return;
        piece.LocalPosition = position;
        if (data.AllowFullRotations)
            piece.LocalAngles = new Vector3(0, 90 * random.Next(4), 0);
        Object.Add(piece);
        if (data.IsStartTile)
            StartTilePosition = position;
        if (data.IsEndTile && Racing.CurrentMode == RacingEngineMode.Premade)
            EndTilePosition = position;
    }

    void PlaceBorders(List<string> templates)
    {
        if (templates.Count == 0)
            return;
        var (width, height) = (_grid.Width, _grid.Height);
        var (columns, rows) = (Enumerable.Range(0, width), Enumerable.Range(0, height).Reverse());
        (int X, int Y, float Yaw)[] cells =
        [
            .. columns.Select(x => (x, height, 0)),
            .. rows.Select(y => (width, y, -90)),
            .. columns.Select(x => (x, -1, 180)),
            .. rows.Select(y => (-1, y, 90)),
        ];
        foreach (var (i, (x, y, yaw)) in cells.Index())
        {
            if (TrackLooks.Piece(Theme, templates[i % templates.Count]) is not { } look)
                continue;
            var border = new SceneObject(templates[i % templates.Count], CellPosition(x, y)) { look };
            border.LocalAngles = new Vector3(0, yaw, 0);
            Object.Add(border);
        }
    }
}
