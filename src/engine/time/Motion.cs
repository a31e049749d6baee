namespace Engine;

/// <summary>How a tween runs. A plain number of seconds is the simplest one.</summary>
public readonly record struct Motion(float Seconds, Ease Ease = Ease.OutQuad)
{
    /// <summary>Takes the place of the ease.</summary>
    public Curve? Curve { get; init; }

    /// <summary>Seconds before it begins and reads where it starts from.</summary>
    public float Delay { get; init; }

    /// <summary>How often it runs in all; <see cref="Forever"/> for a motion without an end.</summary>
    public int Times { get; init; } = 1;

    /// <summary>Every second run goes back instead of starting anew.</summary>
    public bool BackAndForth { get; init; }

    /// <summary>Goes on from where the last run ended instead of starting anew.</summary>
    public bool Onward { get; init; }

    /// <summary>The target value is added to where it starts from.</summary>
    public bool By { get; init; }

    /// <summary>Runs on while the game is paused.</summary>
    public bool RealTime { get; init; }

    public TweenStage Stage { get; init; }

    /// <summary>Called when it begins, after its delay.</summary>
    public Action? Began { get; init; }

    /// <summary>Called after each change.</summary>
    public Action? Moved { get; init; }

    /// <summary>Called when it has reached its end, not when it is stopped on the way.</summary>
    public Action? Done { get; init; }

    public const int Forever = -1;

    public static implicit operator Motion(float seconds) => new(seconds);
}

/// <summary>The place in the frame at which a tween moves.</summary>
public enum TweenStage
{
    Frame,
    Late,
    PhysicsStep,
}
