namespace Engine;

/// <summary>
/// The world's time. Game time stands still at scale 0, real time doesn't; both move only with the world's frames, so
/// nothing ever asks the system for the time.
/// </summary>
public sealed class Clock
{
    /// <summary>A moment counts as reached when less than this is missing, so that sums of frame times can't miss it.</summary>
    public const double Tolerance = 0.0001;

    /// <summary>Frames a second; every rule that counts frames relies on 60, or 30 where the game asks for it.</summary>
    public int Rate { get; set; } = 60;

    /// <summary>
    /// 0 while the game is paused. A faster game has more frames a second instead of longer ones, so all happens in it as
    /// it does at the usual pace.
    /// </summary>
    public float Scale { get; set; } = 1;

    /// <summary>Real seconds from one frame to the next.</summary>
    public double Interval => 1 / (Rate * Math.Max(1.0, Scale));

    /// <summary>Number of the running frame, from 1.</summary>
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
        var real = Interval;
        RealFrameTime = (float)real;
        FrameTime = (float)(real * Scale);
        RealNow += real;
        Now += real * Scale;
    }

    internal double At(bool realTime) => realTime ? RealNow : Now;
}
