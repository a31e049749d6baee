using System.Numerics;

namespace Engine;

/// <summary>
/// The rectangle of an interface element. Its anchors are shares of the parent's rectangle: where both are the same it
/// keeps its size, where they differ it stretches with the parent.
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

    // Whoever has asked for its size or place has also asked its parent for its size, so news only travels down to
    // those that aren't stale.
    Vector2 _size;
    bool _sizeIsStale = true;
    bool _placeIsStale = true;

    /// <summary>Waits to be arranged; kept by <see cref="Arranger"/>.</summary>
    internal bool WaitsForLayout;

    /// <summary>An element of fixed size around a point of its parent's middle.</summary>
    public static UiRect Box(float x, float y, float width, float height) =>
        new() { AnchoredPosition = new Vector2(x, y), SizeDelta = new Vector2(width, height) };

    /// <summary>An element of fixed size that keeps its distance to one point of its parent, such as a corner.</summary>
    public static UiRect At(Vector2 anchor, float x, float y, float width, float height) =>
        new()
        {
            AnchorMin = anchor,
            AnchorMax = anchor,
            AnchoredPosition = new Vector2(x, y),
            SizeDelta = new Vector2(width, height),
        };

    /// <summary>An element that fills its parent but for a rim.</summary>
    public static UiRect Fill(float rim = 0) =>
        new()
        {
            AnchorMin = Vector2.Zero,
            AnchorMax = Vector2.One,
            SizeDelta = new Vector2(-2 * rim),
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

    /// <summary>The point that it is placed, turned and scaled by, as a share of its size from the lower left.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Resize(ref _pivot, value);
    }

    /// <summary>From the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition == value)
                return;
            _anchoredPosition = value;
            Moved();
        }
    }

    /// <summary>Its size, less what the anchors span.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set => Resize(ref _sizeDelta, value);
    }

    /// <summary>Width and height in interface units. Setting it leaves the anchors alone.</summary>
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

    /// <summary>The rectangle in the object's own space, around its pivot.</summary>
    public Rect Rect => Rect.Between(-Pivot * Size, (Vector2.One - Pivot) * Size);

    Vector2 ParentSize => Object.Parent?.Rect?.Size ?? Vector2.Zero;

    /// <summary>Changes the anchors while the element stays where it is, as large as it is.</summary>
    public void Reanchor(Vector2 min, Vector2 max)
    {
        var (size, position) = (Size, Object.LocalPosition);
        AnchorMin = min;
        AnchorMax = max;
        Size = size;
        MoveTo(position);
    }

    /// <summary>True when a point of the screen, seen through a camera, lies on it.</summary>
    public bool Contains(Vector2 screenPoint, Camera camera) =>
        ScreenToLocal(screenPoint, camera) is { } point && Rect.Contains(point);

    /// <summary>Where a point of the screen falls on the element's plane, in its own space.</summary>
    public Vector2? ScreenToLocal(Vector2 screenPoint, Camera camera) => Hit(camera.ScreenRay(screenPoint));

    /// <summary>Where a ray meets the element's plane, in its own space.</summary>
    internal Vector2? Hit(Ray ray)
    {
        ref readonly var place = ref Object.ToWorld;
        var right = new Vector3(place.M11, place.M12, place.M13);
        var up = new Vector3(place.M21, place.M22, place.M23);
        var normal = Vector3.Cross(right, up);
        var slope = Vector3.Dot(ray.Direction, normal);
        var area = normal.LengthSquared();
        if (slope == 0 || area == 0)
            return null;
        var from = ray.From - place.Translation;
        var hit = from - ray.Direction * (Vector3.Dot(from, normal) / slope);
        return new Vector2(
            Vector3.Dot(Vector3.Cross(hit, up), normal) / area,
            Vector3.Dot(Vector3.Cross(right, hit), normal) / area
        );
    }

    /// <summary>Places the pivot at a point of the parent's space.</summary>
    internal void MoveTo(Vector3 position)
    {
        AnchoredPosition = new Vector2(position.X, position.Y) - AnchorPoint;
        if (_depth == position.Z)
            return;
        _depth = position.Z;
        Moved();
    }

    /// <summary>The point between the anchors that the pivot is measured from, in the parent's space.</summary>
    Vector2 AnchorPoint
    {
        get
        {
            if (Object.Parent?.Rect is not { } parent)
                return Vector2.Zero;
            return parent.Rect.Min + parent.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot);
        }
    }

    /// <summary>Works its place out when something that it depends on has changed.</summary>
    internal void Refresh()
    {
        if (!_placeIsStale)
            return;
        _placeIsStale = false;
        Object.PlaceAt(new Vector3(AnchorPoint + AnchoredPosition, _depth));
    }

    internal override void Switched(bool on) => LayoutChanged();

    /// <summary>Its size, or what it holds, has changed: groups that look at it arrange their elements again.</summary>
    internal void LayoutChanged()
    {
        if (Object.World is not { } world)
            return;
        world.Interface.Arranger.Mark(this);
        if (Object.Parent?.Rect is { } parent)
            world.Interface.Arranger.Mark(parent);
    }

    /// <summary>Its parent has another size, or is another one.</summary>
    internal void ParentResized()
    {
        if (AnchorMin == AnchorMax)
            Moved();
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
        if (IsOn)
            LayoutChanged();
        Moved();
        if (_sizeIsStale)
            return;
        _sizeIsStale = true;
        foreach (var child in Object.ChildList)
            child.Rect?.ParentResized();
    }

    void Moved()
    {
        if (_placeIsStale)
            return;
        _placeIsStale = true;
        Object.Moved();
    }
}
