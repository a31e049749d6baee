namespace Tarnwick.Cam;

/// <summary>Gives the orthographic camera on its object a zoom factor.</summary>
public sealed class SpriteCamera : Component
{
    /// <summary>Above 1, things look larger.</summary>
    public float ZoomFactor { get; set; } = 1;

    /// <summary>Half the height of the view at zoom factor 1, in world units.</summary>
    public float OrthographicSize { get; set; } = Display.ReferenceSize.Y / 2;

    protected override void OnLate() => Object.Require<Camera>().HalfHeight = OrthographicSize / ZoomFactor;
}
