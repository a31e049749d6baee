namespace Engine;

/// <summary>Shows a texture, or a part of one, in its object's rectangle: films, photos, pictures of a camera.</summary>
public sealed class RawImage : Element, IMeasured
{
    public Texture? Texture { get; set; }

    /// <summary>The part that shows, in shares from the lower left.</summary>
    public Rect Part { get; set; } = new(0, 0, 1, 1);

    /// <summary>Makes its rectangle as large as the part that shows, a unit a pixel.</summary>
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

    protected internal override void Draw(Painter painter)
    {
        var color = ShownColor;
        if (color.A > 0 && (Texture is null || Texture.Exists()))
            painter.Quad(Object.ToWorld, Area, Part, color, Texture, Material);
    }
}
