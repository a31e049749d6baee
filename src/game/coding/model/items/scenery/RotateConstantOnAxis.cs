using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Rotates its object at a constant speed about the selected axes.</summary>
public sealed partial class RotateConstantOnAxis : Component
{
    /// <summary>Rotation speed in degrees per second.</summary>
    public float RotationSpeed;
    public bool RotateOnXAxis;
    public bool RotateOnYAxis;
    public bool RotateOnZAxis;

    protected override void OnFrame() =>
        Object.LocalAngles +=
            RotationSpeed
            * World.Time.FrameTime
            * new Vector3(RotateOnXAxis ? 1 : 0, RotateOnYAxis ? 1 : 0, RotateOnZAxis ? 1 : 0);
}
