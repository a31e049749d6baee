using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Turns fingers into steering. A finger that rests where it went down steers towards its side of the screen; once it
/// has moved, it steers by dragging until it is lifted. Distances are in screen points.
/// </summary>
sealed class TouchSteering
{
    /// <summary>
    /// A finger that stays this close to where it went down still steers by its place. A small child can't hold a mouse
    /// still while she presses its button.
    /// </summary>
    const float WobbleDistance = 50;

    /// <summary>A dragging finger that moves no farther than this is at rest.</summary>
    const float RestDistance = 10;

    /// <summary>The seconds at rest after which a drag counts as held.</summary>
    const float HoldSeconds = 0.1f;

    // The distances that give full lock: in one move, and from the middle of the last moves when the drag is held.
    const float FullLockMove = 30;
    const float FullLockHeld = 250;

    const int MaxRecent = 10;

    sealed class Finger(Vector2 start)
    {
        public readonly Vector2 Start = start;
        public readonly Queue<float> RecentX = new(MaxRecent + 1);
        public Vector2 Previous = start;
        public bool HasDragged;
        public float RestSeconds;
    }

    readonly Dictionary<int, Finger> _fingers = [];

    static World World => World.Current;

    /// <summary>Starts to follow a finger, unless it has gone down on the UI.</summary>
    public void Press(InputTracker tracker)
    {
        if (Services.State.IsPointerOverUIObject(tracker.Position))
            _fingers.Remove(tracker.FingerId);
        else
            _fingers[tracker.FingerId] = new Finger(tracker.Position.AsVector2());
    }

    /// <summary>Returns the steering, from -1 to 1, of a finger that is down in this frame; null if it gives none.</summary>
    /// <param name="tracker">The finger.</param>
    /// <param name="tapCurve">Maps a resting finger's place across the screen to 0 to 1.</param>
    public float? Drag(InputTracker tracker, Curve tapCurve)
    {
        if (
            !_fingers.TryGetValue(tracker.FingerId, out var finger)
            || Services.State.IsPointerOverUIObject(tracker.Position)
        )
            return null;
        var position = tracker.Position.AsVector2();
        if (!finger.HasDragged && Vector2.Distance(position, finger.Start) < WobbleDistance)
            return Math.Clamp(tapCurve.Evaluate(position.X / World.Display.Size.X), 0, 1) - 0.5f;

        float? steering =
            finger.RestSeconds < HoldSeconds ? (position.X - finger.Previous.X) / FullLockMove
            : finger.RecentX.Count > 0 ? (position.X - Mean(finger.RecentX)) / FullLockHeld
            : null;
        finger.HasDragged |= steering is not null;
        Record(finger, position);
        return steering is { } value ? Math.Clamp(value, -1, 1) : null;
    }

    static void Record(Finger finger, Vector2 position)
    {
        if (Vector2.Distance(position, finger.Previous) <= RestDistance)
        {
            finger.RestSeconds += World.Time.FrameTime;
            return;
        }
        if (finger.RestSeconds > 0)
            finger.RecentX.Clear();
        (finger.Previous, finger.RestSeconds) = (position, 0);
        finger.RecentX.Enqueue(position.X);
        if (finger.RecentX.Count > MaxRecent)
            finger.RecentX.Dequeue();
    }

    static float Mean(Queue<float> values)
    {
        var sum = 0f;
        foreach (var value in values)
            sum += value;
        return sum / values.Count;
    }
}
