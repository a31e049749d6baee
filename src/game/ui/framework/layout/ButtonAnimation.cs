namespace Zorvane;

/// <summary>Settings of the buttons' press animation. A face height of 0 is pressed and 1 is at rest.</summary>
public sealed record ButtonAnimation
{
    /// <summary>The height of a button's face while the mouse hovers over it.</summary>
    public float HoverHeight { get; init; } = 1.4f;

    /// <summary>The fraction by which a pressed button becomes flatter and wider.</summary>
    public float Squash { get; init; } = 0.06f;

    /// <summary>Oscillations per second of a released button's spring.</summary>
    public float Frequency { get; init; } = 4.5f;

    /// <summary>
    /// The fraction of the spring's amplitude left after each oscillation: 0 doesn't overshoot, 1 never stops.
    /// </summary>
    public float Bounce { get; init; } = 0.3f;
}
