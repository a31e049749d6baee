using System.Numerics;

namespace Lattix;

/// <summary>Reports how the distance between two fingers changes.</summary>
public class PinchInput : TwoFingerInput
{
    /// <summary>Replaces the callback, which receives the change in screen points.</summary>
    public void RegisterPinchCallback(Action<float> callback) => Callback = callback;

    protected override float Measure(Vector2 between) => between.Length();
}

/// <summary>Scales its object, from a press on it until any finger is released.</summary>
public sealed class PinchThisInput : PinchInput
{
    /// <summary>The scale's limits. A step may overshoot them; the next one corrects that.</summary>
    public float smallestScale,
        largestScale = 2;

    public override void Setup(AbstractView view)
    {
        base.Setup(view);
        _collider = GestureTarget.ColliderOf(Object);
        RegisterPinchCallback(Scale);
    }

    void Scale(float delta)
    {
        if (!IsHeld)
            return;
        var scale = Object.LocalScale.AsVector2();
        var limited = Math.Clamp(scale.X, smallestScale, largestScale);
        var step = new Vector2(delta / (World.Display.Size.Y / 2));
        Object.LocalScale = new Vector3(limited == scale.X ? scale + step : new Vector2(limited), 1);
    }
}
