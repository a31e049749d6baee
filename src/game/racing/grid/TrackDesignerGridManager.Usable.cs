namespace Zorvane.Racing;

// A pack's level is a finished track with some pieces taken out, which the child puts back.
public sealed partial class TrackDesignerGridManager
{
    bool _recordUsableTiles;
    bool _placingUsableTiles;

    /// <summary>The pieces that the child places, with the cells where they belong.</summary>
    public List<SerializedUsableRacingTile> UsableTiles { get; private set; } = [];

    /// <summary>The movable pieces on the grid, with the cells where they lie.</summary>
    public List<SerializedUsableRacingTile> PrePlacedTiles { get; private set; } = [];

    /// <summary>The decoys, which belong nowhere.</summary>
    public List<SerializedUsableRacingTile> RedHerringTiles { get; private set; } = [];

    /// <summary>
    /// Starts a new list of usable pieces from the pieces that are placed from now on, or stops doing so.
    /// </summary>
    public void RecordUsableTiles(bool on)
    {
        if (on)
            UsableTiles = [];
        _recordUsableTiles = on;
    }

    /// <summary>
    /// Sets whether placed pieces count as pre-placed, so that they are still movable after a reload.
    /// </summary>
    public void PlaceUsableTiles(bool on) => _placingUsableTiles = on;

    /// <summary>Adds a decoy, unless the piece is a usable one.</summary>
    public void SetRedHerringTile(TrackPieceData piece)
    {
        if (!UsableTiles.Exists(usable => usable.Matches(piece)))
            RedHerringTiles.Add(new(piece, -1, -1));
    }

    public void ClearRedHerringTiles() => RedHerringTiles = [];

    /// <summary>Puts a usable piece into its cell for the child, and locks it.</summary>
    public void PlaceAUsableTileOnGrid(SerializedUsableRacingTile usable) =>
        LoadPiece(
            usable.AssetBundle,
            usable.TileDataName,
            piece =>
            {
                if (piece is null || !GridGeometry.Contains(usable.x, usable.y))
                    return;
                DroppedTileOnGrid(
                    usable.x,
                    usable.y,
                    piece,
                    out _,
                    out _,
                    notify: false,
                    loadingFromFile: true,
                    ignorePrePlacedTiles: true
                );
                LockTile(usable.x, usable.y);
            }
        );

    /// <summary>Locks every piece that isn't pre-placed.</summary>
    public void LockExistingTiles()
    {
        foreach (var (x, y) in GridGeometry.Cells)
            if (AnchorOf(x, y) is var anchor && !IsPrePlaced(anchor.X, anchor.Y))
                LockTile(x, y);
    }

    /// <summary>Returns true if the level wants this piece in this cell.</summary>
    public bool CorrectPlacement(int x, int y, TrackPieceData piece)
    {
        World.Log.Info($"Checking Tile Placement at ({x},{y})");
        World.Log.Info($"Tile to place: ({piece.Name}, {piece.AssetBundle})");
        return UsableTiles.Contains(new(piece, x, y));
    }

    /// <summary>Marks the pre-placed pieces that don't belong where they lie.</summary>
    public void HighlightIncorrectPlacedTiles()
    {
        // On Easy a wrong piece is refused when the level loads, but its record stays.
        foreach (var placed in PrePlacedTiles.Except(UsableTiles))
            if (HasTileBeenPlaced(placed.x, placed.y))
                _tiles[placed.x, placed.y].HighlightIncorrect();
    }

    public void ClearIncorrectTileHighlight()
    {
        foreach (var placed in PrePlacedTiles)
            _tiles[placed.x, placed.y].ResetIncorrectHighlight();
    }

    public bool IsPrePlaced(int x, int y) => PrePlacedTiles.Exists(placed => placed.IsAt(x, y));

    bool IsUsable(int x, int y) => UsableTiles.Exists(usable => usable.IsAt(x, y));

    bool LooksMovable(int x, int y, bool loadingFromFile, bool ignorePrePlacedTiles) =>
        (!loadingFromFile && _recordUsableTiles)
        || (!ignorePrePlacedTiles && (IsPrePlaced(x, y) || (loadingFromFile && IsUsable(x, y))));

    void RecordPlacement(SerializedUsableRacingTile placed, bool loadingFromFile)
    {
        if (_placingUsableTiles && !loadingFromFile)
        {
            RemoveFirstAt(PrePlacedTiles, placed.x, placed.y);
            PrePlacedTiles.Add(placed);
        }
        if (_recordUsableTiles)
            UsableTiles.Add(placed);
    }

    void RecordRemoval((int X, int Y) anchor)
    {
        if (_recordUsableTiles)
            RemoveFirstAt(UsableTiles, anchor.X, anchor.Y);
        if (_placingUsableTiles)
            RemoveFirstAt(PrePlacedTiles, anchor.X, anchor.Y);
    }

    static void RemoveFirstAt(List<SerializedUsableRacingTile> pieces, int x, int y)
    {
        if (pieces.FindIndex(piece => piece.IsAt(x, y)) is >= 0 and var index)
            pieces.RemoveAt(index);
    }
}
