/*
 * Each call to Process takes every input pointer through the same steps: drop dead targets, hit
 * test, hover, then press or drag, then release, then wheel. What a pointer holds between calls
 * lives in its UiPointer, which Press fills, Drag and Release read, and ClearTargets empties.
 * Nearest picks the object an event goes to, and Send delivers it to the matching components
 * there. StrayTaps decides whether a press counts for what it hit; a stray press can still drag
 * but neither presses nor clicks.
 */
using System.Numerics;

namespace Engine;

/// <summary>Turns raw pointer input into hover, press, click, drag and wheel events for UI objects.</summary>
sealed class PointerDispatcher(World world)
{
    readonly List<UiPointer> _pointers = [];
    readonly StrayTaps _strayTaps = new(world);
    /// <summary>
    /// Negative infinity makes the first press count as not repeated.
    /// </summary>
    double _lastRelease = double.NegativeInfinity;

    /// <summary>
    /// Updated at the start of each press, before its handlers run, from the time since the last
    /// release of any pointer.
    /// </summary>
    public bool IsTapRepeated { get; private set; }

    /// <summary>
    /// Creates the pointer on first use and keeps it, so an id refers to the same state in later
    /// frames.
    /// </summary>
    public UiPointer Pointer(int id)
    {
        foreach (var pointer in _pointers)
            if (pointer.Id == id)
                return pointer;
        var added = new UiPointer(id);
        _pointers.Add(added);
        return added;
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
        // Comes first, so that the steps below never compare against a destroyed or inactive
        // object.
        DropInactiveTargets(pointer);
        var isMouse = input.Id == 0 && !world.Device.Touch;
        // A touch that is neither down nor just lifted has no place on screen to hover over.
        if (!isMouse && !input.IsDown && !input.WasReleased)
            return;

        var over = world.Ui.HitTest(input.Position, out var camera)?.Object;
        // While the pointer is held, it keeps the camera of its press, even when it moves over
        // something else.
        if (input.WasPressed || !input.IsDown && !input.WasReleased)
            pointer.Camera = camera;
        Hover(pointer, over);
        if (input.WasPressed)
            Press(pointer, over);
        else if (input.IsDown || input.WasReleased)
            Drag(pointer, mayBegin: input.IsDown);
        if (input.WasReleased)
        {
            Release(pointer, over);
            // A lifted finger hovers over nothing, so the hovered object gets its exit event now.
            if (!isMouse)
                Hover(pointer, null);
        }
        pointer.Wheel = isMouse ? world.Input.Wheel : Vector2.Zero;
        if (pointer.Wheel != Vector2.Zero)
            Send<IPointerWheel>(Nearest<IPointerWheel>(over), pointer, static (handler, p) => handler.OnWheel(p));
    }

    /// <summary>
    /// Drops the pointer's references to destroyed or inactive objects, so that they get no more events.
    /// </summary>
    static void DropInactiveTargets(UiPointer pointer)
    {
        if (!IsActive(pointer.Pressed))
            pointer.Pressed = null;
        if (!IsActive(pointer.Clickable))
            pointer.Clickable = null;
        if (!IsActive(pointer.Draggable))
            pointer.Draggable = null;
        if (!IsActive(pointer.Dragged))
            pointer.Dragged = null;
        if (!IsActive(pointer.Hovered))
            pointer.Hovered = null;
    }

    static bool IsActive(SceneObject? target) => target is { IsDestroyed: false, ActiveInTree: true };

    static void Hover(UiPointer pointer, SceneObject? over)
    {
        var hovered = Nearest<IPointerHover>(over);
        if (hovered == pointer.Hovered)
            return;
        var previous = pointer.Hovered;
        // Stored before the events are sent, so handlers already see the new hovered object.
        pointer.Hovered = hovered;
        Send<IPointerHover>(previous, pointer, static (handler, p) => handler.OnPointerExit(p));
        Send<IPointerHover>(hovered, pointer, static (handler, p) => handler.OnPointerEnter(p));
    }

    void Press(UiPointer pointer, SceneObject? over)
    {
        IsTapRepeated = world.Time.RealNow - _lastRelease < UiSystem.MaxRepeatPause;
        pointer.PressPosition = pointer.Position;
        // Reset at each press because OnDragReady may change it for this press only, as Slider
        // does by setting 0.
        pointer.DragThreshold = world.Ui.DragThreshold;
        pointer.Draggable = Nearest<IPointerDrag>(over);
        pointer.IsStray = _strayTaps.Continue(pointer.Position, over);
        if (!pointer.IsStray)
            PressTarget(pointer, over);
        Send<IPointerDrag>(pointer.Draggable, pointer, static (handler, p) => handler.OnDragReady(p));
    }

    void PressTarget(UiPointer pointer, SceneObject? over)
    {
        if (world.Ui.Focused is { } field && over?.IsSelfOrDescendantOf(field.Object) != true)
            world.Ui.Focused = null;
        pointer.Clickable = Nearest<IPointerClick>(over);
        pointer.MayClick = pointer.Clickable is not null;
        // An object that only handles clicks still counts as pressed, which starts a tap series
        // below.
        pointer.Pressed = Nearest<IPointerDown>(over) ?? pointer.Clickable;
        if (pointer.Pressed is null)
            return;
        // Must precede the event, whose handler may remove the object and so lose the canvas to
        // record.
        _strayTaps.Begin(pointer.Position, pointer.Pressed);
        Send<IPointerDown>(pointer.Pressed, pointer, static (handler, p) => handler.OnPointerDown(p));
    }

    void Drag(UiPointer pointer, bool mayBegin)
    {
        if (pointer.Dragged is null)
        {
            var distance = Vector2.Distance(pointer.Position, pointer.PressPosition);
            // With a threshold of 10, a distance of 10 is still a press and 10.1 starts a drag. A
            // release can't start one.
            if (!mayBegin || pointer.Draggable is null || distance <= pointer.DragThreshold)
                return;
            // Dragging a list by one of its buttons releases the button without clicking it.
            if (pointer.Pressed != pointer.Draggable)
            {
                var pressed = pointer.Pressed;
                // Cleared before sending, so that Release doesn't send a second OnPointerUp.
                pointer.Pressed = null;
                Send<IPointerUp>(pressed, pointer, static (handler, p) => handler.OnPointerUp(p));
            }
            // A drag of a list cancels the click on a button inside it, but an object that is both
            // clickable and draggable can still be clicked after its own drag.
            pointer.MayClick &= pointer.Clickable == pointer.Draggable;
            pointer.Dragged = pointer.Draggable;
            Send<IPointerDrag>(pointer.Dragged, pointer, static (handler, p) => handler.OnBeginDrag(p));
        }
        if (pointer.Delta != Vector2.Zero)
            Send<IPointerDrag>(pointer.Dragged, pointer, static (handler, p) => handler.OnDrag(p));
    }

    void Release(UiPointer pointer, SceneObject? over)
    {
        _lastRelease = world.Time.RealNow;
        // Presses that hit nothing pressable don't prolong the tap series.
        if (pointer.IsStray || pointer.Pressed is not null)
            _strayTaps.Release(pointer.IsStray);
        Send<IPointerUp>(pointer.Pressed, pointer, static (handler, p) => handler.OnPointerUp(p));
        // The fields are read again after OnPointerUp, so a handler that cancels the pointer there
        // also prevents the click.
        if (pointer.MayClick && pointer.Clickable is { } clicked && clicked == Nearest<IPointerClick>(over))
            Send<IPointerClick>(clicked, pointer, static (handler, p) => handler.OnPointerClick(p));
        Send<IPointerDrag>(pointer.Dragged, pointer, static (handler, p) => handler.OnEndDrag(p));
        ClearTargets(pointer);
    }

    /// <summary>
    /// Ends a press or drag without a click. The targets are cleared first, so a nested call from a
    /// handler finds nothing left to send.
    /// </summary>
    public static void Cancel(UiPointer pointer)
    {
        var (pressed, dragged) = (pointer.Pressed, pointer.Dragged);
        ClearTargets(pointer);
        Send<IPointerUp>(pressed, pointer, static (handler, p) => handler.OnPointerUp(p));
        Send<IPointerDrag>(dragged, pointer, static (handler, p) => handler.OnEndDrag(p));
    }

    static void ClearTargets(UiPointer pointer)
    {
        pointer.Pressed = pointer.Clickable = pointer.Draggable = pointer.Dragged = null;
        pointer.MayClick = false;
    }

    static SceneObject? Nearest<T>(SceneObject? from)
        where T : class
    {
        for (var node = from; node is not null; node = node.Parent)
            foreach (var component in node.ComponentList)
                if (component is T && component.HooksEnabled)
                    return node;
        return null;
    }

    static void Send<T>(SceneObject? target, UiPointer pointer, Action<T, UiPointer> invoke)
        where T : class
    {
        // Checked for each event, since an earlier handler may have destroyed or deactivated the
        // target.
        if (!IsActive(target))
            return;
        var components = target!.Components;
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            if (component is not T handler || !component.HooksEnabled)
                continue;
            // A failing handler is logged and doesn't keep the event from the remaining
            // components.
            try
            {
                invoke(handler, pointer);
            }
            catch (Exception exception)
            {
                World.Current.Log.Error(component.ToString(), exception);
            }
            // The handler may have removed its own component.
            if (i < components.Count && components[i] != component)
                i--;
        }
    }
}
