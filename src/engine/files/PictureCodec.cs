using SkiaSharp;

namespace Engine;

/// <summary>Turns PNG and JPEG files into textures and back.</summary>
public static class PictureCodec
{
    /// <summary>In pixels. A small file can claim any size, and no graphics card is sure to take more.</summary>
    const int LongestSide = 8192;

    /// <summary>A damaged picture gives one log line with its name, and light checks that can't be overlooked.</summary>
    public static Texture Decode(byte[] file, string name)
    {
        if (TryDecode(file, name) is { } texture)
            return texture;
        World.Current.Log.Error($"{name} is not a whole picture.");
        return Checks(64, 64, name);
    }

    /// <summary>Null for a damaged picture.</summary>
    public static Texture? TryDecode(byte[] file, string name)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is { Info: { Width: > 0 and <= LongestSide, Height: > 0 and <= LongestSide } })
        {
            var info = Straight(codec.Info.Width, codec.Info.Height);
            var pixels = new byte[info.BytesSize];
            if (codec.GetPixels(info, pixels) == SKCodecResult.Success)
                return new Texture(info.Width, info.Height, pixels, name);
        }
        return null;
    }

    /// <summary>What stands in for a picture that can't be shown.</summary>
    public static Texture Checks(int width, int height, string name)
    {
        const int Check = 8;
        ReadOnlySpan<byte> cream = [0xFF, 0xF6, 0xE3, 0xFF];
        ReadOnlySpan<byte> grape = [0xAE, 0x93, 0xF8, 0xFF];
        var pixels = new byte[width * height * 4];
        for (var i = 0; i < width * height; i++)
        {
            var isCream = (i % width / Check + i / width / Check) % 2 == 0;
            (isCream ? cream : grape).CopyTo(pixels.AsSpan(i * 4));
        }
        return new Texture(width, height, pixels, name);
    }

    public static byte[] EncodePng(Texture picture)
    {
        // One filter for all rows: drawn pictures decode twice as fast, at nearly the same size.
        var options = new SKPngEncoderOptions(SKPngEncoderFilterFlags.Up, 6);
        return Encode(picture, pixels => pixels.Encode(options));
    }

    /// <param name="quality">From 1 to 100.</param>
    public static byte[] EncodeJpeg(Texture picture, int quality = 75) =>
        Encode(picture, pixels => pixels.Encode(new SKJpegEncoderOptions(quality)));

    static unsafe byte[] Encode(Texture picture, Func<SKPixmap, SKData?> encode)
    {
        if (picture.Pixels is not { } bytes)
            throw new ArgumentException($"{picture} has no pixels.");
        fixed (byte* start = bytes)
        {
            using var pixels = new SKPixmap(Straight(picture.Width, picture.Height), (nint)start);
            using var file = encode(pixels) ?? throw new InvalidOperationException($"{picture} can't be encoded.");
            return file.ToArray();
        }
    }

    static SKImageInfo Straight(int width, int height) =>
        new(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
}
