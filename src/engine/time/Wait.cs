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

    /// <summary>The next frame, never the running one.</summary>
    public static readonly Wait Frame = new(Kind.Frame);

    /// <summary>After this frame has been drawn.</summary>
    public static readonly Wait FrameEnd = new(Kind.FrameEnd);

    /// <summary>Game time; 0 still takes a frame.</summary>
    public static Wait Seconds(double seconds) => new(Kind.Seconds, seconds);

    /// <summary>Time that runs on while the game is paused.</summary>
    public static Wait RealSeconds(double seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Asked once a frame, from the next one on.</summary>
    public static Wait Until(Func<bool> condition) => new(Kind.Condition, 0, condition);

    /// <summary>Until another routine has ended.</summary>
    public static implicit operator Wait(Routine routine) => new(Kind.Routine, 0, routine);

    /// <summary>Until a tween has ended.</summary>
    public static implicit operator Wait(Tween tween) => new(Kind.Tween, 0, tween);
}
