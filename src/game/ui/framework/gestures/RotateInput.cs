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
    public override void Setup(AbstractView view)
    {
        base.Setup(view);
        _collider = GestureTarget.ColliderOf(Object);
        RegisterRotateCallback(Turn);
    }

    void Turn(float degrees)
    {
        if (IsHeld)
            Object.Angles += new Vector3(0, 0, degrees);
    }
}
