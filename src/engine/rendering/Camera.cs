using System.Numerics;

namespace Engine;

/// <summary>
/// Renders the world from its object's position, looking along the object's z axis. Cameras render by ascending
/// <see cref="Order"/>, each on top of the previous one. Screen positions are in points from the bottom left.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>Cameras with a lower order render first.</summary>
    public int Order { get; set; }

    /// <summary>True for an orthographic projection, false for a perspective one.</summary>
    public bool Orthographic { get; set; } = true;

    /// <summary>
    /// Half the view height of an orthographic camera, in world units. If null, one world unit is shown as one UI unit,
    /// whatever the window's shape.
    /// </summary>
    public float? HalfHeight { get; set; }

    /// <summary>Vertical field of view of a perspective camera, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 5000;

    /// <summary>Bit mask of the object layers that the camera renders.</summary>
    public uint LayerMask { get; set; } = uint.MaxValue;

    public ClearMode ClearMode { get; set; } = ClearMode.Color;

    public Color Background { get; set; } = new(0, 0, 0);

    /// <summary>
    /// The area that the camera renders to, as fractions of the window or target texture from the bottom left.
    /// </summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The texture that the camera renders to, or null for the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>
    /// If true, edges are smoothed: by multisampling on a graphics card, and by a cheaper filter in software. The camera
    /// must clear to a colour, and later cameras can't test against its depth.
    /// </summary>
    public bool Antialiased { get; set; }

    /// <summary>
    /// Post-processing effects, applied in order to the output of this and all earlier cameras. A disabled effect costs
    /// nothing.
    /// </summary>
    public List<PostEffect> PostEffects { get; } = [];

    /// <summary>Raised after the camera's drawables have been added to the draw list. Handlers may draw more.</summary>
    public Signal<DrawContext> Drawn { get; } = new();

    internal override void OnActiveChanged(bool on) => World.Rendering.SetRegistered(this, on);

    /// <summary>Width and height of the viewport, in points (in pixels for a target texture).</summary>
    public Vector2 Size =>
        (Target is null ? World.Display.Size : new Vector2(Target.Width, Target.Height)) * Viewport.Size;

    Vector2 ViewportOrigin =>
        (Target is null ? World.Display.Size : new Vector2(Target.Width, Target.Height)) * Viewport.Min;

    public float Aspect => Size.X / Size.Y;

    /// <summary>Returns the height of the visible area at a distance from the camera, in world units.</summary>
    public float ViewHeightAt(float distance) =>
        Orthographic
            ? 2 * HalfHeight ?? Size.Y / Display.PointsPerUnit
            : 2 * distance * MathF.Tan(FieldOfView * MathF.PI / 360);

    /// <summary>Transforms from world space to camera space (x right, y up, z forward).</summary>
    public Matrix4x4 ViewMatrix
    {
        get
        {
            // Scale is left out, so that a scaled parent doesn't change the view.
            var toWorld = Space.ComposeMatrix(Object.Position, Object.Rotation, Vector3.One);
            Matrix4x4.Invert(toWorld, out var inverse);
            return inverse;
        }
    }

    /// <summary>Transforms from world space to clip space (-1 to 1 with x right, y up, z forward).</summary>
    public Matrix4x4 ViewProjection
    {
        get
        {
            var height = ViewHeightAt(1);
            var depth = Far - Near;
            var projection = Orthographic
                ? new Matrix4x4(
                    2 / (height * Aspect),
                    0,
                    0,
                    0,
                    0,
                    2 / height,
                    0,
                    0,
                    0,
                    0,
                    2 / depth,
                    0,
                    0,
                    0,
                    -(Far + Near) / depth,
                    1
                )
                : new Matrix4x4(
                    2 / (height * Aspect),
                    0,
                    0,
                    0,
                    0,
                    2 / height,
                    0,
                    0,
                    0,
                    0,
                    (Far + Near) / depth,
                    1,
                    0,
                    0,
                    -2 * Far * Near / depth,
                    0
                );
            return ViewMatrix * projection;
        }
    }

    /// <summary>
    /// Converts a world position to viewport coordinates (0 to 1 from the bottom left); z is the depth in world units.
    /// </summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var local = Vector3.Transform(point, ViewMatrix);
        var height = ViewHeightAt(local.Z);
        return new Vector3(local.X / (height * Aspect) + 0.5f, local.Y / height + 0.5f, local.Z);
    }

    /// <summary>Converts viewport coordinates (0 to 1 from the bottom left, z the depth) to a world position.</summary>
    public Vector3 ViewportToWorld(Vector3 viewport)
    {
        var height = ViewHeightAt(viewport.Z);
        var local = new Vector3((viewport.X - 0.5f) * height * Aspect, (viewport.Y - 0.5f) * height, viewport.Z);
        return Object.Position + Vector3.Transform(local, Object.Rotation);
    }

    /// <summary>Converts a world position to a screen position in points; z is the depth in world units.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var viewport = WorldToViewport(point);
        var screen = ViewportOrigin + new Vector2(viewport.X, viewport.Y) * Size;
        return new Vector3(screen, viewport.Z);
    }

    /// <summary>Converts a screen position (in points, z the depth) to a world position.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        var viewport = (new Vector2(point.X, point.Y) - ViewportOrigin) / Size;
        return ViewportToWorld(new Vector3(viewport, point.Z));
    }

    /// <summary>Returns the ray from the camera's near plane through a screen position.</summary>
    public Ray ScreenRay(Vector2 point)
    {
        var origin = ScreenToWorld(new Vector3(point, Near));
        return new Ray(origin, Vector3.Normalize(ScreenToWorld(new Vector3(point, Near + 1)) - origin));
    }
}

/// <summary>The buffers that a camera clears before it renders.</summary>
public enum ClearMode
{
    /// <summary>Clears the depth buffer and fills the viewport with the camera's background colour.</summary>
    Color,

    /// <summary>Clears only the depth buffer, so the camera draws over the output of earlier cameras.</summary>
    Depth,
    Nothing,
}

/// <summary>A post-processing effect. The material's shader gets the camera's output as its texture.</summary>
public sealed class PostEffect(Material material)
{
    public Material Material { get; } = material;

    public bool Enabled { get; set; } = true;
}

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;
}
