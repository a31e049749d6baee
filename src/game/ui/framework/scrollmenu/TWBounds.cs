using System.Numerics;

namespace Tarnwick.UI;

/// <summary>
/// A rectangle that is marked out by the local positions of the children "Left", "Right", "Top" and "Bottom". Their
/// sprites are only for laying it out, and are made invisible.
/// </summary>
public sealed class TWBounds : Component
{
    public float Left => Marker("Left").X;

    public float Right => Marker("Right").X;

    public float Top => Marker("Top").Y;

    public float Bottom => Marker("Bottom").Y;

    public float Width => Vector2.Distance(Marker("Left"), Marker("Right"));

    public float Height => Vector2.Distance(Marker("Top"), Marker("Bottom"));

    public Vector2 Center => new(Left + Width / 2, Top - Height / 2);

    /// <summary>A box about the centre with twice the width and height.</summary>
    public Box Bounds =>
        new(new Vector3(Center.X - Width, Center.Y - Height, 0), new Vector3(Center.X + Width, Center.Y + Height, 0));

    /// <summary>Returns true for a point strictly inside.</summary>
    public bool Contains(Vector2 point) => point.X > Left && point.X < Right && point.Y > Bottom && point.Y < Top;

    public string Area() => $"l: {Left}, r: {Right}, t: {Top}, b: {Bottom} -- w: {Width}, h: {Height}";

    protected override void OnStarted()
    {
        foreach (var name in (string[])["Left", "Right", "Top", "Bottom"])
            Object.Require(name).Get<SpriteRenderer>()?.Color = Color.Clear;
    }

    Vector2 Marker(string name) => Object.Require(name).LocalPosition.AsVector2();
}
