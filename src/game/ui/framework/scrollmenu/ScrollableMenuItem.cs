using System.Numerics;

namespace Tarnwick.UI;

/// <summary>An item of a <see cref="ScrollableMenu"/>. Subclasses load a thumbnail when the menu asks for it.</summary>
public class ScrollableMenuItem : Component
{
    public string id = "";
    public int index;
    public bool itemEnabled = true;
    public object? data;
    public string imgPath = "";

    public Signal<ScrollableMenuItem> OnImgLoaded { get; } = new();

    /// <summary>A subclass raises this when it knows its size. The menu then sizes its content.</summary>
    public Signal<ScrollableMenuItem> OnSizeAvaliable { get; } = new();

    public bool ImageIsLoaded { get; private set; }

    public virtual float Width => Object.Rect!.Size.X;

    public virtual float Height => Object.Rect!.Size.Y;

    public float Left => Object.Position.X - Width / 2;

    public float Right => Object.Position.X + Width / 2;

    public float Top => Object.Position.Y + Height / 2;

    public float Bottom => Object.Position.Y - Height / 2;

    /// <summary>Returns true for a world point strictly inside.</summary>
    public bool HitTest(Vector2 point) => point.X > Left && point.X < Right && point.Y > Bottom && point.Y < Top;

    public string Area() => $"[{id}] l: {Left}, r: {Right}, t: {Top}, b: {Bottom} -- w: {Width}, h: {Height}";

    /// <summary>Starts to load the thumbnail. An override calls <see cref="ImageLoaded"/> when it is there.</summary>
    public virtual void LoadImage() { }

    public virtual void UnloadImage() { }

    public virtual void ImageLoaded()
    {
        ImageIsLoaded = true;
        OnImgLoaded.Raise(this);
    }

    protected override void OnStarted() => Object.LocalScale = Vector3.One;
}
