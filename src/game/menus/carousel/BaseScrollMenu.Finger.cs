using System.Numerics;

namespace Zorvane;

// Taps. The scroll view on the same object does the dragging. A disabled carousel ignores the player.
public partial class BaseScrollMenu : IPointerDown, IPointerUp, IPointerDrag, IPointerWheel
{
    const float TAPPING_DIST = 50;

    Action<BaseScrollMenuDataItem>? _onContinuePressed;
    Action? _onLockedItemPressed;
    UiPointer? _finger;
    bool _isTap;
    bool _mouseDownOnSelected;
    int _pressedIndex;

    /// <summary>The finger travel, in points, from which a press is no longer a tap.</summary>
    public float TapDistance { get; set; } = TAPPING_DIST;

    /// <summary>True if a tap on a locked item leads to the first playable item instead of the last.</summary>
    public bool ScrollToFirstUnlocked { get; set; }

    /// <summary>Sets what a tap on the centred item does if that is unlocked.</summary>
    public void OnContinuePressed(Action<BaseScrollMenuDataItem>? callback) => _onContinuePressed = callback;

    /// <summary>Sets what a tap on the centred item does if that is locked, besides scrolling to a playable one.</summary>
    public void OnLockedItemPressed(Action? callback) => _onLockedItemPressed = callback;

    public virtual void OnPointerDown(UiPointer pointer)
    {
        if (_finger is not null)
            return;
        _finger = pointer;
        // A press that catches a fling only stops it.
        _isTap = MathF.Abs(_scroll.Velocity.X) < MIN_VEL;
        if (_scroll.Enabled)
            _scrollTween?.Stop();
        _mouseDownOnSelected = _isTap && SideOfSelection(pointer) == 0;
        if (_mouseDownOnSelected)
            _pressedIndex = SelectedIndex;
    }

    public virtual void OnBeginDrag(UiPointer pointer)
    {
        // The press may have gone to one of the items' buttons, or to nothing if it was stray.
        _finger ??= pointer;
        if (_scroll.Enabled)
            _scrollTween?.Stop();
    }

    public virtual void OnDrag(UiPointer pointer)
    {
        if (pointer == _finger && HasLeftTapRange(pointer))
            _isTap = _mouseDownOnSelected = false;
    }

    public virtual void OnEndDrag(UiPointer pointer)
    {
        if (pointer == _finger)
            LoseFinger();
    }

    public virtual void OnPointerUp(UiPointer pointer)
    {
        if (pointer != _finger)
            return;
        LoseFinger();
        if (!_isTap || HasLeftTapRange(pointer) || !_scroll.Enabled || Services.State.IsPaused())
            return;
        if (SideOfSelection(pointer) is not { } side)
            return;
        if (side == 0)
            ChooseSelection();
        else
            ScrollTo(SelectedIndex + side, RecenterTime);
    }

    public void OnWheel(UiPointer pointer)
    {
        var notches = pointer.Wheel.X != 0 ? pointer.Wheel.X : -pointer.Wheel.Y;
        if (_scroll.Enabled && _finger is null)
            ScrollTo((IsScrolling ? _targetIndex : SelectedIndex) + MathF.Sign(notches), RecenterTime);
    }

    protected override void OnDisabled() => LoseFinger();

    void LoseFinger() => (_finger, _mouseDownOnSelected) = (null, false);

    bool HasLeftTapRange(UiPointer pointer) => Vector2.Distance(pointer.Position, pointer.PressPosition) >= TapDistance;

    /// <summary>Returns 0 if the pointer is in the centred item's column, -1 left of it and 1 right of it.</summary>
    int? SideOfSelection(UiPointer pointer)
    {
        if (Selection is not { } item || pointer.PositionIn(_content) is not { } point)
            return null;
        var offset = point.X - item.Object.LocalPosition.X;
        return MathF.Abs(offset) <= item.ItemWidth / 2f ? 0 : MathF.Sign(offset);
    }

    void ChooseSelection()
    {
        if (Selection is { Unlocked: true } item && item.GetData() is { } entry)
        {
            Services.Sound.SFXChannel.Play(Sounds.Click);
            _onContinuePressed?.Invoke(entry);
            return;
        }
        Selection?.Refuse();
        _onLockedItemPressed?.Invoke();
        var playable = ScrollToFirstUnlocked
            ? _itemsInList.FindIndex(IsPlayable)
            : _itemsInList.FindLastIndex(IsPlayable);
        if (playable >= 0)
            ScrollTo(playable, RecenterTime);
    }

    static bool IsPlayable(BaseScrollMenuItem item) => item is { Unlocked: true, Completed: false };
}
