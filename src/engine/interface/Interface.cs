using System.Numerics;

namespace Engine;

/// <summary>The canvases of a world, their layout, and what pointers and keys do to their elements.</summary>
public sealed class Interface
{
    readonly World _world;
    readonly List<Canvas> _canvases = [];
    readonly List<Element> _elements = [];
    readonly PointerEvents _events;
    readonly HashSet<string> _missingFonts = [];

    internal Interface(World world)
    {
        _world = world;
        _events = new PointerEvents(world);
    }

    internal Arranger Arranger { get; } = new();

    /// <summary>Points that a pressed pointer moves before it drags instead of clicking.</summary>
    public int DragThreshold { get; set; } = 6;

    /// <summary>Fonts by the names that texts know them by, the usual one by an empty name. Filled at the start.</summary>
    public Dictionary<string, Font> Fonts { get; } = [];

    /// <summary>The letters that the screen has needed lately.</summary>
    internal GlyphCache Glyphs { get; } = new();

    /// <summary>The field that typing goes to.</summary>
    public TextField? Focused
    {
        get;
        set
        {
            if (field == value)
                return;
            var last = field;
            field = value;
            last?.EndEditing();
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

    /// <summary>What a pointer is doing to the interface.</summary>
    public UiPointer Pointer(int id) => _events.Pointer(id);

    /// <summary>The topmost element that catches pointers at a point of the screen.</summary>
    public Element? HitTest(Vector2 point) => HitTest(point, out _);

    internal Element? HitTest(Vector2 point, out Camera? through)
    {
        through = null;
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
            var eye = new Eye(camera);
            DrawOrder? top = null;
            foreach (var element in _elements)
            {
                if (!element.CatchesPointers || !eye.Sees(element) || !element.IsHit(ray))
                    continue;
                var order = eye.OrderOf(element);
                if (top is not { } best || order.CompareTo(best) > 0)
                    top = order;
            }
            if (top is not { } found)
                continue;
            through = camera;
            return (Element)found.Drawable;
        }
        return null;
    }

    /// <summary>Brings all canvases and their layout up to date now, instead of at the end of the frame.</summary>
    public void Layout()
    {
        foreach (var canvas in _canvases)
            canvas.Fit();
        Arranger.Run();
    }

    /// <summary>Arranges one element and all below it now, even while they are hidden.</summary>
    public void Layout(UiRect rect)
    {
        rect.Object.GetAbove<Canvas>()?.Fit();
        Arranger.ArrangeTree(rect);
    }

    /// <summary>Tells elements what pointers and keys have done since the last frame.</summary>
    internal void Process()
    {
        Glyphs.NextFrame();
        _events.Process();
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
