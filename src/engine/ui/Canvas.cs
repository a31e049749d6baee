using System.Numerics;

namespace Engine;

/// <summary>
/// The root of a UI hierarchy. With a camera, the canvas is positioned in front of the camera and fills its view;
/// without one, it keeps its object's transform and size.
/// </summary>
public sealed class Canvas : Component
{
    /// <summary>Canvases with a higher order are drawn later, on top.</summary>
    public int Order { get; set; }

    public Camera? Camera { get; set; }

    /// <summary>Distance from the camera to the canvas, in world units.</summary>
    public float Distance { get; set; } = 100;

    /// <summary>The design size in UI units, which the canvas is scaled to fit into the camera's view.</summary>
    public Vector2 ReferenceSize { get; set; } = Display.ReferenceSize;

    /// <summary>
    /// How the reference size is fitted: 0 matches its width, 1 its height, and values between blend the two. If null,
    /// the whole reference size stays in view.
    /// </summary>
    public float? MatchHeight { get; set; }

    /// <summary>
    /// The maximum width in UI units. In a wider view the canvas is scaled up instead, so less of its height is
    /// visible.
    /// </summary>
    public float MaxWidth { get; set; } = float.PositiveInfinity;

    /// <summary>Screen points per UI unit.</summary>
    public float ScaleFactor { get; private set; } = Display.PointsPerUnit;

    internal override void OnActiveChanged(bool on)
    {
        World.Ui.SetRegistered(this, on);
        if (on)
            Fit();
    }

    /// <summary>Updates the canvas's transform and size to fill its camera's view.</summary>
    internal void Fit()
    {
        if (!Camera.Exists() || Object.Rect is not { } rect)
            return;
        var view = Camera.Size;
        var ratio = view / ReferenceSize;
        ScaleFactor = MatchHeight is { } match
            ? MathF.Pow(ratio.X, 1 - match) * MathF.Pow(ratio.Y, match)
            : MathF.Min(ratio.X, ratio.Y);
        ScaleFactor = MathF.Max(ScaleFactor, view.X / MaxWidth);
        rect.Size = view / ScaleFactor;
        var cameraObject = Camera.Object;
        var scale = new Vector3(Camera.ViewHeightAt(Distance) / rect.Size.Y);
        if (Object.WorldScale != scale)
            Object.WorldScale = scale;
        var position = cameraObject.Position + Vector3.Transform(Vector3.UnitZ * Distance, cameraObject.Rotation);
        if (Object.Position != position)
            Object.Position = position;
        if (Object.Rotation != cameraObject.Rotation)
            Object.Rotation = cameraObject.Rotation;
    }
}
