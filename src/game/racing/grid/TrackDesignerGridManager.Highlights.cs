using System.Numerics;
using static Zorvane.Racing.GridGeometry;

namespace Zorvane.Racing;

// Which cells are marked, and which pieces and cells the guide suggests.
public sealed partial class TrackDesignerGridManager
{
    const int MaxDrawsOfEmptyCell = 50;

    /// <summary>The anchor cell under the dragged piece, and that piece.</summary>
    (int X, int Y, TrackPieceData Piece)? _hover;

    /// <summary>The cell that is marked as the road's next.</summary>
    (int X, int Y) _nextCell;

    /// <summary>
    /// Raised in the sandbox after a check of the road, with true if the edit has helped the road along.
    /// </summary>
    public Signal<bool> OnPiecePlaced { get; } = new();

    /// <summary>True while a dragged piece is over the grid.</summary>
    public bool IsPieceHovering => _hover is not null;

    public (int X, int Y) NextTileCoords => _nextCell;

    /// <summary>Marks the cells where a dragged piece would land. Call it in every frame of the drag.</summary>
    /// <param name="position">The piece's position in the UI camera's world.</param>
    public void ShowHighlight(Vector3 position, TrackPieceData piece)
    {
        var isOnGrid = ConvertScreenPositionToGridPosition(
            _UICamera.WorldToScreen(position),
            piece,
            out var x,
            out var y
        );
        if (_hover is var (oldX, oldY, oldPiece))
        {
            if ((oldX, oldY) == (x, y))
                return;
            foreach (var cell in oldPiece.Footprint(oldX, oldY))
                DisplayAt(cell)?.HoverOut();
        }
        _hover = isOnGrid ? (x, y, piece) : null;
        if (isOnGrid)
            HoverIn(x, y, piece);
    }

    void HoverIn(int x, int y, TrackPieceData piece)
    {
        var cells = piece.Footprint(x, y).Select(DisplayAt).OfType<TrackDesignerTileDisplay>().ToList();
        if (!cells.Exists(static cell => cell.Locked))
            cells.ForEach(static cell => cell.HoverIn());
    }

    /// <summary>Removes the mark of a dragged piece from all cells.</summary>
    public void ClearHover()
    {
        _hover = null;
        foreach (var cell in _tiles)
            cell.HoverOut();
    }

    /// <summary>Removes the mark of a dragged piece from a cell, and from the other cells of that piece.</summary>
    public void ClearHighlight(int x, int y)
    {
        if (_hover is var (hoverX, hoverY, _) && (hoverX, hoverY) == (x, y))
            ClearHover();
        _tiles[x, y].HoverOut();
    }

    /// <summary>Removes the mark on the road's next cell.</summary>
    public void ClearHighlightTile()
    {
        foreach (var cell in _tiles)
            cell.ResetHighlightNext();
    }

    /// <summary>Closes the road: removes the mark on its next cell and asks for a new check.</summary>
    public void AutoPlaceEndTile()
    {
        ClearHighlightTile();
        TrackHasBeenVerified = false;
    }

    /// <summary>Shakes the cell on which the test car has crashed.</summary>
    public void HighlightIncorrectPlacedTile(int x, int y)
    {
        World.Log.Info("Highlight incorrect tile");
        _tiles[x, y].CarCrashOnTile();
    }

    void HighlightNextTile()
    {
        var (previous, road) = (_nextCell, _road!);
        _nextCell = road.NextCell;
        DisplayAt(previous)?.ResetHighlightNext();
        if (DisplayAt(_nextCell) is not { } next)
            return;
        next.HighlightNext();
        if (previous.X < 0 || previous.Y < 0)
            return;
        var index = PathCheck.IndexOf(road.Path, _nextCell);
        OnPiecePlaced.Raise(
            next.Data is { } piece
                ? piece.TrackType != TrackType.Road || (index >= 0 && index < road.Path.Count - 1)
                : _nextCell != previous
        );
    }

    /// <summary>
    /// Returns true if a piece would continue the road in its next cell without leading off the grid or, while the road
    /// is too short to be driven, into any other dead end.
    /// </summary>
    /// <param name="useNearbyTiles">
    /// If true and exactly one loose piece borders that cell, it must lead into that one.
    /// </param>
    public bool IsTileValidForPlacement(TrackPieceData piece, bool useNearbyTiles) =>
        CanRoadGoOn
        && _road is { } road
        && road.MeetsHeightOf(piece)
        && Continues(road, piece, useNearbyTiles)
        && HasRoomFor(road, piece)
        && !LeadsToDeadEnd(road, piece);

    bool Continues(PathCheck road, TrackPieceData piece, bool useNearbyTiles)
    {
        var next = road.NextCell;
        if (DisplayAt(Neighbour(next, 0))?.Data is { IsStartTile: true } && piece.IsOpen(0))
            return true;
        var sides = Enumerable.Range(0, TrackPieceData.Sides);
        var from = Opposite(road.Heading);
        if (useNearbyTiles && sides.Where(HasLoosePiece).ToList() is [var exit])
            return piece.GridTilesWidth == 1
                && piece.IsOpen(from)
                && from != exit
                && piece.IsOpen(exit)
                && DisplayAt(Neighbour(next, exit))!.Data!.IsOpen(Opposite(exit));
        if (piece.AutoDetectOrientation)
            return true;
        if (!piece.IsOpen(from))
            return false;
        var turns = sides.Where(side => side % 2 != from % 2 && piece.IsOpen(side)).ToList();
        return turns.TrueForAll(IsInside) && (turns.Count > 0 || IsInside(Opposite(from)));

        bool IsInside(int side) => DisplayAt(Neighbour(next, side)) is not null;

        bool HasLoosePiece(int side) =>
            DisplayAt(Neighbour(next, side))?.Data is not null && road.LeavesFree(Neighbour(next, side));
    }

    bool HasRoomFor(PathCheck road, TrackPieceData piece)
    {
        var (x, y) = road.AnchorFor(piece);
        return piece.Footprint(x, y).All(cell => road.LeavesFree(cell) && Accepts(cell.X, cell.Y, piece));
    }

    bool LeadsToDeadEnd(PathCheck road, TrackPieceData piece)
    {
        if (PathCheck.IsLongEnoughToDrive(road.Path) || !FindStartTile(out var startX, out var startY))
            return false;
        var cells = new TentativeCells(this);
        var (x, y) = road.AnchorFor(piece);
        cells.Place(piece, x, y);
        // A loose piece behind it may be what leads off the grid, and can be replaced next.
        var longer = new PathCheck(cells, startX, startY).WithoutDeadEnd(cells);
        return piece.Footprint(x, y).Any(longer.LeavesFree);
    }

    /// <summary>Draws an empty cell other than the road's next. On a nearly full grid the cell may be taken.</summary>
    public (int X, int Y) RandomEmptyTileCoords()
    {
        for (var draws = 1; ; draws++)
        {
            var (x, y) = (World.Random.Next(MAX_X_TILES), World.Random.Next(MAX_Y_TILES));
            if (draws < MaxDrawsOfEmptyCell && ((x, y) == _nextCell || HasTileBeenPlaced(x, y)))
                continue;
            World.Log.Info($"Getting Random Empty Tile --> ({x},{y}), Counter run {draws} time(s)");
            return (x, y);
        }
    }

    TrackDesignerTileDisplay? DisplayAt((int X, int Y) cell) =>
        Contains(cell.X, cell.Y) ? _tiles[cell.X, cell.Y] : null;
}
