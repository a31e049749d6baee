using System.Numerics;

namespace Engine;

/// <summary>
/// The root of an interface. With a camera it fills that camera's view and stands in the world before it; without one
/// it stays where and as large as its object is.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>Higher ones are drawn later, on top.</summary>
    public int Order { get; set; }

    public Camera? Camera { get; set; }

    /// <summary>How far before its camera it stands.</summary>
    public float Distance { get; set; } = 100;

    /// <summary>Interface units that always fit into the view.</summary>
    public Vector2 Reference { get; set; } = Display.Reference;

    /// <summary>0 fits the reference's width, 1 its height, none whichever keeps all of it in view.</summary>
    public float? Match { get; set; }

    /// <summary>
    /// The most units that it becomes wide. In a window that shows more, all of it grows instead, and less of its height
    /// is in view.
    /// </summary>
    public float WidthLimit { get; set; } = float.PositiveInfinity;

    /// <summary>Points of the screen that one interface unit covers.</summary>
    public float ScaleFactor { get; private set; } = Display.PointsPerUnit;

    internal override void Switched(bool on)
    {
        World.Interface.Switch(this, on);
        if (on)
            Fit();
    }

    /// <summary>Brings its place and size in line with its camera's view.</summary>
    internal void Fit()
    {
        if (!Camera.Exists() || Object.Rect is not { } rect)
            return;
        var view = Camera.Size;
        var share = view / Reference;
        ScaleFactor = Match is { } match
            ? MathF.Pow(share.X, 1 - match) * MathF.Pow(share.Y, match)
            : MathF.Min(share.X, share.Y);
        ScaleFactor = MathF.Max(ScaleFactor, view.X / WidthLimit);
        rect.Size = view / ScaleFactor;
        var eye = Camera.Object;
        var scale = new Vector3(Camera.HeightAt(Distance) / rect.Size.Y);
        if (Object.WorldScale != scale)
            Object.WorldScale = scale;
        var place = eye.Position + Vector3.Transform(Vector3.UnitZ * Distance, eye.Rotation);
        if (Object.Position != place)
            Object.Position = place;
        if (Object.Rotation != eye.Rotation)
            Object.Rotation = eye.Rotation;
    }
}
