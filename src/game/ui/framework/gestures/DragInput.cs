using System.Numerics;

namespace Lattix;

public enum Direction
{
    None,
    Left,
    Right,
    Up,
    Down,
}

/// <summary>
/// Reports the fingers' movement in every frame, optionally along one axis only. A mouse reports no movement unless it
/// stands for a touch screen.
/// </summary>
public class DragInput : AbstractInput
{
    Action<Vector3>? _dragCallback;
    Action<Direction>? _directionCallback;
    Direction _direction;

    /// <summary>
    /// Allows only horizontal movement. With both locks, the axis of the first movement holds for the component's life.
    /// </summary>
    public bool LockHorizontal { get; set; }

    /// <summary>Allows only vertical movement.</summary>
    public bool LockVertical { get; set; }

    /// <summary>True while the first finger or the left mouse button is down.</summary>
    public bool MousePressed { get; private set; }

    /// <summary>Replaces the callback that receives each frame's movement in screen points.</summary>
    public void RegisterDragCallback(Action<Vector3> callback) => _dragCallback = callback;

    /// <summary>Replaces the callback that receives the direction of each movement along a locked axis.</summary>
    public void RegisterDirectionCallback(Action<Direction> callback) => _directionCallback = callback;

    protected override void Cleanup()
    {
        base.Cleanup();
        (_dragCallback, _directionCallback) = (null, null);
    }

    protected override void HandleEventPressed(InputTracker tracker) => MousePressed |= tracker.FingerId < 1;

    protected override void HandleEventReleased(InputTracker tracker) => MousePressed &= tracker.FingerId >= 1;

    protected override void HandleEventDraggedDelta(Vector3 delta)
    {
        var filtered = Filter(delta);
        _dragCallback?.Invoke(filtered);
    }

    Vector3 Filter(Vector3 delta)
    {
        if (!LockHorizontal && !LockVertical)
            return delta;

        if (!LockHorizontal || _direction is Direction.Up or Direction.Down)
            delta.X = 0;
        else if (MathF.Abs(delta.X) > MathF.Abs(delta.Y))
            SetDirection(delta.X < 0 ? Direction.Left : Direction.Right);

        if (!LockVertical || _direction is Direction.Left or Direction.Right)
            delta.Y = 0;
        else if (MathF.Abs(delta.Y) > MathF.Abs(delta.X))
            SetDirection(delta.Y < 0 ? Direction.Down : Direction.Up);
        return delta;
    }

    void SetDirection(Direction direction)
    {
        _direction = direction;
        _directionCallback?.Invoke(direction);
    }
}

/// <summary>Moves its object while a finger that was pressed on it is down. Suits a camera that shows UI units.</summary>
public sealed class DragThisInput : DragInput
{
    /// <summary>The name of the camera's object, or null for the main camera.</summary>
    public string? inputCamera;

    readonly HashSet<int> _fingers = [];

    public override void Setup(AbstractView view)
    {
        base.Setup(view);
        _collider = GestureTarget.ColliderOf(Object);
        RegisterDragCallback(Move);
    }

    protected override void HandleEventPressed(InputTracker tracker)
    {
        base.HandleEventPressed(tracker);
        if (GestureTarget.Hits(tracker, _collider, inputCamera))
            _fingers.Add(tracker.FingerId);
    }

    protected override void HandleEventReleased(InputTracker tracker)
    {
        base.HandleEventReleased(tracker);
        _fingers.Remove(tracker.FingerId);
    }

    void Move(Vector3 delta)
    {
        if (_fingers.Count > 0)
            Object.Position += delta / Display.PointsPerUnit;
    }
}
