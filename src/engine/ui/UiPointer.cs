using System.Numerics;

namespace Engine;

/// <summary>The UI state of one finger or mouse button. <see cref="UiSystem"/> keeps one per pointer id.</summary>
public sealed class UiPointer
{
    internal UiPointer(int id) => Id = id;

    public int Id { get; }

    /// <summary>Screen position, in points from the bottom left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Screen position of the last press.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Movement since the previous frame, in points.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Mouse wheel movement in this frame, in notches; positive is right and up.</summary>
    public Vector2 Wheel { get; internal set; }

    /// <summary>The pressed object. Null once the pointer is released or starts dragging another object.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object being dragged, if any.</summary>
    public SceneObject? Dragged { get; internal set; }

    /// <summary>True while releasing the pointer over the pressed object would count as a click.</summary>
    public bool MayClick { get; internal set; }

    /// <summary>
    /// True if the last press repeats a tap that has opened or closed something here. It presses and clicks nothing, but
    /// may begin a drag.
    /// </summary>
    public bool IsStray { get; internal set; }

    /// <summary>The camera of the hovered element or, during a press, of the pressed element.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>The <see cref="UiSystem.DragThreshold"/> of this press. A handler can lower it in its OnDragReady.</summary>
    internal int DragThreshold;

    internal SceneObject? Hovered;
    internal SceneObject? Clickable;
    internal SceneObject? Draggable;

    /// <summary>Cancels the current press: sends pointer-up and end-drag now, and ignores the real release.</summary>
    public void Cancel() => PointerDispatcher.Cancel(this);

    /// <summary>
    /// Returns the pointer's position in a rectangle's local space (possibly outside the rectangle), or null if it
    /// can't be projected.
    /// </summary>
    public Vector2? PositionIn(UiRect rect)
    {
        var camera = rect.Object.GetInParents<Canvas>()?.Camera.OrNull() ?? Camera.OrNull();
        return camera is null ? null : rect.ScreenToLocal(Position, camera);
    }
}
