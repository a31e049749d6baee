using System.Numerics;

namespace Lattix;

/// <summary>Base class of gestures that report how a measure of exactly two fingers changes.</summary>
public abstract class TwoFingerInput : AbstractInput
{
    readonly SortedList<int, InputTracker> _trackers = [];
    float? _previous;

    private protected Action<float>? Callback { get; set; }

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
    }

    protected override void HandleEventReleased(InputTracker tracker)
    {
        _previous = null;
        _trackers.Remove(tracker.FingerId);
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
