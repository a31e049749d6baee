using System.Numerics;

namespace Tarnwick.UI;

/// <summary>
/// A row or column of items on the <see cref="ScrollView"/> of its object. It tells taps from scrolling, and loads the
/// items' thumbnails one after the other. Positions are those that the main camera sees.
/// </summary>
public class ScrollableMenu : VelmoBehaviour, IPointerDown, IPointerUp
{
    /// <summary>Where the content's pivot lies along the scrolling axis: at 0, 0.5 or 1.</summary>
    public enum Alignment
    {
        Start,
        Middle,
        End,
    }

    const float TAP_TIME_TOLERANCE = 0.5f;
    const float TAP_DIST_TOLERANCE = 10;

    /// <summary>The rectangle that the menu and its parent take. Without it, no release counts as a tap.</summary>
    public TWBounds? Bounds;

    /// <summary>How far a press may wander, in world units, and still end as a tap.</summary>
    public int ScrollTolerance = 20;

    /// <summary>If true, the content is scaled until its first item fills the menu across the scrolling axis.</summary>
    public bool ScaleContentsToFit;

    public Alignment ContentAlignment;

    readonly List<ScrollableMenuItem> _items = [];
    UiPointer? _pointer;
    Vector2 _pressPosition;
    double _pressTime;
    bool _mayTap;
    bool _canvasReady;
    int _startThumbIndex;
    int _nextThumb;
    int _thumbsEnd;

    /// <summary>Raised for every press.</summary>
    public Signal OnStartDragCallback { get; } = new();

    /// <summary>Raised for every release.</summary>
    public Signal OnStopDragCallback { get; } = new();

    public Signal<ScrollableMenuItem> OnPressCallback { get; } = new();

    /// <summary>Raised when an item has been tapped.</summary>
    public Signal<ScrollableMenuItem> OnReleaseCallback { get; } = new();

    /// <summary>Raised with the number of items that are left.</summary>
    public Signal<int> OnItemRemovedCallback { get; } = new();

    public Signal OnItemThumbsLoaded { get; } = new();

    public Signal OnContentHolderResized { get; } = new();

    /// <summary>The items, in the order in which they were added.</summary>
    public IReadOnlyList<ScrollableMenuItem> Items => _items;

    public ScrollView ScrollRect => Object.Require<ScrollView>();

    public UiRect ContentHolder => ScrollRect.Content!;

    public LayoutGroup LayoutGroup => ContentHolder.Object.Require<LayoutGroup>();

    public float Width => Object.Rect!.Size.X;

    public float Height => Object.Rect!.Size.Y;

    /// <summary>The position of centred content that shows its top.</summary>
    public float ContentHolderTop => -ContentHolderBottom;

    public float ContentHolderBottom => MathF.Ceiling(ContentHolder.Size.Y - Height) / 2;

    public float ContentHolderLeft => MathF.Ceiling(ContentHolder.Rect.Max.X);

    /// <param name="index">The item's place among the content's children, or -1 for the end.</param>
    public void AddItem(ScrollableMenuItem item, int index = -1)
    {
        _items.Add(item);
        ContentHolder.Object.Add(item.Object);
        if (index >= 0)
            item.Object.SiblingIndex = index;
        ResizeCanvas();
        item.OnSizeAvaliable.Add(HandleSizeAvailable);
    }

    public void RemoveItem(ScrollableMenuItem item)
    {
        if (_items.IndexOf(item) is >= 0 and var index)
            RemoveItemAt(index);
    }

    public void RemoveItemAt(int index)
    {
        _items[index].Object.Destroy();
        _items.RemoveAt(index);
        OnItemRemovedCallback.Raise(_items.Count);
    }

    /// <summary>Reports each removal, and then once more that no item is left.</summary>
    public void RemoveAllItems()
    {
        while (_items.Count > 0)
            RemoveItemAt(0);
        OnItemRemovedCallback.Raise(0);
    }

    public ScrollableMenuItem? GetItemAt(int index) => _items.ElementAtOrDefault(index);

    public List<ScrollableMenuItem> GetActiveItems() => _items.FindAll(item => item.Object.Active);

    public void ShowItems(bool show) => _items.ForEach(item => item.Object.Active = show);

    public void Enable() => SetEnabled(true);

    public void Disable() => SetEnabled(false);

    /// <summary>Fits the content to a row of the active items, at the end of the frame.</summary>
    public void DoResizeContentHolder() => AtFrameEnd(ResizeContentHolder);

    /// <summary>Loads the thumbnails of a number of items, or of all for -1, from an index on.</summary>
    public void LoadThumbs(int fromIndex, int numToLoad)
    {
        _startThumbIndex = fromIndex;
        LoadThumbs(numToLoad);
    }

    /// <summary>Loads thumbnails from the index that was last given.</summary>
    public void LoadThumbs(int numToLoad)
    {
        _nextThumb = _startThumbIndex;
        _thumbsEnd = _startThumbIndex + (numToLoad == -1 ? _items.Count : numToLoad);
        LoadNextThumb();
    }

    /// <summary>Scrolls to a position from 0 to 1, at the end of the frame.</summary>
    public void SetContentsNormalisedPosition(float position) =>
        AtFrameEnd(() =>
            ScrollRect.Position = ScrollRect.Vertical
                ? ScrollRect.Position with
                {
                    Y = position,
                }
                : ScrollRect.Position with
                {
                    X = position,
                }
        );

    /// <summary>Returns an estimate of the content's x position that centres an item.</summary>
    public float GetCenteredXPos(int itemIndex) =>
        ContentHolder.Object.LocalScale.X
        * -0.9495f
        * (1 + GetPaddingX() * itemIndex + (itemIndex + 0.5f) * ContentHolder.Size.X / _items.Count);

    /// <summary>Returns the scale at which the first item fills the menu across the scrolling axis.</summary>
    public float GetContentHolderScaler() =>
        _items is not [var first, ..] ? 1
        : ScrollRect.Horizontal ? Height / (first.Height + GetPaddingY())
        : ScrollRect.Vertical ? Width / (first.Width + GetPaddingX())
        : 1;

    public float GetPaddingX() => LayoutGroup.Padding.Left;

    public float GetPaddingY() => LayoutGroup.Padding.Top;

    public Tween DOLocalMove(Vector3 position, float seconds) =>
        Object.MoveLocalTo(position, new Motion(seconds, Ease.OutExpo));

    public override void GamePaused() => ScrollRect.Enabled = false;

    public override void GameResumed() => ScrollRect.Enabled = true;

    public virtual void OnPointerDown(UiPointer pointer)
    {
        if (!ScrollRect.Enabled)
            return;
        (_pointer, _pressPosition, _pressTime, _mayTap) = (pointer, WorldPointOf(pointer), World.Time.Now, true);
        OnStartDragCallback.Raise();
        if (PressedItem() is { } item)
            OnPressCallback.Raise(item);
    }

    public virtual void OnPointerUp(UiPointer pointer)
    {
        var point = WorldPointOf(pointer);
        var isTap =
            _mayTap
            && ScrollRect.Enabled
            && Bounds?.Contains(point) == true
            && World.Time.Now - _pressTime <= TAP_TIME_TOLERANCE
            && Vector2.Distance(point, _pressPosition) <= TAP_DIST_TOLERANCE;
        (_pointer, _mayTap) = (null, false);
        OnStopDragCallback.Raise();
        if (isTap && PressedItem() is { } item)
            OnReleaseCallback.Raise(item);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        AtFrameEnd(() =>
        {
            _canvasReady = true;
            ResizeCanvas();
        });
    }

    protected override void OnFrame()
    {
        if (_pointer is not null && Vector2.Distance(WorldPointOf(_pointer), _pressPosition) > ScrollTolerance)
            _mayTap = false;
    }

    void ResizeCanvas()
    {
        if (!_canvasReady)
            return;
        if (Bounds is not null)
        {
            Object.Parent!.Rect!.Size = Object.Rect!.Size = new Vector2(Bounds.Width, Bounds.Height);
            Object.LocalPosition = new Vector3(Bounds.Center, 0);
            ContentHolder.Object.LocalPosition = Vector3.Zero;
        }
        if (ScaleContentsToFit)
            ContentHolder.Object.LocalScale = new Vector3(new Vector2(GetContentHolderScaler()), 1);
        var pivot = _items.Count == 1 ? 0.5f : (int)ContentAlignment / 2f;
        ContentHolder.Pivot = new Vector2(
            ScrollRect.Horizontal ? pivot : ContentHolder.Pivot.X,
            ScrollRect.Vertical ? pivot : ContentHolder.Pivot.Y
        );
    }

    void ResizeContentHolder()
    {
        var items = GetActiveItems();
        ContentHolder.Size = new Vector2(
            items.Sum(item => item.Width + LayoutGroup.Spacing) + LayoutGroup.Padding.Left + LayoutGroup.Padding.Right,
            items.Select(item => item.Height).DefaultIfEmpty().Max()
        );
        OnContentHolderResized.Raise();
    }

    void HandleSizeAvailable(ScrollableMenuItem item)
    {
        item.OnSizeAvaliable.Remove(HandleSizeAvailable);
        DoResizeContentHolder();
    }

    void LoadNextThumb()
    {
        if (_nextThumb >= _thumbsEnd || GetItemAt(_nextThumb++) is not { } item)
        {
            OnItemThumbsLoaded.Raise();
            return;
        }
        item.OnImgLoaded.Add(HandleImageLoaded);
        item.LoadImage();
    }

    void HandleImageLoaded(ScrollableMenuItem item)
    {
        item.OnImgLoaded.Remove(HandleImageLoaded);
        LoadNextThumb();
    }

    void SetEnabled(bool enabled)
    {
        ScrollRect.Enabled = enabled;
        _items.ForEach(item => item.itemEnabled = enabled);
    }

    ScrollableMenuItem? PressedItem() => _items.Find(item => item.Object.Active && item.HitTest(_pressPosition));

    static Vector2 WorldPointOf(UiPointer pointer) =>
        GestureTarget.CameraNamed(null).ScreenToWorld(new Vector3(pointer.Position, 0)).AsVector2();

    void AtFrameEnd(Action action)
    {
        Run(Later());

        IEnumerator<Wait> Later()
        {
            yield return Wait.FrameEnd;
            action();
        }
    }
}
