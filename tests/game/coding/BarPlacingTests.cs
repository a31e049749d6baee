/*
 * Drops a tile below the first of two slots: from 39.9 it lands there, from 40 both stay empty.
 */
using Zorvane.UI;

namespace Zorvane.Tests;

public class BarPlacingTests
{
    [Theory]
    [InlineData(39.9f, "Jump -")]
    [InlineData(40, "- -")]
    public void ATileReachesASlotNearby(float below, string program)
    {
        using var stage = new BarStage("Forward", "Forward");
        stage.Drop("Jump", slot: 0, y: -below);
        Assert.Equal(program, stage.Program(2));
    }
}
