namespace Engine;

/// <summary>
/// The settings of a tween: duration, easing, loops and callbacks. A number of seconds converts implicitly.
/// </summary>
public readonly record struct Motion(float Seconds, Ease Ease = Ease.OutQuad)
{
    /// <summary>A curve that is used instead of the ease.</summary>
    public Curve? Curve { get; init; }

    /// <summary>Seconds before the tween starts. The start value is read after the delay.</summary>
    public float Delay { get; init; }

    /// <summary>How many times the tween plays in total, or <see cref="Forever"/>.</summary>
    public int Loops { get; init; } = 1;

    /// <summary>If true, every second loop plays backwards.</summary>
    public bool PingPong { get; init; }

    /// <summary>If true, each loop continues from the value at which the previous one ended.</summary>
    public bool Incremental { get; init; }

    /// <summary>If true, the end value is an offset from the start value.</summary>
    public bool Relative { get; init; }

    /// <summary>If true, the tween uses real time and keeps running while the game is paused.</summary>
    public bool RealTime { get; init; }

    public TweenStage Stage { get; init; }

    /// <summary>Called when the tween starts, after its delay.</summary>
    public Action? Started { get; init; }

    /// <summary>Called each time the tween has written its value.</summary>
    public Action? Updated { get; init; }

    /// <summary>Called when the tween completes; not called if it is stopped without completing.</summary>
    public Action? Done { get; init; }

    public const int Forever = -1;

    public static implicit operator Motion(float seconds) => new(seconds);
}

/// <summary>The stage of the frame in which a tween is updated.</summary>
public enum TweenStage
{
    Frame,
    Late,
    PhysicsStep,
}
