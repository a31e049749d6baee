using System.Numerics;

namespace Zorvane;

public enum SimpleHelpAction
{
    /// <summary>No gesture.</summary>
    None = 0,
    Tap = 1,
    Drag = 2,
    Swipe = 3,

    /// <summary>Slides back and forth between the two points.</summary>
    Idle = 4,
}

/// <summary>A gesture for the helping hand, and what is said with it.</summary>
/// <param name="Action">The kind of gesture.</param>
/// <param name="start">The screen point at which the gesture starts.</param>
/// <param name="end">The screen point at which it ends. A tap ignores it.</param>
/// <param name="time">Seconds for each move between points.</param>
/// <param name="repeats">How many times the gesture is played again after the first time.</param>
public readonly record struct HelpActionData(
    SimpleHelpAction Action,
    Vector3 start = default,
    Vector3 end = default,
    float time = 0.5f,
    int repeats = 0
)
{
    /// <summary>The clips to say each time the gesture is played.</summary>
    public List<string>? VO { get; init; }

    /// <summary>True to say all clips in order; false to say a random one, unless a line is playing.</summary>
    public bool QueueVO { get; init; }

    /// <summary>Called when the last or the chosen clip has ended, unless the hand is gone by then.</summary>
    public Action? OnVOComplete { get; init; }
}
