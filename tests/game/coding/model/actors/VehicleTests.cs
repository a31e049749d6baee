/*
 * Drives a vehicle through small levels and checks cloning, pauses for eggs, the exit, crashes and
 * attacks. Road builds a stage without extra items, in which Do carries out a single instruction;
 * where several vehicles run together, Play takes a whole program through the engine instead. Row
 * 0 is at the bottom, and a vehicle fails when it leaves the four rows or hits a block. After a
 * failure the tests go on ticking by hand, because the way back and the failure animation take
 * time.
 */
using Zorvane.Core;
using Zorvane.Core.Actors;

namespace Zorvane.Tests;

public class VehicleTests
{
    /// <summary>
    /// Each case gives a column from the bottom up and the clone's expected row; -1 if there is no room.
    /// </summary>
    [Theory]
    [InlineData("H...", 1)]
    [InlineData("H#..", 2)]
    [InlineData(".H..", 2)]
    [InlineData(".H#.", 0)]
    [InlineData("H##.", 3)]
    [InlineData("##H#", -1)]
    public void ClonesIntoTheNextFreeCell(string collumn, int row)
    {
        // The column is turned over because Stage expects the top row first. Each character
        // becomes column 0 of its own row.
        using var stage = Road([.. collumn.Reverse().Select(cell => $"{cell}.........")]);
        // Stays -1 if no clone is reported, which matches the expected row of that case.
        var found = -1;
        stage.Grid.OnActorCloned.Add(clone => found = clone.Y);
        stage.Do("CloneInstruction");
        // The nearest free row is taken, and the upper one if two are equally near: ".H.." gives
        // 2, and ".H#." gives 0 rather than 3.
        Assert.Equal((row, row < 0), (found, stage.Hero.Failed));
        Assert.Equal(row < 0 ? 0 : 1, stage.Ticks);
    }

    [Fact]
    public void NewClonesAvoidCellsWithOtherVehicles()
    {
        using var level = Play("Clone Forward Clone", "..........", "H.....E...");
        // Row 1 has no block, but the first clone is there, so the next one goes to row 2.
        Assert.Equal([0, 1, 2], level.Engine.Actors.Select(actor => actor.Y));
    }

    /// <summary>All vehicles pause, whether the original or the clone collects the egg.</summary>
    [Theory]
    [InlineData("..........", "H.K......E")]
    [InlineData("..K.......", "H........E")]
    public void AllWaitForAnEgg(string above, string own)
    {
        using var level = Play("Clone", above, own);
        // One tick for the clone, nine to the exit, and the pause.
        Assert.Equal("Started@0 GameCelebrate@7", level.TakeTimes());
    }

    /// <summary>
    /// Returns the level after the celebration, with two free rows above the given ones as room for
    /// clones. The caller owns it and has to dispose of it.
    /// </summary>
    static PlayedLevel Play(string program, string above, string own)
    {
        var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) => document.SelectedCharacter = "Vehicle",
            new Section(program, "..........", "..........", above, own)
        );
        level.Play();
        level.Until("GameCelebrate");
        return level;
    }

    [Fact]
    public void StopsAtTheExit()
    {
        using var stage = Road("..........", "..........", "..........", "H.E.......");
        var (cheers, arrivals) = (0, 0);
        stage.Hero.OnActorCelebrate.Add(() => cheers++);
        ((VehicleActor)stage.Hero).OnVehicleSuccess.Add(() => arrivals++);
        stage.Do("ForwardInstruction");
        Assert.Equal((false, 0), (stage.Hero.StageComplete, arrivals));
        stage.Do("ForwardInstruction");
        // At the exit, Up and Forward no longer move the vehicle. Both report an arrival again,
        // which makes three, but the cheer isn't repeated.
        stage.Do("UpInstruction");
        stage.Do("ForwardInstruction");
        Assert.True(stage.Hero.StageComplete);
        Assert.Equal((2, 0), stage.HeroCell);
        Assert.Equal((1, 3), (cheers, arrivals));
    }

    /// <summary>
    /// From row 1, the third step up would lead to row 4 and the second step down to row -1; the
    /// steps before them must succeed.
    /// </summary>
    [Theory]
    [InlineData("UpInstruction", 3)]
    [InlineData("DownInstruction", 2)]
    public void FailsOutsideTheRows(string way, int steps)
    {
        using var stage = Road("..........", "..........", "H.........", "..........");
        for (var step = 1; step <= steps; step++)
        {
            Assert.False(stage.Hero.Failed);
            stage.Do(way);
        }
        Assert.True(stage.Hero.Failed);
        // Outside the rows there is no bounce: the vehicle stays where it failed.
        var failedAt = stage.Hero.Object.Position;
        stage.Tick(4);
        Assert.False(stage.Hero.Animating);
        TestWorld.AssertNear(failedAt, stage.Hero.Object.Position);
        var over = false;
        stage.Hero.PlayFailAnimation("", () => over = true);
        Assert.True(stage.Hero.CameraZoomIn);
        stage.Tick(2);
        Assert.True(over);
    }

    /// <summary>
    /// After a collision past a corner, the vehicle returns only to the corner unless the flag is set.
    /// </summary>
    [Theory]
    [InlineData("Forward", false, "..........", "..........", "H#........", 1)]
    [InlineData("Up", false, "..........", ".#........", "H.........", 2)]
    [InlineData("Up", true, "..........", ".#........", "H.........", 1)]
    public void BouncesBackFromObstacles(string way, bool allTheWay, string top, string above, string own, int row)
    {
        // The vehicle starts at (0, 1). Up leads by way of the corner (0, 2) towards (1, 2), where
        // the block is, so row 2 means back to the corner and row 1 back to the start.
        using var stage = Road(top, above, own, "..........");
        ((VehicleActor)stage.Hero).CanMoveBackWhenHittingObjectsAboveOrBelow = allTheWay;
        stage.Do(way + "Instruction");
        Assert.Equal((true, true), (stage.Hero.Failed, stage.Hero.CameraZoomIn));
        // Do returns as soon as the vehicle fails, before a tick has passed. The bounce takes
        // place in the two ticks that follow.
        Assert.Equal(0, stage.Ticks);
        stage.Tick(2);
        TestWorld.AssertNear(stage.Grid.GetCellPosition(0, row), stage.Hero.Object.Position);
    }

    [Fact]
    public void AnAttackBreaksTheCrateAhead()
    {
        var things = new Dictionary<char, Stage.Item> { ['c'] = new("shared", "Crate") };
        using var stage = new Stage(things, "Vehicle", "..........", "..........", "..........", "Hc........");
        stage.Do("AttackInstruction");
        Assert.Equal((false, 1), (stage.Hero.Failed, stage.Hero.X));
        // The vehicle also drives into the crate's cell, which adds one tick to the attack's
        // length.
        Assert.Equal(VehicleDisplay.AttackLength + 1, stage.Ticks);

        // While the camera is zoomed in, the attack's duration is ignored.
        stage.StartRun();
        stage.Hero.CameraZoomIn = true;
        stage.Do("AttackInstruction");
        Assert.Equal(2, stage.Ticks);
    }

    [Fact]
    public void AnEggAddsTicksToAMove()
    {
        using var stage = Road("..........", "..........", "..........", "H.........");
        // Hand-written levels can have the egg as a cell's subtype.
        stage.Grid.GetCell(1, 0).Data!.SubType = ItemType.EasterEgg;
        stage.Do("ForwardInstruction");
        // One tick for the move and two for the subtype. The cell has no egg object, so the longer
        // pause of four ticks doesn't occur.
        Assert.Equal(3, stage.Ticks);

        stage.Hero.AddMoveToQueue(stage.Hero.Move, 1, 0);
        stage.Hero.ExecuteMove();
        // Asked for during a move, the pause adds four ticks to its one. After four the vehicle is
        // still busy, and the fifth ends both the move and the zoom.
        stage.Hero.PauseForEasterEgg();
        stage.Tick(4);
        Assert.Equal((true, true), (stage.Hero.Animating, stage.Hero.CameraZoomIn));
        stage.Tick(1);
        Assert.Equal((false, false), (stage.Hero.Animating, stage.Hero.CameraZoomIn));
        Assert.Equal((2, 0), stage.HeroCell);

        // An interrupted pause doesn't delay the next run.
        stage.Hero.PauseForEasterEgg();
        stage.StartRun();
        stage.Do("ZappingInstruction");
        // A pause left over from before would add its four ticks to these.
        Assert.Equal(1 + 3, stage.Ticks);
    }

    static Stage Road(params string[] rows) => new([], "Vehicle", rows);
}
