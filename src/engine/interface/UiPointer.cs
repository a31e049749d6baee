using System.Numerics;

namespace Engine;

/// <summary>What a finger or mouse button is doing to the interface. Kept by <see cref="Interface"/>, one for each id.</summary>
public sealed class UiPointer
{
    internal UiPointer(int id) => Id = id;

    public int Id { get; }

    /// <summary>In points from the bottom left.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>Where it last went down.</summary>
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How far it has moved since the last frame.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>Notches that the mouse's wheel has turned in this frame: to the right and up.</summary>
    public Vector2 Wheel { get; internal set; }

    /// <summary>The object that it went down on, until it is released or drags another one.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that it drags.</summary>
    public SceneObject? Dragged { get; internal set; }

    /// <summary>True while its release would click.</summary>
    public bool MayClick { get; internal set; }

    /// <summary>The camera that shows the element under it, or the one that it was pressed on.</summary>
    public Camera? Camera { get; internal set; }

    internal SceneObject? Hovered;
    internal SceneObject? Clickable;
    internal SceneObject? Draggable;

    /// <summary>Lets go of what it holds: a drag ends here, and its release does nothing more.</summary>
    public void Cancel() => PointerEvents.Cancel(this);

    /// <summary>Where it points on an element's plane, in the element's own space.</summary>
    public Vector2? On(UiRect rect)
    {
        var camera = rect.Object.GetAbove<Canvas>()?.Camera.OrNull() ?? Camera.OrNull();
        return camera is null ? null : rect.ScreenToLocal(Position, camera);
    }
}
