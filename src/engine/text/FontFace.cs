using System.Text;
using HarfBuzzSharp;
using SkiaSharp;
using ShapingBuffer = HarfBuzzSharp.Buffer;
using ShapingFont = HarfBuzzSharp.Font;

namespace Engine;

/// <summary>The opened file of a <see cref="Font"/>. Provides glyph coverage, shaping and outlines.</summary>
sealed class FontFace
{
    // Ligatures are off: "fi" would drop the dot of a Turkish i and leave no caret position between the letters.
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

    /// <summary>Opens a face of a font file. Returns null if the file or face is missing or damaged.</summary>
    public static FontFace? Open(string path, int index)
    {
        var typeface = SKTypeface.FromFile(path, index);
        if (typeface is null || typeface.GlyphCount == 0)
            return null;
        // Memory-mapped, because the Chinese font is 20 MB and only a few pages of it are ever used.
        var file = SKData.Create(path);
        using var blob = new Blob(file.Data, (int)file.Size, MemoryMode.ReadOnly, file.Dispose);
        using var face = new Face(blob, index);
        return face.GlyphCount == 0 ? null : new FontFace(typeface, face);
    }

    /// <summary>True if the face can render a grapheme cluster, with separate marks or as a composed glyph.</summary>
    public bool Has(ReadOnlySpan<char> grapheme)
    {
        var joined = 0u;
        foreach (var rune in grapheme.EnumerateRunes())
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
    /// Shapes a range of text starting at pen position <paramref name="x"/>. Appends its glyphs, stores each
    /// character's end position in <paramref name="ends"/> and returns the new pen position. Positions are in ems.
    /// </summary>
    public float Shape(Font font, string text, int start, int length, float x, List<ShapedGlyph> glyphs, float[] ends)
    {
        _buffer.ClearContents();
        _buffer.AddUtf16(text, start, length);
        // A fixed language, so that glyph forms don't depend on the system locale.
        _buffer.Language = _language;
        _buffer.Direction = Direction.LeftToRight;
        _buffer.GuessSegmentProperties();
        _shaping.Shape(_buffer, _features);
        var infos = _buffer.GetGlyphInfoSpan();
        var positions = _buffer.GetGlyphPositionSpan();
        var at = start;
        for (var i = 0; i < infos.Length; i++)
        {
            // Characters without a glyph of their own end where the preceding glyph ends.
            for (var character = (int)infos[i].Cluster; at < character; at++)
                ends[at] = x;
            if (!char.IsWhiteSpace(text[at]))
            {
                var glyphX = x + positions[i].XOffset / _unitsPerEm;
                glyphs.Add(
                    new ShapedGlyph(font, (ushort)infos[i].Codepoint, at, glyphX, positions[i].YOffset / _unitsPerEm)
                );
            }
            x += positions[i].XAdvance / _unitsPerEm;
        }
        for (; at < start + length; at++)
            ends[at] = x;
        return x;
    }

    /// <summary>
    /// Returns a glyph's outline (y down) at a pixel size, shifted right by a subpixel offset. Null for an empty glyph.
    /// </summary>
    public SKPath? Outline(ushort glyph, float size, float offsetX)
    {
        var path = _drawing.GetGlyphPath(glyph);
        if (path is null || path.IsEmpty)
            return null;
        path.Transform(SKMatrix.CreateScaleTranslation(size / _unitsPerEm, size / _unitsPerEm, offsetX, 0));
        return path;
    }
}
