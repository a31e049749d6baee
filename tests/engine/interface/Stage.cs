/*
 * Gives the interface tests a ready world and the means to touch it. The pointer calls turn
 * interface units into display points through Point, hand them to World.Input and run one frame,
 * so the outcome can be checked right after the call. Listeners passed to Add write down what
 * their object is told, for the test to read.
 */
using System.Numerics;

namespace Engine.Tests.Interfaces;

/// <summary>A world with one canvas in front of a camera. Places count in interface units from the canvas's middle.</summary>
sealed class Stage : IDisposable
{
    /// <summary>
    /// Test is made by its initializer before this body runs, so World can be used here.
    /// </summary>
    public Stage()
    {
        Camera = World.Create("Camera").Add<Camera>();
        Canvas = new SceneObject("Canvas")
        {
            new UiRect(),
            new Canvas { Camera = Camera },
        };
        World.Add(Canvas);
    }

    public TestWorld Test { get; } = new();

    public World World => Test.World;

    public Camera Camera { get; }

    public SceneObject Canvas { get; }

    public void Dispose() => Test.Dispose();

    /// <summary>Adds an element that writes down its pointer events.</summary>
    public SceneObject Add(string name, float x, float y, float width, float height, params Component[] more)
    {
        // The image gives pointers something to hit; words are written down only if a listener is
        // among the further components.
        var made = new SceneObject(name) { UiRect.Box(x, y, width, height), new Image() };
        foreach (var component in more)
            made.Add(component);
        Canvas.Add(made);
        return made;
    }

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
    /// Takes two frames, one for the press and one for the release.
    /// </summary>
    public void Click(float x, float y)
    {
        Press(x, y);
        Release(x, y);
    }

    public void Tap(Key key)
    {
        // Down and up both come before the first frame, so the world meets a key that was released
        // within the same frame.
        World.Input.Press(key);
        World.Input.Release(key);
        Test.Frames(1);
        Test.Frames(1);
    }
}

/// <summary>Writes down the pointer events of one kind of object, by its name.</summary>
abstract class Listener : Component
{
    /// <summary>
    /// Starts as a list of the listener's own; tests put a common one here to keep the order
    /// between objects.
    /// </summary>
    public List<string> Events = [];

    public Dictionary<string, Action<UiPointer>> During { get; } = [];

    protected void Note(string what, UiPointer pointer)
    {
        // Written before the action runs, so the word stays even if the action throws or destroys
        // the object.
        Events.Add($"{Name}.{what}");
        if (During.TryGetValue(what, out var action))
            action(pointer);
    }
}

sealed class HoverListener : Listener, IPointerHover
{
    public void OnPointerEnter(UiPointer pointer) => Note("enter", pointer);

    public void OnPointerExit(UiPointer pointer) => Note("exit", pointer);
}

sealed class PressListener : Listener, IPointerDown, IPointerUp, IPointerClick
{
    public void OnPointerDown(UiPointer pointer) => Note("down", pointer);

    public void OnPointerUp(UiPointer pointer) => Note("up", pointer);

    public void OnPointerClick(UiPointer pointer) => Note("click", pointer);
}

sealed class DragListener : Listener, IPointerDrag
{
    public void OnDragReady(UiPointer pointer) => Note("ready", pointer);

    public void OnBeginDrag(UiPointer pointer) => Note("begin", pointer);

    public void OnDrag(UiPointer pointer) => Note("drag", pointer);

    public void OnEndDrag(UiPointer pointer) => Note("end", pointer);
}
