using System.Numerics;

namespace Zorvane.Racing;

// Dragging and tapping. Places are fractions of the screen, from its bottom left.
public sealed partial class SelectorCarousel
{
    /// <summary>The finger that holds the model, if any.</summary>
    InputTracker? _finger;

    /// <summary>The last finger that has pressed beyond the arrows. It can tap, but doesn't hold the model.</summary>
    InputTracker? _outerFinger;
    float _previousFingerX;
    bool _stopCarousel;

    // The screen's arrow buttons. A finger grabs the model between them, and a little beyond.
    [NotAuthored]
    public SceneObject LeftArrow { get; set; } = null!;

    [NotAuthored]
    public SceneObject RightArrow { get; set; } = null!;

    bool TakesFingers => !_stopCarousel && !IsHeld && !_loadingItem && ItemCount > 1;

    float ContainerPlace => _camera.WorldToViewport(_container.Position).X;

    /// <summary>Makes the carousel ignore fingers for good.</summary>
    public void Stop() => (_stopCarousel, _finger) = (true, null);

    public override void HandleInputDown(InputTracker tracker)
    {
        base.HandleInputDown(tracker);
        if (!TakesFingers || _finger is not null)
            return;
        var place = PlaceOf(tracker.Position);
        var left = PlaceOf(ZVRobotController.ScreenPointOf(LeftArrow)).X - 0.1f;
        var right = PlaceOf(ZVRobotController.ScreenPointOf(RightArrow)).X + 0.1f;
        if (place.Y is <= 0.3f or >= 0.7f)
            return;
        if (place.X <= left || place.X >= right)
        {
            _outerFinger = tracker;
            return;
        }
        (_finger, _previousFingerX) = (tracker, place.X);
        World.Tweens.Stop(_container);
    }

    public override void UpdateLoop()
    {
        if (_finger is not null)
            Follow(_finger, leaveAt: 0.25f);
    }

    /// <summary>Moves the model with a finger, and moves on once it is farther from the centre than a limit.</summary>
    void Follow(InputTracker finger, float leaveAt)
    {
        var x = PlaceOf(finger.Position).X;
        _container.LocalPosition += Vector3.UnitX * (x - _previousFingerX) * StageWidth;
        _previousFingerX = x;
        if (MathF.Abs(ContainerPlace - 0.5f) > leaveAt)
            TweenOff(MathF.Sign(ContainerPlace - 0.5f));
    }

    void HandleReleased(InputTracker tracker)
    {
        var isHolding = tracker == _finger;
        if (isHolding)
            _finger = null;
        else if (tracker != _outerFinger)
            return;
        if (TakesFingers && !Services.State.IsPaused())
        {
            if (!AbstractButton.IsHeldTooLong(tracker.TimeAlive) && tracker.Reach <= World.Ui.DragThreshold)
                HandleTap(PlaceOf(tracker.Position).X);
            else if (isHolding)
                Follow(tracker, leaveAt: 0.15f);
        }
        // A tap, too, may have caught the model on its way back.
        if (isHolding && !_loadingItem)
            _container.MoveLocalXTo(0, new Motion(SlideInSeconds, Ease.OutQuint));
    }

    void HandleTap(float place)
    {
        if (place is < 0.1f or > 0.9f)
            MoveCarouselInDirection(MathF.Sign(place - 0.5f));
        else if (place is > 0.4f and < 0.6f)
            OnTapCenteredItem.Raise();
    }

    Vector2 PlaceOf(Vector3 screenPoint) => screenPoint.AsVector2() / World.Display.Size;
}
