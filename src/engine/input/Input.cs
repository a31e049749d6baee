using System.Numerics;

namespace Engine;

/// <summary>
/// The state of pointers and keys in the current frame. The window or a test reports events at any time. A pointer's
/// presses and releases are queued and applied one per frame, so that even the quickest tap is seen.
/// </summary>
public sealed class Input
{
    readonly List<Pointer> _pointers = [];
    readonly List<Key> _keysDown = [];
    readonly List<Key> _keysPressed = [];
    readonly List<Key> _keysReported = [];
    readonly List<Key> _keysReleased = [];
    readonly List<Key> _keysRepeated = [];
    readonly List<Key> _keysPressedOrRepeated = [];
    readonly System.Text.StringBuilder _typing = new();

    /// <summary>All pointers seen so far. The left mouse button is pointer 0, the right one pointer 1.</summary>
    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>If false, presses are ignored while another pointer is down.</summary>
    public bool MultiTouch { get; set; } = true;

    /// <summary>Mouse wheel movement in this frame, in notches; positive is right and up.</summary>
    public Vector2 Wheel { get; private set; }

    Vector2 _wheelReported;

    /// <summary>The text typed in this frame.</summary>
    public string TypedText { get; private set; } = "";

    public bool IsDown(Key key) => _keysDown.Contains(key);

    public bool WasPressed(Key key) => _keysPressed.Contains(key);

    /// <summary>Returns true in the frame of a key's press and on each auto-repeat while it is held.</summary>
    public bool WasPressedOrRepeated(Key key) => _keysPressedOrRepeated.Contains(key);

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
    public void Move(int pointer, Vector2 position) => Pointer(pointer).Report(position, null);

    public void Press(int pointer, Vector2 position)
    {
        if (!MultiTouch)
            foreach (var other in _pointers)
                if (other.Id != pointer && other.IsHeld)
                    return;
        Pointer(pointer).Report(position, true);
    }

    public void Release(int pointer, Vector2 position) => Pointer(pointer).Report(position, false);

    public void Scroll(Vector2 notches) => _wheelReported += notches;

    public void Press(Key key) => _keysReported.Add(key);

    /// <summary>Reports an auto-repeat of a held key.</summary>
    public void Repeat(Key key) => _keysRepeated.Add(key);

    public void Release(Key key) => _keysReleased.Add(key);

    public void Type(string text) => _typing.Append(text);

    /// <summary>Releases all pointers and keys, for example when the window loses focus.</summary>
    public void ReleaseAll()
    {
        foreach (var pointer in _pointers)
            pointer.Report(pointer.Position, false);
        _keysReleased.AddRange(_keysDown);
    }

    /// <summary>Applies the events reported since the last frame.</summary>
    internal void Sample()
    {
        foreach (var pointer in _pointers)
            pointer.Sample();
        (Wheel, _wheelReported) = (_wheelReported, Vector2.Zero);
        TypedText = _typing.Length == 0 ? "" : _typing.ToString();
        _typing.Clear();

        // A key released in the frame of its press is down for that one frame.
        _keysPressed.Clear();
        _keysPressedOrRepeated.Clear();
        foreach (var key in _keysReleased)
            if (!_keysReported.Contains(key))
                _keysDown.Remove(key);
        if (_keysReleased.Count > 0)
            _keysReleased.RemoveAll(key => !_keysReported.Contains(key));
        foreach (var key in _keysReported)
        {
            _keysPressed.Add(key);
            if (!_keysDown.Contains(key))
                _keysDown.Add(key);
        }
        _keysReported.Clear();
        _keysPressedOrRepeated.AddRange(_keysPressed);
        _keysPressedOrRepeated.AddRange(_keysRepeated);
        _keysRepeated.Clear();
    }
}
