using System.Numerics;

namespace Engine;

/// <summary>
/// Pointers and keys as the running frame sees them. The desktop, or a test, reports what happens at any time; presses
/// and releases queue, one a pointer and frame, so that the quickest tap is seen.
/// </summary>
public sealed class Input
{
    readonly List<Pointer> _pointers = [];
    readonly List<Key> _keysDown = [];
    readonly List<Key> _keysPressed = [];
    readonly List<Key> _keysReported = [];
    readonly List<Key> _keysReleased = [];
    readonly List<Key> _keysRepeated = [];
    readonly List<Key> _keysStruck = [];
    readonly System.Text.StringBuilder _typing = new();

    /// <summary>Fingers, or the mouse: its left button is pointer 0, its right one pointer 1.</summary>
    public IReadOnlyList<Pointer> Pointers => _pointers;

    /// <summary>Off: while one pointer is down, the presses of others don't count.</summary>
    public bool MultiTouch { get; set; } = true;

    /// <summary>Wheel notches of this frame: to the right and up.</summary>
    public Vector2 Wheel { get; private set; }

    Vector2 _wheelReported;

    /// <summary>What has been typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    public bool IsDown(Key key) => _keysDown.Contains(key);

    public bool WentDown(Key key) => _keysPressed.Contains(key);

    /// <summary>True when the key went down, and again and again while it is held, as in typing.</summary>
    public bool IsStruck(Key key) => _keysStruck.Contains(key);

    /// <summary>The pointer of this id, made when there is none.</summary>
    public Pointer Pointer(int id)
    {
        foreach (var pointer in _pointers)
            if (pointer.Id == id)
                return pointer;
        var made = new Pointer(id);
        _pointers.Add(made);
        return made;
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

    /// <summary>A key that is held asks to be typed again.</summary>
    public void Repeat(Key key) => _keysRepeated.Add(key);

    public void Release(Key key) => _keysReleased.Add(key);

    public void Type(string text) => _typing.Append(text);

    /// <summary>Lets go of everything, as when the window loses its keyboard and mouse.</summary>
    public void ReleaseAll()
    {
        foreach (var pointer in _pointers)
            pointer.Report(pointer.Position, false);
        _keysReleased.AddRange(_keysDown);
    }

    /// <summary>Takes over what has been reported since the last frame.</summary>
    internal void Sample()
    {
        foreach (var pointer in _pointers)
            pointer.Sample();
        (Wheel, _wheelReported) = (_wheelReported, Vector2.Zero);
        Typed = _typing.Length == 0 ? "" : _typing.ToString();
        _typing.Clear();

        // A key released in the frame of its press is down for that one frame.
        _keysPressed.Clear();
        _keysStruck.Clear();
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
        _keysStruck.AddRange(_keysPressed);
        _keysStruck.AddRange(_keysRepeated);
        _keysRepeated.Clear();
    }
}
