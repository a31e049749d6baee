using System.Numerics;

namespace Lattix;

/// <summary>Base class of gestures that report how a measure of exactly two fingers changes.</summary>
public abstract class TwoFingerInput : AbstractInput
{
    /// <summary>
    /// The name of the object of the camera through which presses reach the collider, or null for the main camera.
    /// </summary>
    public string? inputCamera;

    readonly SortedList<int, InputTracker> _trackers = [];
    float? _previous;

    private protected Action<float>? Callback { get; set; }

    /// <summary>True from a press on the collider, if there is one, until any finger is released.</summary>
    private protected bool IsHeld { get; private set; }

    /// <param name="between">The first finger's position minus the second's, in screen points.</param>
    protected abstract float Measure(Vector2 between);

    protected override void Cleanup()
    {
        base.Cleanup();
        _trackers.Clear();
        Callback = null;
    }

    protected override void HandleEventPressed(InputTracker tracker)
    {
        _previous = null;
        _trackers[tracker.FingerId] = tracker;
        IsHeld |= _collider is not null && GestureTarget.Hits(tracker, _collider, inputCamera);
    }

    protected override void HandleEventReleased(InputTracker tracker)
    {
        _previous = null;
        _trackers.Remove(tracker.FingerId);
        IsHeld = false;
    }

    protected override void HandleEventDragged(InputTracker tracker)
    {
        if (_trackers.Count != 2)
            return;
        var between = _trackers.GetValueAtIndex(0).Position - _trackers.GetValueAtIndex(1).Position;
        var measure = Measure(between.AsVector2());
        Callback?.Invoke(measure - (_previous ?? measure));
        _previous = measure;
    }
}
