using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Where the cells lie in the designer's world space. Columns run to the right and rows downwards.</summary>
public static class GridGeometry
{
    public const int MAX_X_TILES = 12;
    public const int MAX_Y_TILES = 6;
    public const float TILE_WIDTH = 0.455f;
    public const float TILE_HEIGHT = 0.455f;

    /// <summary>
    /// Pieces are slabs: their top, on which cars and items stand, is drawn this much above their cell.
    /// </summary>
    public const float SurfaceOffset = 0.05625f;

    /// <summary>How much higher a road is drawn for each height level.</summary>
    public const float RisePerLevel = 1 / 6f;

    /// <summary>The centre of cell (0, 0).</summary>
    public static Vector3 MasterCell => new(-2.5025f, 1.5015f, 0);

    /// <summary>The area that the cells cover.</summary>
    public static Rect Area =>
        new(
            MasterCell.X - TILE_WIDTH / 2,
            MasterCell.Y - (MAX_Y_TILES - 0.5f) * TILE_HEIGHT,
            MAX_X_TILES * TILE_WIDTH,
            MAX_Y_TILES * TILE_HEIGHT
        );

    /// <summary>All cells, column by column, which is their order in a track document.</summary>
    public static IEnumerable<(int X, int Y)> Cells => Enumerable.Range(0, MAX_X_TILES * MAX_Y_TILES).Select(CellOf);

    public static (int X, int Y) CellOf(int index) => Math.DivRem(index, MAX_Y_TILES);

    public static int IndexOf(int x, int y) => x * MAX_Y_TILES + y;

    public static bool Contains(int x, int y) => x is >= 0 and < MAX_X_TILES && y is >= 0 and < MAX_Y_TILES;

    /// <summary>Returns a cell's centre. Lower rows are nearer to the camera.</summary>
    public static Vector3 Centre(int x, int y) =>
        new(MasterCell.X + TILE_WIDTH * x, MasterCell.Y - TILE_HEIGHT * y, -y);

    /// <summary>Returns the middle of the top of a piece in a cell.</summary>
    public static Vector3 Surface(int x, int y) => Centre(x, y) + new Vector3(0, SurfaceOffset, 0);

    /// <summary>Returns the cell under a point, or null if it is off the grid.</summary>
    public static (int X, int Y)? CellAt(Vector3 point)
    {
        var x = MathF.Floor((point.X - MasterCell.X) / TILE_WIDTH + 0.5f);
        var y = MathF.Floor((MasterCell.Y - point.Y) / TILE_HEIGHT + 0.5f);
        return x is >= 0 and < MAX_X_TILES && y is >= 0 and < MAX_Y_TILES ? ((int)x, (int)y) : null;
    }

    /// <summary>Returns the step to the neighbour on a side: 0 left, 1 up, 2 right, 3 down.</summary>
    public static (int X, int Y) Step(int side) =>
        side switch
        {
            0 => (-1, 0),
            1 => (0, -1),
            2 => (1, 0),
            _ => (0, 1),
        };

    public static (int X, int Y) Neighbour((int X, int Y) cell, int side) =>
        (cell.X + Step(side).X, cell.Y + Step(side).Y);

    public static int Opposite(int side) => (side + 2) % TrackPieceData.Sides;
}
