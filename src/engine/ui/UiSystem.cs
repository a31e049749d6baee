using System.Numerics;

namespace Engine;

/// <summary>Manages a world's canvases: layout, hit testing, pointer events, keyboard focus and fonts.</summary>
public sealed class UiSystem
{
    /// <summary>
    /// Real seconds from the end of a tap within which the next may be the second half of a double tap. Small children
    /// are slow. Taps that <see cref="StrayTaps"/> ignores have to follow sooner.
    /// </summary>
    public const double MaxRepeatPause = 0.5;

    readonly World _world;
    readonly List<Canvas> _canvases = [];
    readonly List<UiElement> _elements = [];
    readonly PointerDispatcher _dispatcher;
    readonly HashSet<string> _missingFonts = [];

    internal UiSystem(World world)
    {
        _world = world;
        _dispatcher = new PointerDispatcher(world);
    }

    internal LayoutEngine LayoutEngine { get; } = new();

    /// <summary>
    /// Distance in points that a pressed pointer must move before a drag begins. The taps of small children slide.
    /// </summary>
    public int DragThreshold { get; set; } = 16;

    /// <summary>
    /// True if the latest press followed a release within <see cref="MaxRepeatPause"/>. It then shouldn't undo what the tap
    /// before has done, although it is meant for what it hits, unlike one that <see cref="UiPointer.IsStray"/>.
    /// </summary>
    public bool IsTapRepeated => _dispatcher.IsTapRepeated;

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
            value?.SelectAll();
        }
    }

    internal Font? FindFont(string name)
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
    public UiElement? HitTest(Vector2 point) => HitTest(point, out _);

    internal UiElement? HitTest(Vector2 point, out Camera? hitCamera)
    {
        hitCamera = null;
        if (_elements.Count == 0)
            return null;
        _world.Rendering.RefreshTree();
        var cameras = _world.Rendering.Cameras;
        for (var i = cameras.Count - 1; i >= 0; i--)
        {
            var camera = cameras[i];
            if (camera.Target is not null || !camera.Viewport.Contains(point / _world.Display.Size))
                continue;
            var ray = camera.ScreenRay(point);
            var sorter = new CameraSorter(camera);
            DrawOrder? top = null;
            foreach (var element in _elements)
            {
                if (!element.BlocksPointers || !sorter.Sees(element) || !element.IsHit(ray))
                    continue;
                var order = sorter.OrderOf(element);
                if (top is not { } best || order.CompareTo(best) > 0)
                    top = order;
            }
            if (top is not { } found)
                continue;
            hitCamera = camera;
            return (UiElement)found.Drawable;
        }
        return null;
    }

    /// <summary>Updates all canvases and pending layouts now instead of at the end of the frame.</summary>
    public void UpdateLayout()
    {
        foreach (var canvas in _canvases)
            canvas.Fit();
        LayoutEngine.Run();
    }

    /// <summary>Lays out a rectangle and its descendants now, even if it is inactive.</summary>
    public void UpdateLayout(UiRect rect)
    {
        rect.Object.GetInParents<Canvas>()?.Fit();
        LayoutEngine.ArrangeTree(rect);
    }

    /// <summary>Dispatches this frame's pointer and keyboard input to the UI.</summary>
    internal void Process()
    {
        Glyphs.NextFrame();
        _dispatcher.Process();
        foreach (var stroke in _world.Input.Keystrokes)
            Focused?.Handle(stroke);
    }

    internal void SetRegistered(Canvas canvas, bool on)
    {
        if (on)
            _canvases.Add(canvas);
        else
            _canvases.Remove(canvas);
    }

    internal void SetRegistered(UiElement element, bool on)
    {
        if (on)
            _elements.Add(element);
        else
            _elements.Remove(element);
    }
}
