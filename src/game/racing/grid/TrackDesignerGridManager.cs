using System.Numerics;
using static Zorvane.Racing.GridGeometry;

namespace Zorvane.Racing;

/// <summary>
/// The designer's grid of 12 by 6 cells. It decides where a dropped piece lands, checks the road, generates its items,
/// and reads and writes the track document. It never reads input itself. Cells passed in must lie inside the grid.
/// </summary>
public sealed partial class TrackDesignerGridManager : Component, ITrackCells
{
    /// <summary>Where a piece that is dropped on a locked cell tries to land, in this order.</summary>
    static readonly (int X, int Y)[] _slides =
    [
        (0, 0),
        (1, 0),
        (-1, 0),
        (0, 1),
        (0, -1),
        (1, 1),
        (1, -1),
        (-1, -1),
        (-1, 1),
    ];

    readonly TrackDesignerTileDisplay[,] _tiles = new TrackDesignerTileDisplay[MAX_X_TILES, MAX_Y_TILES];

    /// <summary>The piece just lifted from a verified track. Putting it back undoes the edit.</summary>
    (SerializedUsableRacingTile Piece, bool WasModified)? _lastRemoved;
    ITrackEditor? _editor;

    public Signal OnPlacedStartTile { get; } = new();
    public Signal OnRemovedStartTile { get; } = new();
    public Signal OnPlacedEndTile { get; } = new();

    /// <summary>Raised with the new value whenever <see cref="TrackHasBeenModified"/> changes.</summary>
    public Signal<bool> OnTrackModified { get; } = new();

    /// <summary>True if the layout has passed the path check and hasn't changed since.</summary>
    public bool TrackHasBeenVerified { get; private set; }

    /// <summary>True if the track differs from the one that was loaded or exported last.</summary>
    public bool TrackHasBeenModified
    {
        get;
        private set
        {
            if (field == value)
                return;
            field = value;
            OnTrackModified.Raise(value);
        }
    }

    /// <summary>The column of the cell that was emptied last; -1 once its piece has been put back.</summary>
    public int LastRemovedX { get; private set; } = -1;
    public int LastRemovedY { get; private set; } = -1;

    /// <summary>The middle of the start piece's top, or zero if there is none.</summary>
    public Vector3 StartTilePosition => FindStartTile(out var x, out var y) ? _tiles[x, y].GetPosition() : Vector3.Zero;

    /// <summary>The start piece's row, or -1.</summary>
    public int StartTileY => FindStartTile(out _, out var y) ? y : -1;

    static ZVData Selection => GameService.Data.ZVData;

    static bool IsSandbox => Selection.Racing.CurrentMode == RacingEngineMode.Sandbox;

    public TrackDesignerTileDisplay this[int x, int y] => _tiles[x, y];

    public bool StartTilePlaced() => FindStartTile(out _, out _);

    public bool EndTilePlaced() => FindEndTile(out _, out _);

    public bool FindStartTile(out int x, out int y) => FindTile(static piece => piece.IsStartTile, out x, out y);

    public bool FindEndTile(out int x, out int y) => FindTile(static piece => piece.IsEndTile, out x, out y);

    public bool IsGridEmpty() => !FindTile(static _ => true, out _, out _);

    bool FindTile(Func<TrackPieceData, bool> matches, out int x, out int y)
    {
        for (x = 0; x < MAX_X_TILES; x++)
        for (y = 0; y < MAX_Y_TILES; y++)
            if (_tiles[x, y].Data is { } piece && matches(piece))
                return true;
        (x, y) = (-1, -1);
        return false;
    }

    public TrackPieceData? GetDataFromTile(int x, int y) => _tiles[x, y].Data;

    public bool HasTileBeenPlaced(int x, int y) => _tiles[x, y].Data is not null;

    public bool HasTileBeenPlaced(int x, int y, TrackPieceData piece) => piece.Compare(_tiles[x, y].Data);

    public bool HasTileBeenPlaced(int x, int y, SerializedUsableRacingTile usable) => usable.Matches(_tiles[x, y].Data);

    public bool IsTileLocked(int x, int y) => _tiles[x, y].Locked;

    /// <summary>Locks the piece that covers a cell, if there is one.</summary>
    public void LockTile(int x, int y)
    {
        if (!HasTileBeenPlaced(x, y))
            return;
        foreach (var cell in CellsOfPieceAt(x, y))
            _tiles[cell.X, cell.Y].Locked = true;
    }

    /// <summary>Returns true while the developer's panel is in an edit mode.</summary>
    public bool Editing() => _editor?.Editing() ?? false;

    /// <summary>Finds the cell where a finger went down, or (-1, -1), and its piece unless the cell is locked.</summary>
    public void InputDown(InputTracker tracker, out TrackPieceData? piece, out int x, out int y)
    {
        piece = null;
        if (!ConvertScreenPositionToGridPosition(tracker.StartPosition, null, out x, out y))
            return;
        World.Log.Info($"Handle Input Down {x} {y}");
        if (!IsTileLocked(x, y))
            piece = GetDataFromTile(x, y);
    }

    /// <summary>
    /// Drops a piece with its anchor on a cell. Returns false, and changes nothing, if it is refused.
    /// </summary>
    /// <param name="targetCoords">The cell where it landed: a free neighbour if the given one is locked.</param>
    /// <param name="replacingItems">The pieces that had to make room.</param>
    /// <param name="notify">True raises the event for a start or finish piece.</param>
    /// <param name="ignorePrePlacedTiles">True draws it as a fixed piece, even in the cell of a usable one.</param>
    public bool DroppedTileOnGrid(
        int x,
        int y,
        TrackPieceData piece,
        out (int X, int Y) targetCoords,
        out IReadOnlyList<TrackPieceData> replacingItems,
        bool notify = true,
        bool loadingFromFile = false,
        bool ignorePrePlacedTiles = false
    )
    {
        (targetCoords, replacingItems) = ((x, y), []);
        if (FreeCellNear(x, y) is not { } anchor)
            return false;
        (x, y) = targetCoords = anchor;
        if (!piece.Footprint(x, y).All(cell => Accepts(cell.X, cell.Y, piece)))
            return false;

        if (piece.IsStartTile && FindStartTile(out var oldX, out var oldY))
        {
            OnRemovedStartTile.Raise();
            _tiles[oldX, oldY].Clear();
        }
        if (piece.IsEndTile && FindEndTile(out oldX, out oldY))
            _tiles[oldX, oldY].Clear();
        var record = new SerializedUsableRacingTile(piece, x, y);
        replacingItems = Cover(piece, x, y);
        RecordPlacement(record, loadingFromFile);
        _tiles[x, y].Load(LooksMovable(x, y, loadingFromFile, ignorePrePlacedTiles));

        var undone = _lastRemoved?.Piece == record ? _lastRemoved : null;
        _lastRemoved = null;
        TrackHasBeenVerified = undone is not null;
        TrackHasBeenModified = undone?.WasModified ?? true;
        if (undone is not null)
            (LastRemovedX, LastRemovedY) = (-1, -1);
        ClearHover();
        if (notify && piece.IsStartTile)
            OnPlacedStartTile.Raise();
        if (notify && piece.IsEndTile)
            OnPlacedEndTile.Raise();
        return true;
    }

    (int X, int Y)? FreeCellNear(int x, int y)
    {
        foreach (var (dx, dy) in _slides)
            if (Contains(x + dx, y + dy) && !IsTileLocked(x + dx, y + dy))
                return (x + dx, y + dy);
        return null;
    }

    bool Accepts(int x, int y, TrackPieceData piece) =>
        Contains(x, y)
        && _tiles[x, y] is { Locked: false, Data: not { IsStartTile: true } }
        && (
            Selection.SelectedDifficulty != Difficulty.Easy
            || UsableTiles.TrueForAll(usable => !usable.IsAt(x, y) || usable.Matches(piece))
        );

    /// <summary>Gives each cell of a piece its copy, and returns the pieces that this has removed.</summary>
    List<TrackPieceData> Cover(TrackPieceData piece, int x, int y)
    {
        var replaced = new List<TrackPieceData>();
        var cells = new List<TrackDesignerTileDisplay>();
        foreach (var (column, row) in piece.Footprint(x, y))
        {
            var cell = _tiles[column, row];
            if (cell.Data is { } old)
            {
                replaced.Add(old);
                RecordRemoval(AnchorOf(column, row));
                cell.Clear();
            }
            cell.LoadDataOnly(piece.CellAt(column - x, row - y));
            cells.Add(cell);
        }
        foreach (var cell in cells)
            cell.AssociatedTiles = cells.FindAll(other => other != cell);
        return replaced;
    }

    /// <summary>Puts the start piece at the left edge, unless the grid has one.</summary>
    public void PlaceStartTile(TrackPieceData piece, Action? done)
    {
        const int Row = 3;
        if (StartTilePlaced() || !DroppedTileOnGrid(0, Row, piece, out _, out _))
            return;
        PostProcessTrack(0, Row, piece, done);
    }

    /// <summary>Removes the piece that covers a cell.</summary>
    public void ClearTile(int x, int y)
    {
        var cell = _tiles[x, y];
        var anchor = AnchorOf(x, y);
        _lastRemoved =
            TrackHasBeenVerified && _tiles[anchor.X, anchor.Y].Data is { } piece
                ? (new(piece, anchor.X, anchor.Y), TrackHasBeenModified)
                : null;
        (LastRemovedX, LastRemovedY) = (x, y);
        RecordRemoval(anchor);
        if (cell.Data is { IsStartTile: true })
            OnRemovedStartTile.Raise();
        cell.Clear();
        TrackHasBeenVerified = false;
        TrackHasBeenModified = true;
    }

    /// <summary>Returns a cell, and the others that its piece covers.</summary>
    public IEnumerable<(int X, int Y)> CellsOfPieceAt(int x, int y) =>
        _tiles[x, y].AssociatedTiles.Select(static part => CellAt(part.Object.Position)!.Value).Prepend((x, y));

    /// <summary>Returns the cell on which the piece that covers a cell was dropped; an empty cell's is its own.</summary>
    (int X, int Y) AnchorOf(int x, int y) =>
        CellsOfPieceAt(x, y).FirstOrDefault(cell => DisplayAt(cell)?.Data is { IsClone: false }, (x, y));

    /// <summary>Removes the finish piece, if there is one, so that the road can be extended.</summary>
    public void AutoClearEndTile()
    {
        if (!FindEndTile(out var x, out var y))
            return;
        var piece = GetDataFromTile(x, y)!;
        _tiles[x, y].Clear();
        PostProcessTrack(x, y, piece, null);
    }

    /// <summary>Starts a new track with new seeds, and forgets the player's result on the old one.</summary>
    public void ClearGrid()
    {
        Empty();
        _seeds = TrackSeeds.From(TrackSeeds.NewSeed(World.Random));
        _nextCell = (-1, -1);
        Selection.Racing.ClearCustomTrack();
    }

    void Empty()
    {
        foreach (var cell in _tiles)
            cell.Clear();
        ClearHighlightTile();
        (UsableTiles, PrePlacedTiles, RedHerringTiles, GeneratedPath) = ([], [], [], []);
        (CollectableStars, MegaStars, Obstacles, Objectives, Opponents) = (null, null, null, null, null);
        (_lastRemoved, _road, _spline, TrackHasBeenVerified) = (null, null, null, false);
    }
}
