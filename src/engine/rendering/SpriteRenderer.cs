using System.Numerics;

namespace Engine;

/// <summary>Draws a sprite with its object's transform.</summary>
public sealed class SpriteRenderer : Drawable
{
    public Sprite? Sprite { get; set; }

    /// <summary>
    /// Width and height in local units, kept when the sprite changes. If null, the sprite's own size is used.
    /// </summary>
    public Vector2? Size { get; set; }

    public bool FlipX { get; set; }

    /// <summary>The rectangle that the sprite covers in local space, ignoring <see cref="FlipX"/>.</summary>
    public Rect Bounds
    {
        get
        {
            var size = Size ?? Sprite?.Size ?? Vector2.Zero;
            var pivot = Sprite?.Pivot ?? new Vector2(0.5f);
            return new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary><see cref="Bounds"/>, mirrored (with a negative width) if <see cref="FlipX"/> is set.</summary>
    internal Rect FlippedBounds =>
        Bounds is var bounds && FlipX ? new Rect(-bounds.X, bounds.Y, -bounds.Width, bounds.Height) : bounds;

    protected internal override void Draw(DrawContext context)
    {
        if (Sprite.Exists() && Color.A > 0)
            context.DrawQuad(
                Object.LocalToWorld,
                FlippedBounds,
                Sprite.UvRect,
                EffectiveColor,
                Sprite.Texture,
                Material
            );
    }
}
