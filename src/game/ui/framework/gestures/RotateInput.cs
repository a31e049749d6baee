using System.Numerics;

namespace Lattix;

/// <summary>Reports how the line between two fingers turns.</summary>
public class RotateInput : TwoFingerInput
{
    /// <summary>
    /// Replaces the callback, which receives degrees counter-clockwise. A step in which the first finger passes below
    /// the second is off by a whole turn.
    /// </summary>
    public void RegisterRotateCallback(Action<float> callback) => Callback = callback;

    protected override float Measure(Vector2 between) => -float.RadiansToDegrees(MathF.Atan2(between.X, between.Y));
}

/// <summary>Turns its object about z, from a press on it until any finger is released.</summary>
public sealed class RotateThisInput : RotateInput
{
    /// <summary>The name of the camera's object, or null for the main camera.</summary>
    public string? inputCamera;

    bool _isHeld;

    public override void Setup(AbstractView view)
    {
        base.Setup(view);
        _collider = GestureTarget.ColliderOf(Object);
        RegisterRotateCallback(Turn);
    }

    protected override void HandleEventPressed(InputTracker tracker)
    {
        base.HandleEventPressed(tracker);
        _isHeld |= GestureTarget.Hits(tracker, _collider, inputCamera);
    }

    protected override void HandleEventReleased(InputTracker tracker)
    {
        base.HandleEventReleased(tracker);
        _isHeld = false;
    }

    void Turn(float degrees)
    {
        if (_isHeld)
            Object.Angles += new Vector3(0, 0, degrees);
    }
}
