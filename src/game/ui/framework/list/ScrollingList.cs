using System.Numerics;

namespace Tarnwick.UI;

/// <summary>
/// A strip of entries that snaps to an entry after scrolling, and from which entries can be pulled out. Every item has
/// an empty layout cell, its holder. Only the holders near the view carry one of a small pool of entries.
/// </summary>
/// <remarks>
/// The content needs a layout group, and its pivot and anchors at the start of the strip: left, or top.
/// </remarks>
public partial class ScrollingList : ScrollView, IPointerClick
{
    public const string HolderName = "HolderItem";

    const int VerticalSlots = 8;

    /// <summary>The share of its highlight that an entry loses for each world unit from the list's centre.</summary>
    const float HighlightFalloff = 0.25f;

    /// <summary>The fewest slots that the view shows, and the length of a page.</summary>
    public int MIN_ITEMS = 7;

    /// <summary>The slots that fit in the view. Measured when the layout settles.</summary>
    public int MAX_ITEMS = 7;

    public ScrollingListData? Data;

    /// <summary>The inactive entry that is copied for the pool and for pulling out.</summary>
    public ScrollingListEntry TemplateItem = null!;

    /// <summary>If true, margins let the first and last entries reach the centre. Cleared when all entries fit.</summary>
    public bool UseAutoPadding = true;

    public bool ShowSelectedItem = true;

    /// <summary>The scale of holders far from the centre.</summary>
    public float UnHighlightedScale = 1;

    /// <summary>The length of a slot, and a holder's height.</summary>
    public float ItemSize;

    /// <summary>A holder's width.</summary>
    public float ItemWidth;

    /// <summary>If true, a click on an entry off the centre scrolls to it. Cleared when all entries fit.</summary>
    public bool ClickToCenter = true;

    public bool AllowDragAndDrop;

    public int AmountOfItemsThatCanBeCoveredByUI;

    /// <summary>If true, the pool is created from its last holder backwards.</summary>
    public bool ReverseDirectionOfItemSpawning;

    /// <summary>If true, entries are told when they enter and leave the view.</summary>
    public bool CanRemoveUnseenItems;

    sealed class Slot(ScrollingListItem item, SceneObject holder)
    {
        public ScrollingListItem Item => item;
        public SceneObject Holder => holder;
        public ScrollingListEntry? Entry { get; set; }
    }

    readonly List<Slot> _slots = [];
    Padding _authoredPadding;
    Routine? _settling;
    int _totalDisplayableItems;
    int _selectedIndex = -1;
    bool _canvasSettled;
    bool _isDataAdded;
    bool _init;

    /// <summary>Raised when the layout has settled.</summary>
    public Signal ListSetupComplete { get; } = new();

    public int ItemCount => _slots.Count;

    LayoutGroup Layout => Content!.Object.Require<LayoutGroup>();

    Camera CanvasCamera => Object.RequireInParents<Canvas>().Camera!;

    /// <summary>The view's length along the strip.</summary>
    float Length => Along(Viewport!.Size);

    int PoolSize => _slots.Count(slot => slot.Entry is not null);

    public void Init()
    {
        if (_init)
            return;
        _init = true;
        _authoredPadding = Layout.Padding;
        World.Input.MultiTouch = false;
    }

    /// <summary>Appends an entry. Content with a canvas group is hidden until the next scroll or jump.</summary>
    public void AddItemToList(ScrollingListItem item)
    {
        Init();
        SetContentAlpha(0);
        var holder = new SceneObject(HolderName) { UiRect.Box(0, 0, ItemWidth, ItemSize) };
        Content!.Object.Add(holder);
        _slots.Add(new Slot(item, holder));
        if (PoolSize < _totalDisplayableItems)
            Supply(ItemCount - 1, NewEntry(holder));
        if (ItemCount == 1)
            Settle();
    }

    /// <summary>Adds the items of <see cref="Data"/> if it hasn't yet, and lets the layout settle.</summary>
    public virtual void ResetList()
    {
        if (!_isDataAdded)
            Data?.Items.ForEach(AddItemToList);
        _isDataAdded = true;
        Settle();
    }

    public void RemoveAll()
    {
        while (ItemCount > 0)
            RemoveSlot(ItemCount - 1);
        _totalDisplayableItems = (ItemSize > 0 ? (int)MathF.Round(Object.Rect!.Size.X / ItemSize) : MIN_ITEMS) + 2;
    }

    public void RemoveItemFromList(int index)
    {
        if (!IsIndex(index))
            return;
        var (current, entry) = (GetCurrentIndex(), _slots[index].Entry);
        if (entry is not null && _slots.FindIndex(slot => slot.Entry is null) is >= 0 and var empty)
            Supply(empty, entry);
        RemoveSlot(index);
        World.Ui.UpdateLayout(Content!);
        if (current >= ItemCount)
            ScrollTo(ItemCount - 1, DEFAULT_SCROLL_TIME);
    }

    /// <summary>Returns the total width of the entries in slots.</summary>
    public int GetScrollingListSize()
    {
        var size = 0;
        foreach (var slot in _slots)
            size += slot.Item.SlotWidth;
        return size;
    }

    /// <summary>Returns the index of the entry at the centre of the view, or -1.</summary>
    public int GetCurrentIndex() =>
        IndexAt(Scrolled + Length / 2 + (Horizontal && !UseAutoPadding ? Layout.Padding.Left : 0));

    /// <summary>Returns the index of the entry at a screen point, or -1.</summary>
    public int GetIndexOfItemAtPosition(Vector2 screenPoint) =>
        _slots.FindIndex(slot => slot.Holder.Rect!.Contains(screenPoint, CanvasCamera));

    /// <summary>Returns an item's holder.</summary>
    public SceneObject? GetItemAtIndex(int index) => IsIndex(index) ? _slots[index].Holder : null;

    /// <summary>Returns the entry that shows an item, or null if the item is too far from the view to have one.</summary>
    public ScrollingListEntry? GetScrollObject(int index) => IsIndex(index) ? _slots[index].Entry : null;

    public List<ScrollingListItem> GetScrollingListItems() => [.. _slots.Select(slot => slot.Item)];

    public bool ItemAtIndexVisible(int index) =>
        IsIndex(index) && Viewport!.Contains(ScreenPointOf(_slots[index].Holder.Position), CanvasCamera);

    protected override void OnCreated()
    {
        Init();
        TemplateItem.Object.Active = false;
    }

    protected override void OnStarted() => ResetList();

    protected override void OnDestroyed() => World.Input.MultiTouch = true;

    protected override void OnFrame()
    {
        if (_isDraggingOut || ItemCount == 0)
            return;
        if (_canvasSettled)
            Recycle();
        for (var i = 0; i < ItemCount; i++)
            Present(i);
    }

    void Present(int index)
    {
        var (holder, entry) = (_slots[index].Holder, _slots[index].Entry);
        var highlight = 1 - MathF.Abs(Along((holder.Position - Object.Position).AsVector2())) * HighlightFalloff;
        var scale = new Vector3(float.Lerp(UnHighlightedScale, 1, MathF.Max(0, highlight)));
        if (holder.LocalScale != scale)
            holder.LocalScale = scale;
        if (entry is null)
            return;
        if (Horizontal)
            entry.SetHighlight(highlight);
        entry.SetSelected(ShowSelectedItem && index == _selectedIndex);
        if (!CanRemoveUnseenItems || ItemAtIndexVisible(index) == entry.Visible)
            return;
        if (entry.Visible)
            entry.NotVisibleInList();
        else
            entry.VisibleInList();
    }

    void Settle()
    {
        _canvasSettled = false;
        _settling?.Stop();
        _settling = Run(WaitUntilCanvasSettles());
    }

    IEnumerator<Wait> WaitUntilCanvasSettles()
    {
        for (var i = 0; i < 3; i++)
            yield return Wait.Frame;
        MeasureAndFillPool();

        if (!_scrollEnabled)
            ClickToCenter = UseAutoPadding = false;
        Layout.Padding = Margins();
        World.Ui.UpdateLayout();
        _canvasSettled = true;
        ResetOffsets();
        yield return Wait.Frame;

        var left = Viewport!.Object.Position;
        var right = left + Vector3.UnitX * Object.Rect!.Size.X * Object.WorldScale.X;
        World.Rendering.Globals.Set(
            "_MaskRange",
            new Vector4(CanvasCamera.WorldToViewport(left).X, CanvasCamera.WorldToViewport(right).X, 0, 0)
        );
        ListSetupComplete.Raise();
    }

    void MeasureAndFillPool()
    {
        if (PoolSize == 0)
            _totalDisplayableItems = GrowPool(MAX_ITEMS + 1);
        var fitting = ItemSize > 0 ? (int)MathF.Round(Viewport!.Size.X / (ItemSize + Layout.Spacing)) : 0;
        MAX_ITEMS = Horizontal ? Math.Max(fitting, MIN_ITEMS) - AmountOfItemsThatCanBeCoveredByUI : VerticalSlots;
        _scrollEnabled = GetScrollingListSize() > MAX_ITEMS;
        // One more than fit, because a strip in motion shows parts of an entry at both ends.
        MAX_ITEMS = Math.Min(MAX_ITEMS, GrowPool(MAX_ITEMS + 1));
    }

    /// <summary>Adds entries until the pool has this size or every holder has one, and returns the pool's size.</summary>
    int GrowPool(int size)
    {
        var empty = Enumerable.Range(0, ItemCount).Where(i => _slots[i].Entry is null).Take(size - PoolSize).ToList();
        if (ReverseDirectionOfItemSpawning)
            empty.Reverse();
        foreach (var index in empty)
            Supply(index, NewEntry(_slots[index].Holder));
        return PoolSize;
    }

    Padding Margins()
    {
        var size = Viewport!.Size;
        var toCentre = MathF.Round((size.X - ItemWidth) / 2);
        if (UseAutoPadding)
            return Horizontal
                ? Layout.Padding with
                {
                    Left = toCentre,
                    Right = toCentre,
                    Top = MathF.Round(size.Y / 4),
                }
                : Layout.Padding with
                {
                    Left = toCentre,
                };
        if (_scrollEnabled || !Horizontal)
            return _authoredPadding;
        // Measured from the holders, since an entry may have widened its own.
        var row = _slots.Sum(slot => slot.Holder.Rect!.Size.X + Layout.Spacing) - Layout.Spacing;
        var side = PoolSize < MIN_ITEMS ? MathF.Round(MathF.Abs(size.X - row) / 2) : 0;
        return Layout.Padding with { Left = side, Right = side };
    }

    /// <summary>Moves the pool's entries to the holders that are nearest to the centre of the view.</summary>
    void Recycle()
    {
        var (pool, centre, start) = (0, Scrolled + Length / 2, 0);
        foreach (var slot in _slots)
            pool += slot.Entry is null ? 0 : 1;
        while (start + pool < ItemCount && PositionOf(start + pool) - centre < centre - PositionOf(start))
            start++;

        var donor = 0;
        for (var i = start; i < start + pool; i++)
        {
            if (_slots[i].Entry is not null)
                continue;
            while (_slots[donor].Entry is null || (donor >= start && donor < start + pool))
                donor++;
            Supply(i, _slots[donor].Entry!);
            _slots[donor].Entry = null;
        }
    }

    ScrollingListEntry NewEntry(SceneObject parent)
    {
        var entry = TemplateItem.Object.Copy(parent).Require<ScrollingListEntry>();
        entry.Rect.AnchorMin = entry.Rect.AnchorMax = entry.Rect.Pivot = new Vector2(0.5f);
        entry.Object.Active = true;
        return entry;
    }

    void Supply(int index, ScrollingListEntry entry)
    {
        _slots[index].Entry = entry;
        entry.SetSelected(false);
        World.Tweens.Stop(entry.Rect);
        entry.Object.SetParent(_slots[index].Holder, keepWorldTransform: false);
        entry.Rect.AnchoredPosition = Vector2.Zero;
        entry.SetData(_slots[index].Item, index);
    }

    void RemoveSlot(int index)
    {
        _slots[index].Holder.Destroy(immediately: true);
        _slots.RemoveAt(index);
        if (_selectedIndex >= index)
            _selectedIndex = _selectedIndex == index ? -1 : _selectedIndex - 1;
    }

    bool IsIndex(int index) => index >= 0 && index < ItemCount;

    /// <summary>Returns a vector's component along the strip's axis.</summary>
    float Along(Vector2 vector) => Horizontal ? vector.X : vector.Y;

    /// <summary>Returns the distance from the start of the content to the centre of a holder.</summary>
    float PositionOf(int index) => MathF.Abs(Along(_slots[index].Holder.LocalPosition.AsVector2()));

    /// <summary>Returns the index of the holder at a distance from the start of the content, or -1.</summary>
    int IndexAt(float position)
    {
        for (var i = 0; i < ItemCount; i++)
            if (MathF.Abs(position - PositionOf(i)) <= (Along(_slots[i].Holder.Rect!.Size) + Layout.Spacing) / 2)
                return i;
        return -1;
    }

    Vector2 ScreenPointOf(Vector3 position) => CanvasCamera.WorldToScreen(position).AsVector2();

    void SetContentAlpha(float alpha)
    {
        if (Content!.Object.Get<CanvasGroup>() is { } group)
            group.Alpha = alpha;
    }
}
