using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>A failed run is played backwards, with all that the hero has changed.</summary>
public class WayBackTests
{
    /// <summary>What stands above the hero's way, by column and row.</summary>
    static readonly (int X, int Y, string Template)[] _things =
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
    public void AllIsAsItWasBeforeTheHeroIsBack()
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            Place,
            new Section("Forward", "..........", "..........", "H*......E.", "######u###")
        );
        var before = Seen(level);
        level.Play("Forward Forward Zapping Attack Forward Forward MovePlatformUp -");
        level.Until("Missing");
        Assert.NotEqual(before, Seen(level));
        var last = before;
        while (!level.TakeEvents().Contains("Stopped"))
        {
            if (level.Hero.Rewinding)
                last = Seen(level);
            level.Game.Frames(1);
        }
        Assert.Equal(before, last);
        Assert.Equal(before, Seen(level));
    }

    static void Place(ZVData progress, GridData level)
    {
        var cells = level.DifficultyLayout![(int)Difficulty.Hard].Sections![0].Data!;
        foreach (var (x, y, template) in _things)
        {
            var cell = cells.Find(cell => (cell.X, cell.Y) == (x, y))!;
            (cell.Type, cell.AssetBundleName, cell.AssetName) = (ItemType.Item, "shared", template);
            // Presents are still falling when the run fails.
            cell.Variables = [new("TicksBeforeStarting", 11)];
        }
    }

    /// <summary>All pictures that can be seen but those of effects.</summary>
    static List<string> Seen(PlayedLevel level) =>
        [
            .. level
                .World.FindAll<Drawable>()
                .Where(static picture => picture.Object.GetAbove<BaseVFX>() is null)
                .Select(static picture => picture.Object.Parent?.Name + "/" + picture.Object.Name)
                .Order(),
        ];
}
