using System.Numerics;

namespace Engine;

/// <summary>Draws text in its object's rectangle.</summary>
public sealed class Text : UiElement, IMeasurable
{
    const float CaretWidth = 1.5f;
    const double BlinkSeconds = 0.5;

    static readonly Color _selectionTint = new(0.3f, 0.6f, 1, 0.35f);

    TextLayout? _drawLayout;
    TextLayout? _measureLayout;
    Vector2 _lastPixel;

    public Text() => BlocksPointers = false;

    public string Value
    {
        get;
        set => Change(ref field, value);
    } = "";

    /// <summary>The font's name in <see cref="UiSystem.Fonts"/>; "" is the default font.</summary>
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

    /// <summary>The smallest font size that the text may shrink to in order to fit; 0 disables shrinking.</summary>
    public float MinSize { get; set; }

    public HorizontalAlign Horizontal { get; set; } = HorizontalAlign.Center;

    public VerticalAlign Vertical { get; set; } = VerticalAlign.Middle;

    /// <summary>If true, lines wrap at the rectangle's width.</summary>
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

    /// <summary>Outline width as a fraction of the font size; 0 for no outline.</summary>
    public float Outline { get; set; }

    public Color OutlineColor { get; set; } = Color.White;

    /// <summary>The text's width without wrapping, and its height at the rectangle's current width.</summary>
    public Vector2 PreferredSize => new(Measure(0), Measure(1));

    /// <summary>The font size after shrinking to fit.</summary>
    public float FittedSize => Layout()?.FittedSize ?? Size;

    /// <summary>Index of the character that the caret is drawn before, or null for no caret.</summary>
    internal int? Caret;

    /// <summary>The end of the selection opposite <see cref="Caret"/>; equal to it if nothing is selected.</summary>
    internal int SelectionEnd;

    LayoutSize IMeasurable.Measure(int axis) => new(0, Measure(axis));

    float Measure(int axis)
    {
        if (World.Ui.FindFont(Font) is not { } font)
            return 0;
        var layout = Configure(_measureLayout ??= new TextLayout(font), font);
        layout.Wrap = Wrap && axis == 1;
        layout.Box = new Vector2(Area.Width, 0);
        return LayoutEngine.Along(layout.MeasuredSize, axis);
    }

    /// <summary>Returns the text's layout for its current rectangle, or null if the font is unknown.</summary>
    TextLayout? Layout()
    {
        if (World.Ui.FindFont(Font) is not { } font)
            return null;
        var layout = Configure(_drawLayout ??= new TextLayout(font), font);
        layout.Wrap = Wrap;
        layout.Box = Area.Size;
        layout.MinSize = MinSize;
        layout.Horizontal = Horizontal;
        layout.Vertical = Vertical;
        return layout;
    }

    TextLayout Configure(TextLayout layout, Font font)
    {
        layout.Font = font;
        layout.Text = Value;
        layout.Size = Size;
        layout.LineSpacing = LineSpacing;
        return layout;
    }

    /// <summary>Returns the x of a caret before the given character, measured from the rectangle's left edge.</summary>
    internal float CaretX(int character) => Layout()?.Caret(character).X ?? 0;

    /// <summary>Returns the caret index nearest to a point in local space.</summary>
    internal int CharacterAt(Vector2 point) => Layout()?.CharacterAt(point - Area.Min) ?? 0;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        if (HooksEnabled)
            Object.Rect?.LayoutChanged();
    }

    protected internal override void Draw(DrawContext context)
    {
        var color = EffectiveColor;
        if (color.A <= 0 || Value.Length == 0 && Caret is null || Layout() is not { } layout)
            return;
        var camera = context.Camera;
        ref readonly var toWorld = ref Object.LocalToWorld;
        var corner = Area.Min;
        var onScreen = camera.WorldToScreen(Object.PointToWorld(new Vector3(corner, 0)));
        var pixelsPerPoint = camera.Target is null ? World.Display.PixelsPerPoint : 1;
        var pixelsPerUnit =
            new Vector3(toWorld.M21, toWorld.M22, toWorld.M23).Length()
            * camera.Size.Y
            * pixelsPerPoint
            / camera.ViewHeightAt(onScreen.Z);
        if (!(pixelsPerUnit > 0) || !float.IsFinite(pixelsPerUnit))
            return;

        // Snap stationary text to whole pixels, or the glyphs would blur.
        var pixel = new Vector2(onScreen.X, onScreen.Y) * pixelsPerPoint;
        if (pixel == _lastPixel && toWorld is { M12: 0, M21: 0 })
            corner += (new Vector2(MathF.Round(pixel.X), MathF.Round(pixel.Y)) - pixel) / pixelsPerUnit;
        _lastPixel = pixel;

        if (Caret is { } caret && caret != SelectionEnd)
            DrawSelection(context, layout, corner, Math.Min(caret, SelectionEnd), Math.Max(caret, SelectionEnd));
        var outlineColor = OutlineColor with { A = OutlineColor.A * color.A };
        foreach (ref readonly var glyph in layout.Glyphs(World.Ui.Glyphs, pixelsPerUnit, Outline))
        {
            var area = glyph.Area;
            context.DrawQuad(
                toWorld,
                area with
                {
                    X = area.X + corner.X,
                    Y = area.Y + corner.Y,
                },
                glyph.UvRect,
                glyph.IsOutline ? outlineColor : color,
                glyph.Texture,
                Material
            );
        }
        if (Caret is { } index && World.Time.RealNow % (2 * BlinkSeconds) < BlinkSeconds)
            DrawBar(context, layout.Caret(index), corner, CaretWidth, color);
    }

    void DrawSelection(DrawContext context, TextLayout layout, Vector2 corner, int start, int end)
    {
        var (from, to) = (layout.Caret(start), layout.Caret(end));
        DrawBar(context, from, corner, to.X - from.X, _selectionTint);
    }

    void DrawBar(DrawContext context, Rect bar, Vector2 corner, float width, Color color) =>
        context.DrawQuad(
            Object.LocalToWorld,
            new Rect(bar.X + corner.X, bar.Y + corner.Y, width, bar.Height),
            new Rect(0, 0, 1, 1),
            color,
            null
        );
}
