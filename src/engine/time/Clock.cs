namespace Engine;

/// <summary>
/// A world's clock. Game time stops at scale 0, real time doesn't. Both advance only with frames and never read the
/// system clock.
/// </summary>
public sealed class Clock
{
    /// <summary>
    /// Seconds by which a due time may be early, so that rounding in summed frame times doesn't cost a frame.
    /// </summary>
    public const double Tolerance = 0.0001;

    /// <summary>Frames per second. Rules that count frames assume 60, or 30 where the game sets that.</summary>
    public int FrameRate { get; set; } = 60;

    /// <summary>
    /// The speed of game time; 0 pauses the game. Above 1 there are more frames per second rather than longer ones, so
    /// a fast run gives the same result as a normal one.
    /// </summary>
    public float Scale { get; set; } = 1;

    /// <summary>Real seconds from one frame to the next.</summary>
    public double FrameInterval => 1 / (FrameRate * Math.Max(1.0, Scale));

    /// <summary>The number of the current frame, starting at 1.</summary>
    public int Frame { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public double Now { get; private set; }

    /// <summary>Seconds of real time since the start.</summary>
    public double RealNow { get; private set; }

    /// <summary>Game seconds that this frame lasts.</summary>
    public float FrameTime { get; private set; }

    /// <summary>Real seconds that this frame lasts.</summary>
    public float RealFrameTime { get; private set; }

    internal void NextFrame()
    {
        Frame++;
        var real = FrameInterval;
        RealFrameTime = (float)real;
        FrameTime = (float)(real * Scale);
        RealNow += real;
        Now += real * Scale;
    }

    internal double GetTime(bool realTime) => realTime ? RealNow : Now;
}
