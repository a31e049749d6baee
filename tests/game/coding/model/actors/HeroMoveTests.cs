/*
 * Runs a table of action scripts, each in a fresh level, and compares the ticks used, the final
 * cell and the position of the hero's object. An entry of Cases becomes the arguments of
 * EachActionTakesItsTicks, which plays the script to its end. Levels are written top row first,
 * and cell (0, 0) is at the bottom left.
 */
namespace Zorvane.Tests;

/// <summary>The duration in ticks and the final cell of each of the hero's actions.</summary>
public class HeroMoveTests
{
    const string Air = "..........";
    const string Ground = "##########";

    /// <summary>
    /// The fields are name, level, actions, ticks, column and row. In "down steps" the first step
    /// stays level and takes 1 tick, and the other two each need one more to fall a row: 1 + 2 + 2
    /// = 5, ending at (3, 0).
    /// </summary>
    public static readonly TheoryData<string, string[], string, int, int, int> Cases = new()
    {
        { "forward", [Air, Air, "H.........", Ground], "move 1 0", 1, 1, 1 },
        { "waiting", [Air, Air, "H.........", Ground], "wait 2", 2, 0, 1 },
        { "an attack", [Air, Air, "H.........", Ground], "attack", 2, 0, 1 },
        { "onto a block", [Air, Air, "H#........", Ground], "jump 1 1", 2, 1, 2 },
        { "up and down again", [Air, Air, "H.........", Ground], "jump 1 1", 3, 1, 1 },
        { "up on the spot, to go on from there", [Air, Air, "H.#.......", Ground], "move 1 0, jump 0 1", 3, 1, 2 },
        { "onto two blocks", [Air, ".#........", "H#........", Ground], "jump 1 2", 3, 1, 3 },
        { "over a block", [Air, Air, "H#........", Ground], "jump 1 1, move 1 0", 4, 2, 1 },
        { "from the top row", ["H#........", "#.........", "#.........", "#........."], "jump 0 1", 3, 0, 3 },
        { "off a ledge", ["H.........", "#.........", "#.........", "#........."], "move 1 0", 4, 1, 0 },
        // The hero walks horizontally, whichever row the instruction targets.
        { "down, over a gap", [Air, Air, "H.........", "#.########"], "move 1 -1", 3, 1, 0 },
        { "up, below a block", [Air, ".#........", "H.........", "#.########"], "move 1 1", 3, 1, 0 },
        { "large, over a gap as wide", [Air, Air, "H.........", "#.########"], "resize 1, move 1 0", 3, 1, 0 },
        { "down steps", [Air, "H.........", "##........", "###......."], "move 1 0, move 1 0, move 1 0", 5, 3, 0 },
    };

    [Theory, MemberData(nameof(Cases))]
    public void EachActionTakesItsTicks(string what, string[] rows, string actions, int ticks, int x, int y)
    {
        using var stage = new Stage(rows);
        stage.Act(actions);
        // The name is on both sides, so that a mismatch shows which case it was.
        Assert.Equal((what, false, ticks, (x, y)), (what, stage.Hero.Failed, stage.Ticks, stage.HeroCell));
        TestWorld.AssertNear(stage.Grid.GetCellPosition(x, y), stage.Hero.Object.Position);
    }
}
