/*
 * Plays a program that ends in an empty slot along a path full of items, and compares what is
 * visible before the run, after the failure and at the end of the rewind. AddItems puts the items
 * into the level's data while the level is being set up, and VisibleDrawables takes the snapshots.
 * These hold names only, so a drawable left in the wrong place would go unnoticed.
 */
using Zorvane.Core;
using Zorvane.Core.Data;

namespace Zorvane.Tests;

/// <summary>A rewind undoes everything that a failed run has changed.</summary>
public class RewindStateTests
{
    /// <summary>The items along the hero's path, by column and row.</summary>
    static readonly (int X, int Y, string Template)[] _items =
    [
        (1, 2, "Fern"),
        (2, 3, "Zapper"),
        (2, 2, "Tank2"),
        (4, 3, "LaserPost"),
        (4, 1, "LaserPost"),
        (8, 3, "PresentDropper"),
        (9, 3, "Shooter"),
    ];

    [Fact]
    public void ItemsAreRestoredByTheEndOfTheRewind()
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            AddItems,
            new Section("Forward", "..........", "..........", "H*......E.", "######u###")
        );
        var before = VisibleDrawables(level);
        level.Play("Forward Forward Zapping Attack Forward Forward MovePlatformUp -");
        level.Until("Missing");
        // The run must have changed something, or the comparisons below would prove nothing.
        Assert.NotEqual(before, VisibleDrawables(level));
        var last = before;
        while (!level.TakeEvents().Contains("Stopped"))
        {
            // Keeps the snapshot from the last frame in which the hero still rewinds. It shows
            // that the items are back by then, not just after Stopped.
            if (level.Hero.Rewinding)
                last = VisibleDrawables(level);
            level.Game.Frames(1);
        }
        Assert.Equal(before, last);
        Assert.Equal(before, VisibleDrawables(level));
    }

    static void AddItems(ZVData progress, GridData level)
    {
        var cells = level.DifficultyLayout![(int)Difficulty.Hard].Sections![0].Data!;
        foreach (var (x, y, template) in _items)
        {
            // The entry is altered in place, so the data must already hold a cell at each of these
            // positions.
            var cell = cells.Find(cell => (cell.X, cell.Y) == (x, y))!;
            (cell.Type, cell.AssetBundleName, cell.AssetName) = (ItemType.Item, "shared", template);
            // Presents are still falling when the run fails.
            cell.Variables = [new("TicksBeforeStarting", 11)];
        }
    }

    /// <summary>Returns the names of all visible drawables, except those of effects.</summary>
    static List<string> VisibleDrawables(PlayedLevel level) =>
        [
            .. level
                .World.FindAll<Drawable>()
                .Where(static drawable => drawable.Object.GetInParents<BaseVFX>() is null)
                .Select(static drawable => drawable.Object.Parent?.Name + "/" + drawable.Object.Name)
                .Order(StringComparer.Ordinal),
        ];
}
