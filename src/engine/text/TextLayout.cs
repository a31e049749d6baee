using System.Numerics;
using System.Runtime.InteropServices;

namespace Engine;

public enum HorizontalAlign
{
    Left,
    Center,
    Right,
}

public enum VerticalAlign
{
    Top,
    Middle,
    Bottom,
}

/// <summary>
/// A line of a laid out text: its first character, the end of what is seen of it, and the place of its first letter on
/// the baseline.
/// </summary>
public readonly record struct TextLine(int Start, int End, float X, float Baseline, float Width);

/// <summary>
/// One glyph to draw: where, from which texture, and from which part of it (shares, counted from the lower left).
/// </summary>
public readonly record struct GlyphQuad(Rect Area, Texture Texture, Rect Part, bool IsOutline);

/// <summary>
/// Arranges a text in a box and says where its letters are: in units from the box's lower left corner, y up. Kept by
/// whatever shows a text; it works only after a change.
/// </summary>
public sealed class TextLayout(Font font)
{
    const float FitStep = 0.5f;

    /// <summary>Letters of fewer pixels would look unevenly spaced if each began on a whole one.</summary>
    const float FineSpacingBelow = 40;

    readonly List<TextLine> _lines = [];
    readonly List<GlyphQuad> _quads = [];
    readonly List<GlyphPage> _pages = [];
    ShapedText _shaped = font.Shape("");
    bool _changed = true;

    // What the quads were made for; no cache when they are out of date.
    GlyphCache? _cache;
    float _pixelsPerUnit;
    float _sizeOnScreen;
    float _outline;
    bool _rough;

    public string Text
    {
        get;
        set => Change(ref field, value);
    } = "";

    public Font Font
    {
        get;
        set => Change(ref field, value);
    } = font;

    public float Size
    {
        get;
        set => Change(ref field, value);
    } = 16;

    /// <summary>The text may shrink to this size to fit its box without breaking a word; 0 keeps the size.</summary>
    public float SmallestSize
    {
        get;
        set => Change(ref field, value);
    }

    public Vector2 Box
    {
        get;
        set => Change(ref field, value);
    }

    public HorizontalAlign Horizontal
    {
        get;
        set => Change(ref field, value);
    }

    public VerticalAlign Vertical
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>Starts a new line where the box ends. Without it only the text's own line ends count.</summary>
    public bool Wrap
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>A factor on the font's own distance between lines.</summary>
    public float LineSpacing
    {
        get;
        set => Change(ref field, value);
    } = 1;

    /// <summary>The size of the letters after fitting.</summary>
    public float FittedSize
    {
        get
        {
            Update();
            return field;
        }
        private set;
    }

    /// <summary>The width of the widest line and the height of all.</summary>
    public Vector2 Measured
    {
        get
        {
            Update();
            return field;
        }
        private set;
    }

    /// <summary>At least one, so that a caret has a place in an empty text.</summary>
    public ReadOnlySpan<TextLine> Lines
    {
        get
        {
            Update();
            return CollectionsMarshal.AsSpan(_lines);
        }
    }

    /// <summary>
    /// The glyphs to draw, outlines (as wide as this share of the size) before everything that lies on them. Valid
    /// until the next call. They are sharp when the box's corner stands on a whole pixel.
    /// </summary>
    public ReadOnlySpan<GlyphQuad> Glyphs(GlyphCache cache, float pixelsPerUnit, float outline = 0)
    {
        Update();
        var sizeOnScreen = FittedSize * pixelsPerUnit;
        var isSteady = MathF.Abs(sizeOnScreen - _sizeOnScreen) <= 0.0001f * _sizeOnScreen;
        if (isSteady && !_rough && cache == _cache && outline == _outline && KeepPages(cache))
            return CollectionsMarshal.AsSpan(_quads);
        _cache = cache;
        _rough = !isSteady && _sizeOnScreen > 0;
        _pixelsPerUnit = pixelsPerUnit;
        _sizeOnScreen = sizeOnScreen;
        _outline = outline;
        _quads.Clear();
        _pages.Clear();
        if (!(sizeOnScreen > 0))
            return [];
        if (outline > 0)
            AddQuads(cache, outline);
        AddQuads(cache, 0);
        return CollectionsMarshal.AsSpan(_quads);
    }

    /// <summary>The upright line, without width, where a caret before this character stands.</summary>
    public Rect Caret(int character)
    {
        Update();
        character = Math.Clamp(character, 0, Text.Length);
        var index = _lines.Count - 1;
        while (_lines[index].Start > character)
            index--;
        var line = _lines[index];
        var bottom = line.Baseline - Font.Descent * FittedSize;
        return new Rect(XOf(character, line), bottom, 0, (Font.Ascent + Font.Descent) * FittedSize);
    }

    /// <summary>The character before which a caret stands nearest to a point.</summary>
    public int CharacterAt(Vector2 point)
    {
        Update();
        var index = 0;
        while (index + 1 < _lines.Count && point.Y < _lines[index].Baseline - Font.Descent * FittedSize)
            index++;
        var line = _lines[index];
        var last = index + 1 < _lines.Count ? _lines[index + 1].Start - 1 : Text.Length;
        var nearest = line.Start;
        for (var i = line.Start + 1; i <= last; i++)
            if (_shaped.IsLetterStart(i) && MathF.Abs(XOf(i, line) - point.X) < MathF.Abs(XOf(nearest, line) - point.X))
                nearest = i;
        return nearest;
    }

    float XOf(int character, TextLine line) =>
        line.X + (_shaped.Edge(character) - _shaped.Edge(line.Start)) * FittedSize;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        _changed = true;
    }

    void Update()
    {
        if (!_changed)
            return;
        _changed = false;
        _cache = null;
        _shaped = Font.Shape(Text);
        var size = FindSize();
        BreakLines(size);
        PlaceLines(size);
        FittedSize = size;
    }

    float FindSize()
    {
        if (SmallestSize <= 0 || SmallestSize >= Size || Fits(Size))
            return Size;
        var tooFew = 0;
        var steps = (int)MathF.Ceiling((Size - SmallestSize) / FitStep);
        while (steps - tooFew > 1)
        {
            var middle = (tooFew + steps) / 2;
            if (Fits(Size - middle * FitStep))
                steps = middle;
            else
                tooFew = middle;
        }
        return MathF.Max(SmallestSize, Size - steps * FitStep);
    }

    bool Fits(float size) => BreakLines(size) && HeightOf(size) <= Box.Y + 0.01f;

    float HeightOf(float size) =>
        (Font.Ascent + Font.Descent + (_lines.Count - 1) * Font.LineHeight * LineSpacing) * size;

    /// <summary>Fills the lines, still without their places. False when the box is too narrow for a word.</summary>
    bool BreakLines(float size)
    {
        // A box as wide as the text was measured must hold it.
        var room = Box.X / size + 0.001f;
        var isWideEnough = true;
        _lines.Clear();
        for (var start = 0; ; )
        {
            var next = Wrap ? EndOfLine(start, room) : EndOfParagraph(start);
            var end = next;
            while (end > start && LineBreaks.IsBlank(Text[end - 1]))
                end--;
            var width = _shaped.Edge(end) - _shaped.Edge(start);
            _lines.Add(new TextLine(start, end, 0, 0, width * size));
            isWideEnough &=
                width <= room && (next == Text.Length || Text[next] == '\n' || LineBreaks.MayBegin(Text, next));
            if (next == Text.Length)
                return isWideEnough;
            start = Text[next] == '\n' ? next + 1 : next;
        }
    }

    int EndOfParagraph(int start)
    {
        var end = Text.IndexOf('\n', start);
        return end < 0 ? Text.Length : end;
    }

    /// <summary>The last place before the room ends where a line may end, or else the last whole letter.</summary>
    int EndOfLine(int start, float room)
    {
        var from = _shaped.Edge(start);
        var lastBreak = start;
        for (var at = start; at < Text.Length && Text[at] != '\n'; at++)
        {
            if (at > start && _shaped.IsLetterStart(at) && LineBreaks.MayBegin(Text, at))
                lastBreak = at;
            if (_shaped.Edge(at + 1) - from <= room || LineBreaks.IsBlank(Text[at]))
                continue;
            if (lastBreak > start)
                return lastBreak;
            while (at == start || !_shaped.IsLetterStart(at))
                at++;
            return at;
        }
        return EndOfParagraph(start);
    }

    void PlaceLines(float size)
    {
        var height = HeightOf(size);
        var baseline =
            -Font.Ascent * size
            + Vertical switch
            {
                VerticalAlign.Top => Box.Y,
                VerticalAlign.Middle => (Box.Y + height) / 2,
                _ => height,
            };
        var widest = 0f;
        foreach (ref var line in CollectionsMarshal.AsSpan(_lines))
        {
            var x = Horizontal switch
            {
                HorizontalAlign.Left => 0,
                HorizontalAlign.Center => (Box.X - line.Width) / 2,
                _ => Box.X - line.Width,
            };
            line = line with { X = x, Baseline = baseline };
            baseline -= Font.LineHeight * LineSpacing * size;
            widest = MathF.Max(widest, line.Width);
        }
        Measured = new Vector2(widest, height);
    }

    bool KeepPages(GlyphCache cache)
    {
        foreach (var page in _pages)
            if (!cache.Keep(page))
                return false;
        return true;
    }

    void AddQuads(GlyphCache cache, float outline)
    {
        var drawn = GlyphCache.DrawnSize(_sizeOnScreen, _rough);
        // At rest a glyph's pixels are the screen's; in motion it is stretched and glides between them.
        var isExact = !_rough && MathF.Abs(drawn - _sizeOnScreen) < 0.2f;
        var pixel = isExact ? 1 / _pixelsPerUnit : FittedSize / drawn;
        var index = 0;
        foreach (ref readonly var shaped in _shaped.Glyphs.AsSpan())
        {
            while (index + 1 < _lines.Count && _lines[index + 1].Start <= shaped.Character)
                index++;
            var line = _lines[index];
            var x = (line.X + (shaped.X - _shaped.Edge(line.Start)) * FittedSize) / pixel;
            var y = (line.Baseline + shaped.Y * FittedSize) / pixel;
            var quarters = 0;
            if (isExact)
            {
                var nearest = drawn < FineSpacingBelow ? MathF.Round(x * 4) / 4 : MathF.Round(x);
                x = MathF.Floor(nearest);
                y = MathF.Round(y);
                quarters = (int)((nearest - x) * 4);
            }
            var glyph = cache.Find(shaped.Font, shaped.Id, drawn, outline * drawn, quarters);
            if (glyph.Page is not { } page)
                continue;
            if (!_pages.Contains(page))
                _pages.Add(page);
            var area = new Rect(x + glyph.Left, y + glyph.Top - glyph.Height, glyph.Width, glyph.Height);
            _quads.Add(
                new GlyphQuad(
                    new Rect(area.X * pixel, area.Y * pixel, area.Width * pixel, area.Height * pixel),
                    page.Texture,
                    glyph.Part,
                    outline > 0
                )
            );
        }
    }
}
