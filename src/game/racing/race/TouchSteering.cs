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

    // The distances that give full lock: in one move, and since the drag last changed its direction.
    const float FullLockMove = 30;
    const float FullLockHeld = 250;

    /// <summary>A drag that is slow or held steers no harder than a resting finger can.</summary>
    const float MaxHeld = 0.5f;

    sealed class Finger(Vector2 start)
    {
        public readonly Vector2 Start = start;
        public Vector2 Previous = start;

        /// <summary>Where the drag began or last changed between left and right.</summary>
        public float TurnX = start.X;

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

        finger.HasDragged = true;
        var held = Math.Clamp((position.X - finger.TurnX) / FullLockHeld, -MaxHeld, MaxHeld);
        var move = finger.RestSeconds < HoldSeconds ? (position.X - finger.Previous.X) / FullLockMove : 0;
        Record(finger, position);
        return Math.Clamp(MathF.MaxMagnitude(held, move), -1, 1);
    }

    static void Record(Finger finger, Vector2 position)
    {
        if (Vector2.Distance(position, finger.Previous) <= RestDistance)
        {
            finger.RestSeconds += World.Time.FrameTime;
            return;
        }
        if ((position.X - finger.Previous.X) * (finger.Previous.X - finger.TurnX) < 0)
            finger.TurnX = finger.Previous.X;
        (finger.Previous, finger.RestSeconds) = (position, 0);
    }
}
