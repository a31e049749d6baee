using Engine;
using SkiaSharp;
using Svg.Skia;

namespace Bake;

/// <summary>Rasterizes SVG text to RGBA textures with straight alpha.</summary>
public static class Rasterizer
{
    /// <summary>Returns a texture for each size, with the SVG's view box stretched to fill it exactly.</summary>
    public static Texture[] Rasterize(string svgText, params (int Width, int Height)[] sizes)
    {
        using var svg = SKSvg.CreateFromSvg(svgText);
        var picture = svg.Picture ?? throw new InvalidDataException("the SVG can't be read");
        return [.. sizes.Select(size => Rasterize(picture, size.Width, size.Height))];
    }

    static unsafe Texture Rasterize(SKPicture picture, int width, int height)
    {
        // Render with 16-bit floats: at 8 premultiplied bits, a fading glow loses its colour.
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
        BleedColors(pixels, width, height);
        return new Texture(width, height, pixels);
    }

    /// <summary>
    /// Gives each fully transparent pixel the colour of the nearest visible one. Texture filtering blends neighbouring
    /// pixels, so without this every shape would get a dark fringe.
    /// </summary>
    public static void BleedColors(byte[] pixels, int width, int height)
    {
        var colored = new bool[width * height];
        var frontier = new Queue<int>();
        for (var i = 0; i < colored.Length; i++)
            colored[i] = pixels[i * 4 + 3] > 0;
        for (var i = 0; i < colored.Length; i++)
        {
            if (colored[i])
                frontier.Enqueue(i);
        }
        while (frontier.TryDequeue(out var from))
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
            frontier.Enqueue(to);
        }
    }
}
