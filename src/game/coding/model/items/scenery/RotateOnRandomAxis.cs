using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>Turns its first child for ever, this way or that as chance will have it.</summary>
public sealed class RotateOnRandomAxis : VelmoBehaviour
{
    /// <summary>Degrees a second at most.</summary>
    public float AnimationSpeed = 1;
    public bool RotateXAxis;
    public bool RotateYAxis;
    public bool RotateZAxis;

    SceneObject? _child;

    /// <summary>Degrees a second about each axis.</summary>
    Vector3 _turn;

    protected override void OnStarted()
    {
        base.OnStarted();
        _child = Object.Children is [var child, ..] ? child : null;
        _turn = AnimationSpeed * new Vector3(Share(RotateXAxis), Share(RotateYAxis), Share(RotateZAxis));
    }

    float Share(bool turns) => turns ? World.Random.NextSingle() * 2 - 1 : 0;

    public override void UpdateLoop()
    {
        base.UpdateLoop();
        if (_child.Exists())
            _child.LocalAngles += _turn * World.Time.FrameTime;
    }
}
