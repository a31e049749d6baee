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
/// One line of a <see cref="TextLayout"/>: its character range without trailing spaces, the start of its baseline, and
/// its width.
/// </summary>
public readonly record struct TextLine(int Start, int End, float X, float Baseline, float Width);

/// <summary>One glyph to draw: its rectangle in the layout's box, its texture and its UV rectangle.</summary>
public readonly record struct GlyphQuad(Rect Area, Texture Texture, Rect UvRect, bool IsOutline);

/// <summary>
/// Wraps, aligns and shrinks a text to fit a box. Positions are in units from the box's lower left corner, y up. The
/// layout is recomputed lazily after a property changes.
/// </summary>
public sealed class TextLayout(Font font)
{
    const float FitStep = 0.5f;

    /// <summary>Below this pixel size, glyphs get subpixel positions; whole pixels would space them unevenly.</summary>
    const float SubpixelSizeLimit = 40;

    readonly List<TextLine> _lines = [];
    readonly List<GlyphQuad> _quads = [];
    readonly List<GlyphPage> _pages = [];
    ShapedText _shaped = font.Shape("");
    bool _changed = true;

    // The parameters that the quads were built for. _cache is null while the quads are stale.
    GlyphCache? _cache;
    float _pixelsPerUnit;
    float _sizeOnScreen;
    float _outline;
    bool _isResizing;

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

    /// <summary>
    /// The smallest font size that the text may shrink to in order to fit the box without splitting a word; 0 disables
    /// shrinking.
    /// </summary>
    public float MinSize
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

    /// <summary>If true, lines wrap at the box's width; otherwise they break only at newlines.</summary>
    public bool Wrap
    {
        get;
        set => Change(ref field, value);
    } = true;

    /// <summary>A multiplier for the font's line height.</summary>
    public float LineSpacing
    {
        get;
        set => Change(ref field, value);
    } = 1;

    /// <summary>The font size after shrinking to fit.</summary>
    public float FittedSize
    {
        get
        {
            Update();
            return field;
        }
        private set;
    }

    /// <summary>The width of the widest line and the total height of all lines.</summary>
    public Vector2 MeasuredSize
    {
        get
        {
            Update();
            return field;
        }
        private set;
    }

    /// <summary>The laid-out lines. Even an empty text has one, so that a caret can be positioned.</summary>
    public ReadOnlySpan<TextLine> Lines
    {
        get
        {
            Update();
            return CollectionsMarshal.AsSpan(_lines);
        }
    }

    /// <summary>
    /// Returns the quads to draw, outlines first; the span is valid until the next call. <paramref name="outline"/> is
    /// a fraction of the font size. Glyphs are sharp if the box's corner is on a whole pixel.
    /// </summary>
    public ReadOnlySpan<GlyphQuad> Glyphs(GlyphCache cache, float pixelsPerUnit, float outline = 0)
    {
        Update();
        var sizeOnScreen = FittedSize * pixelsPerUnit;
        var isSteady = MathF.Abs(sizeOnScreen - _sizeOnScreen) <= 0.0001f * _sizeOnScreen;
        if (isSteady && !_isResizing && cache == _cache && outline == _outline && TouchPages(cache))
            return CollectionsMarshal.AsSpan(_quads);
        _cache = cache;
        _isResizing = !isSteady && _sizeOnScreen > 0;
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

    /// <summary>Returns the zero-width rectangle of a caret before the given character.</summary>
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

    /// <summary>Returns the caret index nearest to a point in the box.</summary>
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
            if (
                _shaped.IsGraphemeStart(i)
                && MathF.Abs(XOf(i, line) - point.X) < MathF.Abs(XOf(nearest, line) - point.X)
            )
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
        AlignLines(size);
        FittedSize = size;
    }

    float FindSize()
    {
        if (MinSize <= 0 || MinSize >= Size || Fits(Size))
            return Size;
        var tooFew = 0;
        var steps = (int)MathF.Ceiling((Size - MinSize) / FitStep);
        while (steps - tooFew > 1)
        {
            var middle = (tooFew + steps) / 2;
            if (Fits(Size - middle * FitStep))
                steps = middle;
            else
                tooFew = middle;
        }
        return MathF.Max(MinSize, Size - steps * FitStep);
    }

    bool Fits(float size) => BreakLines(size) && HeightOf(size) <= Box.Y + 0.01f;

    float HeightOf(float size) =>
        (Font.Ascent + Font.Descent + (_lines.Count - 1) * Font.LineHeight * LineSpacing) * size;

    /// <summary>
    /// Splits the text into lines without positioning them. Returns false if a word is wider than the box.
    /// </summary>
    bool BreakLines(float size)
    {
        // The tolerance lets a text fit a box of exactly its measured width.
        var maxWidth = Box.X / size + 0.001f;
        var isWideEnough = true;
        _lines.Clear();
        for (var start = 0; ; )
        {
            var next = Wrap ? EndOfLine(start, maxWidth) : EndOfParagraph(start);
            var end = next;
            while (end > start && LineBreaks.IsBreakingSpace(Text[end - 1]))
                end--;
            var width = _shaped.Edge(end) - _shaped.Edge(start);
            _lines.Add(new TextLine(start, end, 0, 0, width * size));
            isWideEnough &=
                width <= maxWidth
                && (next == Text.Length || Text[next] == '\n' || LineBreaks.CanBreakBefore(Text, next));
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

    /// <summary>
    /// Returns where a wrapped line ends: at the last break opportunity that fits or, if there is none, between
    /// grapheme clusters.
    /// </summary>
    int EndOfLine(int start, float maxWidth)
    {
        var from = _shaped.Edge(start);
        var lastBreak = start;
        for (var at = start; at < Text.Length && Text[at] != '\n'; at++)
        {
            if (at > start && _shaped.IsGraphemeStart(at) && LineBreaks.CanBreakBefore(Text, at))
                lastBreak = at;
            if (_shaped.Edge(at + 1) - from <= maxWidth || LineBreaks.IsBreakingSpace(Text[at]))
                continue;
            if (lastBreak > start)
                return lastBreak;
            while (at == start || !_shaped.IsGraphemeStart(at))
                at++;
            return at;
        }
        return EndOfParagraph(start);
    }

    void AlignLines(float size)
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
        MeasuredSize = new Vector2(widest, height);
    }

    bool TouchPages(GlyphCache cache)
    {
        foreach (var page in _pages)
            if (!cache.Touch(page))
                return false;
        return true;
    }

    void AddQuads(GlyphCache cache, float outline)
    {
        var rasterSize = GlyphCache.RasterSize(_sizeOnScreen, _isResizing);
        // At a steady size, texels map 1:1 to screen pixels; while the size changes, glyphs are scaled and not snapped.
        var isExact = !_isResizing && MathF.Abs(rasterSize - _sizeOnScreen) < 0.2f;
        var pixel = isExact ? 1 / _pixelsPerUnit : FittedSize / rasterSize;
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
                var nearest = rasterSize < SubpixelSizeLimit ? MathF.Round(x * 4) / 4 : MathF.Round(x);
                x = MathF.Floor(nearest);
                y = MathF.Round(y);
                quarters = (int)((nearest - x) * 4);
            }
            var glyph = cache.Find(shaped.Font, shaped.Id, rasterSize, outline * rasterSize, quarters);
            if (glyph.Page is not { } page)
                continue;
            if (!_pages.Contains(page))
                _pages.Add(page);
            var area = new Rect(x + glyph.Left, y + glyph.Top - glyph.Height, glyph.Width, glyph.Height);
            _quads.Add(
                new GlyphQuad(
                    new Rect(area.X * pixel, area.Y * pixel, area.Width * pixel, area.Height * pixel),
                    page.Texture,
                    glyph.UvRect,
                    outline > 0
                )
            );
        }
    }
}
