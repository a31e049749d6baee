using System.Numerics;

namespace Tarnwick.UI;

// Scrolling, snapping and selection.
public partial class ScrollingList
{
    public const float DEFAULT_SCROLL_TIME = 0.3f;

    const float PageSeconds = 0.5f;
    const float HideSeconds = 0.2f;

    // Requests that were made before the layout had settled. They are replayed after every settling.
    (int Index, float Seconds, float Delay, bool AlwaysAnimate)? _cachedScroll;
    int? _cachedJumpIndex;
    float? _cachedStartOffset;

    /// <summary>True if the entries take more slots than the view has.</summary>
    bool _scrollEnabled = true;

    /// <summary>The pointer whose drag scrolls the list. Null while an entry is pulled out.</summary>
    UiPointer? _scroller;

    /// <summary>The item on which that drag began, or null if it began between the entries.</summary>
    ScrollingListItem? _pressedItem;
    float _scrolledBeforeDrag;

    /// <summary>Raised with the item and its index, before the selection changes.</summary>
    public Signal<ScrollingListItem, int> ItemClicked { get; } = new();

    /// <summary>False while drags, the wheel and clicks are ignored, as they are during an animated scroll.</summary>
    public bool CanScroll { get; private set; } = true;

    /// <summary>How far the content has moved from its start, in UI units.</summary>
    float Scrolled
    {
        get => Horizontal ? -Content!.AnchoredPosition.X : Content!.AnchoredPosition.Y;
        set => Content!.AnchoredPosition = ContentPositionAt(value);
    }

    /// <summary>Scrolls an entry to the centre, but never so far that less than half a page is left beyond it.</summary>
    /// <param name="alwaysAnimate">True to slide the content to its start even if all entries fit.</param>
    public void ScrollTo(int index, float time, float delay = 0, bool alwaysAnimate = false)
    {
        if (!_canvasSettled)
        {
            _cachedScroll = (index, time, delay, alwaysAnimate);
            return;
        }
        if (ItemCount == 0)
            return;
        SetContentAlpha(1);
        var motion = new Motion(time, Ease.InOutQuad) { Delay = delay, Done = EnableScroll };
        if (!_scrollEnabled)
        {
            SlideTo(0, alwaysAnimate ? motion : motion with { Seconds = 0, Delay = 0 });
            return;
        }
        Velocity = Vector2.Zero;
        DisableScroll();
        SlideTo(WithinEnds(Centring(PullBack(Math.Clamp(index, 0, ItemCount - 1)))), motion);
    }

    public void ScrollNext() => ScrollPage(1, firstCounted: 0);

    public void ScrollPrevious() => ScrollPage(-1, firstCounted: 1);

    public bool CanScrollForward() => ItemCount > 0 && GetCurrentIndex() < PullBack(ItemCount - 1);

    /// <summary>Centres an entry without animation.</summary>
    public void JumpToItem(int index)
    {
        if (!_canvasSettled)
            _cachedJumpIndex = index;
        else if (ItemCount > 0)
        {
            SetContentAlpha(1);
            Scrolled = _scrollEnabled ? WithinEnds(Centring(Math.Clamp(index, 0, ItemCount - 1))) : 0;
            Recycle();
        }
    }

    public void JumpToEnd() => JumpToItem(ItemCount - 1);

    /// <summary>Sets the content's position along the strip, unless all entries fit.</summary>
    public void SetStartOffsetPosition(float offset)
    {
        if (_canvasSettled)
            Scrolled = _scrollEnabled ? Along(new Vector2(-offset, offset)) : 0;
        else
            _cachedStartOffset = offset;
    }

    public void EnableScroll() => Enabled = Inertia = CanScroll = true;

    public void DisableScroll() => Inertia = CanScroll = false;

    /// <summary>Slides the content out, and leaves it before its start, ready to slide in again.</summary>
    public void HideAll(Action? completeCallback)
    {
        DisableScroll();
        Enabled = false;
        SlideTo(-ItemWidth * Math.Max(MIN_ITEMS, ItemCount), new Motion(HideSeconds, Ease.InOutQuad) { Done = Finish });

        void Finish()
        {
            completeCallback?.Invoke();
            Scrolled = 1.5f * Along(Content!.Size);
        }
    }

    /// <summary>Raises <see cref="ItemClicked"/> and toggles the entry's selection, if it has units left.</summary>
    public virtual void HandleItemClicked(int clickedIndex)
    {
        if (!IsIndex(clickedIndex) || _draggingItem is not null || _slots[clickedIndex].Item.AmountInCarousel == 0)
            return;
        ItemClicked.Raise(_slots[clickedIndex].Item, clickedIndex);
        _selectedIndex = _selectedIndex == clickedIndex ? -1 : clickedIndex;
    }

    public void SetItemInCarouselSelected(int index) => _selectedIndex = IsIndex(index) ? index : -1;

    public virtual void OnPointerClick(UiPointer pointer)
    {
        // The release that ends a drag delivers a click first.
        if (!CanScroll || _scroller is not null || _isDraggingOut)
            return;
        var index = GetIndexOfItemAtPosition(pointer.PressPosition);
        if (!ClickToCenter || index == GetCurrentIndex())
            HandleItemClicked(index);
        else if (index >= 0)
            ScrollTo(index, DEFAULT_SCROLL_TIME);
    }

    public override void OnWheel(UiPointer pointer)
    {
        if (_scrollEnabled && CanScroll)
            base.OnWheel(pointer);
    }

    public override void OnBeginDrag(UiPointer pointer)
    {
        if (!CanScroll || _isDraggingOut)
            return;
        var index = GetIndexOfItemAtPosition(pointer.PressPosition);
        var item = IsIndex(index) ? _slots[index].Item : null;
        if ((!IsAlongStrip(pointer) && TryPullOut(item, pointer)) || !_scrollEnabled || _scroller is not null)
            return;
        World.Tweens.Stop(Content!);
        (_scroller, _pressedItem, _scrolledBeforeDrag) = (pointer, item, Scrolled);
        base.OnBeginDrag(pointer);
    }

    public override void OnDrag(UiPointer pointer)
    {
        if (!CanScroll || pointer != _scroller)
            return;
        base.OnDrag(pointer);
        // The straight way to a far target can begin like a scroll.
        if (IsFarFromStrip(pointer))
            TryPullOut(_pressedItem, pointer);
    }

    public override void OnEndDrag(UiPointer pointer)
    {
        if (_isDraggingOut && pointer.Id == CurrentActivePointerID)
            Release(pointer.Position);
        if (pointer != _scroller)
            return;
        _scroller = null;
        base.OnEndDrag(pointer);
        if (CanScroll)
            Snap();
    }

    /// <summary>Ends a drag that scrolls, and lets the list return to where it was.</summary>
    void UndoScroll()
    {
        if (_scroller is not { } pointer)
            return;
        _scroller = null;
        base.OnEndDrag(pointer);
        if (!CanScroll)
            return;
        (Velocity, Scrolled) = (Vector2.Zero, _scrolledBeforeDrag);
        Recycle();
        Snap();
    }

    protected override void OnDisabled() => _scroller = null;

    protected override void OnLate()
    {
        // The scroll view's spring would pull at content that is sliding in, or is waiting out of sight to do so.
        if (_canvasSettled && !World.Tweens.IsTweening(Content!))
            base.OnLate();
    }

    /// <summary>Slides to the entry at which a fling would come to rest. A faster fling takes less time.</summary>
    void Snap()
    {
        var speed = Along(Velocity * new Vector2(-1, 1));
        var decay = MathF.Min(2.5f * DecelerationRate, 0.99f);
        var target = WithinEnds(Scrolled + speed * decay / (1 - decay));
        if (IndexAt(target + Length / 2) is >= 0 and var index)
            target = Centring(index);
        if (Horizontal && !UseAutoPadding && target < Layout.Padding.Left)
            target = 0;
        Velocity = Vector2.Zero;
        SlideTo(WithinEnds(target), Math.Clamp(1 - MathF.Abs(speed) / 5000, 0.2f, 1));
    }

    void ScrollPage(int direction, int firstCounted)
    {
        var index = Math.Max(0, GetCurrentIndex());
        for (int count = 0, slots = 0; count < MIN_ITEMS && slots < MIN_ITEMS; count++, index += direction)
        {
            if (index < firstCounted || index >= ItemCount)
                break;
            slots += _slots[index].Item.SlotWidth;
        }
        ScrollTo(index, PageSeconds);
    }

    /// <summary>Lowers an index near the end until half a page of slots remains beyond it.</summary>
    int PullBack(int index)
    {
        var (limit, position, result) = (ItemCount - 1 - MIN_ITEMS / 2, index, index);
        for (var k = index; k >= 0 && position > limit; k--)
        {
            position -= _slots[k].Item.SlotWidth;
            if (position >= limit)
                result--;
        }
        return Math.Max(0, result);
    }

    void ResetOffsets()
    {
        Scrolled = _cachedScroll is { AlwaysAnimate: true } ? Along(Content!.Size) + Length : 0;
        if (_cachedJumpIndex is { } index)
            JumpToItem(index);
        if (_cachedStartOffset is { } offset and not 0 && _scrollEnabled)
            SetStartOffsetPosition(offset);
        if (_cachedScroll is { } scroll)
            ScrollTo(scroll.Index, scroll.Seconds, scroll.Delay, scroll.AlwaysAnimate);
    }

    float Centring(int index) => PositionOf(index) - Length / 2;

    float WithinEnds(float scrolled) => Math.Clamp(scrolled, 0, MathF.Max(0, Along(Content!.Size - Viewport!.Size)));

    Vector2 ContentPositionAt(float scrolled) =>
        Horizontal ? Content!.AnchoredPosition with { X = -scrolled } : Content!.AnchoredPosition with { Y = scrolled };

    void SlideTo(float scrolled, Motion motion)
    {
        World.Tweens.Stop(Content!);
        Content!.MoveTo(ContentPositionAt(scrolled), motion);
    }
}
