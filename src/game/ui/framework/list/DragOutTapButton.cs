using System.Numerics;

namespace Tarnwick.UI;

/// <summary>
/// A button in a bottom bar that is either dragged up and dropped, or tapped before a target is tapped. It can also
/// receive drops. It needs a <see cref="Button"/> on its object and an <see cref="AtlasedImage"/> on the child "Button",
/// and does nothing until <see cref="ToggleEnabled"/> is called.
/// </summary>
public class DragOutTapButton : VelmoBehaviour, IPointerDown, IPointerUp
{
    /// <summary>The height of the bar, and how far above it a press becomes a drag, in screen points.</summary>
    const float DRAG_OUT_DIST = 100;

    const float SelectedScale = 1.2f;

    /// <summary>How near to the button's place a release counts as over it, in screen points.</summary>
    public float RELEASE_OVER_DIST = 40;

    /// <summary>The sprite that is shown after a tap. Empty for no change.</summary>
    public string SelectedSprite = "";

    AtlasedImage _sprite = null!;
    Camera? _UICamera;
    string _defaultSprite = "";
    Vector2 _startPos;

    /// <summary>The button's place in the bar, in screen points. Zero until a release elsewhere has measured it.</summary>
    Vector2 _place;
    bool _canDrag;
    bool _canReceiveDrops;
    bool _pointerDown;
    bool _pressingButton;
    bool _dragging;
    bool _selected;

    /// <summary>Raised for the tap on a target, for the button's drop, and for a drop onto the button.</summary>
    public Signal<DragOutTapButton> ButtonReleased { get; } = new();

    bool TakesInput => _canDrag && !_paused;

    public override void Setup()
    {
        base.Setup();
        _sprite = Object.Require<AtlasedImage>("Button");
        _defaultSprite = _sprite.SpriteName;
        _UICamera = World.FindTagged("UICamera")?.Get<Camera>();
        _startPos = Object.Rect!.AnchoredPosition;
        _canStartOverUI = true;
    }

    public void ToggleEnabled(bool canDrag, bool enabled, bool getDrops)
    {
        var button = Object.Require<Button>();
        button.Enabled = button.Interactable = enabled;
        button.TargetImage?.Enabled = enabled;
        (_canDrag, _canReceiveDrops) = (canDrag, getDrops);
    }

    public bool IsDragging() => _dragging;

    public void ReleasedOverButton() => ButtonHasBeenReleased();

    public virtual void OnPointerDown(UiPointer pointer)
    {
        if (TakesInput)
            _pressingButton = _pointerDown = true;
    }

    public virtual void OnPointerUp(UiPointer pointer)
    {
        if (!TakesInput)
            return;
        if (!_dragging)
            SetButtonAsSelected();
        else if (IsOverPlace(pointer.Position))
            Reset();
        else
            ButtonHasBeenReleased();
        Object.Rect!.AnchoredPosition = _startPos;
    }

    public override void UpdateLoop()
    {
        if (!_canDrag || !_pointerDown || _currentTracker is not { } finger)
            return;
        if (!_dragging && finger.Position.Y - _place.Y > DRAG_OUT_DIST)
        {
            DraggingItem();
            _dragging = true;
        }
        if (!_dragging || _UICamera is null)
            return;
        var point = _UICamera.ScreenToWorld(finger.Position);
        if (_UICamera.WorldToViewport(point).X is > 0.1f and < 0.9f)
            Object.Position = point with { Z = Object.Position.Z };
    }

    public override void HandleInputDown(InputTracker tracker)
    {
        base.HandleInputDown(tracker);
        if (_canDrag && _selected && !_pressingButton)
            ButtonHasBeenReleased();
    }

    public override void HandleInputUp(InputTracker tracker)
    {
        base.HandleInputUp(tracker);
        if (!_canDrag && !_canReceiveDrops)
            return;
        // The UI has handled the button's own release by now, and it must not count as a drop onto the button too.
        if (!_pointerDown && !_pressingButton && _UICamera is not null)
        {
            _place = new Vector2(_UICamera.WorldToScreen(Object.Position).X, DRAG_OUT_DIST);
            if (IsOverPlace(tracker.Position.AsVector2()))
                ButtonHasBeenReleased();
        }
        Object.Rect!.AnchoredPosition = _startPos;
        _pressingButton = false;
    }

    public virtual void SetButtonAsSelected()
    {
        _selected = true;
        if (SelectedSprite != "")
            Show(SelectedSprite, SelectedScale);
    }

    public virtual void DraggingItem()
    {
        _selected = true;
        _sprite.SetSprite(_defaultSprite);
    }

    public virtual void ButtonHasBeenReleased()
    {
        Show(_defaultSprite, 1);
        ButtonReleased.Raise(this);
        Reset();
    }

    public virtual void Reset() => _pointerDown = _dragging = _selected = false;

    bool IsOverPlace(Vector2 screenPoint) => Vector2.Distance(screenPoint, _place) <= RELEASE_OVER_DIST;

    void Show(string sprite, float scale)
    {
        _sprite.SetSprite(sprite);
        _sprite.Object.LocalScale = new Vector3(scale);
    }
}
