using System.Text.Unicode;

namespace Engine;

/// <summary>
/// A typeface from a .ttf, .otf or .ttc file, with fallback fonts for missing glyphs. The file is opened on first use.
/// </summary>
public sealed class Font : EngineObject
{
    /// <summary>The shaping cache is cleared when its texts total more characters than this.</summary>
    const int MaxCachedCharacters = 100_000;

    readonly Font[] _fallbacks;
    readonly Dictionary<string, ShapedText> _shaped = [];
    int _cachedCharacters;
    bool _opened;

    /// <param name="path">Path of the font file.</param>
    /// <param name="index">Index of the face in a .ttc file.</param>
    /// <param name="fallbacks">Fonts to try, in order, for characters that this font lacks.</param>
    public Font(string path, int index = 0, params ReadOnlySpan<Font> fallbacks)
    {
        Path = path;
        Index = index;
        Name = System.IO.Path.GetFileNameWithoutExtension(path);
        _fallbacks = fallbacks.ToArray();
    }

    public string Path { get; }
    public int Index { get; }

    /// <summary>Characters that are taken from the fallbacks even though this font has them.</summary>
    public UnicodeRange Excluded { get; init; } = UnicodeRanges.None;

    /// <summary>Distance from the baseline to the top of a line, as a fraction of the font size.</summary>
    public float Ascent => Face?.Ascent ?? 0.8f;

    /// <summary>Distance from the baseline to the bottom of a line, as a fraction of the font size.</summary>
    public float Descent => Face?.Descent ?? 0.2f;

    /// <summary>Distance between baselines, as a fraction of the font size.</summary>
    public float LineHeight => Face?.LineHeight ?? 1;

    /// <summary>The opened font file, or null if it is missing or damaged.</summary>
    internal FontFace? Face
    {
        get
        {
            if (_opened)
                return field;
            _opened = true;
            field = FontFace.Open(Path, Index);
            if (field is null)
                World.Current.Log.Error($"Font {Path} is missing or damaged; its texts stay empty.");
            return field;
        }
    }

    internal ShapedText Shape(string text)
    {
        if (_shaped.TryGetValue(text, out var cached))
            return cached;
        _cachedCharacters += text.Length;
        if (_cachedCharacters > MaxCachedCharacters)
        {
            _shaped.Clear();
            _cachedCharacters = text.Length;
        }
        return _shaped[text] = new ShapedText(this, text);
    }

    /// <summary>
    /// Returns the first of this font and its fallbacks that covers a grapheme cluster, or this font if none does.
    /// </summary>
    internal Font FontFor(ReadOnlySpan<char> grapheme)
    {
        var isExcluded = (uint)(grapheme[0] - Excluded.FirstCodePoint) < Excluded.Length;
        if (Face is null || (!isExcluded && Face.Has(grapheme)))
            return this;
        foreach (var font in _fallbacks)
            if (font.Face?.Has(grapheme) == true)
                return font;
        return this;
    }
}
