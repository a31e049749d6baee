using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using ShapingBuffer = HarfBuzzSharp.Buffer;
using ShapingFont = HarfBuzzSharp.Font;

namespace Engine;

/// <summary>The open file behind a <see cref="Font"/>: which letters it has, where they go, and how they look.</summary>
sealed class FontFace
{
    // Joined letters would cost a Turkish i its dot and a text field its place between the two.
    static readonly Feature[] _features =
    [
        new(Tag.Parse("liga"), 0, 0, uint.MaxValue),
        new(Tag.Parse("clig"), 0, 0, uint.MaxValue),
    ];

    static readonly Language _language = new("en");

    readonly ShapingFont _shaping;
    readonly ShapingBuffer _buffer = new();
    readonly SKFont _drawing;
    readonly float _unitsPerEm;

    FontFace(SKTypeface typeface, Face face)
    {
        _unitsPerEm = face.UnitsPerEm;
        _shaping = new ShapingFont(face);
        _drawing = new SKFont(typeface, _unitsPerEm) { Hinting = SKFontHinting.None, LinearMetrics = true };
        _shaping.TryGetHorizontalFontExtents(out var extents);
        Ascent = extents.Ascender / _unitsPerEm;
        Descent = -extents.Descender / _unitsPerEm;
        LineHeight = Ascent + Descent + extents.LineGap / _unitsPerEm;
    }

    public float Ascent { get; }
    public float Descent { get; }
    public float LineHeight { get; }

    /// <summary>None when there is no such file or face, or when it is damaged.</summary>
    public static FontFace? Open(string path, int index)
    {
        var typeface = SKTypeface.FromFile(path, index);
        if (typeface is null || typeface.GlyphCount == 0)
            return null;
        // Mapped, not read: the Chinese one has 20 MB, of which a game sees a few pages.
        var file = SKData.Create(path);
        using var blob = new Blob(file.Data, (int)file.Size, MemoryMode.ReadOnly, file.Dispose);
        using var face = new Face(blob, index);
        return face.GlyphCount == 0 ? null : new FontFace(typeface, face);
    }

    /// <summary>Whether one letter with its marks can be written, as it stands or joined to a single glyph.</summary>
    public bool Has(ReadOnlySpan<char> letter)
    {
        var joined = 0u;
        foreach (var rune in letter.EnumerateRunes())
        {
            var code = (uint)rune.Value;
            if (joined == 0)
                joined = code;
            else if (UnicodeFunctions.Default.TryCompose(joined, code, out var composed) && HasGlyph(composed))
                joined = composed;
            else if (Rune.GetUnicodeCategory(rune) != System.Globalization.UnicodeCategory.Format && !HasGlyph(code))
                return false;
        }
        return HasGlyph(joined);
    }

    bool HasGlyph(uint code) => _shaping.TryGetNominalGlyph(code, out _);

    /// <summary>
    /// Adds the glyphs of a part of a text from a place on the line on, and writes down where each of its characters
    /// ends. Everything is counted in ems. Returns the place reached.
    /// </summary>
    public float Shape(Font font, string text, int start, int length, float x, List<ShapedGlyph> glyphs, float[] ends)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(text, start, length);
        // The machine's own language must not choose the letters' forms.
        _buffer.Language = _language;
        _buffer.Direction = Direction.LeftToRight;
        _buffer.GuessSegmentProperties();
        _shaping.Shape(_buffer, _features);
        var infos = _buffer.GetGlyphInfoSpan();
        var places = _buffer.GetGlyphPositionSpan();
        var at = start;
        for (var i = 0; i < infos.Length; i++)
        {
            // Characters without a glyph of their own end where the glyph before them does.
            for (var character = (int)infos[i].Cluster; at < character; at++)
                ends[at] = x;
            if (!char.IsWhiteSpace(text[at]))
            {
                var glyphX = x + places[i].XOffset / _unitsPerEm;
                glyphs.Add(
                    new ShapedGlyph(font, (ushort)infos[i].Codepoint, at, glyphX, places[i].YOffset / _unitsPerEm)
                );
            }
            x += places[i].XAdvance / _unitsPerEm;
        }
        for (; at < start + length; at++)
            ends[at] = x;
        return x;
    }

    /// <summary>The outline of a glyph at a size in pixels, y down, moved right by a part of a pixel.</summary>
    public SKPath? Outline(ushort glyph, float size, float right)
    {
        var path = _drawing.GetGlyphPath(glyph);
        if (path is null || path.IsEmpty)
            return null;
        path.Transform(SKMatrix.CreateScaleTranslation(size / _unitsPerEm, size / _unitsPerEm, right, 0));
        return path;
    }
}
