using System.Numerics;
using Zorvane.Core;

namespace Zorvane;

/// <summary>
/// Draws what holds a maze together, so that no level has to place it: a ladder wherever the hero can change rows,
/// brackets under blocks and exits with nothing below them, and chains above the top row.
/// </summary>
sealed class MazeFittings : Drawable
{
    public Sprite? Ladder;
    public Sprite? LadderTop;
    public Sprite? Brackets;
    public Sprite? Chains;

    GridManager? _grid;

    protected override void OnStarted() => _grid = World.Find<GridManager>();

    protected override void Draw(DrawContext context)
    {
        if (_grid.OrNull() is not { HasSection: true } grid)
            return;
        for (var x = 0; x < grid.Collumns; x++)
        for (var y = 0; y < grid.Rows; y++)
        {
            var at = grid.GetCellPosition(x, y);
            var (isOpenAbove, isOpenBelow) = (IsOpen(grid, x, y + 1), IsOpen(grid, x, y - 1));
            if (IsOpen(grid, x, y))
            {
                // Nobody climbs in the exit's column.
                if ((isOpenAbove || isOpenBelow) && x < grid.Collumns - 1)
                    Put(context, isOpenAbove ? Ladder : LadderTop, at);
                if (isOpenBelow && grid.GetCell(x, y).Data?.Type == ItemType.EndFlag)
                    Put(context, Brackets, at - new Vector3(0, grid.CellHeight, 0));
                continue;
            }
            if (y == grid.Rows - 1)
                Put(context, Chains, at);
            else if (isOpenBelow && grid.GetCell(x, y).Data?.AssetName == ClockItems.BlockName)
                Put(context, Brackets, at - new Vector3(0, grid.CellHeight, 0));
        }
    }

    /// <summary>Returns true for a cell of the grid that starts without an obstacle.</summary>
    static bool IsOpen(GridManager grid, int x, int y) =>
        grid.IsPositionWithinBounds(x, y) && grid.GetCell(x, y).Data?.Type != ItemType.Item;

    void Put(DrawContext context, Sprite? sprite, Vector3 at)
    {
        if (sprite.Exists())
            context.DrawSprite(Matrix4x4.CreateTranslation(at), sprite, EffectiveColor);
    }
}
