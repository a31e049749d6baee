using System.Text.RegularExpressions;
using Engine;
using SkiaSharp;

namespace Bake;

/// <summary>
/// Makes a film from numbered PNG pictures. When any of them lets something through, the lower half of the film's
/// pictures holds the opacity of the upper half.
/// </summary>
public static partial class FilmMaker
{
    /// <param name="quality">Of the JPEG pictures, from 1 to 100.</param>
    public static void Make(string folder, string output, double frameRate, int quality)
    {
        var files = Directory.GetFiles(folder, "*.png").Where(file => Number(file) >= 0).OrderBy(Number).ToList();
        if (files.Count == 0)
            throw new InvalidDataException($"{folder} has no numbered PNG pictures");
        var pictures = files.Select(Read).ToList();
        for (var i = 1; i < files.Count; i++)
            if ((pictures[i].Width, pictures[i].Height) != (pictures[0].Width, pictures[0].Height))
                throw new InvalidDataException($"{files[i]} has another size than {files[0]}");
        Make(pictures, output, frameRate, quality);
    }

    public static void Make(List<Texture> pictures, string output, double frameRate, int quality)
    {
        if (frameRate is not (>= 1 and <= 1000) || quality is < 1 or > 100)
            throw new InvalidDataException("a film has 1 to 1000 pictures a second, of a quality from 1 to 100");
        var withMask = pictures.Any(HasHoles);
        var film = new byte[pictures.Count][];
        Parallel.For(
            0,
            pictures.Count,
            i => film[i] = PictureCodec.EncodeJpeg(withMask ? AddMask(pictures[i]) : pictures[i], quality)
        );
        File.WriteAllBytes(output, VideoWriter.Write(film, frameRate));
    }

    /// <summary>The last number in a file's name, so that 10 comes after 9.</summary>
    static long Number(string file) =>
        long.TryParse(LastNumber().Match(Path.GetFileNameWithoutExtension(file)).Value, out var number) ? number : -1;

    [GeneratedRegex(@"\d+(?=\D*$)")]
    private static partial Regex LastNumber();

    static Texture Read(string file)
    {
        using var codec = SKCodec.Create(file);
        if (codec is null)
            throw new InvalidDataException($"{file} is not a picture");
        var info = new SKImageInfo(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        var pixels = new byte[info.BytesSize];
        return codec.GetPixels(info, pixels) == SKCodecResult.Success
            ? new Texture(info.Width, info.Height, pixels)
            : throw new InvalidDataException($"{file} is damaged");
    }

    static bool HasHoles(Texture picture)
    {
        for (var i = 3; i < picture.Pixels!.Length; i += 4)
            if (picture.Pixels[i] < 255)
                return true;
        return false;
    }

    static Texture AddMask(Texture picture)
    {
        var (width, height, pixels) = (picture.Width, picture.Height, picture.Pixels!);
        // JPEG mixes neighbouring pixels; what can't be seen must not darken the edge of what can.
        Painter.SpreadColors(pixels, width, height);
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
