using Zorvane.Instructions;

namespace Zorvane.Tests;

public class LoopTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>
    /// Hero, program, grid rows, the expected "slot@column of the hero" steps up to the end of the loops, and the ticks
    /// of the whole run.
    /// </summary>
    public static readonly TheoryData<string, string, string[], string, int> Programs = new()
    {
        { "Rennic", "LoopStart Forward LoopEnd1", [Air, Air, "H........E", Ground], "0@0 1@1 2@1 3@3", 12 },
        { "Rennic", "LoopStart Forward LoopEnd0", [Air, Air, "H........E", Ground], "0@0 1@1 2@1 3@3", 12 },
        {
            "Rennic",
            "LoopStart Wait Forward Forward LoopEnd2",
            [Air, Air, "H........E", Ground],
            "0@0 1@1 2@2 3@3 4@3 1@1 2@2 3@3 4@3 5@5",
            19
        },
        { "Rennic", "LoopStart Attack LoopEnd2", [Air, Air, "H........E", Ground], "0@0 1@1 2@1 1@1 2@1 3@3", 17 },
        // The hero jumps on the spot, and after the last jump steps onto the block in the loop end's column.
        { "Rennic", "LoopStart Jump LoopEnd2", [Air, Air, "H.#......E", Ground], "0@0 1@1 2@1 1@1 2@1 3@3", 17 },
        // The hero drops from a ledge in the loop end's column, and walks on under the next block.
        {
            "Rennic",
            "LoopStart Forward LoopEnd2",
            [Air, "H..#......", "##.......E", Ground],
            "0@0 1@1 2@1 1@1 2@1 3@3",
            16
        },
        {
            "Vehicle",
            "LoopStart Up LoopEnd2 LoopStart Down LoopEnd2",
            [Air, Air, Air, "H........E"],
            "0@0 1@1 2@1 1@1 2@1 3@3 4@4 5@4 4@4 5@4 6@6",
            20
        },
        // Two vehicles, of which only one counts the passes.
        {
            "Vehicle",
            "Clone LoopStart Forward LoopEnd3",
            [Air, Air, Air, "H........E"],
            "0@0 1@0 2@1 3@2 2@1 3@2 2@1 3@2 4@4",
            18
        },
    };

    [Theory, MemberData(nameof(Programs))]
    public void TheSlotsOfALoopArePlayedAgain(string hero, string program, string[] rows, string steps, int ticks)
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) => document.SelectedCharacter = hero,
            new Section(program, rows)
        );
        level.Play();
        level.Until("GameCelebrate");
        Assert.StartsWith(steps, level.TakeSteps());
        Assert.Equal($"Started@0 GameCelebrate@{ticks * 0.5}", level.TakeTimes());
    }

    [Fact]
    public void TheEndShowsThePassesThatAreLeft()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var end = End(stage);
        var shown = new List<string>();
        end.InstructionReset.Add((_, animate) => shown.Add($"{end.LoopsRemaining()} {animate}"));
        end.InstructionExecuted.Add((_, animate) => shown.Add($"{end.LoopsRemaining()} {animate}"));
        stage.Do(end);
        stage.Do(end);
        end.Reset();
        Assert.Equal(["1 True", "0 True", "2 False"], shown);
    }

    [Fact]
    public void ALoopEndIsInGhostModeWhileAGhostPlaysIt()
    {
        using var stage = new Stage(Air, Air, "H.........", Ground);
        var end = End(stage);
        stage.Hero.CreateGhost(false);
        Assert.False(end.GhostMode);
        stage.Do(end);
        Assert.True(end.GhostMode);
        stage.Hero.RemoveGhost();
        Assert.False(end.GhostMode);
    }

    static LoopEndInstruction End(Stage stage)
    {
        var end = (LoopEndInstruction)InstructionManifest.Attach("LoopEndInstruction", stage.World.Create("slot"))!;
        end.Loops = 2;
        end.Reset();
        return end;
    }
}
