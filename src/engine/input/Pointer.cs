using System.Numerics;

namespace Engine;

/// <summary>A finger or a mouse button, as the running frame sees it.</summary>
public sealed class Pointer(int id)
{
    readonly Queue<(Vector2 Position, bool IsDown)> _changes = new();
    Vector2 _reported;
    bool _hasMoved;

    public int Id { get; } = id;

    /// <summary>In points from the bottom left.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>How far it has moved since the last frame.</summary>
    public Vector2 Delta { get; private set; }

    public bool IsDown { get; private set; }

    public bool WentDown { get; private set; }

    public bool WentUp { get; private set; }

    /// <summary>Whether it is down by the last report, which the running frame may not have seen yet.</summary>
    internal bool IsHeld => _changes.Count > 0 ? _changes.Last().IsDown : IsDown;

    internal void Report(Vector2 position, bool? isDown)
    {
        _reported = position;
        _hasMoved = true;
        if (isDown is { } down && down != IsHeld)
            _changes.Enqueue((position, down));
    }

    internal void Sample()
    {
        WentDown = WentUp = false;
        var last = Position;
        if (_changes.TryDequeue(out var change))
        {
            Position = change.Position;
            WentDown = change.IsDown;
            WentUp = !change.IsDown;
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
