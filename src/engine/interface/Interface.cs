using System.Numerics;

namespace Engine;

/// <summary>Manages a world's canvases: layout, hit testing, pointer events, keyboard focus and fonts.</summary>
public sealed class Interface
{
    readonly World _world;
    readonly List<Canvas> _canvases = [];
    readonly List<Element> _elements = [];
    readonly PointerEvents _dispatcher;
    readonly HashSet<string> _missingFonts = [];

    internal Interface(World world)
    {
        _world = world;
        _dispatcher = new PointerEvents(world);
    }

    internal Arranger Arranger { get; } = new();

    /// <summary>Distance in points that a pressed pointer must move before a drag begins.</summary>
    public int DragThreshold { get; set; } = 6;

    /// <summary>
    /// Fonts by the name used in <see cref="Text.Font"/>; "" is the default font. The game fills this at start-up.
    /// </summary>
    public Dictionary<string, Font> Fonts { get; } = [];

    internal GlyphCache Glyphs { get; } = new();

    /// <summary>The text field that has the keyboard focus, if any.</summary>
    public TextField? Focused
    {
        get;
        set
        {
            if (field == value)
                return;
            var previous = field;
            field = value;
            previous?.EndEditing();
            value?.BeginEditing();
        }
    }

    internal Font? FontNamed(string name)
    {
        if (Fonts.TryGetValue(name, out var font))
            return font;
        if (_missingFonts.Add(name))
            _world.Log.Error($"There is no font \"{name}\"; its texts stay empty.");
        return null;
    }

    /// <summary>Returns the UI state of the pointer with this id.</summary>
    public UiPointer Pointer(int id) => _dispatcher.Pointer(id);

    /// <summary>Returns the topmost element that blocks pointers at a screen position, or null.</summary>
    public Element? HitTest(Vector2 point) => HitTest(point, out _);

    internal Element? HitTest(Vector2 point, out Camera? hitCamera)
    {
        hitCamera = null;
        if (_elements.Count == 0)
            return null;
        _world.Drawing.RefreshTree();
        var cameras = _world.Drawing.Cameras;
        for (var i = cameras.Count - 1; i >= 0; i--)
        {
            var camera = cameras[i];
            if (camera.Target is not null || !camera.View.Contains(point / _world.Display.Size))
                continue;
            var ray = camera.ScreenRay(point);
            var sorter = new Eye(camera);
            DrawOrder? top = null;
            foreach (var element in _elements)
            {
                if (!element.CatchesPointers || !sorter.Sees(element) || !element.IsHit(ray))
                    continue;
                var order = sorter.OrderOf(element);
                if (top is not { } best || order.CompareTo(best) > 0)
                    top = order;
            }
            if (top is not { } found)
                continue;
            hitCamera = camera;
            return (Element)found.Drawable;
        }
        return null;
    }

    /// <summary>Updates all canvases and pending layouts now instead of at the end of the frame.</summary>
    public void Layout()
    {
        foreach (var canvas in _canvases)
            canvas.Fit();
        Arranger.Run();
    }

    /// <summary>Lays out a rectangle and its descendants now, even if it is inactive.</summary>
    public void Layout(UiRect rect)
    {
        rect.Object.GetAbove<Canvas>()?.Fit();
        Arranger.ArrangeTree(rect);
    }

    /// <summary>Dispatches this frame's pointer and keyboard input to the UI.</summary>
    internal void Process()
    {
        Glyphs.NextFrame();
        _dispatcher.Process();
        Focused?.TakeKeys(_world.Input);
    }

    internal void Switch(Canvas canvas, bool on)
    {
        if (on)
            _canvases.Add(canvas);
        else
            _canvases.Remove(canvas);
    }

    internal void Switch(Element element, bool on)
    {
        if (on)
            _elements.Add(element);
        else
            _elements.Remove(element);
    }
}
