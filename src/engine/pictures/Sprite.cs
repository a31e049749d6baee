using System.Numerics;

namespace Engine;

/// <summary>A piece of a texture with a size of its own, so that its look doesn't depend on how finely it was baked.</summary>
public sealed class Sprite : Thing
{
    public required Texture Texture { get; init; }

    /// <summary>Left, top, width and height in the texture's pixels.</summary>
    public required Rect Region { get; init; }

    /// <summary>Width and height in interface units.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>The point that stands on the object's place, as a share of the size from the lower left.</summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>Left, bottom, right and top rim in units that keep their size when the sprite is drawn sliced.</summary>
    public Vector4 Border { get; init; }

    /// <summary>Its place in the texture in shares, from the bottom left.</summary>
    public Rect TexturePlace =>
        new(
            Region.X / Texture.Width,
            1 - (Region.Y + Region.Height) / Texture.Height,
            Region.Width / Texture.Width,
            Region.Height / Texture.Height
        );

    /// <summary>The whole of a texture.</summary>
    public static Sprite Of(Texture texture, float pixelsPerUnit = 1) =>
        new()
        {
            Name = texture.Name,
            Texture = texture,
            Region = new Rect(0, 0, texture.Width, texture.Height),
            Size = new Vector2(texture.Width, texture.Height) / pixelsPerUnit,
        };

    /// <summary>Stands in for one that can't be shown.</summary>
    internal static Sprite OfChecks() => Of(PictureCodec.Checks(64, 64, "Checks"), pixelsPerUnit: 2);
}
