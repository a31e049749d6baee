using System.Numerics;

namespace Engine;

/// <summary>
/// Moves a content that is larger than the window it is seen through, which is the content's parent. It coasts on after
/// a drag and gives way softly at its ends. Switched off it holds still, but can still be set.
/// </summary>
public class ScrollView : Component, IPointerDrag, IPointerWheel
{
    /// <summary>How fast it returns from beyond its ends: the higher the stiffer.</summary>
    const float Stiffness = 20;

    /// <summary>The share of a pull beyond the ends that it follows at first.</summary>
    const float Give = 0.55f;

    const float NotchLength = 40;

    bool _isDragged;
    Vector2 _grip;
    Vector2 _contentAtGrip;
    Vector2 _last;
    (Vector2 Place, Vector2 Size, Vector2 Window) _told;

    public UiRect? Content { get; set; }

    public UiRect? Viewport => Content.OrNull()?.Object.Parent?.Rect;

    public bool Horizontal { get; set; } = true;

    public bool Vertical { get; set; } = true;

    /// <summary>Off: it stands still as soon as it is let go.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>The share of its speed that is left after a second of coasting.</summary>
    public float DecelerationRate { get; set; } = 0.135f;

    /// <summary>Interface units a second.</summary>
    [NotAuthored]
    public Vector2 Velocity { get; set; }

    /// <summary>
    /// What shows, as shares of the way: 0 is the left or lower end, 1 the right or upper one. Where all of the content
    /// fits, it is 0 to the side and 1 in height.
    /// </summary>
    [NotAuthored]
    public Vector2 Position
    {
        get
        {
            if (Viewport is not { } window)
                return new Vector2(0, 1);
            var (corner, size) = ContentPlace(window);
            var hidden = size - window.Size;
            var way = window.Rect.Min - corner;
            return new Vector2(hidden.X > 0 ? way.X / hidden.X : 0, hidden.Y > 0 ? way.Y / hidden.Y : 1);
        }
        set
        {
            if (Viewport is not { } window)
                return;
            var (corner, size) = ContentPlace(window);
            var shift = window.Rect.Min - value * (size - window.Size) - corner;
            Content!.AnchoredPosition += shift;
            Velocity *= new Vector2(shift.X == 0 ? 1 : 0, shift.Y == 0 ? 1 : 0);
            TellIfMoved();
        }
    }

    /// <summary>Raised with its position whenever the content has moved, whoever moved it.</summary>
    public Signal<Vector2> Moved { get; } = new();

    public virtual void OnDragReady(UiPointer pointer) => Velocity = Vector2.Zero;

    public virtual void OnBeginDrag(UiPointer pointer)
    {
        if (Viewport is not { } window || pointer.On(window) is not { } grip)
            return;
        _isDragged = true;
        _grip = grip;
        _contentAtGrip = _last = Content!.AnchoredPosition;
    }

    public virtual void OnDrag(UiPointer pointer)
    {
        if (!_isDragged || Viewport is not { } window || pointer.On(window) is not { } point)
            return;
        var shift = _contentAtGrip + point - _grip - Content!.AnchoredPosition;
        var back = WayBack(window, shift);
        Move(shift + back - new Vector2(Stretch(back.X, window.Size.X), Stretch(back.Y, window.Size.Y)));
    }

    public virtual void OnEndDrag(UiPointer pointer) => _isDragged = false;

    public virtual void OnWheel(UiPointer pointer)
    {
        if (Viewport is not { } window)
            return;
        var notches = -pointer.Wheel;
        // The usual wheel turns only one way; down then means onwards.
        if (!Vertical && notches.X == 0)
            notches.X = -notches.Y;
        var shift = notches * NotchLength;
        Move(shift + WayBack(window, shift));
    }

    protected internal override void OnLate()
    {
        if (Viewport is not { } window)
            return;
        var seconds = World.Time.RealFrameTime;
        if (!_isDragged)
            Coast(window, seconds);
        else if (Inertia)
            Velocity = Vector2.Lerp(Velocity, (Content!.AnchoredPosition - _last) / seconds, 10 * seconds);
        _last = Content!.AnchoredPosition;
        TellIfMoved();
    }

    internal override void Switched(bool on)
    {
        _isDragged = false;
        Velocity = Vector2.Zero;
    }

    void Coast(UiRect window, float seconds)
    {
        var back = WayBack(window, Vector2.Zero);
        if (Velocity == Vector2.Zero && back == Vector2.Zero)
            return;
        var (x, speedX) = Coast(back.X, Velocity.X, seconds);
        var (y, speedY) = Coast(back.Y, Velocity.Y, seconds);
        Velocity = new Vector2(speedX, speedY);
        Move(new Vector2(x, y));
    }

    /// <summary>How far it moves along one axis in a frame, and its speed then.</summary>
    (float Way, float Speed) Coast(float back, float speed, float seconds)
    {
        if (back == 0)
        {
            speed *= Inertia ? MathF.Pow(DecelerationRate, seconds) : 0;
            return MathF.Abs(speed) < 1 ? (0, 0) : (speed * seconds, speed);
        }
        // A spring that never swings over.
        var pull = speed - Stiffness * back;
        var fading = MathF.Exp(-Stiffness * seconds);
        var left = (-back + pull * seconds) * fading;
        speed = (speed - Stiffness * pull * seconds) * fading;
        return MathF.Abs(left) < 0.1f && MathF.Abs(speed) < 1 ? (back, 0) : (back + left, speed);
    }

    void Move(Vector2 way) => Content!.AnchoredPosition += new Vector2(Horizontal ? way.X : 0, Vertical ? way.Y : 0);

    /// <summary>How far a content moved by that much would have to come back to fill the window.</summary>
    Vector2 WayBack(UiRect window, Vector2 shift)
    {
        var (corner, size) = ContentPlace(window);
        var (min, max) = (corner + shift, corner + size + shift);
        return new Vector2(
            Horizontal ? WayBack(min.X, max.X, window.Rect.Min.X, window.Rect.Max.X) : 0,
            Vertical ? WayBack(min.Y, max.Y, window.Rect.Min.Y, window.Rect.Max.Y) : 0
        );
    }

    static float WayBack(float min, float max, float windowMin, float windowMax)
    {
        const float tolerance = 0.001f;
        return min > windowMin + tolerance ? windowMin - min
            : max < windowMax - tolerance ? windowMax - max
            : 0;
    }

    /// <summary>How far it follows a pull beyond its end: less and less, never as far as the window is long.</summary>
    static float Stretch(float pull, float window) =>
        window <= 0 ? 0 : (1 - 1 / (MathF.Abs(pull) * Give / window + 1)) * window * MathF.Sign(pull);

    /// <summary>
    /// Corner and size in the window's space. What is smaller than the window counts as filling it around its pivot, so
    /// that it rests there.
    /// </summary>
    (Vector2 Corner, Vector2 Size) ContentPlace(UiRect window)
    {
        var scale = Content!.Object.LocalScale;
        var size = Vector2.Max(Content.Size * new Vector2(scale.X, scale.Y), window.Size);
        var place = Content.Object.LocalPosition;
        return (new Vector2(place.X, place.Y) - Content.Pivot * size, size);
    }

    void TellIfMoved()
    {
        var now = (Content!.AnchoredPosition, Content.Size, Viewport!.Size);
        if (now == _told)
            return;
        _told = now;
        Moved.Raise(Position);
    }
}
