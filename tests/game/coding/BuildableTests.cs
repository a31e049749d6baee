/*
 * Runs instructions on a machine that stands at the left end of an empty belt, and checks what it
 * builds, how many ticks that takes and how far it moves. Every test gets a fresh stage from Belt,
 * so the ticks count from its start.
 */
using Zorvane.Core.Actors;

namespace Zorvane.Tests;

public class BuildableTests
{
    /// <summary>A piece takes as long as the display says, an unknown one until the next tick; then the belt moves on.</summary>
    [Fact]
    public void BuildsPieceByPiece()
    {
        using var stage = Belt();
        var times = new List<int>();
        foreach (var piece in new[] { "DropCake", "IceCake", "AddCandles", "BuilderStep1" })
        {
            stage.Do(piece + "Instruction");
            times.Add(stage.Ticks);
        }
        // These are running totals: the pieces take 2, 4, 2 and 2 ticks.
        Assert.Equal([2, 6, 8, 10], times);
        Assert.Equal(
            ["DropCake", "IceCake", "AddCandles", "BuilderStep1"],
            stage.Hero.Object.Get<BuildableDisplay>()!.Built
        );
        // Four pieces move it four columns on, one for each, including the unknown BuilderStep1.
        Assert.Equal((4, 0), stage.Place);
        TestWorld.Near(stage.Grid.GetCellPosition(4, 0), stage.Hero.Object.Position);
    }

    /// <summary>It can't wait, but goes on.</summary>
    [Fact]
    public void PassesOverWhatItCannotDo()
    {
        using var stage = Belt();
        stage.Do("WaitInstruction");
        Assert.Equal((1, 0), stage.Place);
        Assert.Equal(2, stage.Ticks);
    }

    [Fact]
    public void FailsWithTheInstructionThatWasCalledFor()
    {
        using var stage = Belt();
        var (failed, over) = ("", false);
        ((BuildableActor)stage.Hero).OnCharacterFail.Add((name, _) => failed = name);
        // The name is reported at once, but the callback must wait for the animation, which is
        // over within four ticks.
        stage.Hero.PlayFailAnimation("IceCakeInstruction", () => over = true);
        Assert.Equal(("IceCakeInstruction", false), (failed, over));
        stage.Tick(4);
        Assert.True(over);
    }

    static Stage Belt() => new([], "Machine", "..........", "..........", "..........", "H.........");
}
