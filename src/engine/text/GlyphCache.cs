using SkiaSharp;

namespace Engine;

/// <summary>
/// The glyphs that the screen has needed lately, drawn white into shared textures at the sizes they were seen in.
/// Owned by whoever draws the interface, who tells it of each frame.
/// </summary>
public sealed class GlyphCache(int mostPages = 8)
{
    /// <summary>Larger glyphs are drawn at this size and stretched.</summary>
    const float LargestSize = 400;

    readonly List<GlyphPage> _pages = [];
    readonly Dictionary<Key, Glyph> _glyphs = [];
    int _frame;

    /// <summary>Textures that nothing drew from since the frame before the last may now go.</summary>
    public void NextFrame() => _frame++;

    /// <summary>Keeps a page for another two frames; false when it is already gone.</summary>
    internal bool Keep(GlyphPage page)
    {
        page.LastFrame = _frame;
        return page.Texture.Exists();
    }

    /// <summary>The size in pixels to ask for: nearly the exact one at rest, a rough larger one while it changes.</summary>
    internal static float DrawnSize(float size, bool changing)
    {
        if (changing)
            size = MathF.Pow(2, MathF.Ceiling(MathF.Log2(MathF.Max(size, 8)) * 3) / 3);
        return MathF.Min(MathF.Round(size * 4) / 4, LargestSize);
    }

    /// <summary>A glyph at a size in pixels, its outline grown by some pixels, moved right by some quarters.</summary>
    internal Glyph Find(Font font, ushort id, float size, float outline, int quarters)
    {
        // Even the thinnest outline must not pass for the letter itself.
        outline = MathF.Ceiling(outline * 4) / 4;
        var key = new Key(font.Id, id, (ushort)(size * 4), (ushort)(outline * 4), (byte)quarters);
        if (!_glyphs.TryGetValue(key, out var glyph))
            _glyphs[key] = glyph = Draw(font, id, size, outline, quarters);
        if (glyph.Page is { } page)
            page.LastFrame = _frame;
        return glyph;
    }

    unsafe Glyph Draw(Font font, ushort id, float size, float outline, int quarters)
    {
        using var path = font.Face?.Outline(id, size, quarters / 4f);
        if (path is null)
            return default;
        var bounds = path.TightBounds;
        // With a clear pixel around it, so that its edge stays smooth when it is stretched or turned.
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

        var page = PlaceFor(width, height, out var x, out var y);
        page.Write(coverage, x, y, width, height);
        return new Glyph(page, x, y, width, height, left, -top);
    }

    GlyphPage PlaceFor(int width, int height, out int x, out int y)
    {
        foreach (var page in _pages)
            if (page.TryPlace(width, height, out x, out y))
                return page;
        DropUnused();
        var added = new GlyphPage();
        _pages.Add(added);
        added.TryPlace(width, height, out x, out y);
        return added;
    }

    /// <summary>Makes room for a page. What the screen still shows stays, even if that is more than there should be.</summary>
    void DropUnused()
    {
        while (_pages.Count >= mostPages)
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

    /// <summary>Where a glyph stands on its page, and how far its upper left corner lies from its place on the line.</summary>
    internal readonly record struct Glyph(GlyphPage? Page, int X, int Y, int Width, int Height, int Left, int Top)
    {
        /// <summary>Its part of the texture, in shares from the lower left.</summary>
        public Rect Part =>
            new Rect(
                (float)X / GlyphPage.Size,
                1 - (float)(Y + Height) / GlyphPage.Size,
                (float)Width / GlyphPage.Size,
                (float)Height / GlyphPage.Size
            );
    }
}
