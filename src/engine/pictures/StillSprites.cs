using System.Numerics;

namespace Engine;

/// <summary>Many sprites that never move, drawn as one in the order in which they came: for scenery.</summary>
public sealed class StillSprites : Drawable
{
    [Authored]
    readonly List<Still> _sprites = [];

    readonly record struct Still(Sprite Sprite, Matrix4x4 Place, Rect Area, Color Color, Material? Material);

    /// <summary>Takes over how a sprite looks and where it stands beside this object. Its own object can go.</summary>
    public void Add(SpriteRenderer shown)
    {
        if (shown.Sprite is { } sprite && Matrix4x4.Invert(Object.ToWorld, out var back))
            _sprites.Add(new Still(sprite, shown.Object.ToWorld * back, shown.Area, shown.Color, shown.Material));
    }

    protected internal override void Draw(Painter painter)
    {
        var tint = ShownColor;
        foreach (var (sprite, place, area, color, material) in _sprites)
            if (sprite.Exists())
                painter.Quad(place * Object.ToWorld, area, sprite.TexturePlace, color * tint, sprite.Texture, material);
    }
}
