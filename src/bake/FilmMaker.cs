using System.Text.RegularExpressions;
using Engine;
using SkiaSharp;

namespace Bake;

/// <summary>
/// Encodes numbered PNG frames as a video. If any frame has transparency, all frames are doubled in height and the
/// lower half holds the alpha mask of the upper half.
/// </summary>
public static partial class FilmMaker
{
    /// <param name="quality">JPEG quality of the frames, from 1 to 100.</param>
    public static void Make(string folder, string output, double frameRate, int quality)
    {
        var files = Directory.GetFiles(folder, "*.png").Where(file => Number(file) >= 0).OrderBy(Number).ToList();
        if (files.Count == 0)
            throw new InvalidDataException($"{folder} has no numbered PNG files");
        var frames = files.Select(Read).ToList();
        for (var i = 1; i < files.Count; i++)
            if ((frames[i].Width, frames[i].Height) != (frames[0].Width, frames[0].Height))
                throw new InvalidDataException($"{files[i]} has another size than {files[0]}");
        Make(frames, output, frameRate, quality);
    }

    public static void Make(List<Texture> frames, string output, double frameRate, int quality)
    {
        if (frameRate is not (>= 1 and <= 1000) || quality is < 1 or > 100)
            throw new InvalidDataException("the frame rate must be from 1 to 1000, and the quality from 1 to 100");
        var withMask = frames.Any(HasTransparency);
        var film = new byte[frames.Count][];
        Parallel.For(
            0,
            frames.Count,
            i => film[i] = ImageCodec.EncodeJpeg(withMask ? AddMask(frames[i]) : frames[i], quality)
        );
        File.WriteAllBytes(output, VideoWriter.Write(film, frameRate));
    }

    /// <summary>
    /// Returns the last number in a file's name, or -1. Frames are sorted by it, so that 10 follows 9.
    /// </summary>
    static long Number(string file) =>
        long.TryParse(LastNumber().Match(Path.GetFileNameWithoutExtension(file)).Value, out var number) ? number : -1;

    [GeneratedRegex(@"\d+(?=\D*$)")]
    private static partial Regex LastNumber();

    static Texture Read(string file)
    {
        using var codec = SKCodec.Create(file);
        if (codec is null)
            throw new InvalidDataException($"{file} is not an image");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new byte[info.BytesSize];
        return codec.GetPixels(info, pixels) == SKCodecResult.Success
            ? new Texture(info.Width, info.Height, pixels)
            : throw new InvalidDataException($"{file} is damaged");
    }

    static bool HasTransparency(Texture frame)
    {
        for (var i = 3; i < frame.Pixels!.Length; i += 4)
            if (frame.Pixels[i] < 255)
                return true;
        return false;
    }

    static Texture AddMask(Texture frame)
    {
        var (width, height, pixels) = (frame.Width, frame.Height, frame.Pixels!);
        // JPEG blends neighbouring pixels, so transparent black would darken visible edges.
        Rasterizer.BleedColors(pixels, width, height);
        var both = new byte[pixels.Length * 2];
        for (var i = 0; i < pixels.Length; i += 4)
        {
            pixels.AsSpan(i, 3).CopyTo(both.AsSpan(i));
            both.AsSpan(pixels.Length + i, 3).Fill(pixels[i + 3]);
            both[i + 3] = both[pixels.Length + i + 3] = 255;
        }
        return new Texture(width, height * 2, both);
    }
}
