using System.Numerics;

namespace Engine;

/// <summary>The state of a finger or a mouse button in the current frame.</summary>
public sealed class Pointer(int id)
{
    Vector2 _lastPosition;

    /// <summary>True if an event waits for the next frame; later ones wait too.</summary>
    bool _isWaiting;

    public int Id { get; } = id;

    /// <summary>The pointer's position in points from the bottom left of the screen.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>The pointer's movement since the last frame, in points.</summary>
    public Vector2 Delta => Position - _lastPosition;

    public bool IsDown { get; private set; }

    public bool WasPressed { get; private set; }

    public bool WasReleased { get; private set; }

    /// <summary>True if the latest report is a press, even if no frame has applied it yet.</summary>
    internal bool IsHeld { get; set; }

    internal void BeginFrame()
    {
        _lastPosition = Position;
        WasPressed = WasReleased = _isWaiting = false;
    }

    /// <summary>
    /// Moves the pointer, and presses or releases it unless <paramref name="isDown"/> is null. Returns false if that must
    /// wait for the next frame: a press, a release and the last movement before that have a frame each.
    /// </summary>
    /// <param name="mayChange">False if presses and releases must wait.</param>
    internal bool Apply(Vector2 position, bool? isDown, bool mayChange)
    {
        _isWaiting |=
            WasPressed
            || WasReleased
            || (isDown is not null && !mayChange)
            || (isDown == false && Delta != Vector2.Zero);
        if (_isWaiting)
            return false;
        Position = position;
        if (isDown is { } down)
            (IsDown, WasPressed, WasReleased) = (down, down, !down);
        return true;
    }
}
