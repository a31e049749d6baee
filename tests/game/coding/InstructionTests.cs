/*
 * Checks how far one instruction takes a vehicle or a machine, depending on where it stands in a
 * program. The local function Way begins the given program, carries out the instruction and
 * returns the distance as text, to be compared with the case's columns.
 */
namespace Zorvane.Tests;

public class InstructionTests
{
    /// <summary>Columns and rows that an actor goes: by itself, within a loop, and in a loop's last column.</summary>
    [Theory]
    [InlineData("Vehicle", "Forward", "1 0", "1 0", "0 0", 1)]
    [InlineData("Vehicle", "Up", "1 1", "1 1", "0 1", 2)]
    [InlineData("Vehicle", "Down", "1 -1", "1 -1", "0 -1", 2)]
    [InlineData("Vehicle", "Wait", "1 0", "1 0", "0 0", 2)]
    [InlineData("Vehicle", "Zapping", "1 0", "1 0", "0 0", 2)]
    [InlineData("Vehicle", "Attack", "1 0", "0 0", "0 0", VehicleDisplay.AttackLength + 1)]
    [InlineData("Vehicle", "Clone", "0 0", "0 0", "0 0", 1)]
    [InlineData("Machine", "DropCake", "1 0", "1 0", "1 0", 2)]
    [InlineData("Machine", "IceCake", "1 0", "1 0", "1 0", 4)]
    public void TakesTheActorOn(string hero, string name, string alone, string inLoop, string atLoopEnd, int ticks)
    {
        // The actor starts in row 1, which leaves a free row below it for Down and two above for
        // Up.
        using var stage = new Stage([], hero, "..........", "..........", "H.........", "..........");
        name += "Instruction";

        string Way(params string[] loop)
        {
            stage.Begin(loop);
            if (loop.Length > 0)
                stage.Do("LoopStartInstruction");
            // Taken after the loop's start, so that only the instruction's own distance counts.
            var (x, y) = stage.Place;
            stage.Do(name);
            return $"{stage.Hero.X - x} {stage.Hero.Y - y}";
        }

        Assert.Equal(alone, Way());
        // This must come before the loops, whose instructions would add to the ticks.
        Assert.Equal(ticks, stage.Ticks);
        // With the name twice, the first one is not yet in the loop's last column. With it once,
        // below, it is: there a vehicle's Up gives "0 1" instead of "1 1".
        Assert.Equal(inLoop, Way("LoopStartInstruction", name, name, "LoopEndInstruction"));
        Assert.Equal(atLoopEnd, Way("LoopStartInstruction", name, "LoopEndInstruction"));
        TestWorld.Near(stage.Grid.GetCellPosition(stage.Hero.X, stage.Hero.Y), stage.Hero.Object.Position);
    }
}
