/*
 * Plays short programs with loops on small stages and checks where the hero ends up, how many
 * ticks that takes and what a LoopEnd says about itself. Road builds the stage, End attaches a
 * LoopEnd with its number of passes, and Play runs a whole program and notes the hero's column
 * after each slot. The way back to the loop's first slot is taken in Play, which asks the LoopEnd
 * through LoopsAvailable whether another pass is due.
 */
using Zorvane.Instructions;

namespace Zorvane.Tests;

public class LoopTests
{
    /// <summary>The slots that are played, each with the column in which it leaves the actor.</summary>
    [Theory]
    [InlineData("Rennic", "LoopStart Forward LoopEnd:3 Forward", "0-1 1-1 2-1 1-1 2-1 1-1 2-3 3-4", 12)]
    [InlineData("Rennic", "LoopStart Jump LoopEnd:2 Forward", "0-1 1-1 2-1 1-1 2-3 3-4", 12)]
    [InlineData("Vehicle", "LoopStart Forward LoopEnd:3 Forward", "0-1 1-1 2-1 1-1 2-1 1-1 2-3 3-4", 12)]
    [InlineData("Vehicle", "LoopStart Forward LoopEnd:1 Forward", "0-1 1-1 2-3 3-4", 6)]
    [InlineData("Vehicle", "LoopStart Forward LoopEnd:0 Forward", "0-1 1-1 2-3 3-4", 6)]
    [InlineData("Vehicle", "LoopStart Wait Forward Forward LoopEnd:2", "0-1 1-2 2-3 3-3 4-1 1-2 2-3 3-3 4-5", 14)]
    [InlineData("Vehicle", "LoopStart Attack LoopEnd:2 Attack", "0-1 1-1 2-1 1-1 2-3 3-4", 13)]
    [InlineData(
        "Vehicle",
        "LoopStart Up LoopEnd:2 LoopStart Down LoopEnd:2",
        "0-1 1-1 2-1 1-1 2-3 3-4 4-4 5-4 4-4 5-6",
        16
    )]
    [InlineData("Vehicle", "LoopStart Forward Forward", "0-1 1-1 2-1", 3)]
    public void PlaysTheSlotsOfALoopAgain(string hero, string program, string expected, int ticks)
    {
        using var stage = Road(hero);
        Assert.Equal(expected, Play(stage, program));
        // A further pass over a single Forward costs 3 ticks: the vehicle needs 6 for LoopEnd:1
        // and 12 for LoopEnd:3. LoopEnd:0 takes 6 as well, because the body has been played once
        // before its end is reached.
        Assert.Equal(ticks, stage.Ticks);
        TestWorld.Near(stage.Grid.GetCellPosition(stage.Hero.X, stage.Hero.Y), stage.Hero.Object.Position);
    }

    [Theory]
    // Down from a ledge into the loop's last column, and on below the block that hangs there.
    [InlineData("LoopStart Forward LoopEnd:2 Forward", "..........", "H..#......", "##........", "##########")]
    // Onto a block in that column, which the hero reaches with the jump before it.
    [InlineData("LoopStart Jump LoopEnd:2 Forward", "..........", "..........", "H.#.......", "##########")]
    public void SettlesOnWhatIsThere(string program, params string[] rows)
    {
        using var stage = new Stage(rows);
        Play(stage, program);
        Assert.False(stage.Hero.Failed);
        Assert.Equal((4, 1), stage.Place);
        TestWorld.Near(stage.Grid.GetCellPosition(4, 1), stage.Hero.Object.Position);
    }

    [Fact]
    public void ShowsThePassesThatAreLeft()
    {
        using var stage = Road();
        var shown = new List<string>();
        var end = End(stage, 2);
        end.InstructionReset.Add((_, animate) => shown.Add($"{end.LoopsRemaining()} {animate}"));
        end.InstructionExecuted.Add((_, animate) => shown.Add($"{end.LoopsRemaining()} {animate}"));
        // End has reset the instruction before the handlers were added, so the entries come from
        // these three calls alone: 1 and 0 passes left, then 2 again without animation.
        stage.Do(end);
        stage.Do(end);
        end.Reset();
        Assert.Equal(["1 True", "0 True", "2 False"], shown);
    }

    [Fact]
    public void KnowsWhetherAGhostPlaysIt()
    {
        using var stage = Road();
        var end = End(stage, 3);
        stage.Hero.CreateGhost(false);
        Assert.False(end.GhostMode);
        stage.Do(end);
        Assert.True(end.GhostMode);
        stage.Hero.RemoveGhost();
        // Playing the slot with a ghost set the mode, and removing the ghost clears it at once,
        // without another play or reset.
        Assert.False(end.GhostMode);
    }

    /// <summary>Only one of them counts, and the others go the same way.</summary>
    [Fact]
    public void TakesAllActorsAlong()
    {
        using var stage = Road();
        Assert.Equal("0-0 1-1 2-2 3-3 4-2 3-3 4-2 3-3 4-5", Play(stage, "Clone Forward LoopStart Forward LoopEnd:3"));
        Assert.Equal([(5, 1), (5, 2)], stage.Actors.Select(actor => (actor.X, actor.Y)));
    }

    /// <summary>
    /// Rennic gets a floor under the start in row 1, while the vehicle keeps its row over empty
    /// cells.
    /// </summary>
    static Stage Road(string hero = "Vehicle") =>
        new([], hero, "..........", "..........", "H.........", hero == "Rennic" ? "##########" : "..........");

    static LoopEndInstruction End(Stage stage, int loops)
    {
        var end = (LoopEndInstruction)InstructionManifest.Attach("LoopEndInstruction", stage.World.Create("slot"))!;
        end.Loops = loops;
        // Has to follow the new Loops, so that the countdown starts from it: with 2,
        // LoopsRemaining is 2 again after a reset.
        end.Reset();
        return end;
    }

    /// <summary>Plays a program slot by slot as the engine does.</summary>
    static string Play(Stage stage, string program)
    {
        var slots = program.Split(' ').Select(slot => slot.Split(':')).ToArray();
        var instructions = slots.Select(slot =>
            slot.Length > 1
                ? End(stage, int.Parse(slot[1]))
                : InstructionManifest.Attach(slot[0] + "Instruction", stage.World.Create("slot"))!
        );
        // The query above is lazy and attaches new instructions each time it is enumerated. The
        // array runs it once, so the tiles named in Begin are the ones played below.
        var tiles = instructions.ToArray();
        stage.Begin([.. tiles.Select(tile => tile.Name())]);
        var played = new List<string>();
        var loop = 0;
        for (var x = 0; x < tiles.Length; )
        {
            stage.Do(tiles[x], x);
            played.Add($"{x}-{stage.Hero.X}");
            if (tiles[x] is LoopStartInstruction)
                loop = x + 1;
            // With LoopEnd:2 in slot 2 and its start in slot 0, loop is 1: the first time x goes
            // back to 1, the second time on to 3. LoopStart itself isn't played again, and a later
            // one moves the target.
            x = tiles[x] is LoopEndInstruction end && end.LoopsAvailable() ? loop : x + 1;
        }
        return string.Join(" ", played);
    }
}
