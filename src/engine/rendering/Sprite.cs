using System.Numerics;

namespace Engine;

/// <summary>
/// A region of a texture with a size in UI units, so that its size on screen doesn't depend on the baked resolution.
/// </summary>
public sealed class Sprite : EngineObject
{
    public required Texture Texture { get; init; }

    /// <summary>The sprite's area in the texture, in pixels from the top left.</summary>
    public required Rect Region { get; init; }

    /// <summary>Width and height in UI units.</summary>
    public required Vector2 Size { get; init; }

    /// <summary>
    /// The point that is drawn at the object's position, as a fraction of the size from the lower left.
    /// </summary>
    public Vector2 Pivot { get; init; } = new(0.5f, 0.5f);

    /// <summary>Nine-slice border widths (left, bottom, right, top), in UI units.</summary>
    public Vector4 Border { get; init; }

    /// <summary>The sprite's area in the texture, in UVs from the bottom left.</summary>
    public Rect UvRect =>
        new(
            Region.X / Texture.Width,
            1 - (Region.Y + Region.Height) / Texture.Height,
            Region.Width / Texture.Width,
            Region.Height / Texture.Height
        );

    /// <summary>Creates a sprite that covers a whole texture.</summary>
    public static Sprite FromTexture(Texture texture, float pixelsPerUnit = 1) =>
        new()
        {
            Name = texture.Name,
            Texture = texture,
            Region = new Rect(0, 0, texture.Width, texture.Height),
            Size = new Vector2(texture.Width, texture.Height) / pixelsPerUnit,
        };

    /// <summary>Creates the checkerboard placeholder for a missing or damaged sprite.</summary>
    internal static Sprite Checkerboard() => FromTexture(ImageCodec.Checkerboard(64, 64, "Checks"), pixelsPerUnit: 2);
}
