namespace Engine;

/// <summary>
/// Draws a texture, or part of one, in its object's rectangle. Used for videos, photos and render textures.
/// </summary>
public sealed class RawImage : Element, IMeasured
{
    public Texture? Texture { get; set; }

    /// <summary>The visible area of the texture, in UVs from the bottom left.</summary>
    public Rect Part { get; set; } = new(0, 0, 1, 1);

    /// <summary>Resizes the object's rectangle to the visible area of the texture, at one UI unit per pixel.</summary>
    public void SetNativeSize()
    {
        if (Texture.Exists() && Object.Rect is { } rect)
            rect.Size = Part.Size * new System.Numerics.Vector2(Texture.Width, Texture.Height);
    }

    LayoutSize IMeasured.Measure(int axis) =>
        new(
            0,
            !Texture.Exists() ? 0
                : axis == 0 ? Texture.Width * Part.Width
                : Texture.Height * Part.Height
        );

    protected internal override void Draw(Painter context)
    {
        var color = ShownColor;
        if (color.A > 0 && (Texture is null || Texture.Exists()))
            context.Quad(Object.ToWorld, Area, Part, color, Texture, Material);
    }
}
