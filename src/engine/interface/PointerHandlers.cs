namespace Engine;

// What components can be told about pointers. Each event goes to the nearest object, from the touched element up, that
// has an active component for it.

public interface IPointerHover
{
    void OnPointerEnter(UiPointer pointer);
    void OnPointerExit(UiPointer pointer);
}

public interface IPointerDown
{
    void OnPointerDown(UiPointer pointer);
}

/// <summary>Told when a pointer that went down on its object is released, wherever that is.</summary>
public interface IPointerUp
{
    void OnPointerUp(UiPointer pointer);
}

/// <summary>Told when a pointer is released over the object that it was pressed on, without having dragged another.</summary>
public interface IPointerClick
{
    void OnPointerClick(UiPointer pointer);
}

public interface IPointerDrag
{
    /// <summary>The pointer went down where it could begin to drag this.</summary>
    void OnDragReady(UiPointer pointer) { }
    void OnBeginDrag(UiPointer pointer);

    /// <summary>Each frame in which the pointer has moved.</summary>
    void OnDrag(UiPointer pointer);
    void OnEndDrag(UiPointer pointer);
}

public interface IPointerWheel
{
    void OnWheel(UiPointer pointer);
}
