using System.Numerics;

namespace Tarnwick.UI;

/// <summary>
/// An object in the scene, with a box collider, that stands for a unit of a list's item. It can be dragged about, or
/// back into the list.
/// </summary>
public class DragAndDropItem : VelmoBehaviour
{
    /// <summary>The sum of squared movements, in world units, from which a press counts as a drag.</summary>
    const float MIN_DRAG_DIST = 0.0025f;

    const float BoundsMargin = 1.5f;

    /// <summary>Converts the finger's position to the world.</summary>
    public Camera Camera = null!;

    /// <summary>A layer mask whose highest layer the object is in at rest. An empty mask changes no layer.</summary>
    public int DefaultLayer;

    /// <summary>The same as <see cref="DefaultLayer"/>, during a drag.</summary>
    public int LayerToUseWhenDragging;

    public ScrollingList ScrollingList = null!;
    public ScrollingListItem Data = null!;

    Vector2 _min = Vector2.NegativeInfinity;
    Vector2 _max = Vector2.PositiveInfinity;
    Vector2 _prevPosition;
    float _dist;

    /// <summary>Raised when the item has moved far enough for a drag.</summary>
    public Signal OnDragging { get; } = new();

    /// <summary>Raised when the item is released in the scene.</summary>
    public Signal OnDragComplete { get; } = new();

    /// <summary>Raised when the list has taken the item back, before it is destroyed.</summary>
    public Signal OnReturned { get; } = new();

    public bool Dragging { get; private set; }

    public bool DragActive { get; private set; }

    /// <summary>Makes the collider half as large again as a rectangle in world space.</summary>
    public void SetBounds(Rect bounds)
    {
        var collider = Object.Require<BoxCollider>();
        collider.Size = new Vector3(bounds.Size * BoundsMargin, collider.Size.Z);
        collider.Center = new Vector3(bounds.Center - Object.Position.AsVector2(), 0);
    }

    public void SetDragLimits(Vector2 min, Vector2 max) => (_min, _max) = (min, max);

    /// <summary>Keeps x, or else y, at the anchor's, and frees the other axis.</summary>
    public void LockAxis(Vector3 anchor, bool lockX, bool lockY)
    {
        if (lockX)
            SetDragLimits(new(anchor.X, float.NegativeInfinity), new(anchor.X, float.PositiveInfinity));
        else if (lockY)
            SetDragLimits(new(float.NegativeInfinity, anchor.Y), new(float.PositiveInfinity, anchor.Y));
    }

    public bool IsOverlappingPoint(Vector3 point) => Object.Require<BoxCollider>().OverlapsPoint(point.AsVector2());

    public override void HandleInputDown(InputTracker tracker)
    {
        base.HandleInputDown(tracker);
        if (Dragging)
            return;
        ScrollingList.PressDragDropItem(tracker.Position);
        if (!ScrollingList.IsDraggingItem(this))
            return;
        SetDragging(true);
        _dist = 0;
        _prevPosition = WorldPointOf(tracker);
    }

    public override void UpdateLoop()
    {
        if (!Dragging || _currentTracker is null)
            return;
        var point = WorldPointOf(_currentTracker);
        var moved = point - _prevPosition;
        _prevPosition = point;
        Object.Position = new Vector3(
            Vector2.Clamp(Object.Position.AsVector2() + moved, _min, _max),
            Object.Position.Z
        );
        _dist += moved.LengthSquared();
        if (DragActive || _dist < MIN_DRAG_DIST)
            return;
        DragActive = true;
        ScrollingList.DragDropItemDragged();
        OnDragging.Raise();
    }

    public override void HandleInputUp(InputTracker tracker)
    {
        base.HandleInputUp(tracker);
        if (!Dragging)
            return;
        SetDragging(false);
        DragActive = false;
        ScrollingList.ReleaseDragDropItem(this);
        if (ScrollingList.PlaceItemBackInList(tracker.Position, Data))
        {
            OnReturned.Raise();
            Object.Destroy();
        }
        else
            OnDragComplete.Raise();
    }

    protected override void OnEnabled() => ScrollingList.RegisterDragAndDropItem(this);

    protected override void OnDisabled() => ScrollingList.UnRegisterDragDropItem(this);

    void SetDragging(bool dragging)
    {
        // The list is part of the UI, so the release over it would not arrive otherwise.
        Dragging = _canStartOverUI = dragging;
        var layer = TWUtils.LayerMaskToInt(dragging ? LayerToUseWhenDragging : DefaultLayer);
        if (layer < 0)
            return;
        Object.Layer = layer;
        foreach (var child in Object.Children)
            child.Layer = Object.Layer;
    }

    Vector2 WorldPointOf(InputTracker tracker) => Camera.ScreenToWorld(tracker.Position).AsVector2();
}
