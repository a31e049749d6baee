/*
 * Works out, for one camera at a time, the clip that limits what is drawn below its object.
 * ClipFor asks the outer mask first, because Refresh intersects with the outer result. Each camera
 * has a Window whose Clip is rewritten in place, at most once per picture, and handed out again
 * until the picture number changes.
 */
using System.Numerics;

namespace Engine;

/// <summary>Shows what is below its object only inside its rectangle, or only under the opaque parts of a sprite.</summary>
public sealed class Mask : Component
{
    readonly List<Window> _windows = [];

    /// <summary>None for the whole rectangle.</summary>
    public Sprite? Shape { get; set; }

    /// <summary>The next mask above; both apply.</summary>
    internal Mask? Outer;

    internal Clip? ClipFor(Camera camera)
    {
        // A mask that is off or has no rectangle drops out of the chain, and the outer ones still
        // apply.
        if (!Enabled || Object.Rect is not { } rect)
            return Outer?.ClipFor(camera);
        var window = WindowFor(camera);
        if (window.PictureNumber != World.Drawing.PictureNumber)
            Refresh(window, rect, Outer?.ClipFor(camera));
        window.PictureNumber = World.Drawing.PictureNumber;
        return window.Clip;
    }

    /// <summary>Each camera keeps its own: the screen reads them when all cameras are through.</summary>
    Window WindowFor(Camera camera)
    {
        foreach (var window in _windows)
            if (window.Camera == camera)
                return window;
        _windows.RemoveAll(static window => window.Camera.IsDestroyed);
        var made = new Window(camera);
        _windows.Add(made);
        return made;
    }

    void Refresh(Window window, UiRect rect, Clip? outer)
    {
        var area = rect.Rect;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < 4; i++)
        {
            // The bits of i pick the corners (0,0), (1,0), (0,1) and (1,1). All four are needed,
            // since a turned rectangle can have its extremes at any of them.
            var corner = area.Min + area.Size * new Vector2(i & 1, i >> 1);
            var seen = window.Camera.WorldToView(Object.PointToWorld(new Vector3(corner, 0)));
            min = Vector2.Min(min, new Vector2(seen.X, seen.Y));
            max = Vector2.Max(max, new Vector2(seen.X, seen.Y));
        }
        var clip = window.Clip;
        clip.View = Rect.Between(min, max).Intersect(outer?.View ?? new Rect(0, 0, 1, 1));
        clip.Shape = Shape ?? outer?.Shape;
        if (!Shape.Exists())
            clip.ToShape = outer?.ToShape ?? default;
        else if (Matrix4x4.Invert(Object.ToWorld, out var toLocal))
        {
            var texture = Shape.TexturePlace;
            var scale = texture.Size / area.Size;
            var shift = texture.Min - area.Min * scale;
            // Takes world to local, then local to texture. With an area from -50 to 50 and a
            // texture place from 0.25 to 0.75, the scale is 0.005 and the shift 0.5, so local 50
            // lands on 0.75.
            clip.ToShape =
                toLocal * Matrix4x4.CreateScale(scale.X, scale.Y, 1) * Matrix4x4.CreateTranslation(shift.X, shift.Y, 0);
        }
    }

    sealed class Window(Camera camera)
    {
        public readonly Camera Camera = camera;
        public readonly Clip Clip = new();
        public int PictureNumber;
    }
}
