namespace Engine;

// Handler interfaces for UI pointer events. Each event goes to the nearest object, from the hit element up through its
// ancestors, that has an enabled component with the matching interface.

public interface IPointerHover
{
    void OnPointerEnter(UiPointer pointer);
    void OnPointerExit(UiPointer pointer);
}

public interface IPointerDown
{
    void OnPointerDown(UiPointer pointer);
}

/// <summary>Handles the release of a pointer that was pressed on this object, wherever it is released.</summary>
public interface IPointerUp
{
    void OnPointerUp(UiPointer pointer);
}

/// <summary>
/// Handles a click: a press and release on this object, without another object being dragged in between.
/// </summary>
public interface IPointerClick
{
    void OnPointerClick(UiPointer pointer);
}

public interface IPointerDrag
{
    /// <summary>Called when a pointer is pressed on this object, before it has moved far enough to drag.</summary>
    void OnDragReady(UiPointer pointer) { }
    void OnBeginDrag(UiPointer pointer);

    /// <summary>Called in each frame of a drag in which the pointer has moved.</summary>
    void OnDrag(UiPointer pointer);
    void OnEndDrag(UiPointer pointer);
}

public interface IPointerWheel
{
    void OnWheel(UiPointer pointer);
}
