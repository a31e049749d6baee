/*
 * Checks how the vehicle behaves on small grids when it clones itself, arrives, leaves the rows,
 * crashes or pauses. Most tests play instructions by name with stage.Do. Those that must interfere
 * with a step fill the hero's queue with AddMoveToQueue, start it with ExecuteMove, and then pass
 * the time themselves with Tick.
 */
using Zorvane.Core;
using Zorvane.Core.Actors;

namespace Zorvane.Tests;

public class VehicleTests
{
    /// <summary>A column of the grid from the bottom up, and the row in which the clone appears; -1 for nowhere.</summary>
    [Theory]
    [InlineData("H...", 1)]
    [InlineData("H#..", 2)]
    [InlineData(".H..", 2)]
    [InlineData(".H#.", 0)]
    [InlineData("H##.", 3)]
    [InlineData("##H#", -1)]
    public void ClonesIntoTheNextFreeCell(string collumn, int row)
    {
        // The column is written from the bottom up, but a stage takes its top row first, hence the
        // Reverse. The nearest free cell wins, and the upper one of two equally near: ".H.." gives
        // row 2, but ".H#." gives 0 although row 3 is free too.
        using var stage = Road([.. collumn.Reverse().Select(cell => $"{cell}.........")]);
        stage.Do("CloneInstruction");
        Assert.Equal(row < 0, stage.Hero.Failed);
        // The first actor is the hero itself, so it is skipped. Without a free cell the hero
        // fails, no actor is added and no tick passes.
        Assert.Equal(row < 0 ? [] : [row], stage.Actors.Skip(1).Select(clone => clone.Y));
        Assert.Equal(row < 0 ? 0 : 1, stage.Ticks);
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
        stage.Do("UpInstruction");
        stage.Do("ForwardInstruction");
        Assert.True(stage.Hero.StageComplete);
        Assert.Equal((2, 0), stage.Place);
        // The hero celebrates once, on reaching the exit in column 2. OnVehicleSuccess comes for
        // that step and for both instructions after it, which no longer move the hero: three times
        // in all.
        Assert.Equal((1, 3), (cheers, arrivals));
    }

    [Theory]
    [InlineData("UpInstruction", 3)]
    [InlineData("DownInstruction", 2)]
    public void FailsOutsideTheRows(string way, int steps)
    {
        using var stage = Road("..........", "..........", "H.........", "..........");
        for (var step = 1; step <= steps; step++)
        {
            // Checked before each step, so that only the last one may fail. From row 1 of 0 to 3,
            // the third Up leads out at the top and the second Down at the bottom.
            Assert.False(stage.Hero.Failed);
            stage.Do(way);
        }
        Assert.True(stage.Hero.Failed);
        var failedAt = stage.Hero.Object.Position;
        stage.Tick(4);
        Assert.False(stage.Hero.Animating);
        // A failed vehicle stays where it failed, with nothing left to animate, until
        // PlayFailAnimation is called. That zooms in at once and calls back within two ticks.
        TestWorld.Near(failedAt, stage.Hero.Object.Position);
        var over = false;
        stage.Hero.PlayFailAnimation("", () => over = true);
        Assert.True(stage.Hero.CameraZoomIn);
        stage.Tick(2);
        Assert.True(over);
    }

    /// <summary>A crash on the way to the exit, while the queue is empty: its cell is already that of the exit.</summary>
    [Fact]
    public void DoesNotCelebrateACrash()
    {
        using var stage = Road("..........", "..........", "..........", "HE........");
        stage.Hero.OnActorCelebrate.Add(() => Assert.Fail("It celebrates."));
        stage.Hero.AddMoveToQueue(stage.Hero.Move, 1, 0);
        stage.Hero.ExecuteMove();
        stage.Hero.ActorHitObject(null);
        stage.Tick(2);
        Assert.False(stage.Hero.StageComplete);
    }

    /// <summary>Nobody waits for one that has been hit, though it had something left to do.</summary>
    [Fact]
    public void ACrashEndsTheStep()
    {
        using var stage = Road("..........", "..........", "..........", "H.........");
        stage.Hero.AddMoveToQueue(stage.Hero.Wait, 1);
        stage.Hero.AddMoveToQueue(stage.Hero.Move, 1, 0);
        stage.Hero.ExecuteMove();
        stage.Hero.ActorHitObject(null);
        stage.Tick(1);
        Assert.False(stage.Hero.Animating);
        // The hit comes during the wait, so the move behind it is dropped from the queue and the
        // hero never leaves its first cell.
        Assert.Equal((0, 0), stage.Place);
    }

    [Fact]
    public void TakesItsTimeForAnEgg()
    {
        using var stage = Road("..........", "..........", "..........", "H.........");
        // As in levels that were written by hand.
        stage.Grid.GetCell(1, 0).Data!.SubType = ItemType.EasterEgg;
        stage.Do("ForwardInstruction");
        Assert.Equal(3, stage.Ticks);

        stage.Hero.AddMoveToQueue(stage.Hero.Move, 1, 0);
        stage.Hero.ExecuteMove();
        stage.Hero.PauseForEasterEgg();
        stage.Tick(4);
        Assert.Equal((true, true), (stage.Hero.Animating, stage.Hero.CameraZoomIn));
        // The move and its pause take five ticks together: after four the hero still counts as
        // animating with the camera close, and the fifth ends both.
        stage.Tick(1);
        Assert.Equal((false, false), (stage.Hero.Animating, stage.Hero.CameraZoomIn));
        Assert.Equal((2, 0), stage.Place);

        // A pause that was broken off doesn't hold up the next run.
        stage.Hero.PauseForEasterEgg();
        stage.Begin();
        stage.Do("ZappingInstruction");
        Assert.Equal(1 + 3, stage.Ticks);
    }

    /// <summary>
    /// The last string is row 0, so an H in the third of four rows starts at (0, 1).
    /// </summary>
    static Stage Road(params string[] rows) => new([], "Vehicle", rows);
}
