using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// Rotates the object's first child continuously, with a random speed and direction for each selected axis.
/// </summary>
public sealed class RotateOnRandomAxis : VelmoBehaviour
{
    /// <summary>Maximum rotation speed in degrees per second.</summary>
    public float AnimationSpeed = 1;
    public bool RotateXAxis;
    public bool RotateYAxis;
    public bool RotateZAxis;

    SceneObject? _child;

    /// <summary>Rotation speed about each axis, in degrees per second.</summary>
    Vector3 _angularVelocity;

    protected override void OnStarted()
    {
        base.OnStarted();
        _child = Object.Children is [var child, ..] ? child : null;
        _angularVelocity =
            AnimationSpeed
            * new Vector3(RandomFactor(RotateXAxis), RandomFactor(RotateYAxis), RandomFactor(RotateZAxis));
    }

    float RandomFactor(bool rotates) => rotates ? World.Random.NextSingle() * 2 - 1 : 0;

    public override void UpdateLoop()
    {
        base.UpdateLoop();
        if (_child.Exists())
            _child.LocalAngles += _angularVelocity * World.Time.FrameTime;
    }
}
