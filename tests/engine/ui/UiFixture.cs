/*
 * Builds a small UI scene in a test world and turns simple calls into pointer and key input. Tests
 * add images to the canvas, attach listeners to them, and then press, move or release at canvas
 * coordinates. Each pointer call steps the world one frame, so its events have been recorded when
 * it returns. The listeners all pass through Record, which logs the event and can run a reaction
 * in the middle of its delivery.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>A world with one canvas in front of a camera. Positions are in UI units from the canvas's centre.</summary>
sealed class UiFixture : IDisposable
{
    public UiFixture()
    {
        Camera = World.Create("Camera").Add<Camera>();
        Canvas = new SceneObject("Canvas")
        {
            new UiRect(),
            new Canvas { Camera = Camera },
        };
        World.Add(Canvas);
    }

    /// <summary>
    /// Its initialiser runs before the constructor body, which already creates objects through
    /// World.
    /// </summary>
    public TestWorld Test { get; } = new();

    public World World => Test.World;

    public Camera Camera { get; }

    public SceneObject Canvas { get; }

    public void Dispose() => Test.Dispose();

    /// <summary>Adds an image with extra components to the canvas.</summary>
    public SceneObject Add(string name, float x, float y, float width, float height, params Component[] components)
    {
        // The element gets all its components before it joins the canvas, which is already in the
        // world.
        var element = new SceneObject(name) { UiRect.Box(x, y, width, height), new Image() };
        foreach (var component in components)
            element.Add(component);
        Canvas.Add(element);
        return element;
    }

    /// <summary>
    /// Converts canvas units to display points: (0, 0) is the middle of the display, and an x of 10
    /// lies 10 * PointsPerUnit to the side of it.
    /// </summary>
    public Vector2 Point(float x, float y) => World.Display.Size / 2 + new Vector2(x, y) * Display.PointsPerUnit;

    public void Move(float x, float y, int pointer = 0)
    {
        World.Input.Move(pointer, Point(x, y));
        Test.Frames(1);
    }

    public void Press(float x, float y, int pointer = 0)
    {
        World.Input.Press(pointer, Point(x, y));
        Test.Frames(1);
    }

    public void Release(float x, float y, int pointer = 0)
    {
        World.Input.Release(pointer, Point(x, y));
        Test.Frames(1);
    }

    /// <summary>
    /// Takes two frames, because Press and Release each step one.
    /// </summary>
    public void Click(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    public void Tap(Key key)
    {
        // Both changes are queued before the first step, so the key goes down and up within a
        // single frame.
        World.Input.Press(key);
        World.Input.Release(key);
        Test.Frames(1);
        Test.Frames(1);
    }
}

/// <summary>Records the pointer events that its object receives, as "name.event".</summary>
abstract class Listener : Component
{
    /// <summary>
    /// Can be assigned, so listeners that are given the same list record the order of events across
    /// objects.
    /// </summary>
    public List<string> Events = [];

    /// <summary>
    /// Reactions by event name, such as "enter" or "drag", for tests that change the scene while an
    /// event is being delivered.
    /// </summary>
    public Dictionary<string, Action<UiPointer>> During { get; } = [];

    protected void Record(string eventName, UiPointer pointer)
    {
        // The entry is added before the reaction runs, so events that the reaction causes come
        // after it in the list.
        Events.Add($"{Name}.{eventName}");
        if (During.TryGetValue(eventName, out var action))
            action(pointer);
    }
}

sealed class HoverListener : Listener, IPointerHover
{
    public void OnPointerEnter(UiPointer pointer) => Record("enter", pointer);

    public void OnPointerExit(UiPointer pointer) => Record("exit", pointer);
}

sealed class PressListener : Listener, IPointerDown, IPointerUp, IPointerClick
{
    public void OnPointerDown(UiPointer pointer) => Record("down", pointer);

    public void OnPointerUp(UiPointer pointer) => Record("up", pointer);

    public void OnPointerClick(UiPointer pointer) => Record("click", pointer);
}

sealed class DragListener : Listener, IPointerDrag
{
    public void OnDragReady(UiPointer pointer) => Record("ready", pointer);

    public void OnBeginDrag(UiPointer pointer) => Record("begin", pointer);

    public void OnDrag(UiPointer pointer) => Record("drag", pointer);

    public void OnEndDrag(UiPointer pointer) => Record("end", pointer);
}
