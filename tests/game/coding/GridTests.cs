/*
 * Checks on a map written top row first that cells count from the bottom left, and that the last
 * empty cell of a column lies right above its blocks.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

public class GridTests
{
    [Fact]
    public void EachThingStandsInItsCell()
    {
        using var stage = new Stage("..........", "..........", "...#......", "##########");
        Assert.NotNull(stage.At<Collidable>(3, 1));
        TestWorld.Near(new Vector3(-81, 21, 0), stage.Grid.GetCellPosition(3, 1));
        Assert.Equal((5, 1), Place(stage.Grid.GetLastEmptyCellInCollumn(5, 3)));
        Assert.Equal((3, 2), Place(stage.Grid.GetLastEmptyCellInCollumn(3, 3)));
    }

    static (int, int) Place(GridCell cell) => (cell.X, cell.Y);
}
