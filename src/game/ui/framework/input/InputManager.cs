namespace Lattix;

/// <summary>Tells of every finger and mouse button: pressed, dragged, clicked, released.</summary>
[FrameOrder(-20)]
public sealed class InputManager : Component
{
    public Signal<InputTracker> EventPressed { get; } = new();
    public Signal<InputTracker> EventReleased { get; } = new();
    public Signal<InputTracker> EventDragged { get; } = new();
    public Signal<InputTracker> EventClicked { get; } = new();
}
