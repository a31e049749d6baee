using SkiaSharp;

namespace Engine;

/// <summary>Resizes textures that have pixel data. Safe to call from any thread.</summary>
public static class TextureScaler
{
    /// <summary>Returns a copy of the texture in another size, with bilinear filtering.</summary>
    public static Texture Scale(Texture texture, int width, int height)
    {
        var bytes = texture.Pixels ?? throw new ArgumentException($"{texture} has no pixels.");
        using var source = SKImage.FromPixelCopy(ImageCodec.StraightAlphaInfo(texture.Width, texture.Height), bytes);
        using var scaled = new SKBitmap(ImageCodec.StraightAlphaInfo(width, height));
        using var pixels = scaled.PeekPixels();
        source.ScalePixels(pixels, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
        return new Texture(width, height, scaled.Bytes, texture.Name);
    }
}
