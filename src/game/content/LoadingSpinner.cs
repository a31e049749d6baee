using System.Numerics;

namespace Zorvane;

/// <summary>Turns its picture clockwise for as long as something is awaited.</summary>
public sealed class LoadingSpinner : Component
{
    const float DegreesASecond = 100;

    protected override void OnFrame() => Object.LocalAngles -= new Vector3(0, 0, DegreesASecond * World.Time.FrameTime);
}
