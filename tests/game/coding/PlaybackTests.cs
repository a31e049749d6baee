/*
 * Plays one section with a loop on Hard, waits until GameCelebrate is reported, and only then
 * compares what TakeTimes returns with the expected text.
 */
using Zorvane.Core;

namespace Zorvane.Tests;

public class PlaybackTests
{
    static readonly Section Loop = new(
        "LoopStart Forward LoopEnd3 Forward",
        "..........",
        "..........",
        "H........E",
        "##########"
    );

    [Fact]
    public void ALoopReplaysItsBody()
    {
        using var level = new PlayedLevel(Difficulty.Hard, Loop);
        level.Play();
        level.Until("GameCelebrate");
        Assert.Equal("x", level.TakeTimes());
    }
}
