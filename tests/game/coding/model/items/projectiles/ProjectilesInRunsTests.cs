/*
 * Plays whole runs on a level with one flat path and checks when projectiles end a run, how they
 * rewind and how they vanish. Under places a single item above that path. A test then calls Play,
 * waits with Until for a named event and inspects the hero and the active bullets at that moment.
 */
using Zorvane.Core;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>Projectiles in runs played by the real game engine.</summary>
public class ProjectilesInRunsTests
{
    /// <summary>
    /// Creates a level in which the hero walks to the exit under an item at the top of the fifth column.
    /// </summary>
    static PlayedLevel Under(string template, params GridCellVariable[] values) =>
        new(
            Difficulty.Hard,
            (_, level) =>
            {
                // The rows leave this cell empty, so the item is written into it, two rows above
                // the hero's path.
                var cell = level
                    .DifficultyLayout![(int)Difficulty.Hard]
                    .Sections![0]
                    .Data!.Find(static cell => cell is { X: 4, Y: 3 })!;
                (cell.Type, cell.AssetBundleName, cell.AssetName) = (ItemType.Item, "shared", template);
                cell.Variables = [.. values];
            },
            new Section("Forward", "..........", "..........", "H........E", "##########")
        );

    [Theory]
    // The hero catches the present, or arrives too late.
    [InlineData(3, "Started@0 GameCelebrate@5")]
    [InlineData(1, "Started@0 Failed@1.5 Incorrect@2.5 Rewinding@2.5")]
    public void ALostPresentEndsTheRunAfterTheStep(int tick, string events)
    {
        using var level = Under("PresentDropper1", new GridCellVariable("TicksBeforeStarting", tick));
        level.Play();
        level.Until(events.Contains("Failed") ? "Rewinding" : "GameCelebrate");
        Assert.Equal(events, level.TakeTimes());
    }

    [Fact]
    public void ASeedEndsTheRunWhereItMeetsTheHero()
    {
        using var level = Under("Shooter");
        level.Play();
        var time = level.Until("Hit");
        var way = level.Hero.Object.Position.X - level.Grid.GetCellPosition(4, 1).X;
        Assert.InRange(way, -level.Grid.CellHeight / 2, level.Grid.CellHeight / 2);
        level.Until("Stopped");
        Assert.Empty(level.World.FindAll<Bullet>());
        // Repeating the run gives the same timing.
        level.Play();
        Assert.Equal(time, level.Until("Hit"), 0.001);
    }

    [Theory]
    [InlineData("Shooter", 0, "Forward Forward Forward -")]
    // A missed present and a caught one.
    [InlineData("PresentDropper1", 0, "Forward Forward Forward Forward")]
    [InlineData("PresentDropper1", 3, "Forward Forward Forward Forward Forward Forward -")]
    public void ProjectilesAreRewoundWithTheHero(string template, int tick, string program)
    {
        using var level = Under(template, new GridCellVariable("TicksBeforeStarting", tick));
        var bullets = () => level.World.FindAll<Bullet>();
        level.Play(program);
        level.Until("Failed");
        while (!level.Hero.Rewinding)
            level.Game.Frames(1);
        var heights = new List<float>();
        var isWhole = false;
        while (level.Hero.Rewinding)
        {
            // Only frames with exactly one active bullet are recorded. isWhole is overwritten each
            // time, so it ends with the last such frame, when every sprite must be visible again.
            if (bullets() is [var bullet])
            {
                heights.Add(bullet.Object.Position.Y);
                isWhole = bullet.Object.Children.All(static part =>
                    part.Get<SpriteRenderer>() is null || part.Active && part.LocalScale.X > 0.01f
                );
            }
            level.Game.Frames(1);
        }
        // Projectiles fall during the run, so their heights may not decrease while it is rewound.
        Assert.Equal(heights.Order(), heights);
        Assert.InRange(heights[^1] - heights[0], 54, 108);
        Assert.True(isWhole);
        Assert.Empty(bullets());
    }

    [Fact]
    public void ProjectilesFadeOutWhenTheRunSucceeds()
    {
        using var level = Under("Shooter", new GridCellVariable("FireRate", 7));
        level.Play();
        level.Until("GameCelebrate");
        // A seed has to be in flight here, or the empty list afterwards would prove nothing.
        Assert.NotEmpty(level.World.FindAll<Bullet>());
        level.Game.Seconds(0.3);
        Assert.Empty(level.World.FindAll<Bullet>());
    }
}
