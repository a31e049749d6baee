using System.Numerics;

namespace Engine;

/// <summary>The state of a finger or a mouse button in the current frame.</summary>
public sealed class Pointer(int id)
{
    readonly Queue<(Vector2 Position, bool IsDown)> _changes = new();
    Vector2 _reported;
    bool _hasMoved;

    public int Id { get; } = id;

    /// <summary>The pointer's position in points from the bottom left of the screen.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>The pointer's movement since the last frame, in points.</summary>
    public Vector2 Delta { get; private set; }

    public bool IsDown { get; private set; }

    public bool WasPressed { get; private set; }

    public bool WasReleased { get; private set; }

    /// <summary>True if the latest report is a press, even if no frame has applied it yet.</summary>
    internal bool IsHeld => _changes.Count > 0 ? _changes.Last().IsDown : IsDown;

    internal void Report(Vector2 position, bool? isDown)
    {
        // The last movement of a drag gets a frame before the release, even if both fall into one slow frame.
        if (isDown == false && IsHeld && _reported != (_changes.Count > 0 ? _changes.Last().Position : Position))
            _changes.Enqueue((_reported, true));
        _reported = position;
        _hasMoved = true;
        if (isDown is { } down && down != IsHeld)
            _changes.Enqueue((position, down));
    }

    internal void Sample()
    {
        WasPressed = WasReleased = false;
        var last = Position;
        if (_changes.TryDequeue(out var change))
        {
            Position = change.Position;
            WasPressed = change.IsDown && !IsDown;
            WasReleased = !change.IsDown;
            IsDown = change.IsDown;
        }
        else if (_hasMoved)
        {
            Position = _reported;
            _hasMoved = false;
        }
        Delta = Position - last;
    }
}
