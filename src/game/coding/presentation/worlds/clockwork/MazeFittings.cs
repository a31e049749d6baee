using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// Draws what holds a maze together, so that no level has to place it: a ladder wherever the hero can change rows,
/// brackets under blocks with nothing below them, chains above the top row, and a shelf above each thorn wheel and under
/// an exit that hangs.
/// </summary>
sealed class MazeFittings : Drawable
{
    public Sprite? Ladder;
    public Sprite? LadderTop;

    public Sprite? Shelf;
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
            var isOpenBelow = IsOpen(grid, x, y - 1);
            if (IsOpen(grid, x, y))
            {
                if (HasLadder(grid, x, y))
                    Put(context, IsOpen(grid, x, y + 1) ? Ladder : LadderTop, at);
                var isHangingExit = isOpenBelow && grid.GetCellItemSubType(x, y) == ItemType.EndFlag;
                if (isHangingExit || Holds(ClockItems.WheelName, grid, x, y - 1))
                    Put(context, Shelf, at);
                continue;
            }
            if (y == grid.Rows - 1)
                Put(context, Chains, at);
            else if (isOpenBelow && Holds(ClockItems.BlockName, grid, x, y))
                Put(context, Brackets, at - new Vector3(0, grid.CellHeight, 0));
        }
    }

    /// <summary>Returns true for a cell in which the hero can change rows, if only behind a smashed crate.</summary>
    internal static bool HasLadder(GridManager grid, int x, int y) =>
        // Nobody climbs in the exit's column.
        x < grid.Collumns - 1
        && IsOpen(grid, x, y)
        && (IsOpen(grid, x, y + 1) || IsOpen(grid, x, y - 1));

    /// <summary>Returns true for a cell of the grid in which the hero can be, if only after smashing a crate.</summary>
    internal static bool IsOpen(GridManager grid, int x, int y) =>
        grid.IsPositionWithinBounds(x, y)
        && (grid.GetCell(x, y).Data?.Type != ItemType.Item || grid.GetComponentForCell<Destructable>(x, y) is not null);

    static bool Holds(string item, GridManager grid, int x, int y) =>
        grid.IsPositionWithinBounds(x, y) && grid.GetCell(x, y).Data?.AssetName == item;

    void Put(DrawContext context, Sprite? sprite, Vector3 at)
    {
        if (sprite.Exists())
            context.DrawSprite(Matrix4x4.CreateTranslation(at), sprite, EffectiveColor);
    }
}
