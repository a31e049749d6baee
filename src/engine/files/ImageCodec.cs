using SkiaSharp;

namespace Engine;

/// <summary>Decodes PNG and JPEG files to textures, and encodes textures as PNG or JPEG.</summary>
public static class ImageCodec
{
    /// <summary>
    /// The largest width or height accepted, in pixels. A small file can claim any size, and graphics cards may not
    /// support more.
    /// </summary>
    const int MaxSide = 8192;

    /// <summary>Decodes an image. If it is damaged, logs an error and returns a checkerboard.</summary>
    public static Texture Decode(byte[] file, string name)
    {
        if (TryDecode(file, name) is { } texture)
            return texture;
        World.Current.Log.Error($"{name} is not a valid image.");
        return Checkerboard(64, 64, name);
    }

    /// <summary>Decodes an image, or returns null if it is damaged.</summary>
    public static Texture? TryDecode(byte[] file, string name)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is { Info: { Width: > 0 and <= MaxSide, Height: > 0 and <= MaxSide } })
        {
            var info = StraightAlphaInfo(codec.Info.Width, codec.Info.Height);
            var pixels = new byte[info.BytesSize];
            if (codec.GetPixels(info, pixels) == SKCodecResult.Success)
                return new Texture(info.Width, info.Height, pixels, name);
        }
        return null;
    }

    /// <summary>Returns the checkerboard texture that replaces an image which can't be loaded.</summary>
    public static Texture Checkerboard(int width, int height, string name)
    {
        const int SquareSize = 8;
        ReadOnlySpan<byte> cream = [0xFF, 0xF6, 0xE3, 0xFF];
        ReadOnlySpan<byte> grape = [0xAE, 0x93, 0xF8, 0xFF];
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            var isCream = (i % width / SquareSize + i / width / SquareSize) % 2 == 0;
            (isCream ? cream : grape).CopyTo(pixels.AsSpan(i * 4));
        }
        return new Texture(width, height, pixels, name);
    }

    public static byte[] EncodePng(Texture texture)
    {
        // With one filter for all rows, flat artwork decodes twice as fast at nearly the same file size.
        var options = new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, 6);
        return Encode(texture, pixels => pixels.Encode(options));
    }

    /// <param name="quality">From 1 to 100.</param>
    public static byte[] EncodeJpeg(Texture texture, int quality = 75) =>
        Encode(texture, pixels => pixels.Encode(new SKJpegEncoderOptions(quality)));

    static unsafe byte[] Encode(Texture texture, Func<SKPixmap, SKData?> encode)
    {
        if (texture.Pixels is not { } bytes)
            throw new ArgumentException($"{texture} has no pixels.");
        fixed (byte* start = bytes)
        {
            using var pixels = new SKPixmap(StraightAlphaInfo(texture.Width, texture.Height), (nint)start);
            using var file = encode(pixels) ?? throw new InvalidOperationException($"{texture} can't be encoded.");
            return file.ToArray();
        }
    }

    internal static SKImageInfo StraightAlphaInfo(int width, int height) =>
        new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
}
