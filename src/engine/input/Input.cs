using System.Numerics;

namespace Engine;

/// <summary>
/// The state of pointers and keys in the current frame. The window or a test reports events at any time, and they take
/// effect in the order in which they came. In a slow frame, what can't share a frame with the events before it waits for
/// the next one, so that even the quickest tap is seen, and a text goes to the field that was clicked before it. Pointers
/// don't wait for each other.
/// </summary>
public sealed class Input
{
    readonly List<Pointer> _pointers = [];

    /// <summary>The events that no frame has applied yet.</summary>
    readonly List<Event> _events = [];

    /// <summary>Kept in a field, so that a frame with events allocates nothing.</summary>
    readonly Predicate<Event> _apply;
    readonly List<Keystroke> _keystrokes = [];

    /// <summary>The keys that are down after the last event.</summary>
    readonly List<Key> _keysHeld = [];

    /// <summary>The keys that were down at any time in this frame.</summary>
    readonly List<Key> _keysDown = [];
    Vector2 _wheelReported;

    /// <summary>True if this frame has come to a key or a text; later clicks wait.</summary>
    bool _hasTyped;

    /// <summary>True if a press or a release of a pointer waits; later keys and texts wait too.</summary>
    bool _isClickWaiting;

    /// <summary>An event of a pointer or a key, or a text.</summary>
    /// <param name="IsDown">Null if a pointer only moves or a key repeats.</param>
    readonly record struct Event(
        Pointer? Pointer = null,
        Vector2 Position = default,
        Key Key = Key.None,
        bool? IsDown = null,
        string Text = ""
    );

    public Input() => _apply = Apply;

    /// <summary>All pointers seen so far. The left mouse button is pointer 0, the right one pointer 1.</summary>
    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>If false, presses are ignored while another pointer is down.</summary>
    public bool MultiTouch { get; set; } = true;

    /// <summary>Mouse wheel movement in this frame, in notches; positive is right and up.</summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>What was typed in this frame, in order.</summary>
    public IReadOnlyList<Keystroke> Keystrokes => _keystrokes;

    public bool IsDown(Key key) => _keysDown.Contains(key);

    public bool WasPressed(Key key)
    {
        foreach (var stroke in _keystrokes)
            if (stroke.Key == key && !stroke.IsRepeat)
                return true;
        return false;
    }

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
    public void Move(int pointer, Vector2 position) => _events.Add(new(Pointer(pointer), position));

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
        _events.Add(new(pointer, position, IsDown: isDown == pointer.IsHeld ? null : isDown));
        pointer.IsHeld = isDown;
    }

    public void Scroll(Vector2 notches) => _wheelReported += notches;

    public void Press(Key key) => _events.Add(new(Key: key, IsDown: true));

    /// <summary>Reports an auto-repeat of a held key.</summary>
    public void Repeat(Key key) => _events.Add(new(Key: key));

    public void Release(Key key) => _events.Add(new(Key: key, IsDown: false));

    public void Type(string text) => _events.Add(new(Text: text));

    /// <summary>Releases all pointers and keys, for example when the window loses focus.</summary>
    public void ReleaseAll()
    {
        foreach (var pointer in _pointers)
            if (pointer.IsHeld)
                Release(pointer.Id, pointer.Position);
        var pressed = _events.Where(static waiting => waiting is { Pointer: null, IsDown: true });
        foreach (var key in pressed.Select(static waiting => waiting.Key).Union(_keysHeld).ToArray())
            Release(key);
    }

    /// <summary>Applies the events reported since the last frame, as far as they can share a frame.</summary>
    internal void Sample()
    {
        foreach (var pointer in _pointers)
            pointer.BeginFrame();
        (Wheel, _wheelReported) = (_wheelReported, Vector2.Zero);
        _keystrokes.Clear();
        _keysDown.Clear();
        _keysDown.AddRange(_keysHeld);
        _hasTyped = _isClickWaiting = false;
        if (_events.Count > 0)
            _events.RemoveAll(_apply);
    }

    /// <summary>
    /// Applies an event, or returns false if it must wait for the next frame. In each frame the UI handles the pointers
    /// before keys and texts.
    /// </summary>
    bool Apply(Event next)
    {
        if (next.Pointer is { } pointer)
        {
            var isApplied = pointer.Apply(next.Position, next.IsDown, mayChange: !_hasTyped);
            _isClickWaiting |= !isApplied && next.IsDown is not null;
            return isApplied;
        }
        _hasTyped = true;
        if (_isClickWaiting)
            return false;
        if (next.IsDown is not null)
            _keysHeld.Remove(next.Key);
        if (next.IsDown == false)
            return true;
        if (next.IsDown == true)
        {
            _keysHeld.Add(next.Key);
            _keysDown.Add(next.Key);
        }
        _keystrokes.Add(
            new(
                next.Key,
                IsRepeat: next.IsDown is null,
                next.Text,
                HasShift: _keysHeld.Contains(Key.LeftShift) || _keysHeld.Contains(Key.RightShift),
                HasControl: _keysHeld.Contains(Key.LeftControl) || _keysHeld.Contains(Key.RightControl)
            )
        );
        return true;
    }
}
