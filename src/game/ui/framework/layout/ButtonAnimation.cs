namespace Zorvane;

/// <summary>How buttons feel. Heights are shares of the way from pressed to standing.</summary>
public sealed record ButtonAnimation
{
    /// <summary>How high the face stands while the mouse is over it.</summary>
    public float HoverHeight { get; init; } = 1.4f;

    /// <summary>How much flatter and wider a pressed button is.</summary>
    public float Squash { get; init; } = 0.06f;

    /// <summary>Swings a second when it is let go.</summary>
    public float Pace { get; init; } = 4.5f;

    /// <summary>The share of each swing that the next one keeps: 0 comes up without swinging, 1 never rests.</summary>
    public float Bounce { get; init; } = 0.3f;
}
