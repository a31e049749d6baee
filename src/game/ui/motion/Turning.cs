namespace Zorvane;

/// <summary>Rotates its object steadily, on game time.</summary>
public sealed class Turning : Component
{
    /// <summary>Positive is counter-clockwise.</summary>
    public float DegreesPerSecond { get; set; }

    protected override void OnFrame() => Object.LocalAngleZ += DegreesPerSecond * World.Time.FrameTime;
}
