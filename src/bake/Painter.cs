using Engine;
using SkiaSharp;
using Svg.Skia;

namespace Bake;

/// <summary>Paints drawings as pixels that look the same however the game scales them.</summary>
public static class Painter
{
    /// <summary>The drawing in several sizes, each time stretched over exactly so many pixels.</summary>
    public static Texture[] Paint(string drawing, params (int Width, int Height)[] sizes)
    {
        using var svg = SKSvg.CreateFromSvg(drawing);
        var picture = svg.Picture ?? throw new InvalidDataException("the drawing can't be read");
        return [.. sizes.Select(size => Paint(picture, size.Width, size.Height))];
    }

    static unsafe Texture Paint(SKPicture picture, int width, int height)
    {
        // Painted with more than 8 bits, because a glow that fades out loses its colour otherwise.
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.RgbaF16, SKAlphaType.Premul));
        surface.Canvas.Clear(SKColors.Transparent);
        surface.Canvas.Scale(width / picture.CullRect.Width, height / picture.CullRect.Height);
        surface.Canvas.DrawPicture(picture);
        var pixels = new byte[width * height * 4];
        fixed (byte* start = pixels)
        {
            var straight = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
            surface.ReadPixels(straight, (nint)start, straight.RowBytes, 0, 0);
        }
        SpreadColors(pixels, width, height);
        return new Texture(width, height, pixels);
    }

    /// <summary>
    /// Gives each clear pixel the colour of what lies next to it. The screen mixes neighbouring pixels, so without this
    /// a dark rim would show around every shape.
    /// </summary>
    public static void SpreadColors(byte[] pixels, int width, int height)
    {
        var colored = new bool[width * height];
        var border = new Queue<int>();
        for (var i = 0; i < colored.Length; i++)
            colored[i] = pixels[i * 4 + 3] > 0;
        for (var i = 0; i < colored.Length; i++)
        {
            if (colored[i])
                border.Enqueue(i);
        }
        while (border.TryDequeue(out var from))
        {
            var (x, y) = (from % width, from / width);
            Spread(from, x > 0, -1);
            Spread(from, x < width - 1, 1);
            Spread(from, y > 0, -width);
            Spread(from, y < height - 1, width);
        }

        void Spread(int from, bool inside, int step)
        {
            var to = from + step;
            if (!inside || colored[to])
                return;
            colored[to] = true;
            pixels.AsSpan(from * 4, 3).CopyTo(pixels.AsSpan(to * 4));
            border.Enqueue(to);
        }
    }
}
