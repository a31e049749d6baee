namespace Zorvane.Racing;

/// <summary>The designer's cells with changes that are only tried out, to see where the road would lead.</summary>
sealed class TentativeCells(TrackDesignerGridManager grid) : ITrackCells
{
    readonly Dictionary<(int X, int Y), TrackPieceData?> _changes = [];

    public TrackPieceData? GetDataFromTile(int x, int y) =>
        _changes.TryGetValue((x, y), out var piece) ? piece : grid.GetDataFromTile(x, y);

    public bool IsPrePlaced(int x, int y) => grid.IsPrePlaced(x, y);

    public void Turn(int x, int y, string variant)
    {
        if (GameService.Resources.Load<TrackPieceData>(GetDataFromTile(x, y)!.AssetBundle, variant) is { } piece)
            _changes[(x, y)] = piece.CellAt(0, 0);
    }

    /// <summary>Removes the piece that covers a cell.</summary>
    public void Clear(int x, int y)
    {
        foreach (var cell in grid.CellsOfPieceAt(x, y))
            _changes[cell] = null;
    }

    /// <summary>Places a piece by its anchor, in place of all that it covers.</summary>
    public void Place(TrackPieceData piece, int x, int y)
    {
        var cells = piece.Footprint(x, y).ToList();
        foreach (var (column, row) in cells)
            Clear(column, row);
        foreach (var (column, row) in cells)
            _changes[(column, row)] = piece.CellAt(column - x, row - y);
    }
}
