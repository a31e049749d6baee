using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane;

/// <summary>
/// Draws what holds a maze together, so that no level has to place it: a ladder wherever the hero can change rows,
/// brackets under blocks and exits with nothing below them, and chains above the top row.
/// </summary>
sealed class MazeFittings : Drawable
{
    public Sprite? Ladder;
    public Sprite? LadderTop;

    /// <summary>Ends a ladder that has neither a floor nor a block below it.</summary>
    public Sprite? LadderFoot;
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
            var (at, below) = (
                grid.GetCellPosition(x, y),
                grid.GetCellPosition(x, y) - new Vector3(0, grid.CellHeight, 0)
            );
            var isOpenBelow = IsOpen(grid, x, y - 1);
            if (IsOpen(grid, x, y))
            {
                if (HasLadder(grid, x, y))
                    Put(context, IsOpen(grid, x, y + 1) ? Ladder : LadderTop, at);
                if (HasLadder(grid, x, y) && !isOpenBelow && y > 0 && !IsBlock(grid, x, y - 1))
                    Put(context, LadderFoot, at);
                if (isOpenBelow && grid.GetCell(x, y).Data?.Type == ItemType.EndFlag)
                    Put(context, Brackets, below);
                continue;
            }
            if (y == grid.Rows - 1)
                Put(context, Chains, at);
            else if (isOpenBelow && IsBlock(grid, x, y))
                Put(context, Brackets, below);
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

    static bool IsBlock(GridManager grid, int x, int y) => grid.GetCell(x, y).Data?.AssetName == ClockItems.BlockName;

    void Put(DrawContext context, Sprite? sprite, Vector3 at)
    {
        if (sprite.Exists())
            context.DrawSprite(Matrix4x4.CreateTranslation(at), sprite, EffectiveColor);
    }
}
