/*
 * Checks the grid as the level editor uses it: finding cells and items under the pointer, showing
 * cells, and keeping edits through rebuilds and saving. The tests build a GridWorld in editor
 * mode, change the grid or its cells, and run frames where the grid must notice the change. With
 * ten columns and four rows a cell is 54 units wide, the grid spans -270 to 270 across and -60 to
 * 156 upwards, and row 0 is at the bottom.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Core.Items;
using static Zorvane.Tests.GridWorld;

namespace Zorvane.Tests;

/// <summary>The grid in the level editor.</summary>
public class GridEditorTests
{
    /// <summary>
    /// Rows are listed from the top, so the first string is row 3 and the last is row 0.
    /// </summary>
    static readonly string[] _rows = ["#.........", "..........", "H...#.....", "#######..#"];

    static (int, int)? Coordinates(GridCell? cell) => cell is null ? null : (cell.X, cell.Y);

    /// <summary>Converts a world position to a screen position.</summary>
    static Vector3 Screen(GridWorld world, float x, float y) =>
        world.World.FindTagged("MainCamera")!.Require<Camera>().WorldToScreen(new Vector3(x, y, 0)) with
        {
            Z = 0,
        };

    [Fact]
    public void CellsAndItemsAreFoundUnderThePointer()
    {
        using var world = new GridWorld(inEditor: true).Load(Level(Section(_rows)));
        var grid = world.Grid;
        // From the lower left corner, 260 / 54 gives column 4 and 60 / 54 gives row 1. The next
        // two points lie one unit outside the left and top edges and must give no cell, not the
        // nearest one.
        Assert.Equal((4, 1), Coordinates(grid.GetCellForScreenPosition(Screen(world, -10, 0))));
        Assert.Null(grid.GetCellForScreenPosition(Screen(world, -271, 0)));
        Assert.Null(grid.GetCellForScreenPosition(Screen(world, 0, 157)));

        // A press on the free cell beside an item must place there, not pick the item.
        Assert.False(grid.ItemExistsInCell(Screen(world, 243 - 28, -33), out _));
        // The block's centre is at 243 and it reaches 27 units to each side, so 26 away is still
        // on it and 28 away is in the free cell.
        Assert.True(grid.ItemExistsInCell(Screen(world, 243 - 26, -33), out var ground));
        Assert.Equal(grid.GetCell(9, 0).Child, ground);
        Assert.False(grid.ItemExistsInCell(Screen(world, -27, 21 + 43), out var nothing));
        Assert.Null(nothing);
        Assert.True(grid.ItemExistsInCell(Screen(world, -27, 21 + 26), out _));
    }

    [Fact]
    public void CellsAreVisibleOnlyInTheEditor()
    {
        using var play = new GridWorld().Load(Level(Section(_rows)));
        Assert.Empty(play.Grid.GetCell(1, 1).Object.GetAllInChildren<Drawable>());

        using var world = new GridWorld(inEditor: true).Load(Level(Section(_rows)));
        var cell = world.Grid.GetCell(1, 1);
        var outline = cell.Object.Require<LineRenderer>();
        // Cell (1, 1) is centred on (-189, 21), so its corners lie 27 units from there. Min and
        // Max make the check independent of where the outline starts.
        Assert.Equal(new Vector3(-216, -6, 0), Vector3.Min(outline.Points[0], outline.Points[2]));
        Assert.Equal(new Vector3(-162, 48, 0), Vector3.Max(outline.Points[0], outline.Points[2]));

        var square = cell.Object.GetInChildren<SpriteRenderer>()!;
        Assert.Equal(new Vector3(54), square.Object.WorldScale);
        Assert.Equal(0, square.Color.A);
        cell.HighlightEditorPlacement();
        Assert.Equal(new Color(1, 1, 1, 0.5f), square.Color);
        cell.UnavailableEditorPlacement();
        Assert.Equal(new Color(1, 0, 0, 0.5f), square.Color);
        cell.UnHighlightEditorPlacement();
        Assert.Equal(0, square.Color.A);
    }

    [Fact]
    public void EditsSurviveARebuildAndAreSaved()
    {
        using var world = new GridWorld(inEditor: true).Load(Level(Section(_rows), Section(_rows)));
        var grid = world.Grid;
        // The editor builds only the current section, hence 40 cells for a level with 80.
        Assert.Equal(40, world.Cells.Count);
        world.Game.Frames(2);
        grid.GetComponentForCell<GameItem>(4, 1)!.Billboard = true;
        world.Game.Frames(1);

        // Moving the grid or shrinking it temporarily loses no data.
        grid.StartX += 54;
        world.Game.Frames(1);
        TestWorld.AssertNear(new Vector3(-189, -33, 0), grid.GetCellPosition(0, 0));
        (grid.Collumns, grid.Rows) = (5, 2);
        world.Game.Frames(1);
        // The grid keeps its total height, so two rows share 216 units and each is 108 high.
        Assert.Equal((10, 108), (world.Cells.Count, grid.CellHeight));
        grid.Rows = 3;
        world.Game.Frames(1);
        // Five columns by three rows yields no cells at all, and a lookup by position must then
        // return null.
        Assert.Empty(world.Cells);
        Assert.Null(grid.GetCellForPosition(Vector3.Zero));
        (grid.Collumns, grid.Rows) = (10, 4);
        world.Game.Frames(1);
        Assert.True(grid.GetComponentForCell<GameItem>(4, 1)!.Billboard);

        var saved = LevelFile.Read(grid.GetJSON(), out _)!;
        Assert.Equal(2, saved.GetEasyLayout().Sections!.Count);
        // Records run column by column from the bottom, so cell (4, 1) is number 4 * 4 + 1 = 17.
        Assert.True((bool)saved.GetEasyLayout().Sections![0].Data![17].GetVariable("Billboard")!.Value);
    }

    [Fact]
    public void ANewLevelBeginsEmptyAndCanBeSavedWithoutAHero()
    {
        using var world = new GridWorld(inEditor: true);
        // No level has been loaded, so setting up the grid must create the hard layout itself,
        // with one section.
        world.Grid.CurrentDifficulty = 2;
        world.Grid.SetupGrid();
        Assert.Equal((40, true), (world.Cells.Count, world.Grid.IsSideOn()));
        Assert.Empty(world.Grid.GetAvailableInstructions());
        Assert.Single(LevelFile.Read(world.Grid.GetJSON(), out _)!.GetHardLayout().Sections!);
    }
}
