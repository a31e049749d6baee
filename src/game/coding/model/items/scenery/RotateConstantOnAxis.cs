using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Turns for ever.</summary>
public sealed partial class RotateConstantOnAxis : Component
{
    /// <summary>Degrees a second.</summary>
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
