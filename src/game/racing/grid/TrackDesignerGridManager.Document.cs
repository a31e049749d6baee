using System.Numerics;
using static Zorvane.Racing.GridGeometry;

namespace Zorvane.Racing;

// Reads and writes the track document.
public sealed partial class TrackDesignerGridManager
{
    int _correctPathLength;

    /// <summary>Raised when all pieces of a loaded document are on the grid.</summary>
    public Signal OnTrackLoaded { get; } = new();

    /// <summary>True if the text that was loaded last was no track document. Its file should be left alone.</summary>
    public bool IsDocumentUnreadable { get; private set; }

    // What the show room offers before this track's race. Null or empty allows all.
    public List<string>? AllowedVehicles { get; set; }
    public List<string>? AllowedDrivers { get; set; }
    public List<string>? AllowedPowerups { get; set; }
    public bool AllowsPowerups { get; private set; } = true;

    public string? TutorialStepToUse { get; set; }

    public void EnablePowerups(bool value)
    {
        TrackHasBeenModified |= value != AllowsPowerups;
        AllowsPowerups = value;
    }

    /// <summary>Returns the track's document, and marks the track as unmodified.</summary>
    public string ExportTrackLayout()
    {
        var track = SerializedRacingGrid.Of(this, GeneratedPath, isOpenEnded: IsSandbox, _seeds);
        track.StarData.StarData = CollectableStars;
        track.MegaStarData.StarData = MegaStars;
        track.RacingObjectivesData.ObjectiveData = Objectives;
        track.RacingObstaclesData.ObstaclesData = Obstacles;
        track.OpponentData.OpponentData = Opponents;
        track.CorrectPathLength = _correctPathLength;
        track.UseableTiles = UsableTiles;
        track.RedHerringTiles = RedHerringTiles;
        track.PrePlacedUsableTiles = PrePlacedTiles;
        track.UsableVehicles = AllowedVehicles;
        track.UseableDrivers = AllowedDrivers;
        track.UseablePowerups = AllowedPowerups;
        track.CanUsePowerups = AllowsPowerups;
        track.TutorialStepToUse = TutorialStepToUse;
        TrackHasBeenModified = false;
        // The document lacks a piece that has been lifted, so putting it back is a change from now on.
        _lastRemoved = null;
        return track.ToJson();
    }

    /// <summary>Replaces the track by a document's. An empty or unreadable text gives an empty grid.</summary>
    /// <param name="useAllTiles">False leaves out the pieces that the child has to place.</param>
    /// <param name="allTilesLoaded">Called once; before this returns, unless a piece's bundle is downloading.</param>
    public void Load(string? json, bool useAllTiles, Action? allTilesLoaded)
    {
        Empty();
        var track = SerializedRacingGrid.Parse(json);
        IsDocumentUnreadable = track is null && !string.IsNullOrEmpty(json);
        if (IsDocumentUnreadable)
            World.Log.Error("The track document can't be read, so the grid stays empty.");
        if (track is null)
        {
            _seeds = _seeds with { Generation = TrackSeeds.NewSeed(World.Random) };
            Complete();
        }
        else
        {
            Restore(track, useAllTiles);
            PlacePieces(track, useAllTiles, Complete);
        }
        if (Selection.Racing.CurrentMode != RacingEngineMode.Premade)
            ClearObjectiveDisplays();
        // What the callback has placed, such as the sandbox's start piece, is no change that needs saving.
        TrackHasBeenVerified = false;
        TrackHasBeenModified = false;

        void Complete()
        {
            OnTrackLoaded.Raise();
            allTilesLoaded?.Invoke();
        }
    }

    void Restore(SerializedRacingGrid track, bool useAllTiles)
    {
        UsableTiles = OnGrid(track.UseableTiles);
        PrePlacedTiles = useAllTiles ? [] : OnGrid(track.PrePlacedUsableTiles);
        RedHerringTiles = track.RedHerringTiles ?? [];
        World.Log.Info($"How many red herring tiles are there:: {RedHerringTiles.Count}");
        GeneratedPath =
        [
            .. (track.GeneratedPath ?? [])
                .Where(static point => Contains(point.x, point.y))
                .Select(static point => new RacingTrackPathItem(
                    Surface(point.x, point.y) with
                    {
                        Z = point.z,
                    },
                    point.z,
                    point.z,
                    point
                )),
        ];
        (_correctPathLength, _seeds) = (track.CorrectPathLength, track.Seeds());
        (AllowedVehicles, AllowedDrivers) = (track.UsableVehicles, track.UseableDrivers);
        (AllowedPowerups, AllowsPowerups) = (track.UseablePowerups, track.CanUsePowerups);
        TutorialStepToUse = track.TutorialStepToUse;

        // The export writes this grid's origin, so the items of a document with another origin have to move.
        var shift = (MasterCell - track.MainTileOffset) with
        {
            Z = 0,
        };
        CollectableStars = track.StarData.StarData?.ConvertAll(MovedItem);
        MegaStars = track.MegaStarData.StarData?.ConvertAll(MovedItem);
        Objectives = track.RacingObjectivesData.ObjectiveData?.ConvertAll(MovedItem);
        Obstacles = track.RacingObstaclesData.ObstaclesData?.ConvertAll(item =>
            item with
            {
                position = Moved(item.position),
            }
        );
        Opponents = track.OpponentData.OpponentData?.ConvertAll(item => item with { Position = Moved(item.Position) });

        RacingItemPositionData MovedItem(RacingItemPositionData item) => item with { position = Moved(item.position) };

        RacingTrackCollectablePoint Moved(RacingTrackCollectablePoint point)
        {
            if (shift != Vector3.Zero)
                point.SetVector(point.Vector() + shift);
            return point;
        }

        static List<SerializedUsableRacingTile> OnGrid(List<SerializedUsableRacingTile>? pieces) =>
            pieces?.FindAll(static piece => Contains(piece.x, piece.y)) ?? [];
    }

    void PlacePieces(SerializedRacingGrid track, bool useAllTiles, Action complete)
    {
        var entries = Cells.Zip(track.Tiles ?? []).Where(static entry => !entry.Second.IsNull()).ToList();
        var pending = entries.Count;
        if (pending == 0)
            complete();
        foreach (var ((x, y), tile) in entries)
            LoadPiece(
                tile.AssetBundle,
                tile.TileDataName,
                piece =>
                {
                    if (piece is not null && (useAllTiles || !IsUsable(x, y) || IsPrePlaced(x, y)))
                        DroppedTileOnGrid(x, y, piece, out _, out _, notify: false, loadingFromFile: true);
                    if (--pending > 0)
                        return;
                    TrackHasBeenModified = false;
                    if (IsSandbox)
                        FollowSandboxRoad();
                    else
                        SetPositionsOfObjectives();
                    complete();
                }
            );
    }

    /// <summary>
    /// Calls back with a piece, or with null after logging that it is missing; not if the grid is gone.
    /// </summary>
    public void LoadPiece(string? bundle, string? name, Action<TrackPieceData?> loaded) =>
        GameService.Resources.LoadAsync<TrackPieceData>(
            bundle ?? "",
            name ?? "",
            "",
            piece =>
            {
                if (!this.Exists())
                    return;
                if (piece is null)
                    World.Log.Error($"Failed to load data for AssetBundle: {bundle} TileDataName: {name}");
                loaded(piece);
            }
        );
}
