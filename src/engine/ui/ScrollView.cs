using System.Numerics;

namespace Engine;

/// <summary>
/// Scrolls a content rectangle inside its parent, the viewport, with inertia and elastic ends. While disabled it
/// ignores input and doesn't coast, but <see cref="Position"/> can still be set.
/// </summary>
public class ScrollView : Component, IPointerDrag, IPointerWheel
{
    /// <summary>Stiffness of the spring that pulls overscrolled content back, per second.</summary>
    const float Stiffness = 20;

    /// <summary>The fraction of a drag past the end that the content follows at first.</summary>
    const float OverscrollFactor = 0.55f;

    const float WheelStep = 40;

    bool _isDragged;
    Vector2 _dragStart;
    Vector2 _contentAtDragStart;
    Vector2 _lastPosition;
    (Vector2 Position, Vector2 Size, Vector2 Viewport) _lastReported;

    public UiRect? Content { get; set; }

    public UiRect? Viewport => Content.OrNull()?.Object.Parent?.Rect;

    public bool Horizontal { get; set; } = true;

    public bool Vertical { get; set; } = true;

    /// <summary>If true, the content coasts after a drag; otherwise it stops on release.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>The fraction of the velocity that remains after one second of coasting.</summary>
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>The content's velocity, in UI units per second.</summary>
    [NotAuthored]
    public Vector2 Velocity { get; set; }

    /// <summary>
    /// The normalised scroll position: 0 is the left or bottom end, 1 the right or top end. On an axis where the
    /// content fits, x is 0 and y is 1.
    /// </summary>
    [NotAuthored]
    public Vector2 Position
    {
        get
        {
            if (Viewport is not { } viewport)
                return new Vector2(0, 1);
            var (corner, size) = ContentBounds(viewport);
            var hidden = size - viewport.Size;
            var offset = viewport.Rect.Min - corner;
            return new Vector2(hidden.X > 0 ? offset.X / hidden.X : 0, hidden.Y > 0 ? offset.Y / hidden.Y : 1);
        }
        set
        {
            if (Viewport is not { } viewport)
                return;
            var (corner, size) = ContentBounds(viewport);
            var shift = viewport.Rect.Min - value * (size - viewport.Size) - corner;
            Content!.AnchoredPosition += shift;
            Velocity *= new Vector2(shift.X == 0 ? 1 : 0, shift.Y == 0 ? 1 : 0);
            RaiseIfMoved();
        }
    }

    /// <summary>
    /// Raised with <see cref="Position"/> when the content has moved for any reason, or it or the viewport was resized.
    /// </summary>
    public Signal<Vector2> Moved { get; } = new();

    public virtual void OnDragReady(UiPointer pointer) => Velocity = Vector2.Zero;

    public virtual void OnBeginDrag(UiPointer pointer)
    {
        if (Viewport is not { } viewport || pointer.PositionIn(viewport) is not { } start)
            return;
        _isDragged = true;
        _dragStart = start;
        _contentAtDragStart = _lastPosition = Content!.AnchoredPosition;
    }

    public virtual void OnDrag(UiPointer pointer)
    {
        if (!_isDragged || Viewport is not { } viewport || pointer.PositionIn(viewport) is not { } point)
            return;
        var shift = _contentAtDragStart + point - _dragStart - Content!.AnchoredPosition;
        var correction = OffsetIntoBounds(viewport, shift);
        Move(
            shift
                + correction
                - new Vector2(Overscroll(correction.X, viewport.Size.X), Overscroll(correction.Y, viewport.Size.Y))
        );
    }

    public virtual void OnEndDrag(UiPointer pointer) => _isDragged = false;

    public virtual void OnWheel(UiPointer pointer)
    {
        if (Viewport is not { } viewport)
            return;
        var notches = -pointer.Wheel;
        // Most wheels are vertical only, so in a horizontal list wheel-down scrolls to the right.
        if (!Vertical && notches.X == 0)
            notches.X = -notches.Y;
        var shift = notches * WheelStep;
        Move(shift + OffsetIntoBounds(viewport, shift));
    }

    protected internal override void OnLate()
    {
        if (Viewport is not { } viewport)
            return;
        var seconds = World.Time.RealFrameTime;
        if (!_isDragged)
            Coast(viewport, seconds);
        else if (Inertia)
            Velocity = Vector2.Lerp(Velocity, (Content!.AnchoredPosition - _lastPosition) / seconds, 10 * seconds);
        _lastPosition = Content!.AnchoredPosition;
        RaiseIfMoved();
    }

    internal override void OnActiveChanged(bool on)
    {
        _isDragged = false;
        Velocity = Vector2.Zero;
    }

    void Coast(UiRect viewport, float seconds)
    {
        var correction = OffsetIntoBounds(viewport, Vector2.Zero);
        if (Velocity == Vector2.Zero && correction == Vector2.Zero)
            return;
        var (x, speedX) = Coast(correction.X, Velocity.X, seconds);
        var (y, speedY) = Coast(correction.Y, Velocity.Y, seconds);
        Velocity = new Vector2(speedX, speedY);
        Move(new Vector2(x, y));
    }

    /// <summary>Returns the distance moved along one axis in a frame, and the new speed.</summary>
    (float Distance, float Speed) Coast(float correction, float speed, float seconds)
    {
        if (correction == 0)
        {
            speed *= Inertia ? MathF.Pow(DecelerationRate, seconds) : 0;
            return MathF.Abs(speed) < 1 ? (0, 0) : (speed * seconds, speed);
        }
        // A critically damped spring, which doesn't oscillate.
        var pull = speed - Stiffness * correction;
        var decay = MathF.Exp(-Stiffness * seconds);
        var remaining = (-correction + pull * seconds) * decay;
        speed = (speed - Stiffness * pull * seconds) * decay;
        return MathF.Abs(remaining) < 0.1f && MathF.Abs(speed) < 1 ? (correction, 0) : (correction + remaining, speed);
    }

    void Move(Vector2 offset) =>
        Content!.AnchoredPosition += new Vector2(Horizontal ? offset.X : 0, Vertical ? offset.Y : 0);

    /// <summary>
    /// Returns the offset that would bring the content back within its limits after it was moved by
    /// <paramref name="shift"/>.
    /// </summary>
    Vector2 OffsetIntoBounds(UiRect viewport, Vector2 shift)
    {
        var (corner, size) = ContentBounds(viewport);
        var (min, max) = (corner + shift, corner + size + shift);
        return new Vector2(
            Horizontal ? OffsetIntoBounds(min.X, max.X, viewport.Rect.Min.X, viewport.Rect.Max.X) : 0,
            Vertical ? OffsetIntoBounds(min.Y, max.Y, viewport.Rect.Min.Y, viewport.Rect.Max.Y) : 0
        );
    }

    static float OffsetIntoBounds(float min, float max, float viewportMin, float viewportMax)
    {
        const float tolerance = 0.001f;
        return min > viewportMin + tolerance ? viewportMin - min
            : max < viewportMax - tolerance ? viewportMax - max
            : 0;
    }

    /// <summary>
    /// Returns how far the content follows a drag past its end. The result approaches, but never reaches, the
    /// viewport's length.
    /// </summary>
    static float Overscroll(float pull, float viewport) =>
        viewport <= 0 ? 0 : (1 - 1 / (MathF.Abs(pull) * OverscrollFactor / viewport + 1)) * viewport * MathF.Sign(pull);

    /// <summary>
    /// Returns the content's lower left corner and size in viewport space. Content smaller than the viewport is padded
    /// to the viewport's size around its pivot, so that it rests there.
    /// </summary>
    (Vector2 Corner, Vector2 Size) ContentBounds(UiRect viewport)
    {
        var scale = Content!.Object.LocalScale;
        var size = Vector2.Max(Content.Size * new Vector2(scale.X, scale.Y), viewport.Size);
        var position = Content.Object.LocalPosition;
        return (new Vector2(position.X, position.Y) - Content.Pivot * size, size);
    }

    void RaiseIfMoved()
    {
        var now = (Content!.AnchoredPosition, Content.Size, Viewport!.Size);
        if (now == _lastReported)
            return;
        _lastReported = now;
        Moved.Raise(Position);
    }
}
