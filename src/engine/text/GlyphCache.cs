using SkiaSharp;

namespace Engine;

/// <summary>
/// Rasterises glyphs on demand, in white and at their on-screen size, into shared texture pages. The owner calls
/// <see cref="NextFrame"/> once per frame, so that unused pages can be evicted.
/// </summary>
public sealed class GlyphCache(int maxPages = 8)
{
    /// <summary>Maximum raster size in pixels. Larger glyphs are rasterised at this size and scaled up.</summary>
    const float MaxRasterSize = 400;

    readonly List<GlyphPage> _pages = [];
    readonly Dictionary<Key, Glyph> _glyphs = [];
    int _frame;

    /// <summary>Starts a new frame. Pages used in neither this frame nor the previous one may be evicted.</summary>
    public void NextFrame() => _frame++;

    /// <summary>Marks a page as used in this frame. Returns false if it has already been evicted.</summary>
    internal bool Touch(GlyphPage page)
    {
        page.LastFrame = _frame;
        return page.Texture.Exists();
    }

    /// <summary>
    /// Returns the pixel size to rasterise at: the nearest quarter pixel, or a coarser step upwards while the size is
    /// changing.
    /// </summary>
    internal static float RasterSize(float size, bool changing)
    {
        if (changing)
            size = MathF.Pow(2, MathF.Ceiling(MathF.Log2(MathF.Max(size, 8)) * 3) / 3);
        return MathF.Min(MathF.Round(size * 4) / 4, MaxRasterSize);
    }

    /// <summary>
    /// Returns a cached glyph, rasterising it if needed. Size and outline width are in pixels;
    /// <paramref name="quarters"/> is the subpixel offset to the right, in quarter pixels.
    /// </summary>
    internal Glyph Find(Font font, ushort id, float size, float outline, int quarters)
    {
        // Rounded up, so that a very thin outline doesn't get the same key as the plain glyph.
        outline = MathF.Ceiling(outline * 4) / 4;
        var key = new Key(font.Id, id, (ushort)(size * 4), (ushort)(outline * 4), (byte)quarters);
        if (!_glyphs.TryGetValue(key, out var glyph))
            _glyphs[key] = glyph = Rasterize(font, id, size, outline, quarters);
        if (glyph.Page is { } page)
            page.LastFrame = _frame;
        return glyph;
    }

    unsafe Glyph Rasterize(Font font, ushort id, float size, float outline, int quarters)
    {
        using var path = font.Face?.Outline(id, size, quarters / 4f);
        if (path is null)
            return default;
        var bounds = path.TightBounds;
        // One pixel of transparent padding keeps the edge smooth when the glyph is scaled or rotated.
        bounds.Inflate(outline + 1, outline + 1);
        var left = (int)MathF.Floor(bounds.Left);
        var top = (int)MathF.Floor(bounds.Top);
        var width = Math.Min((int)MathF.Ceiling(bounds.Right) - left, GlyphPage.Size);
        var height = Math.Min((int)MathF.Ceiling(bounds.Bottom) - top, GlyphPage.Size);
        if (width <= 0 || height <= 0)
            return default;

        var coverage = new byte[width * height];
        fixed (byte* pixels = coverage)
        {
            var info = new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul);
            using var surface = SKSurface.Create(info, (nint)pixels, width);
            using var paint = new SKPaint
            {
                IsAntialias = true,
                Style = outline > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill,
                StrokeWidth = outline * 2,
                StrokeJoin = SKStrokeJoin.Round,
            };
            surface.Canvas.Translate(-left, -top);
            surface.Canvas.DrawPath(path, paint);
            surface.Flush();
        }

        var page = Allocate(width, height, out var x, out var y);
        page.Write(coverage, x, y, width, height);
        return new Glyph(page, x, y, width, height, left, -top);
    }

    GlyphPage Allocate(int width, int height, out int x, out int y)
    {
        foreach (var page in _pages)
            if (page.TryAllocate(width, height, out x, out y))
                return page;
        EvictUnused();
        var added = new GlyphPage();
        _pages.Add(added);
        added.TryAllocate(width, height, out x, out y);
        return added;
    }

    /// <summary>
    /// Evicts the least recently used pages to make room for a new one. Pages in use are kept, even if that exceeds the
    /// limit.
    /// </summary>
    void EvictUnused()
    {
        while (_pages.Count >= maxPages)
        {
            var oldest = _pages.MinBy(page => page.LastFrame)!;
            if (oldest.LastFrame >= _frame - 1)
                return;
            _pages.Remove(oldest);
            oldest.Texture.Release();
            foreach (var (key, glyph) in _glyphs)
                if (glyph.Page == oldest)
                    _glyphs.Remove(key);
        }
    }

    readonly record struct Key(int Font, ushort Glyph, ushort SizeQuarters, ushort OutlineQuarters, byte Quarters);

    /// <summary>
    /// A glyph's pixel rectangle on its page, and the offset (y up) from the pen position to its upper left corner.
    /// </summary>
    internal readonly record struct Glyph(GlyphPage? Page, int X, int Y, int Width, int Height, int Left, int Top)
    {
        /// <summary>The glyph's area on its page, in UVs from the bottom left.</summary>
        public Rect UvRect =>
            new Rect(
                (float)X / GlyphPage.Size,
                1 - (float)(Y + Height) / GlyphPage.Size,
                (float)Width / GlyphPage.Size,
                (float)Height / GlyphPage.Size
            );
    }
}
