using System.Numerics;

namespace Engine;

/// <summary>Shows a sprite at its object's place in the world.</summary>
public sealed class SpriteRenderer : Drawable
{
    public Sprite? Sprite { get; set; }

    /// <summary>Width and height in the object's units, kept when the sprite changes; none for the sprite's own size.</summary>
    public Vector2? Size { get; set; }

    public bool FlipX { get; set; }

    /// <summary>The rectangle that it covers in the object's own space.</summary>
    public Rect Bounds
    {
        get
        {
            var size = Size ?? Sprite?.Size ?? Vector2.Zero;
            var pivot = Sprite?.Pivot ?? new Vector2(0.5f);
            return new Rect(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>The same, from right to left when it is flipped.</summary>
    internal Rect Area =>
        Bounds is var place && FlipX ? new Rect(-place.X, place.Y, -place.Width, place.Height) : place;

    protected internal override void Draw(Painter painter)
    {
        if (Sprite.Exists() && Color.A > 0)
            painter.Quad(Object.ToWorld, Area, Sprite.TexturePlace, ShownColor, Sprite.Texture, Material);
    }
}
