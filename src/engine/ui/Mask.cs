using System.Numerics;

namespace Engine;

/// <summary>Clips its object's descendants to its rectangle, and optionally to the opaque parts of a sprite.</summary>
public sealed class Mask : Component
{
    readonly List<CameraClip> _clips = [];

    /// <summary>The sprite whose alpha clips the descendants, or null to clip to the rectangle only.</summary>
    public Sprite? Shape { get; set; }

    /// <summary>The nearest mask on an ancestor. Nested masks are intersected.</summary>
    internal Mask? Outer;

    internal ClipRegion? ClipRegionFor(Camera camera)
    {
        if (!Enabled || Object.Rect is not { } rect)
            return Outer?.ClipRegionFor(camera);
        var entry = EntryFor(camera);
        if (entry.PassNumber != World.Rendering.PassNumber)
            Refresh(entry, rect, Outer?.ClipRegionFor(camera));
        entry.PassNumber = World.Rendering.PassNumber;
        return entry.Clip;
    }

    /// <summary>
    /// Returns a camera's cached clip region. Each camera needs its own, because the backend reads them only after all
    /// passes have been built.
    /// </summary>
    CameraClip EntryFor(Camera camera)
    {
        foreach (var entry in _clips)
            if (entry.Camera == camera)
                return entry;
        _clips.RemoveAll(static entry => entry.Camera.IsDestroyed);
        var added = new CameraClip(camera);
        _clips.Add(added);
        return added;
    }

    void Refresh(CameraClip entry, UiRect rect, ClipRegion? outer)
    {
        var area = rect.Rect;
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < 4; i++)
        {
            var corner = area.Min + area.Size * new Vector2(i & 1, i >> 1);
            var projected = entry.Camera.WorldToViewport(Object.PointToWorld(new Vector3(corner, 0)));
            min = Vector2.Min(min, new Vector2(projected.X, projected.Y));
            max = Vector2.Max(max, new Vector2(projected.X, projected.Y));
        }
        var clip = entry.Clip;
        clip.Scissor = Rect.FromMinMax(min, max).Intersect(outer?.Scissor ?? new Rect(0, 0, 1, 1));
        clip.Shape = Shape ?? outer?.Shape;
        if (!Shape.Exists())
            clip.WorldToShapeUv = outer?.WorldToShapeUv ?? default;
        else if (Matrix4x4.Invert(Object.LocalToWorld, out var toLocal))
        {
            var uvs = Shape.UvRect;
            var scale = uvs.Size / area.Size;
            var shift = uvs.Min - area.Min * scale;
            clip.WorldToShapeUv =
                toLocal * Matrix4x4.CreateScale(scale.X, scale.Y, 1) * Matrix4x4.CreateTranslation(shift.X, shift.Y, 0);
        }
    }

    sealed class CameraClip(Camera camera)
    {
        public readonly Camera Camera = camera;
        public readonly ClipRegion Clip = new();
        public int PassNumber;
    }
}
