using System.Numerics;

namespace Tarnwick.UI;

// Pulling entries out, dropping them and putting them back.
public partial class ScrollingList
{
    /// <summary>The squared distance, in world units, within which a press picks a drag-and-drop item.</summary>
    public float PickDistanceSquared = 10;

    readonly List<DragAndDropItem> _dragAndDropItems = [];
    DragAndDropItem? _draggingItem;

    /// <summary>The floating copy. It outlives the drag by its drop or put-back animation.</summary>
    ScrollingListEntry? _copy;
    bool _isDraggingOut;
    int _draggedOutIndex;
    bool _keepsSelection;

    /// <summary>Raised with the item and its index, before the copy is made.</summary>
    public Signal<ScrollingListItem, int> ItemDraggedOut { get; } = new();

    /// <summary>
    /// Raised with the item, the screen point and the index when a drag ends, wherever and for whatever reason. A
    /// handler refuses the drop with <see cref="PutBack"/>.
    /// </summary>
    public Signal<ScrollingListItem, Vector3, int> ItemDropped { get; } = new();

    /// <summary>Raised when a registered <see cref="DragAndDropItem"/> begins to move.</summary>
    public Signal ItemDragging { get; } = new();

    /// <summary>The pointer that has pulled an entry out.</summary>
    public int CurrentActivePointerID { get; private set; }

    /// <summary>The copy while the finger holds it; null once it has been dropped, even if it is still moving.</summary>
    public ScrollingListEntry? HeldEntry => _isDraggingOut ? _copy : null;

    public bool IsDraggingItem() => _copy is not null;

    public Vector3 GetDraggingItemPosition() => _copy?.Object.Position ?? Vector3.Zero;

    /// <summary>Returns the copy's item if there is a copy, otherwise the selected item or null.</summary>
    public ScrollingListItem? GetSelectedListItem() =>
        _copy?.Data ?? (IsIndex(_selectedIndex) ? _slots[_selectedIndex].Item : null);

    /// <summary>Gives the first pointer a copy of an entry without taking a unit: it brings one from elsewhere.</summary>
    public void StartDragExternally(int index)
    {
        if (IsIndex(index))
            StartDragExternally(_slots[index].Item);
    }

    /// <summary>Gives the first pointer a copy of an item, which need not be in the list.</summary>
    public void StartDragExternally(ScrollingListItem item)
    {
        // The unit has already left its place, so it must not wait for an earlier copy.
        CancelDrag();
        DestroyDroppedItem();
        _keepsSelection = _selectedIndex >= 0;
        DragOutItem(item, pointerID: 0);
    }

    /// <summary>Ends a drag as if the entry had been released over the list. A pause and a resize do the same.</summary>
    public void CancelDrag()
    {
        if (_isDraggingOut)
            Release(
                ScreenPointOf(Viewport!.Object.PointToWorld(new Vector3(Viewport.Rect.Center, 0))),
                isOverList: true
            );
    }

    /// <summary>Returns a unit to an item of the list. If the copy shows that item, it flies back to its place.</summary>
    public void PutBack(ScrollingListItem item, bool showErrorAnimation)
    {
        if (IndexOf(item) < 0)
            return;
        ReturnUnit(item);
        if (_copy?.Data != item)
            return;
        if (showErrorAnimation)
            _copy.ItemPutBackError(HomeOf(item), DestroyDroppedItem);
        else
            _copy.ItemPutBack(HomeOf(item), DestroyDroppedItem);
    }

    /// <summary>Returns a unit to an item, and true, if the point is over the list and the list holds the item.</summary>
    public bool PlaceItemBackInList(Vector3 screenPosition, ScrollingListItem item)
    {
        if (!IsOverContent(screenPosition.AsVector2()) || IndexOf(item) < 0)
            return false;
        ReturnUnit(item);
        return true;
    }

    public bool WorldPointInCarousel(Vector3 point) => IsOverContent(ScreenPointOf(point));

    /// <summary>Returns true if a tap on a target may place a unit of the selected entry.</summary>
    public bool CanClickStickItem() => _copy is null && GetSelectedListItem() is { AmountInCarousel: not 0 };

    /// <summary>Takes a unit of the selected entry, and clears the selection after its last.</summary>
    public void ClickedStickedSelected()
    {
        if (IsIndex(_selectedIndex) && TakeUnit(_slots[_selectedIndex].Item) == 0)
            CancelClickAndStick();
    }

    public void CancelClickAndStick() => _selectedIndex = -1;

    public void RegisterDragAndDropItem(DragAndDropItem item) => _dragAndDropItems.Add(item);

    public void UnRegisterDragDropItem(DragAndDropItem item)
    {
        _dragAndDropItems.Remove(item);
        ReleaseDragDropItem(item);
    }

    /// <summary>Holds the nearest registered item under a screen point, unless one is held already.</summary>
    public void PressDragDropItem(Vector3 screenPos)
    {
        if (_draggingItem is not null)
            return;
        var point = CanvasCamera.ScreenToWorld(screenPos);
        var limit = PickDistanceSquared;
        foreach (var item in _dragAndDropItems)
        {
            var distance = (item.Object.Position - point).AsVector2().LengthSquared();
            if (!item.Dragging && distance <= limit && item.IsOverlappingPoint(point))
                (_draggingItem, limit) = (item, distance);
        }
    }

    public void DragDropItemDragged() => ItemDragging.Raise();

    public bool IsDraggingItem(DragAndDropItem item) => item == _draggingItem;

    public void ReleaseDragDropItem(DragAndDropItem item)
    {
        if (item == _draggingItem)
            _draggingItem = null;
    }

    /// <summary>Returns true if a drag begins along the strip, and there is something to scroll.</summary>
    bool IsAlongStrip(UiPointer pointer)
    {
        var moved = Vector2.Abs(pointer.Position - pointer.PressPosition);
        return _scrollEnabled && (Horizontal ? moved.X / 2 > moved.Y : moved.Y > moved.X);
    }

    /// <summary>Returns true if a finger is farther beside the strip than the hasty arc of a scroll leads.</summary>
    bool IsFarFromStrip(UiPointer pointer)
    {
        if (pointer.PositionIn(Viewport!) is not { } point)
            return false;
        var offset = Vector2.Abs(point - Viewport!.Rect.Center);
        return Horizontal ? offset.Y > ItemSize : offset.X > ItemWidth;
    }

    /// <summary>Pulls a pressed entry out, if it has units left.</summary>
    bool TryPullOut(ScrollingListItem? item, UiPointer pointer)
    {
        if (!AllowDragAndDrop || item is null or { AmountInCarousel: 0 } || IndexOf(item) < 0)
            return false;
        World.Tweens.Stop(Content!);
        if (_selectedIndex < 0)
            _selectedIndex = IndexOf(item);
        // A quick child doesn't have to wait for the last copy to finish its way back.
        DestroyDroppedItem();
        _keepsSelection = false;
        TakeUnit(item);
        DragOutItem(item, pointer.Id);
        return true;
    }

    void DragOutItem(ScrollingListItem item, int pointerID)
    {
        UndoScroll();
        CurrentActivePointerID = pointerID;
        _isDraggingOut = true;
        _draggedOutIndex = IndexOf(item) is >= 0 and var index ? index : Math.Max(0, GetCurrentIndex());
        ItemDraggedOut.Raise(item, _draggedOutIndex);
        _copy = NewEntry(Object);
        _copy.SetData(item, _draggedOutIndex);
        _copy.DraggedOutOfList();
        Run(FollowPointer(_copy));
    }

    /// <summary>
    /// Reads the pointer itself, because UI events don't reach a list that has been disabled, or a drag that began
    /// elsewhere.
    /// </summary>
    IEnumerator<Wait> FollowPointer(ScrollingListEntry copy)
    {
        var pointer = World.Input.Pointer(CurrentActivePointerID);
        var screenSize = World.Display.Pixels;
        while (_isDraggingOut && copy == _copy)
        {
            if (Object.Rect!.ScreenToLocal(pointer.Position, CanvasCamera) is { } point)
                copy.Object.Position = Object.PointToWorld(new Vector3(point, 0));
            if (World.Time.Scale == 0 || World.Display.Pixels != screenSize)
                CancelDrag();
            else if (!pointer.IsDown)
                Release(pointer.Position);
            yield return Wait.Frame;
        }
    }

    void Release(Vector2 screenPoint) => Release(screenPoint, IsOverContent(screenPoint));

    void Release(Vector2 screenPoint, bool isOverList)
    {
        _isDraggingOut = false;
        var copy = _copy!;
        var item = copy.Data!;
        ItemDropped.Raise(item, new Vector3(screenPoint, 0), _draggedOutIndex);
        if (isOverList || !_keepsSelection)
            CancelClickAndStick();
        if (copy != _copy || copy.IsBeingPutBack)
            return;
        if (isOverList)
        {
            copy.ItemPutBack(HomeOf(item), DestroyDroppedItem);
            ReturnUnit(item);
        }
        else
            copy.DroppedItem(DestroyDroppedItem);
    }

    void DestroyDroppedItem()
    {
        if (_copy is null)
            return;
        _copy.Object.Destroy(immediately: true);
        _copy = null;
        World.Input.MultiTouch = true;
    }

    /// <summary>Takes a unit of a limited item and returns the amount that is left.</summary>
    int TakeUnit(ScrollingListItem item)
    {
        if (item.AmountInCarousel > 0)
            SetAmount(item, item.AmountInCarousel - 1);
        return item.AmountInCarousel;
    }

    void ReturnUnit(ScrollingListItem item)
    {
        if (item.AmountInCarousel >= 0)
            SetAmount(item, Math.Min(item.AmountInCarousel + 1, item.MaxAmount));
    }

    void SetAmount(ScrollingListItem item, int amount)
    {
        item.AmountInCarousel = amount;
        GetScrollObject(IndexOf(item))?.UpdateItemInCarouselCount(item);
    }

    int IndexOf(ScrollingListItem item) => _slots.FindIndex(slot => slot.Item == item);

    Vector3 HomeOf(ScrollingListItem item) => (GetItemAtIndex(IndexOf(item)) ?? Object).Position;

    bool IsOverContent(Vector2 screenPoint) => Content!.Contains(screenPoint, CanvasCamera);
}
