using System.Numerics;

namespace Engine;

/// <summary>
/// The state of pointers and keys in the current frame. The window or a test reports events at any time. They take effect
/// in the order in which they came. In a slow frame, what can't share a frame with the events before it waits for the
/// next one, so that even the quickest tap is seen, and a text goes to the field that was clicked before it.
/// </summary>
public sealed class Input
{
    readonly List<Pointer> _pointers = [];
    readonly List<Key> _keysDown = [];

    /// <summary>The events that no frame has applied yet.</summary>
    readonly Queue<Event> _events = [];

    /// <summary>The key that went down or repeated in this frame.</summary>
    Key? _key;
    bool _isRepeat;
    Vector2 _wheelReported;

    /// <summary>An event of a pointer or a key, or a text.</summary>
    /// <param name="IsDown">Null if a pointer only moves or a key repeats.</param>
    readonly record struct Event(
        Pointer? Pointer = null,
        Vector2 Position = default,
        Key Key = Key.None,
        bool? IsDown = null,
        string? Text = null
    );

    /// <summary>All pointers seen so far. The left mouse button is pointer 0, the right one pointer 1.</summary>
    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>If false, presses are ignored while another pointer is down.</summary>
    public bool MultiTouch { get; set; } = true;

    /// <summary>Mouse wheel movement in this frame, in notches; positive is right and up.</summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>The text typed in this frame, after any key.</summary>
    public string TypedText { get; private set; } = "";

    public bool IsDown(Key key) => _keysDown.Contains(key);

    public bool WasPressed(Key key) => _key == key && !_isRepeat;

    /// <summary>Returns true in the frame of a key's press and on each auto-repeat while it is held.</summary>
    public bool WasPressedOrRepeated(Key key) => _key == key;

    /// <summary>Returns the pointer with this id, creating it on first use.</summary>
    public Pointer Pointer(int id)
    {
        foreach (var pointer in _pointers)
            if (pointer.Id == id)
                return pointer;
        var created = new Pointer(id);
        _pointers.Add(created);
        return created;
    }

    /// <summary>Reports where a pointer is, in points from the bottom left.</summary>
    public void Move(int pointer, Vector2 position) => _events.Enqueue(new(Pointer(pointer), position));

    public void Press(int pointer, Vector2 position)
    {
        if (!MultiTouch)
            foreach (var other in _pointers)
                if (other.Id != pointer && other.IsHeld)
                    return;
        Change(Pointer(pointer), position, isDown: true);
    }

    public void Release(int pointer, Vector2 position) => Change(Pointer(pointer), position, isDown: false);

    void Change(Pointer pointer, Vector2 position, bool isDown)
    {
        _events.Enqueue(new(pointer, position, IsDown: isDown == pointer.IsHeld ? null : isDown));
        pointer.IsHeld = isDown;
    }

    public void Scroll(Vector2 notches) => _wheelReported += notches;

    public void Press(Key key) => _events.Enqueue(new(Key: key, IsDown: true));

    /// <summary>Reports an auto-repeat of a held key.</summary>
    public void Repeat(Key key) => _events.Enqueue(new(Key: key));

    public void Release(Key key) => _events.Enqueue(new(Key: key, IsDown: false));

    public void Type(string text) => _events.Enqueue(new(Text: text));

    /// <summary>Releases all pointers and keys, for example when the window loses focus.</summary>
    public void ReleaseAll()
    {
        foreach (var pointer in _pointers)
            if (pointer.IsHeld)
                Release(pointer.Id, pointer.Position);
        var pressed = _events.Where(static waiting => waiting is { Pointer: null, IsDown: true });
        foreach (var key in pressed.Select(static waiting => waiting.Key).Union(_keysDown).ToArray())
            Release(key);
    }

    /// <summary>Applies the events reported since the last frame, as far as they can share a frame.</summary>
    internal void Sample()
    {
        foreach (var pointer in _pointers)
            pointer.BeginFrame();
        (Wheel, _wheelReported) = (_wheelReported, Vector2.Zero);
        (TypedText, _key) = ("", null);
        while (_events.TryPeek(out var next) && Apply(next))
            _events.Dequeue();
    }

    /// <summary>
    /// Applies an event, or returns false if it must wait for the next frame. In each frame the UI handles the pointers
    /// first, then a key, and then the text.
    /// </summary>
    bool Apply(Event next)
    {
        if (next.Text is { } text)
        {
            TypedText += text;
            return true;
        }
        var hasTyped = _key is not null || TypedText != "";
        if (next.Pointer is { } pointer)
            return !(hasTyped && next.IsDown is not null) && pointer.Apply(next.Position, next.IsDown);
        // A key that is held down, such as Control, counts for all of its frame.
        if (hasTyped || _pointers.Exists(static pointer => pointer.HasChanged))
            return false;
        if (next.IsDown != false)
            (_key, _isRepeat) = (next.Key, next.IsDown is null);
        if (next.IsDown is not null)
            _keysDown.Remove(next.Key);
        if (next.IsDown == true)
            _keysDown.Add(next.Key);
        return true;
    }
}
