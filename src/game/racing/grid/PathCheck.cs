using System.Numerics;

namespace Zorvane.Racing;

/// <summary>A point of the path. Its position's z is the road's height level.</summary>
public readonly record struct RacingTrackPathItem(
    Vector3 Position,
    float StartHeight,
    float ExitHeight,
    RacingTrackPoint GridPoint
);

/// <summary>The cells as the path check sees them.</summary>
public interface ITrackCells
{
    /// <summary>Returns the one-cell copy of the piece in a cell of the grid, or null if the cell is empty.</summary>
    TrackPieceData? GetDataFromTile(int x, int y);

    /// <summary>Replaces a self-turning piece by one of its variants.</summary>
    void Turn(int x, int y, string variant);

    bool IsPrePlaced(int x, int y);
}

/// <summary>Follows the road from the start piece until it reaches a finish piece or breaks off.</summary>
public sealed class PathCheck
{
    /// <summary>The greatest height that a car may drop from one piece to the next.</summary>
    public const float MaxDrop = 0.5f;
    const int Right = 2;

    readonly ITrackCells _cells;
    float _height;
    float _startHeight;

    public PathCheck(ITrackCells cells, int startX, int startY)
    {
        _cells = cells;
        Follow((startX, startY));
    }

    /// <summary>
    /// A point for each cell that the car passes. A path that breaks off beyond the start piece ends with a further
    /// point on the edge of its last cell.
    /// </summary>
    public List<RacingTrackPathItem> Path { get; } = [];

    public bool ReachesFinish { get; private set; }

    /// <summary>The cell to blame if the path breaks off.</summary>
    public RacingTrackPathItem FailedOn { get; private set; }

    /// <summary>True if the path breaks off at an empty cell, other than the one next to the start.</summary>
    public bool IsPieceMissing { get; private set; }

    /// <summary>The cell that the road leads to last. It may lie outside the grid.</summary>
    public (int X, int Y) NextCell { get; private set; }

    /// <summary>The side towards which the road heads into <see cref="NextCell"/>; null next to the start.</summary>
    public int? Arrival { get; private set; }

    /// <summary>The side towards which the road heads into <see cref="NextCell"/>.</summary>
    public int Heading => Arrival ?? Right;

    /// <summary>
    /// True if the road leads off the grid or into itself, or will with its next piece while it is too short.
    /// </summary>
    bool IsDeadEnd =>
        !LeavesFree(NextCell)
        || !(
            IsLongEnoughToDrive(Path)
            || Enumerable.Range(0, TrackPieceData.Sides).Any(side => LeavesFree(GridGeometry.Neighbour(NextCell, side)))
        );

    /// <summary>Returns true if a path without a finish is long enough to be driven.</summary>
    public static bool IsLongEnoughToDrive(List<RacingTrackPathItem> path) =>
        path.Count > TrackDesignerView.MIN_SANDBOX_TRACK_LENGTH;

    /// <summary>Returns the index of the point at which a path passes a cell, or -1.</summary>
    public static int IndexOf(List<RacingTrackPathItem> path, (int X, int Y) cell) =>
        path.FindIndex(item => (item.GridPoint.x, item.GridPoint.y) == cell);

    /// <summary>Returns true for a cell of the grid that the road doesn't pass. It may hold a loose piece.</summary>
    public bool LeavesFree((int X, int Y) cell) => GridGeometry.Contains(cell.X, cell.Y) && IndexOf(Path, cell) < 0;

    /// <summary>Returns true if a car could drive on to a piece in <see cref="NextCell"/>, judging by its height.</summary>
    public bool MeetsHeightOf(TrackPieceData piece)
    {
        // A self-turning piece is level, but isn't facing the road yet.
        var entry = piece.AutoDetectOrientation
            ? piece.Height?.Max() ?? 0
            : piece.HeightAt(GridGeometry.Opposite(Heading));
        return Path[^1].ExitHeight - entry is >= 0 and <= MaxDrop;
    }

    /// <summary>Returns where a piece has to be dropped to continue the road. A long piece begins in the next cell.</summary>
    public (int X, int Y) AnchorFor(TrackPieceData piece)
    {
        var shift = piece.IsOpen(GridGeometry.Opposite(Heading)) ? piece.GridTilesWidth / 2 : 0;
        return (NextCell.X + shift * GridGeometry.Step(Heading).X, NextCell.Y);
    }

    /// <summary>
    /// Returns the road without the pieces at its end that keep it too short to be driven, whatever follows them.
    /// </summary>
    /// <param name="cells">The cells that the road was checked in. Those pieces are removed from them.</param>
    internal PathCheck WithoutDeadEnd(TentativeCells cells)
    {
        var (road, start) = (this, Path[0].GridPoint);
        while (road.Path.Count > 1 && !IsLongEnoughToDrive(road.Path) && road.IsDeadEnd)
        {
            var (x, y) = (road.Path[^1].GridPoint.x, road.Path[^1].GridPoint.y);
            cells.Clear(x, y);
            road = new PathCheck(cells, start.x, start.y);
        }
        return road;
    }

    void Follow((int X, int Y) previous)
    {
        Path.Add(FailedOn = ItemAt(previous));
        NextCell = (previous.X + 1, previous.Y);
        if (PieceAt(NextCell) is null)
            return;
        var passed = new HashSet<((int, int) Cell, int Heading)>();
        for (var heading = Right; ; _startHeight = _height)
        {
            var cell = NextCell;
            if (PieceAt(cell)!.IsEndTile)
            {
                Path.Add(ItemAt(cell));
                ReachesFinish = true;
                return;
            }
            TurnToFit(cell, previous);
            // A piece with three open sides can lead the road round in a circle.
            if (!passed.Add((cell, heading)) || ExitOf(PieceAt(cell)!, heading) is not { } exit)
            {
                Path.Add(EdgeItem(previous, cell));
                FailedOn = ItemAt(_cells.IsPrePlaced(cell.X, cell.Y) ? cell : previous);
                return;
            }
            _height = PieceAt(cell)!.HeightAt(exit);
            Arrival = heading = exit;
            NextCell = GridGeometry.Neighbour(cell, exit);
            Path.Add(ItemAt(cell));
            if (PieceAt(NextCell) is null)
            {
                IsPieceMissing = GridGeometry.Contains(NextCell.X, NextCell.Y);
                var beyond = IsPieceMissing ? NextCell : (2 * cell.X - previous.X, 2 * cell.Y - previous.Y);
                Path.Add(EdgeItem(cell, beyond));
                FailedOn = ItemAt(IsPieceMissing ? NextCell : cell);
                return;
            }
            previous = cell;
        }
    }

    void TurnToFit((int X, int Y) cell, (int X, int Y) previous)
    {
        if (
            Arrival is not { } heading
            || PieceAt(cell) is not { AutoDetectOrientation: true, ValidOrientations.Count: 4 } piece
            // Turning a piece that the car has already passed would break the road behind it.
            || IndexOf(Path, cell) >= 0
        )
            return;
        var level = MathF.Floor(PieceAt(previous)!.HeightAt(heading));
        // The variants are listed from "heading right", which is side 2.
        var variant = piece.ValidOrientations[GridGeometry.Opposite(heading)];
        if (level == MathF.Floor(piece.HeightAt(GridGeometry.Opposite(heading))) && variant != piece.Name)
            _cells.Turn(cell.X, cell.Y, variant);
    }

    /// <summary>Returns the side by which a car with this heading leaves a piece, or null if it can't pass.</summary>
    int? ExitOf(TrackPieceData piece, int heading)
    {
        var entry = GridGeometry.Opposite(heading);
        if (!Accepts(entry))
            return null;
        int[] exits = [.. Enumerable.Range(0, TrackPieceData.Sides).Where(side => side != entry && piece.IsOpen(side))];
        return exits switch
        {
            [] => null,
            [_, _, _] => Accepts(heading) ? heading : null,
            _ => exits[0],
        };

        bool Accepts(int side) => piece.IsOpen(side) && _height - piece.HeightAt(side) is >= 0 and <= MaxDrop;
    }

    TrackPieceData? PieceAt((int X, int Y) cell) =>
        GridGeometry.Contains(cell.X, cell.Y) ? _cells.GetDataFromTile(cell.X, cell.Y) : null;

    RacingTrackPathItem ItemAt((int X, int Y) cell) =>
        new(
            GridGeometry.Surface(cell.X, cell.Y) with
            {
                Z = _height,
            },
            _startHeight,
            _height,
            new(cell.X, cell.Y, _height)
        );

    /// <summary>Returns the point halfway to a neighbour, which counts as part of the cell.</summary>
    RacingTrackPathItem EdgeItem((int X, int Y) cell, (int X, int Y) neighbour) =>
        ItemAt(cell) with
        {
            Position = (ItemAt(cell).Position + ItemAt(neighbour).Position) / 2,
        };
}
