/*
 * Draws small levels as text, lets a hero act in them and checks the queue, loops, the goal,
 * failures and lifts. The first string is the top row and the last is row 0, so an H in the third
 * of four strings starts at (0, 1). Act runs a script such as "move 1 0, wait 1" to its end, while
 * ExecuteMove and Tick let a test look in between. A lift runs apart from the hero and has to be
 * started through its own Execute. StartRun readies the same stage for another run.
 */
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>Rules that all actors share, tested with the walking hero.</summary>
public class ActorTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>After an action with no duration, the next action waits for the next tick.</summary>
    [Fact]
    public void ActionsWaitForTicks()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = stage.Hero;
        hero.AddMoveToQueue(hero.Zap, 1);
        hero.AddMoveToQueue(hero.Move, 1, 0);
        hero.AddMoveToQueue(hero.Move, 1, 0);
        hero.ExecuteMove();
        // The column is read once before the first tick and once after each one. Zap uses up the
        // start, the first tick begins the move to 1, the second the move to 2, and the third ends
        // the queue without changing X.
        var columns = new List<int> { hero.X };
        while (hero.Animating)
        {
            stage.Tick();
            columns.Add(hero.X);
        }
        Assert.Equal([0, 1, 2, 2], columns);
        // The previous cell is the one where the whole queue began, not (1, 1), where the last
        // move began.
        Assert.Equal((0, 1), (hero.PrevX, hero.PrevY));
    }

    /// <summary>
    /// The position of the loop's end in the solution decides the loop's extent and whether it is shallow.
    /// </summary>
    [Theory]
    [InlineData(2, 4, true)]
    [InlineData(2, 5, false)]
    [InlineData(0, 9, false)]
    public void ALoopsExtentComesFromItsEndSlot(int start, int end, bool isShallow)
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var hero = stage.Hero;
        var solution = Enumerable.Repeat("ForwardInstruction", 10).ToArray();
        solution[end] = "LoopEndInstruction";
        // SaveStartLoopPosition takes the loop's end from the solution, so the run must have the
        // solution first.
        stage.StartRun(solution);
        stage.Act($"move {start} 0");
        Assert.False(hero.IsAtEndOfLoop());
        hero.SaveStartLoopPosition();
        // For start 2 and end 4, the body is column 3 alone, which makes the loop shallow. With
        // end 5 it has columns 3 and 4 and is no longer shallow.
        Assert.Equal((start + 1, 1, end), (hero.CachedLoopStartX, hero.CachedLoopStartY, hero.CurrentLoopEndX));
        Assert.Equal(isShallow, hero.EnteredShallowLoop());
        while (!hero.IsAtEndOfLoop())
            stage.Act("move 1 0");
        // The loop's last column is one before the end slot, so with slot 9 the hero walks from
        // column 0 to 8.
        Assert.Equal(end - 1, hero.X);
    }

    [Fact]
    public void TheGoalIsReachedOnceAndEndsAllMoves()
    {
        using var stage = new Stage(Air, Air, "H.E.......", Ground);
        var hero = (CharacterActor)stage.Hero;
        var (celebrated, succeeded) = (0, 0);
        hero.OnActorCelebrate.Add(() => celebrated++);
        hero.OnCharacterSuccess.Add(() => succeeded++);

        // A ghost that reaches the goal completes the stage but sets off no celebration.
        hero.CreateGhost(onlyGhost: false);
        stage.Act("move 2 0");
        Assert.Equal((true, 0), (hero.StageComplete, celebrated));
        hero.RemoveGhost();

        stage.StartRun();
        // Drops whatever was counted so far, so that the number below belongs to the real run
        // alone.
        succeeded = 0;
        stage.Act("move 2 0, move 1 0, wait 1");
        // The first move arrives and celebrates. The other two actions just report success again,
        // which makes three, and the hero stays in column 2 although "move 1 0" would lead to 3.
        Assert.Equal((true, 1, 3), (hero.StageComplete, celebrated, succeeded));
        Assert.Equal((2, 1), stage.HeroCell);
        Assert.Equal("cheer", hero.Object.GetInChildren<Animator>()!.State);
    }

    /// <summary>
    /// From row 1 of rows 0 to 3, the first case aims at row 4 and the next two at row -1. The ride
    /// has no lift under it.
    /// </summary>
    [Theory]
    [InlineData("move 0 3")]
    [InlineData("move 0 -2")]
    [InlineData("jump 0 -2")]
    [InlineData("ride 1")]
    [InlineData("none")]
    public void LeavingTheGridOrRidingNothingFails(string action)
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        stage.Act(action);
        Assert.True(stage.Hero.Failed);
        // The camera target stays where the failure happened.
        Assert.NotEqual(stage.Hero.Object, stage.Hero.CameraFollowTarget!.Parent);
        stage.StartRun();
        Assert.False(stage.Hero.Failed);
        Assert.Equal(stage.Hero.Object, stage.Hero.CameraFollowTarget!.Parent);
    }

    /// <summary>
    /// A lift carries the hero up to the top row and down to the row above the ground, but no further.
    /// </summary>
    [Theory]
    [InlineData("ride 1", 2)]
    [InlineData("ride 1, ride 1", 3)]
    [InlineData("ride 1, ride 1, ride 1", null)]
    [InlineData("ride 1, ride -1", 1)]
    [InlineData("ride -1", null)]
    public void AHeroRidesTheLiftUnderIt(string rides, int? row)
    {
        var things = new Dictionary<char, Stage.Item> { ['L'] = new("shared", "Lift1") };
        using var stage = new Stage(things, "Rennic", Air, Air, "H.........", "#L########");
        stage.Act("move 1 0");
        foreach (var ride in rides.Split(", "))
        {
            // The lift gets its order before the hero rides, in the same direction, so that both
            // travel during the same tick.
            stage.At<ExtendablePlatform>(1, 0).Execute(ride.EndsWith("-1", StringComparison.Ordinal) ? -1 : 1);
            stage.Act(ride);
        }
        Assert.Equal(row is null, stage.Hero.Failed);
        if (row is not { } y)
            return;
        // One tick for the step onto the lift and one for each ride: "ride 1, ride -1" takes 3 and
        // ends in row 1 again.
        Assert.Equal((1 + rides.Split(", ").Length, (1, y)), (stage.Ticks, stage.HeroCell));
        TestWorld.AssertNear(stage.Grid.GetCellPosition(1, y), stage.Hero.Object.Position);
    }

    [Fact]
    public void AHeroWhoHitsABlockAfterARideStaysOnTheLift()
    {
        var things = new Dictionary<char, Stage.Item> { ['L'] = new("shared", "Lift1") };
        using var stage = new Stage(things, "Rennic", Air, "..#.......", "H.........", "#L########");
        stage.Act("move 1 0");
        stage.At<ExtendablePlatform>(1, 0).Execute(1);
        // The ride ends in row 2, where the block in column 2 stops the step. The hero must not
        // drop back to row 1, where it boarded.
        stage.Act("ride 1, move 1 0");
        Assert.Equal((true, (1, 2)), (stage.Hero.Failed, stage.HeroCell));
    }

    [Fact]
    public void AHeroWhoArrivesWhileAnItemFailsTheRunDoesNotCelebrate()
    {
        var things = new Dictionary<char, Stage.Item> { ['L'] = new("shared", "Lift1") };
        using var stage = new Stage(things, "Rennic", Air, Air, "H.E.......", "#####L####");
        // The handler throws, so it catches a celebration at whatever moment it comes. Hero and
        // lift don't touch here; it is the failed run that has to hold back the celebration.
        stage.Hero.OnActorCelebrate.Add(() => Assert.Fail("The run has failed."));
        // Below its lowest height, the lift fails.
        stage.At<ExtendablePlatform>(5, 0).Execute(-1);
        stage.Act("move 2 0");
        Assert.False(stage.Hero.StageComplete);
    }
}
