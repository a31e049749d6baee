/*
 * Checks which paths of the hero are blocked and what a hit sets off. The table test builds a
 * level around a short drawing and looks just at whether the hero fails; the others go through an
 * attack, a bounce and the probes step by step. Wall takes the place of a block's own component to
 * count hits. A hit marks the hero as failed at once, but the bounce runs on over later frames,
 * and the end of the failure is reported through PlayFailAnimation.
 */
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>Collisions of the hero with obstacles.</summary>
public class HeroCollisionTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>
    /// A jump needs the cell above the hero free as well as the target cell. A hero enlarged by
    /// "resize 1" also hits a block one row above the cell ahead, while a shrunk one passes under
    /// it.
    /// </summary>
    [Theory]
    [InlineData("move 1 0", "H#", false)]
    [InlineData("jump 1 1", "H#", true)]
    [InlineData("jump 1 1", "H.", true)]
    [InlineData("jump 1 1", ".#/H.", false)]
    [InlineData("jump 1 1", "#./H.", false)]
    [InlineData("jump 1 2", ".#/H#", true)]
    [InlineData("jump 1 2", ".#/.#/H#", false)]
    [InlineData("wait 1", "#./H#", true)]
    [InlineData("resize 1, wait 1", "H#", true)]
    [InlineData("resize 1, move 1 0", ".#/H.", false)]
    [InlineData("resize -1, move 1 0", ".#/H.", true)]
    public void MovingIntoABlockFailsTheHero(string actions, string drawn, bool passes)
    {
        // ".#/H." is padded to ten columns and gets ground below and one row of air on top, so the
        // hero is in row 1 however many rows are drawn.
        var rows = drawn.Split('/').Select(row => row.PadRight(10, '.')).Append(Ground).ToList();
        while (rows.Count < 4)
            rows.Insert(0, Air);
        using var stage = new Stage([.. rows]);
        stage.Act(actions);
        Assert.Equal(passes, !stage.Hero.Failed);
    }

    /// <summary>A ghost's attack doesn't break the crate.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnAttackBreaksACrateAhead(bool isGhost)
    {
        var things = new Dictionary<char, Stage.Item> { ['c'] = new("shared", "Crate") };
        using var stage = new Stage(things, "Rennic", Air, Air, "H.c.......", Ground);
        var crate = stage.At<Destructable>(2, 1);
        stage.Act("move 1 0");
        if (isGhost)
            stage.Hero.CreateGhost(onlyGhost: false);
        stage.Start("attack");
        stage.Tick();
        // The blow falls at the first of the attack's two ticks, so the crate is checked before
        // the attack is over.
        Assert.Equal(isGhost, crate.Enabled());
        stage.Tick();
        Assert.False(stage.Hero.Animating);
        // In column 9 there is no cell ahead, and the attack must cope with that. The ghost also
        // has to get past the crate still standing in column 2.
        stage.Act("move 8 0, attack");
        Assert.False(stage.Hero.Failed);
    }

    [Fact]
    public void AHeroStopsAtAWallBouncesBackAndStaysDazedForASecond()
    {
        using var stage = new Stage(Air, Air, "H..#......", Ground);
        var wall = new Wall();
        stage.At<Collidable>(3, 1).Object.Add(wall);
        // Removed at once, so that the coming move meets Wall and not the block's first component.
        stage.At<Collidable>(3, 1).Destroy(immediately: true);
        var hero = stage.Hero;
        stage.Act("move 1 0, move 1 0");
        var middle = stage.Grid.GetCellPosition(2, 1);

        stage.Act("move 1 0");
        // Act returns while the hero is still pushed towards the wall, about 13.5 units past the
        // centre of column 2, although its cell is (2, 1).
        Assert.Equal(13.5f, hero.Object.Position.X - middle.X, 2f);
        Assert.Equal((1, true, (2, 1)), (wall.Collisions, hero.Failed, stage.HeroCell));
        Assert.Equal([HapticImpact.Heavy], ((RecordingHaptics)Services.NativeUtils.Haptics).Impacts);

        // The engine starts the failure animation immediately.
        var frames = 0;
        var isOver = false;
        hero.PlayFailAnimation("", () => isOver = true);
        while (!isOver)
        {
            stage.Frame();
            frames++;
            // A tick is 30 frames long, so the hero is back after one tick and the callback comes
            // after two.
            if (frames == 30)
                TestWorld.AssertNear(middle, hero.Object.Position);
        }
        Assert.Equal(60, frames);
        Assert.Equal("dazed", hero.Object.GetInChildren<Animator>()!.State);
    }

    sealed class Wall : Collidable
    {
        public int Collisions { get; private set; }

        public override void Collision() => Collisions++;
    }

    /// <summary>
    /// The hero is at (0, 1), with blocks in columns 3 and 4 of its row. A probe five cells ahead
    /// stops in column 2, but one row higher the same way is free.
    /// </summary>
    [Theory]
    [InlineData(2, 0, false)]
    [InlineData(5, 0, true)]
    [InlineData(5, 1, false)]
    public void AProbeStopsBeforeTheFirstBlockInItsRow(int xDir, int yDir, bool isBlocked)
    {
        using var stage = new Stage("#.........", Air, "H..##.....", Ground);
        var hero = stage.Hero;
        Assert.Equal(isBlocked, hero.CheckForHorizontalCollisionBeforeMove(xDir, yDir, out var point, out var block));
        var stop = stage.Grid.GetCellPosition(isBlocked ? 2 : xDir, hero.Y + yDir);
        // A blocked probe may stop up to 26 units past the centre of column 2; a free one has to
        // end at the centre of its target.
        Assert.InRange(point.X, stop.X - 0.1f, stop.X + (isBlocked ? 26 : 0.1f));
        Assert.Equal(isBlocked, block is not null);
        // Row 2 above the hero is empty, and row 3 holds a block.
        Assert.False(hero.CheckForVerticalCollisionBeforeMove(1, out _, out _));
        Assert.True(hero.CheckForVerticalCollisionBeforeMove(2, out _, out _));
    }
}
