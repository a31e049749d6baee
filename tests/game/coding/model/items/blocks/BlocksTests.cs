/*
 * Places walls, crates, lifts, laser posts and moving blocks on small maps and checks how they
 * stop, carry or make way for the hero. Most tests build a stage, act on one item directly or
 * through instructions, let ticks or seconds pass, and compare positions, failure flags or raycast
 * hits. Ticks drive the turn-based moves, while seconds drive the animation between them, so a
 * test has to advance the right one. StartRun puts items back to their starting state, which
 * several tests use to repeat a check or to end on a clean one. A cell is 54 units wide, and y = 0
 * is the last row of a map.
 */
using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>Items that block or carry the hero.</summary>
public class BlocksTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>
    /// The letters m and r are the same block with different moves: r overrides the variables to go
    /// two cells sideways, while m keeps its default of one cell up.
    /// </summary>
    static readonly Dictionary<char, Stage.Item> _items = new()
    {
        ['^'] = new("shared", "Spikes"),
        ['c'] = new("shared", "Crate"),
        ['3'] = new("shared", "Crate3"),
        ['l'] = new("shared", "Lift1"),
        ['u'] = new("shared", "Lift2"),
        ['p'] = new("shared", "LaserPost"),
        ['m'] = new("shared", "MagnetBlock"),
        ['r'] = new("shared", "MagnetBlock", new("MoveX", 2), new("MoveY", 0)),
        ['h'] = new("shared", "Hopper"),
        ['g'] = new("shared", "Log"),
    };

    static Stage Stage(params string[] rows) => new(_items, "Rennic", rows);

    /// <summary>Each case gives a map, a program, whether the hero fails, and the hero's final cell.</summary>
    public static readonly TheoryData<string, string[], string, bool, int, int> Cases = new()
    {
        { "a wall stops him", [Air, Air, "H.#.......", Ground], "Forward Forward", true, 1, 1 },
        { "so do spikes", [Air, Air, "H.^.......", Ground], "Forward Forward", true, 1, 1 },
        { "and from above", [Air, "H.........", "#^........", Ground], "Forward", true, 0, 2 },
        { "one blow breaks a crate", [Air, Air, "Hc........", Ground], "Attack Forward", false, 2, 1 },
        { "but not one with straps", [Air, Air, "H3........", Ground], "Attack", true, 0, 1 },
        { "a lift carries him up", [Air, Air, "H.#.......", "#l########"], "Forward MovePlatformUp", false, 2, 2 },
        { "and down", [Air, "H.........", "#.........", "#u########"], "Forward MovePlatformDown", false, 2, 1 },
        { "a beam stops him", [".p........", "H.........", "#p########", Ground], "Forward", true, 0, 2 },
        { "not without its post", ["..p.......", Air, "H.p.......", Ground], "Forward Attack Forward", false, 3, 1 },
        { "he stands on a moving block", [Air, Air, "H.........", "#m########"], "Forward Wait", false, 2, 1 },
        { "and runs into it", [Air, Air, "H..m......", Ground], "Forward Forward Forward", true, 2, 1 },
    };

    /// <summary>
    /// An instruction takes the hero one cell on unless something stops him, even when it isn't
    /// Forward: "Attack Forward" ends at x = 2, and so does "Forward MovePlatformUp", one row
    /// higher. When he fails he stays in the cell before the obstacle, so a wall at x = 2 leaves
    /// him at x = 1.
    /// </summary>
    [Theory, MemberData(nameof(Cases))]
    public void BlocksStopOrCarryTheHero(string what, string[] rows, string program, bool failed, int x, int y)
    {
        using var stage = Stage(rows);
        stage.Tick(2);
        foreach (var name in program.Split(' '))
            stage.Do(name + "Instruction");
        // The description stands on both sides so that a failed comparison names its case.
        Assert.Equal((what, failed, x, y), (what, stage.Hero.Failed, stage.Hero.X, stage.Hero.Y));
    }

    [Fact]
    public void ACrateWithStrapsLosesOneWithEachBlow()
    {
        using var stage = Stage(Air, Air, "..3.......", Ground);
        var crate = stage.At<Destructable>(2, 1);
        // Gives the last character of each visible part's name, so an untouched crate reads
        // "e123". It asks for activity in the whole tree because the straps are children of the
        // crate and vanish with it.
        string Parts() =>
            string.Concat(
                ((string[])["crate", "crate/strap1", "crate/strap2", "crate/strap3"])
                    .Where(part => crate.Object.Require(part).ActiveInTree)
                    .Select(part => part[^1])
            );

        // The second round repeats the check after StartRun, which must bring back the crate and
        // its straps.
        for (var run = 0; run < 2; run++)
        {
            Assert.Equal("e123", Parts());
            Assert.True(crate.Destroy());
            Assert.Equal("e12", Parts());
            Assert.True(crate.Destroy());
            // After two blows the crate still blocks; the third breaks it. From then on it is
            // disabled, and Destroy returns false because nothing is left to break.
            Assert.True(crate.Enabled());
            Assert.True(crate.Destroy());
            Assert.Equal("", Parts());
            Assert.False(crate.Enabled());
            Assert.False(crate.Destroy());
            stage.StartRun();
        }
    }

    [Theory]
    [InlineData("", 1, false, false)]
    [InlineData("^^", 3, false, false)]
    [InlineData("^^v", 2, false, false)]
    [InlineData("^^^", 3, true, false)]
    [InlineData("v", 1, true, true)]
    [InlineData("v^", 2, true, true)]
    public void ALiftGoesUpAndDownBetweenItsEnds(string moves, int height, bool failed, bool tooLow)
    {
        // The lift starts at height 1 and can reach 3. Pushing it past either end fails during the
        // loop, but only pushing it below the lower end also sets HasFailed. The height stays
        // within its limits and the failure sticks: "v^" ends at height 2 and has still failed.
        using var stage = Stage(Air, Air, Air, "####l#####");
        var lift = stage.At<ExtendablePlatform>(4, 0);
        foreach (var move in moves)
        {
            lift.Execute(move == '^' ? 1 : -1);
            stage.Tick();
        }
        Assert.Equal((failed, tooLow), (lift.HasFailedDuringLoop(), lift.HasFailed()));
        // The plate's local position counts from 0, so height 3 puts it at 2.
        Assert.Equal(height - 1, lift.Object.Require("plate").LocalPosition.Y);
        // The collider's top is at the lift's height.
        var above = stage.Grid.GetCellPosition(4, 3) + new Vector3(0, 54, 0);
        // The ray falls from above the top row onto the lift. Its bottom edge is at -60 and each
        // unit of height adds 54, so height 1 gives -6 and height 3 gives 102.
        Assert.Equal(-60 + height * 54, stage.World.Physics.Raycast(above, -Vector3.UnitY)!.Value.Point.Y);

        stage.StartRun();
        Assert.Equal((false, false), (lift.HasFailedDuringLoop(), lift.HasFailed()));
        Assert.Equal(0, lift.Object.Require("plate").LocalPosition.Y);
        // Back at height 1, the collider is one cell tall again.
        Assert.Equal(54, lift.Object.Require<BoxCollider>().Bounds.Size.Y);
    }

    [Theory]
    [InlineData("....p.....", "..........", "..p.p.....", 4, 2)]
    [InlineData("..p.*..p..", "..........", "..........", 5, 3)]
    public void ABeamConnectsTwoPostsUntilOneBreaks(string top, string middle, string bottom, int x, int y)
    {
        // The first map tests a vertical beam through (4, 2); the second tests a horizontal one
        // through (5, 3), which a star between the posts doesn't interrupt.
        using var stage = Stage(top, middle, bottom, Ground);
        var posts = stage.Grid.GetAllItemsOfType<LazerGate>();
        // The ray runs through the middle of the cell from 20 units left and below it. Its length
        // of 56 is just under the 56.6 of a 40 by 40 diagonal, so it stays inside the cell. A hit
        // counts only if the object has a Collidable.
        bool IsInTheWay()
        {
            var cell = stage.Grid.GetCellPosition(x, y);
            // A diagonal ray crosses both horizontal and vertical beams.
            return stage.World.Physics.Raycast(cell - new Vector3(20, 20, 0), new Vector3(1, 1, 0), 56) is { } hit
                && hit.Object.Get<Collidable>() is not null;
        }

        // The last two posts are the ends of the tested beam; the first map has another post whose
        // loss wouldn't clear that cell. StartRun restores the broken post, so each end is tried
        // on its own.
        foreach (var post in posts[^2..])
        {
            Assert.True(IsInTheWay());
            post.Object.Require<Destructable>().Destroy();
            Assert.False(IsInTheWay());
            stage.StartRun();
        }
        Assert.True(IsInTheWay());
    }

    [Fact]
    public void PostsStayUnpairedWhenABlockBetweenThemMovesAway()
    {
        // The moving block stands between the posts at x = 2 and x = 6. No beam may appear after a
        // tick has let it move, nor after a new run starts.
        using var stage = Stage(Air, Air, "..p.m.p...", Ground);
        var beams = () => stage.World.FindAll<LineRenderer>().Count(static line => line.Object.Name == "beam");
        stage.Tick();
        Assert.Equal(0, beams());
        stage.StartRun();
        Assert.Equal(0, beams());
    }

    [Theory]
    [InlineData('m', 0, 1)]
    [InlineData('r', 2, 0)]
    public void ABlockMovesBackAndForthWithTheTicks(char letter, int x, int y)
    {
        using var stage = Stage(Air, Air, $"...{letter}......", Ground);
        var block = stage.At<Magnetic>(3, 1);
        var (home, away) = (stage.Grid.GetCellPosition(3, 1), stage.Grid.GetCellPosition(3 + x, 1 + y));
        // Within a half second the target switches from home to away between 0.25 s and 0.4 s, and
        // the block has arrived by 0.5 s. The next tick sends it home and the one after begins the
        // cycle again, so the second round must match the first.
        for (var round = 0; round < 2; round++)
        {
            stage.Game.Seconds(0.25);
            Assert.Equal(home, block.TargetPosition);
            stage.Game.Seconds(0.15);
            TestWorld.AssertNear(away, block.TargetPosition);
            stage.Game.Seconds(0.1);
            TestWorld.AssertNear(away, block.Object.Position);
            block.Tick();
            stage.Game.Seconds(0.5);
            TestWorld.AssertNear(home, block.Object.Position);
            block.Tick();
        }
        stage.Game.Seconds(0.4);
        // Starting a run in mid-move returns the block to its start.
        stage.StartRun();
        Assert.Equal(home, block.Object.Position);
        // No tick is given here, so the new run itself must set the block moving.
        stage.Game.Seconds(0.5);
        TestWorld.AssertNear(away, block.Object.Position);
    }

    /// <summary>Each case lists the hero cells that keep a block at (4, 1) from moving.</summary>
    [Theory]
    [InlineData('m', "4,2 4,0")]
    [InlineData('r', "3,1 5,1 6,1")]
    public void ABlockDoesntPushTheHero(char letter, string places)
    {
        // The blocking cells include one behind the block as well as those on its way: r moves
        // right by two, yet the hero at (3, 1) holds it too.
        using var stage = Stage("H.........", Air, $"....{letter}.....", Air);
        var block = stage.At<Magnetic>(4, 1);
        var home = block.Object.Position;
        var stays = new List<string>();
        for (var x = 0; x < stage.Grid.Collumns; x++)
        for (var y = 0; y < stage.Grid.Rows; y++)
        {
            // The block's own cell is skipped, since the hero can't be placed there without
            // overlapping it.
            if ((x, y) == (4, 1))
                continue;
            stage.Hero.Setup(stage.Grid, x, y);
            // Reset comes before the tick so that each hero cell is tried with the block at home,
            // whatever the previous one did.
            block.Reset();
            block.Tick();
            stage.Game.Seconds(0.5);
            if (block.Object.Position == home)
                stays.Add($"{x},{y}");
        }
        // Both lists are sorted because the scan goes column by column and the expected cells are
        // in no such order.
        Assert.Equal(places.Split(' ').Order(), stays.Order());
    }

    [Fact]
    public void AHopperHopsEachSecond()
    {
        using var stage = Stage(Air, Air, "...h......", Ground);
        var hopper = stage.At<Jumpable>(3, 1).Object;
        var ground = hopper.Position.Y;
        var heights = new List<float>();
        // The hopper joins the update loop 0.1 s after it starts.
        for (var frame = 0; frame < 8 + 180; frame++)
        {
            stage.Game.Frames(1);
            heights.Add((hopper.Position.Y - ground) / 54);
        }
        Assert.Equal(1, heights.Max(), 0.01f);
        // Counts the frames in which the hopper rises past half a cell. That happens once per hop,
        // so 180 frames, at 60 to a second, must give three.
        Assert.Equal(
            3,
            Enumerable.Range(1, heights.Count - 1).Count(frame => heights[frame] > 0.5f && heights[frame - 1] <= 0.5f)
        );
        // These 0.3 s put the hopper in mid-hop, so StartRun has to bring it back to the ground.
        stage.Game.Seconds(0.3);
        stage.StartRun();
        Assert.Equal(ground, hopper.Position.Y);
    }

    [Theory]
    [InlineData('m')]
    [InlineData('h')]
    public void WhatMovesStandsStillAfterAFailureUntilTheNextRun(char letter)
    {
        using var stage = Stage(Air, Air, $"...{letter}......", Ground);
        var item = stage.Grid.GetCell(3, 1).Child!;
        var home = item.Position;
        // At 0.45 s both kinds of item are away from home, so stopping them there shows that they
        // freeze in place and don't return.
        stage.Game.Seconds(0.45);
        foreach (var part in stage.Grid.GetAllItemsOfType<PlayStateItem>())
            part.Stop();
        var stopped = item.Position;
        Assert.NotEqual(home, stopped);
        stage.Game.Seconds(1.5);
        Assert.Equal(stopped, item.Position);
        stage.StartRun();
        stage.Game.Seconds(0.45);
        Assert.NotEqual(home, item.Position);
    }

    [Fact]
    public void ALongBlockCoversAllItsCells()
    {
        using var stage = Stage(Air, Air, "...g......", Ground);
        stage.Game.Frames(3);
        // The log starts at x = 3 and covers two cells. The second points back to the first as its
        // parent, the first lists the second as linked, and the cell after them stays free.
        var (log, beside) = (stage.Grid.GetCell(3, 1), stage.Grid.GetCell(4, 1));
        Assert.Equal(log, beside.ParentCell);
        Assert.Equal([beside], log.LinkedCells);
        Assert.Null(stage.Grid.GetCell(5, 1).ParentCell);
    }

    [Theory]
    [InlineData("LoopStart Attack LoopEnd3", "GameCelebrate")]
    [InlineData("LoopStart Attack LoopEnd2", "Rewinding")]
    public void ALoopBreaksACrateWithStraps(string program, string end)
    {
        // The crate takes three blows, so a loop of two ends with it still standing and the run
        // rewinds.
        using var level = new PlayedLevel(
            Difficulty.Hard,
            new Section("Forward Forward Forward", Air, Air, "H.3......E", Ground)
        );
        level.Play(program);
        level.Until(end);
    }

    [Fact]
    public void ItemsAreRewoundWithTheHero()
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            new Section("Forward Forward Forward", Air, Air, "Hc.......E", "##u#######")
        );
        var crate = level.Grid.GetCell(1, 1).Object.Require("Crate/crate");
        // PlayedLevel has its own letters: here u is a Lift1 that starts low, not the Lift2 of
        // _items.
        var plate = level.Grid.GetCell(2, 0).Object.Require("Lift1/plate");
        level.Play("Attack Forward MovePlatformUp -");
        level.Until("Rewinding");
        Assert.Equal((false, 1), (crate.Active, plate.LocalPosition.Y));
        // Steps one frame at a time until the rewind is over and the crate is back. The check
        // inside also ends the wait if the hero reaches his start cell while the crate is still
        // missing.
        while (level.Hero.Rewinding || !crate.Active)
        {
            level.Game.Frames(1);
            // The crate is restored before the hero is rewound to its start cell.
            Assert.True(crate.Active || level.Hero.Object.Position.X > level.Grid.GetCellPosition(0, 1).X);
        }
        Assert.Equal(0, plate.LocalPosition.Y);
    }
}
