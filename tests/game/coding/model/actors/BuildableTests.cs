using Zorvane.Core.Actors;

namespace Zorvane.Tests;

public class BuildableTests
{
    /// <summary>
    /// A piece takes as long as the display reports, or until the next tick if it is unknown; then the belt moves.
    /// </summary>
    [Fact]
    public void BuildsPieceByPiece()
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) => document.SelectedCharacter = "Machine",
            new Section("DropCake IceCake AddCandles", "..........", "..........", "..........", "H........E")
        );
        level.Play();
        // Two, four and two ticks, and one for each other slot.
        Assert.Equal((2 + 4 + 2 + 7) * 0.5, level.Until("GameCelebrate"), 0.01);
        Assert.Equal(["DropCake", "IceCake", "AddCandles"], level.Hero.Object.Require<BuildableDisplay>().Built);
    }

    /// <summary>The machine doesn't support waiting, so it only moves on.</summary>
    [Fact]
    public void SkipsUnsupportedActions()
    {
        using var stage = Belt();
        stage.Do("WaitInstruction");
        Assert.Equal((1, 0), stage.HeroCell);
        Assert.Equal(2, stage.Ticks);
    }

    [Fact]
    public void FailureReportsTheRequiredInstruction()
    {
        using var stage = Belt();
        var (failed, over) = ("", false);
        ((BuildableActor)stage.Hero).OnCharacterFail.Add((name, _) => failed = name);
        stage.Hero.PlayFailAnimation("IceCakeInstruction", () => over = true);
        Assert.Equal(("IceCakeInstruction", false), (failed, over));
        stage.Tick(4);
        Assert.True(over);
    }

    static Stage Belt() => new([], "Machine", "..........", "..........", "..........", "H.........");
}
