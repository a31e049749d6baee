using System.Numerics;

namespace Engine;

/// <summary>
/// The rectangle of a UI object. Anchors are fractions of the parent's rectangle: on an axis where the two anchors are
/// equal the size is fixed, otherwise it stretches with the parent.
/// </summary>
public sealed class UiRect : Component
{
    [Authored]
    Vector2 _anchorMin = new(0.5f);

    [Authored]
    Vector2 _anchorMax = new(0.5f);

    [Authored]
    Vector2 _pivot = new(0.5f);

    [Authored]
    Vector2 _anchoredPosition;

    [Authored]
    Vector2 _sizeDelta;

    [Authored]
    float _depth;

    // Size and position are computed lazily. Computing either also computes the parent's size, so invalidation can stop
    // at a rectangle that is already stale.
    [NotAuthored]
    Vector2 _size;

    [NotAuthored]
    bool _sizeIsStale = true;

    [NotAuthored]
    bool _positionIsStale = true;

    /// <summary>True while the rectangle is queued in the <see cref="LayoutEngine"/>.</summary>
    internal bool IsLayoutDirty;

    /// <summary>Creates a fixed-size rectangle, offset from the centre of its parent.</summary>
    public static UiRect Box(float x, float y, float width, float height) =>
        new() { AnchoredPosition = new Vector2(x, y), SizeDelta = new Vector2(width, height) };

    /// <summary>Creates a fixed-size rectangle, offset from an anchor point of its parent, such as a corner.</summary>
    public static UiRect At(Vector2 anchor, float x, float y, float width, float height) =>
        new()
        {
            AnchorMin = anchor,
            AnchorMax = anchor,
            AnchoredPosition = new Vector2(x, y),
            SizeDelta = new Vector2(width, height),
        };

    /// <summary>Creates a rectangle that fills its parent, less a margin on each side.</summary>
    public static UiRect Fill(float margin = 0) =>
        new()
        {
            AnchorMin = Vector2.Zero,
            AnchorMax = Vector2.One,
            SizeDelta = new Vector2(-2 * margin),
        };

    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Resize(ref _anchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Resize(ref _anchorMax, value);
    }

    /// <summary>The origin for position, rotation and scale, as a fraction of the size from the lower left.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Resize(ref _pivot, value);
    }

    /// <summary>The pivot's offset from the anchors, in UI units.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition == value)
                return;
            _anchoredPosition = value;
            InvalidatePosition();
        }
    }

    /// <summary>The rectangle's size minus the size of the area between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Resize(ref _sizeDelta, value);
    }

    /// <summary>Width and height in UI units. Setting it doesn't change the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            if (_sizeIsStale)
                _size = SizeDelta + (AnchorMax - AnchorMin) * ParentSize;
            _sizeIsStale = false;
            return _size;
        }
        set => SizeDelta = value - (AnchorMax - AnchorMin) * ParentSize;
    }

    /// <summary>The rectangle in local space, with the pivot at the origin.</summary>
    public Rect Rect => Rect.FromMinMax(-Pivot * Size, (Vector2.One - Pivot) * Size);

    Vector2 ParentSize => Object.Parent?.Rect?.Size ?? Vector2.Zero;

    /// <summary>Changes the anchors without changing the rectangle's position or size.</summary>
    public void Reanchor(Vector2 min, Vector2 max)
    {
        var (size, position) = (Size, Object.LocalPosition);
        AnchorMin = min;
        AnchorMax = max;
        Size = size;
        MoveTo(position);
    }

    /// <summary>True if a screen position, seen through a camera, is inside the rectangle.</summary>
    public bool Contains(Vector2 screenPoint, Camera camera) =>
        ScreenToLocal(screenPoint, camera) is { } point && Rect.Contains(point);

    /// <summary>Projects a screen position onto the rectangle's plane and returns it in local space.</summary>
    public Vector2? ScreenToLocal(Vector2 screenPoint, Camera camera) => Hit(camera.ScreenRay(screenPoint));

    /// <summary>
    /// Returns where a ray meets the rectangle's plane, in local space. Null if the ray is parallel to it or the scale
    /// is zero.
    /// </summary>
    internal Vector2? Hit(Ray ray)
    {
        ref readonly var toWorld = ref Object.LocalToWorld;
        var right = new Vector3(toWorld.M11, toWorld.M12, toWorld.M13);
        var up = new Vector3(toWorld.M21, toWorld.M22, toWorld.M23);
        var normal = Vector3.Cross(right, up);
        var slope = Vector3.Dot(ray.Direction, normal);
        var area = normal.LengthSquared();
        if (slope == 0 || area == 0)
            return null;
        var from = ray.Origin - toWorld.Translation;
        var hit = from - ray.Direction * (Vector3.Dot(from, normal) / slope);
        return new Vector2(
            Vector3.Dot(Vector3.Cross(hit, up), normal) / area,
            Vector3.Dot(Vector3.Cross(right, hit), normal) / area
        );
    }

    /// <summary>Moves the pivot to a position in the parent's space.</summary>
    internal void MoveTo(Vector3 position)
    {
        AnchoredPosition = new Vector2(position.X, position.Y) - AnchorPoint;
        if (_depth == position.Z)
            return;
        _depth = position.Z;
        InvalidatePosition();
    }

    /// <summary>
    /// The point between the anchors that <see cref="AnchoredPosition"/> is measured from, in parent space.
    /// </summary>
    Vector2 AnchorPoint
    {
        get
        {
            if (Object.Parent?.Rect is not { } parent)
                return Vector2.Zero;
            return parent.Rect.Min + parent.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot);
        }
    }

    /// <summary>Recomputes the object's local position if it is stale.</summary>
    internal void Refresh()
    {
        if (!_positionIsStale)
            return;
        _positionIsStale = false;
        Object.StoreLocalPosition(new Vector3(AnchorPoint + AnchoredPosition, _depth));
    }

    internal override void OnActiveChanged(bool on) => LayoutChanged();

    /// <summary>Queues this rectangle and its parent for layout, after its size or content has changed.</summary>
    internal void LayoutChanged()
    {
        if (Object.World is not { } world)
            return;
        world.Ui.LayoutEngine.MarkDirty(this);
        if (Object.Parent?.Rect is { } parent)
            world.Ui.LayoutEngine.MarkDirty(parent);
    }

    /// <summary>Called when the parent was resized or the object got a new parent.</summary>
    internal void ParentResized()
    {
        if (AnchorMin == AnchorMax)
            InvalidatePosition();
        else
            SizeChanged();
    }

    void Resize(ref Vector2 field, Vector2 value)
    {
        if (field == value)
            return;
        field = value;
        SizeChanged();
    }

    void SizeChanged()
    {
        if (HooksEnabled)
            LayoutChanged();
        InvalidatePosition();
        if (_sizeIsStale)
            return;
        _sizeIsStale = true;
        foreach (var child in Object.ChildList)
            child.Rect?.ParentResized();
    }

    void InvalidatePosition()
    {
        if (_positionIsStale)
            return;
        _positionIsStale = true;
        Object.InvalidateTransform();
    }
}
