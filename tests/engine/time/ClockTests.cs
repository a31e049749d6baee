namespace Engine.Tests;

public sealed class ClockTests
{
    /// <summary>At any time scale, a frame lasts at most a sixtieth of a second of game time.</summary>
    [Theory]
    [InlineData(0, 60, 0)]
    [InlineData(0.5f, 60, 0.5)]
    [InlineData(1, 60, 1)]
    [InlineData(3, 180, 3)]
    public void A_fast_game_has_more_frames_instead_of_longer_ones(float scale, int frames, double seconds)
    {
        using var test = new TestWorld();
        test.World.Time.Scale = scale;
        test.Frames(frames);
        Assert.Equal((1, seconds), (Math.Round(test.World.Time.RealNow, 6), Math.Round(test.World.Time.Now, 6)));
        Assert.Equal(1 / 60f * Math.Min(1, scale), test.World.Time.FrameTime, 0.00001f);
    }
}
