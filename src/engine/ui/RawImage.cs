namespace Engine;

/// <summary>
/// Draws a texture, or part of one, in its object's rectangle. Used for videos, photos and render textures.
/// </summary>
public sealed class RawImage : UiElement, IMeasurable
{
    public Texture? Texture { get; set; }

    /// <summary>The visible area of the texture, in UVs from the bottom left.</summary>
    public Rect UvRect { get; set; } = new(0, 0, 1, 1);

    /// <summary>Resizes the object's rectangle to the visible area of the texture, at one UI unit per pixel.</summary>
    public void SetNativeSize()
    {
        if (Texture.Exists() && Object.Rect is { } rect)
            rect.Size = UvRect.Size * new System.Numerics.Vector2(Texture.Width, Texture.Height);
    }

    LayoutSize IMeasurable.Measure(int axis) =>
        new(
            0,
            !Texture.Exists() ? 0
                : axis == 0 ? Texture.Width * UvRect.Width
                : Texture.Height * UvRect.Height
        );

    protected internal override void Draw(DrawContext context)
    {
        var color = EffectiveColor;
        if (color.A > 0 && (Texture is null || Texture.Exists()))
            context.DrawQuad(Object.LocalToWorld, Area, UvRect, color, Texture, Material);
    }
}
