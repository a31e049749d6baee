namespace Engine;

/// <summary>What a routine waits for: <c>yield return Wait.Seconds(0.5f);</c></summary>
public readonly struct Wait
{
    internal enum Kind : byte
    {
        Frame,
        FrameEnd,
        Seconds,
        RealSeconds,
        Condition,
        Routine,
        Tween,
    }

    Wait(Kind what, double seconds = 0, object? subject = null)
    {
        What = what;
        Length = seconds;
        Subject = subject;
    }

    internal Kind What { get; }
    internal double Length { get; }
    internal object? Subject { get; }

    /// <summary>Waits until the next frame.</summary>
    public static readonly Wait Frame = new(Kind.Frame);

    /// <summary>Waits until the current frame has been rendered.</summary>
    public static readonly Wait FrameEnd = new(Kind.FrameEnd);

    /// <summary>Waits for seconds of game time, and at least until the next frame.</summary>
    public static Wait Seconds(double seconds) => new(Kind.Seconds, seconds);

    /// <summary>Waits for seconds of real time, which also passes while the game is paused.</summary>
    public static Wait RealSeconds(double seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Waits until a condition is true. It is checked once a frame, starting with the next frame.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Condition, 0, condition);

    /// <summary>Waits until another routine has ended.</summary>
    public static implicit operator Wait(Routine routine) => new(Kind.Routine, 0, routine);

    /// <summary>Waits until a tween has completed or been stopped.</summary>
    public static implicit operator Wait(Tween tween) => new(Kind.Tween, 0, tween);
}
