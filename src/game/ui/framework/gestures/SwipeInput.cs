/*
 * Turns the per-frame drag events of the input manager into at most one callback per press. A
 * press rearms the detector, and each drag step is then tested until one is fast enough along its
 * main axis.
 */
using System.Numerics;

namespace Lattix;

public enum SwipeDirection
{
    Left,
    Right,
    Up,
    Down,
}

/// <summary>Reports the direction of a fast drag, once for each press.</summary>
public sealed class SwipeInput : AbstractInput
{
    /// <summary>The speed that a drag must exceed, in screen points per second.</summary>
    public float velocityThreshold;

    Action<SwipeDirection>? _gestureCallback;
    bool _gestureFound;

    /// <summary>Replaces the callback.</summary>
    public void RegisterSwipeCallback(Action<SwipeDirection> callback) => _gestureCallback = callback;

    protected override void Cleanup()
    {
        base.Cleanup();
        _gestureCallback = null;
    }

    /// <summary>
    /// All fingers share the flag, so a press of any of them rearms it.
    /// </summary>
    protected override void HandleEventPressed(InputTracker tracker) => _gestureFound = false;

    protected override void HandleEventDragged(InputTracker tracker)
    {
        if (_gestureFound || DirectionOf(tracker) is not { } direction)
            return;
        _gestureFound = true;
        _gestureCallback?.Invoke(direction);
    }

    SwipeDirection? DirectionOf(InputTracker tracker)
    {
        var delta = tracker.DeltaPosition;
        // Velocity points against the movement, so only its size is used and the sign of the delta
        // gives the direction.
        var (distance, speed) = (Vector3.Abs(delta), Vector2.Abs(tracker.Velocity));
        if (distance.X > distance.Y && speed.X > velocityThreshold)
            return delta.X < 0 ? SwipeDirection.Left : SwipeDirection.Right;
        // A delta of (3, -8) with enough vertical speed gives Down. Equal distances, as in a frame
        // without movement, match neither test.
        if (distance.Y > distance.X && speed.Y > velocityThreshold)
            return delta.Y < 0 ? SwipeDirection.Down : SwipeDirection.Up;
        return null;
    }
}
