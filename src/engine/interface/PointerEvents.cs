/*
 * Turns the raw state of pointers into hover, press, drag, click and wheel calls on components.
 * Process runs each input through the same order: forget lost objects, hit test, hover, press or
 * drag, release, wheel. What a press found stays in the UiPointer until Release or Cancel lets go,
 * so later frames answer to the pressed object and not to what is then underneath. Nearest chooses
 * the receiving object and Send calls its handlers.
 */
using System.Numerics;

namespace Engine;

/// <summary>Finds out what each pointer does to which element, and tells the element. Owned by the interface.</summary>
sealed class PointerEvents(World world)
{
    readonly List<UiPointer> _pointers = [];

    /// <summary>
    /// Makes the pointer on first request and keeps it, so that an id finds its press and hover
    /// state again in the next frame.
    /// </summary>
    public UiPointer Pointer(int id)
    {
        foreach (var pointer in _pointers)
            if (pointer.Id == id)
                return pointer;
        var made = new UiPointer(id);
        _pointers.Add(made);
        return made;
    }

    public void Process()
    {
        var inputs = world.Input.Pointers;
        for (var i = 0; i < inputs.Count; i++)
            Process(Pointer(inputs[i].Id), inputs[i]);
    }

    void Process(UiPointer pointer, Pointer input)
    {
        (pointer.Position, pointer.Delta) = (input.Position, input.Delta);
        ForgetLost(pointer);
        var isMouse = input.Id == 0 && !world.Device.Touch;
        // Only a mouse hovers without being pressed. A touch counts while it is down and in the
        // frame in which it goes up.
        if (!isMouse && !input.IsDown && !input.WentUp)
            return;

        var over = world.Interface.HitTest(input.Position, out var camera)?.Object;
        // The camera stays the one of the press until after the release, even if the pointer moves
        // over an element of another camera.
        if (input.WentDown || !input.IsDown && !input.WentUp)
            pointer.Camera = camera;
        Hover(pointer, over);
        if (input.WentDown)
            Press(pointer, over);
        else if (input.IsDown || input.WentUp)
            Drag(pointer, mayBegin: input.IsDown);
        if (input.WentUp)
        {
            Release(pointer, over);
            // A lifted finger is no longer over anything, so its hovered object is told that it
            // left.
            if (!isMouse)
                Hover(pointer, null);
        }
        pointer.Wheel = isMouse ? world.Input.Wheel : Vector2.Zero;
        if (pointer.Wheel != Vector2.Zero)
            Send<IPointerWheel>(Nearest<IPointerWheel>(over), pointer, static (to, at) => to.OnWheel(at));
    }

    /// <summary>What was destroyed or hidden while a pointer held it gets no more events.</summary>
    static void ForgetLost(UiPointer pointer)
    {
        if (!IsThere(pointer.Pressed))
            pointer.Pressed = null;
        if (!IsThere(pointer.Clickable))
            pointer.Clickable = null;
        if (!IsThere(pointer.Draggable))
            pointer.Draggable = null;
        if (!IsThere(pointer.Dragged))
            pointer.Dragged = null;
        if (!IsThere(pointer.Hovered))
            pointer.Hovered = null;
    }

    static bool IsThere(SceneObject? thing) => thing is { IsDestroyed: false, ActiveInTree: true };

    static void Hover(UiPointer pointer, SceneObject? over)
    {
        var hovered = Nearest<IPointerHover>(over);
        // Compares the objects that handle hovering, not the touched elements: moving between two
        // children of one such object sends nothing.
        if (hovered == pointer.Hovered)
            return;
        var left = pointer.Hovered;
        pointer.Hovered = hovered;
        Send<IPointerHover>(left, pointer, static (to, at) => to.OnPointerExit(at));
        Send<IPointerHover>(hovered, pointer, static (to, at) => to.OnPointerEnter(at));
    }

    void Press(UiPointer pointer, SceneObject? over)
    {
        // A press on nothing gives null here, which also takes the focus away.
        if (world.Interface.Focused is { } field && over?.IsBelow(field.Object) != true)
            world.Interface.Focused = null;

        pointer.PressPosition = pointer.Position;
        pointer.Clickable = Nearest<IPointerClick>(over);
        pointer.Draggable = Nearest<IPointerDrag>(over);
        // Without a down handler the clickable object counts as pressed, so that it still gets its
        // up event.
        pointer.Pressed = Nearest<IPointerDown>(over) ?? pointer.Clickable;
        pointer.MayClick = pointer.Clickable is not null;
        Send<IPointerDown>(pointer.Pressed, pointer, static (to, at) => to.OnPointerDown(at));
        Send<IPointerDrag>(pointer.Draggable, pointer, static (to, at) => to.OnDragReady(at));
    }

    void Drag(UiPointer pointer, bool mayBegin)
    {
        if (pointer.Dragged is null)
        {
            var way = Vector2.Distance(pointer.Position, pointer.PressPosition);
            // The way must exceed the threshold, and the frame of the release can't begin a drag.
            // One that is already going still gets its last movement there.
            if (!mayBegin || pointer.Draggable is null || way <= world.Interface.DragThreshold)
                return;
            // A button in a list: who drags the list doesn't mean the button.
            if (pointer.Pressed != pointer.Draggable)
            {
                var pressed = pointer.Pressed;
                // Cleared before the call, so that Release doesn't send a second up event.
                pointer.Pressed = null;
                Send<IPointerUp>(pressed, pointer, static (to, at) => to.OnPointerUp(at));
            }
            // The click survives only if the clickable object is itself the one dragged.
            pointer.MayClick &= pointer.Clickable == pointer.Draggable;
            pointer.Dragged = pointer.Draggable;
            Send<IPointerDrag>(pointer.Dragged, pointer, static (to, at) => to.OnBeginDrag(at));
        }
        if (pointer.Delta != Vector2.Zero)
            Send<IPointerDrag>(pointer.Dragged, pointer, static (to, at) => to.OnDrag(at));
    }

    static void Release(UiPointer pointer, SceneObject? over)
    {
        Send<IPointerUp>(pointer.Pressed, pointer, static (to, at) => to.OnPointerUp(at));
        // A click needs the release to lead to the same clickable object as the press.
        if (pointer.MayClick && pointer.Clickable is { } clicked && clicked == Nearest<IPointerClick>(over))
            Send<IPointerClick>(clicked, pointer, static (to, at) => to.OnPointerClick(at));
        Send<IPointerDrag>(pointer.Dragged, pointer, static (to, at) => to.OnEndDrag(at));
        LetGo(pointer);
    }

    /// <summary>
    /// Ends a press without a click. The pointer is emptied first, so handlers already see it free,
    /// but up and end of drag are still sent.
    /// </summary>
    public static void Cancel(UiPointer pointer)
    {
        var (pressed, dragged) = (pointer.Pressed, pointer.Dragged);
        LetGo(pointer);
        Send<IPointerUp>(pressed, pointer, static (to, at) => to.OnPointerUp(at));
        Send<IPointerDrag>(dragged, pointer, static (to, at) => to.OnEndDrag(at));
    }

    static void LetGo(UiPointer pointer)
    {
        pointer.Pressed = pointer.Clickable = pointer.Draggable = pointer.Dragged = null;
        pointer.MayClick = false;
    }

    /// <summary>
    /// Starts at the object itself and climbs. Components that are off don't count, so an ancestor
    /// can take their place.
    /// </summary>
    static SceneObject? Nearest<T>(SceneObject? from)
        where T : class
    {
        for (var at = from; at is not null; at = at.Parent)
            foreach (var component in at.ComponentList)
                if (component is T && component.IsOn)
                    return at;
        return null;
    }

    static void Send<T>(SceneObject? to, UiPointer pointer, Action<T, UiPointer> tell)
        where T : class
    {
        // Checked at each send, since a handler called earlier in the same frame may have
        // destroyed or hidden the object.
        if (!IsThere(to))
            return;
        var components = to!.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component is not T handler || !component.IsOn)
                continue;
            // A failing handler is logged, and the remaining ones still get the event.
            try
            {
                tell(handler, pointer);
            }
            catch (Exception failure)
            {
                World.Current.Log.Error(component.ToString(), failure);
            }
            // The handler may have taken itself away.
            if (i < components.Count && components[i] != component)
                i--;
        }
    }
}
