using System.Numerics;

namespace Engine;

/// <summary>Shows what is below its object only inside its rectangle, or only under the opaque parts of a sprite.</summary>
public sealed class Mask : Component
{
    readonly Clip _clip = new();

    /// <summary>None for the whole rectangle.</summary>
    public Sprite? Shape { get; set; }

    /// <summary>The next mask above; both apply.</summary>
    internal Mask? Outer;

    internal Clip? ClipFor(Camera camera)
    {
        var outer = Outer?.ClipFor(camera);
        if (!Enabled || Object.Rect is not { } rect)
            return outer;
        var area = rect.Rect;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < 4; i++)
        {
            var corner = area.Min + area.Size * new Vector2(i & 1, i >> 1);
            var seen = camera.WorldToView(Object.PointToWorld(new Vector3(corner, 0)));
            min = Vector2.Min(min, new Vector2(seen.X, seen.Y));
            max = Vector2.Max(max, new Vector2(seen.X, seen.Y));
        }
        _clip.View = Rect.Between(min, max).Intersect(outer?.View ?? new Rect(0, 0, 1, 1));
        _clip.Shape = Shape ?? outer?.Shape;
        if (!Shape.Exists())
            _clip.ToShape = outer?.ToShape ?? default;
        else if (Matrix4x4.Invert(Object.ToWorld, out var toLocal))
        {
            var texture = Shape.TexturePlace;
            var scale = texture.Size / area.Size;
            var shift = texture.Min - area.Min * scale;
            _clip.ToShape =
                toLocal * Matrix4x4.CreateScale(scale.X, scale.Y, 1) * Matrix4x4.CreateTranslation(shift.X, shift.Y, 0);
        }
        return _clip;
    }
}
