using System.Numerics;

namespace Engine;

/// <summary>
/// Draws many sprites that don't move relative to each other as one drawable, in the order in which they were added.
/// Used for scenery.
/// </summary>
public sealed class StaticSpriteBatch : Drawable
{
    [Authored]
    readonly List<Entry> _sprites = [];

    readonly record struct Entry(Sprite Sprite, Matrix4x4 LocalMatrix, Rect Area, Color Color, Material? Material);

    /// <summary>
    /// Copies a renderer's sprite, colour, material and transform (relative to this object) into the batch. The
    /// renderer can be destroyed afterwards.
    /// </summary>
    public void Add(SpriteRenderer renderer)
    {
        if (renderer.Sprite is { } sprite && Matrix4x4.Invert(Object.LocalToWorld, out var worldToLocal))
            _sprites.Add(
                new Entry(
                    sprite,
                    renderer.Object.LocalToWorld * worldToLocal,
                    renderer.FlippedBounds,
                    renderer.Color,
                    renderer.Material
                )
            );
    }

    protected internal override void Draw(DrawContext context)
    {
        var tint = EffectiveColor;
        foreach (var (sprite, local, area, color, material) in _sprites)
            if (sprite.Exists())
                context.DrawQuad(
                    local * Object.LocalToWorld,
                    area,
                    sprite.UvRect,
                    color * tint,
                    sprite.Texture,
                    material
                );
    }
}
