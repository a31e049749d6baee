using System.Numerics;

namespace Engine;

/// <summary>
/// Shows the world from its object's place, looking along z. Cameras draw in their order, each over the last; points on
/// the screen count from the bottom left.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>Lower ones draw first.</summary>
    public int Order { get; set; }

    /// <summary>Without it things get smaller with distance.</summary>
    public bool Orthographic { get; set; } = true;

    /// <summary>
    /// Half the height that an orthographic camera sees, in world units. None: a world unit is an interface unit, whatever
    /// the window's shape.
    /// </summary>
    public float? HalfHeight { get; set; }

    /// <summary>The angle from the lowest to the highest point that a perspective camera sees.</summary>
    public float FieldOfView { get; set; } = 60;

    public float Near { get; set; } = 0.3f;

    public float Far { get; set; } = 5000;

    /// <summary>One bit for each layer that it sees.</summary>
    public uint Layers { get; set; } = uint.MaxValue;

    public Clearing Clearing { get; set; } = Clearing.Color;

    public Color Background { get; set; } = new(0, 0, 0);

    /// <summary>Where it draws, in shares of the window or its texture from the bottom left.</summary>
    public Rect View { get; set; } = new(0, 0, 1, 1);

    /// <summary>None for the window.</summary>
    public RenderTexture? Target { get; set; }

    /// <summary>Passes over the finished picture of this and all earlier cameras, in order; an off one costs nothing.</summary>
    public List<ImagePass> Passes { get; } = [];

    /// <summary>Raised when its picture is made; a handler can still add to it.</summary>
    public Signal<Painter> Painted { get; } = new();

    internal override void Switched(bool on) => World.Drawing.Switch(this, on);

    /// <summary>Width and height of its picture in points.</summary>
    public Vector2 Size => (Target is null ? World.Display.Size : new Vector2(Target.Width, Target.Height)) * View.Size;

    Vector2 Corner => (Target is null ? World.Display.Size : new Vector2(Target.Width, Target.Height)) * View.Min;

    public float Aspect => Size.X / Size.Y;

    /// <summary>Height of what it sees at a distance, in world units.</summary>
    public float HeightAt(float distance) =>
        Orthographic
            ? 2 * HalfHeight ?? Size.Y / Display.PointsPerUnit
            : 2 * distance * MathF.Tan(FieldOfView * MathF.PI / 360);

    /// <summary>From the world to the camera's own space: x right, y up, z away.</summary>
    public Matrix4x4 ToCamera
    {
        get
        {
            // The object's scale is left out: a camera below a scaled parent still sees true sizes.
            var place = Space.Place(Object.Position, Object.Rotation, Vector3.One);
            Matrix4x4.Invert(place, out var back);
            return back;
        }
    }

    /// <summary>From the world to the picture: -1 to 1 to the right, up and away.</summary>
    public Matrix4x4 ViewProjection
    {
        get
        {
            var height = HeightAt(1);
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
            return ToCamera * projection;
        }
    }

    /// <summary>Shares of the view from the bottom left, and the distance as z.</summary>
    public Vector3 WorldToView(Vector3 point)
    {
        var seen = Vector3.Transform(point, ToCamera);
        var height = HeightAt(seen.Z);
        return new Vector3(seen.X / (height * Aspect) + 0.5f, seen.Y / height + 0.5f, seen.Z);
    }

    /// <summary>The place that shows at a share of the view, at the distance given as z.</summary>
    public Vector3 ViewToWorld(Vector3 share)
    {
        var height = HeightAt(share.Z);
        var seen = new Vector3((share.X - 0.5f) * height * Aspect, (share.Y - 0.5f) * height, share.Z);
        return Object.Position + Vector3.Transform(seen, Object.Rotation);
    }

    /// <summary>The point on the screen, and the distance as z.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var share = WorldToView(point);
        var screen = Corner + new Vector2(share.X, share.Y) * Size;
        return new Vector3(screen, share.Z);
    }

    /// <summary>The place that shows at a point of the screen, at the distance given as z.</summary>
    public Vector3 ScreenToWorld(Vector3 point)
    {
        var share = (new Vector2(point.X, point.Y) - Corner) / Size;
        return ViewToWorld(new Vector3(share, point.Z));
    }

    public Ray ScreenRay(Vector2 point)
    {
        var from = ScreenToWorld(new Vector3(point, Near));
        return new Ray(from, Vector3.Normalize(ScreenToWorld(new Vector3(point, Near + 1)) - from));
    }
}

/// <summary>What a camera wipes away before it draws.</summary>
public enum Clearing
{
    /// <summary>Everything, with its background colour.</summary>
    Color,

    /// <summary>Only how near things are: it draws over what earlier cameras left.</summary>
    Depth,
    Nothing,
}

/// <summary>A pass over a finished picture, which its shader reads as its texture.</summary>
public sealed class ImagePass(Material material)
{
    public Material Material { get; } = material;

    public bool On { get; set; } = true;
}

public readonly record struct Ray(Vector3 From, Vector3 Direction)
{
    public Vector3 At(float distance) => From + Direction * distance;
}
