using System.Numerics;

namespace Engine;

/// <summary>Shows a text in its object's rectangle.</summary>
public sealed class Text : Element, IMeasured
{
    const float CaretWidth = 1.5f;
    const double BlinkSeconds = 0.5;

    static readonly Color _selectionTint = new(0.3f, 0.6f, 1, 0.35f);

    TextLayout? _shown;
    TextLayout? _measured;
    Vector2 _lastPixel;

    public Text() => CatchesPointers = false;

    public string Value
    {
        get;
        set => Change(ref field, value);
    } = "";

    /// <summary>A name from <see cref="Interface.Fonts"/>.</summary>
    public string Font
    {
        get;
        set => Change(ref field, value);
    } = "";

    public float Size
    {
        get;
        set => Change(ref field, value);
    } = 16;

    /// <summary>The text may shrink to this size to fit its rectangle; 0 keeps its size.</summary>
    public float SmallestSize { get; set; }

    public HorizontalAlign Horizontal { get; set; } = HorizontalAlign.Center;

    public VerticalAlign Vertical { get; set; } = VerticalAlign.Middle;

    /// <summary>Starts a new line where the rectangle ends.</summary>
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

    /// <summary>Width of the outline as a share of the size; 0 for none.</summary>
    public float Outline { get; set; }

    public Color OutlineColor { get; set; } = Color.White;

    /// <summary>The width that it takes in one line, and the height that it takes in its rectangle's width.</summary>
    public Vector2 PreferredSize => new(Measure(0), Measure(1));

    /// <summary>Size of its letters once they fit.</summary>
    public float FittedSize => Layout()?.FittedSize ?? Size;

    /// <summary>The character before which a field that is being edited shows its caret.</summary>
    internal int? Caret;

    /// <summary>The other end of what is selected.</summary>
    internal int SelectionEnd;

    LayoutSize IMeasured.Measure(int axis) => new(0, Measure(axis));

    float Measure(int axis)
    {
        if (World.Interface.FontNamed(Font) is not { } font)
            return 0;
        var layout = Fill(_measured ??= new TextLayout(font), font);
        layout.Wrap = Wrap && axis == 1;
        layout.Box = new Vector2(Area.Width, 0);
        return Arranger.Along(layout.Measured, axis);
    }

    /// <summary>The text as it stands in its rectangle, or none without a font.</summary>
    TextLayout? Layout()
    {
        if (World.Interface.FontNamed(Font) is not { } font)
            return null;
        var layout = Fill(_shown ??= new TextLayout(font), font);
        layout.Wrap = Wrap;
        layout.Box = Area.Size;
        layout.SmallestSize = SmallestSize;
        layout.Horizontal = Horizontal;
        layout.Vertical = Vertical;
        return layout;
    }

    TextLayout Fill(TextLayout layout, Font font)
    {
        layout.Font = font;
        layout.Text = Value;
        layout.Size = Size;
        layout.LineSpacing = LineSpacing;
        return layout;
    }

    /// <summary>Where a caret before a character stands, counted from the rectangle's left edge.</summary>
    internal float CaretX(int character) => Layout()?.Caret(character).X ?? 0;

    /// <summary>The character before which a caret stands nearest to a point of the object's space.</summary>
    internal int CharacterAt(Vector2 point) => Layout()?.CharacterAt(point - Area.Min) ?? 0;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (IsOn)
            Object.Rect?.LayoutChanged();
    }

    protected internal override void Draw(Painter painter)
    {
        var color = ShownColor;
        if (color.A <= 0 || Value.Length == 0 && Caret is null || Layout() is not { } layout)
            return;
        var camera = painter.Camera;
        ref readonly var place = ref Object.ToWorld;
        var corner = Area.Min;
        var seen = camera.WorldToScreen(Object.PointToWorld(new Vector3(corner, 0)));
        var pixelsPerPoint = camera.Target is null ? World.Display.PixelsPerPoint : 1;
        var pixelsPerUnit =
            new Vector3(place.M21, place.M22, place.M23).Length()
            * camera.Size.Y
            * pixelsPerPoint
            / camera.HeightAt(seen.Z);
        if (!(pixelsPerUnit > 0) || !float.IsFinite(pixelsPerUnit))
            return;

        // At rest it stands on whole pixels, or its letters would blur.
        var pixel = new Vector2(seen.X, seen.Y) * pixelsPerPoint;
        if (pixel == _lastPixel && place is { M12: 0, M21: 0 })
            corner += (new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - pixel) / pixelsPerUnit;
        _lastPixel = pixel;

        if (Caret is { } caret && caret != SelectionEnd)
            DrawSelection(painter, layout, corner, Math.Min(caret, SelectionEnd), Math.Max(caret, SelectionEnd));
        var outlineColor = OutlineColor with { A = OutlineColor.A * color.A };
        foreach (ref readonly var glyph in layout.Glyphs(World.Interface.Glyphs, pixelsPerUnit, Outline))
        {
            var area = glyph.Area;
            painter.Quad(
                place,
                area with
                {
                    X = area.X + corner.X,
                    Y = area.Y + corner.Y,
                },
                glyph.Part,
                glyph.IsOutline ? outlineColor : color,
                glyph.Texture,
                Material
            );
        }
        if (Caret is { } at && World.Time.RealNow % (2 * BlinkSeconds) < BlinkSeconds)
            DrawBar(painter, layout.Caret(at), corner, CaretWidth, color);
    }

    void DrawSelection(Painter painter, TextLayout layout, Vector2 corner, int start, int end)
    {
        var (from, to) = (layout.Caret(start), layout.Caret(end));
        DrawBar(painter, from, corner, to.X - from.X, _selectionTint);
    }

    void DrawBar(Painter painter, Rect bar, Vector2 corner, float width, Color color) =>
        painter.Quad(
            Object.ToWorld,
            new Rect(bar.X + corner.X, bar.Y + corner.Y, width, bar.Height),
            new Rect(0, 0, 1, 1),
            color,
            null
        );
}
