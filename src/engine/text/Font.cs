namespace Engine;

/// <summary>
/// A typeface from a .ttf, .otf or .ttc file, with others that stand in for letters it lacks. Made by whoever knows
/// the game's fonts; the file is opened when the first text asks for it.
/// </summary>
public sealed class Font : Thing
{
    /// <summary>So many letters are remembered as shaped texts before they are forgotten together.</summary>
    const int MostRemembered = 100_000;

    readonly Font[] _fallbacks;
    readonly Dictionary<string, ShapedText> _shaped = [];
    int _remembered;
    bool _opened;

    /// <param name="path">The file.</param>
    /// <param name="index">Which face of a .ttc file.</param>
    /// <param name="fallbacks">Asked in this order for letters that the file lacks.</param>
    public Font(string path, int index = 0, params ReadOnlySpan<Font> fallbacks)
    {
        Path = path;
        Index = index;
        Name = System.IO.Path.GetFileNameWithoutExtension(path);
        _fallbacks = fallbacks.ToArray();
    }

    public string Path { get; }
    public int Index { get; }

    /// <summary>From the baseline up to the top of a line, as a share of the size.</summary>
    public float Ascent => Face?.Ascent ?? 0.8f;

    /// <summary>From the baseline down to the bottom of a line, as a share of the size.</summary>
    public float Descent => Face?.Descent ?? 0.2f;

    /// <summary>From one baseline to the next, as a share of the size.</summary>
    public float LineHeight => Face?.LineHeight ?? 1;

    /// <summary>None when the file is missing or damaged.</summary>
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
        if (_shaped.TryGetValue(text, out var known))
            return known;
        _remembered += text.Length;
        if (_remembered > MostRemembered)
        {
            _shaped.Clear();
            _remembered = text.Length;
        }
        return _shaped[text] = new ShapedText(this, text);
    }

    /// <summary>The first font that has the whole letter with its marks; this one when none has.</summary>
    internal Font FontFor(ReadOnlySpan<char> letter)
    {
        if (Face is null || Face.Has(letter))
            return this;
        foreach (var font in _fallbacks)
            if (font.Face?.Has(letter) == true)
                return font;
        return this;
    }
}
