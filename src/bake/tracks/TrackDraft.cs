using Zorvane.Racing;

namespace Bake.Tracks;

/// <summary>A grid of pieces without a scene, on which the game's path check runs.</summary>
public sealed class TrackDraft(PieceSet set) : ITrackCells
{
    readonly TrackPieceData?[,] _cells = new TrackPieceData?[GridGeometry.MAX_X_TILES, GridGeometry.MAX_Y_TILES];

    public TrackPieceData? GetDataFromTile(int x, int y) => _cells[x, y];

    public void Turn(int x, int y, string variant) => _cells[x, y] = set[variant].CellAt(0, 0);

    public bool IsPrePlaced(int x, int y) => false;

    /// <summary>Places a piece by its anchor. Returns false if a cell that it needs is taken or off the grid.</summary>
    public bool TryPlace(TrackPieceData piece, int x, int y)
    {
        if (
            piece
                .Footprint(x, y)
                .Any(cell => !GridGeometry.Contains(cell.X, cell.Y) || _cells[cell.X, cell.Y] is not null)
        )
            return false;
        foreach (var cell in piece.Footprint(x, y))
            _cells[cell.X, cell.Y] = piece.CellAt(cell.X - x, cell.Y - y);
        return true;
    }

    /// <summary>Empties one cell.</summary>
    public void Clear(int x, int y) => _cells[x, y] = null;

    /// <summary>Follows the road from the start piece, of which there must be exactly one.</summary>
    public PathCheck Check() =>
        GridGeometry.Cells.Where(cell => _cells[cell.X, cell.Y] is { IsStartTile: true }).ToList() is [var start]
            ? new PathCheck(this, start.X, start.Y)
            : throw new InvalidDataException("a track needs exactly one start");
}
