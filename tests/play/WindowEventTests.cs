using System.Numerics;
using Desktop;
using Engine;
using Lattix;
using SDL;

namespace Zorvane.Play.Tests;

/// <summary>
/// Checks that mouse and touch events reach the game from the real window. Positions are in UI units from its centre.
/// </summary>
[Collection("Window")]
public sealed class WindowEventTests : IDisposable
{
    const int Width = 675;
    const int Height = 380;

    readonly CanvasWorld _game = new(new Device { Touch = true });
    readonly List<string> _events = [];

    /// <summary>The display that other tests in this process use.</summary>
    readonly string? _display = Environment.GetEnvironmentVariable("DISPLAY");

    public void Dispose()
    {
        SDL3.SDL_setenv_unsafe("DISPLAY", _display, 1);
        _game.Dispose();
    }

    [Fact]
    public void Clicks_and_a_drag_during_a_halted_frame_act_where_they_were_made()
    {
        using var screen = new XScreen();
        SDL3.SDL_setenv_unsafe("DISPLAY", screen.Name, 1);
        AddButton("left", -200);
        AddButton("middle", 0);
        AddButton("right", 200);
        AddCrate();

        Play(() =>
            screen.Do(
                "search --sync --onlyvisible --name Test"
                    + $" {MoveTo(200, 80)} click 1 {MoveTo(-200, 80)} mousedown 1 sleep 0.1 mouseup 1 {MoveTo(0, 80)} click 1"
                    + $" {MoveTo(0, 0)} mousedown 1 sleep 0.1 {MoveTo(50, 50)} sleep 0.1 {MoveTo(100, -50)} mouseup 1"
                    + $" {MoveTo(200, 80)} sleep 0.6"
            )
        );

        Assert.Equal(["right", "left", "middle", "dropped at <100, -50>"], _events);

        static string MoveTo(int x, int y) => $"mousemove --window %1 {Width / 2 + x} {Height / 2 - y}";
    }

    [Fact]
    public void Two_fingers_scale_and_turn_an_object()
    {
        var toy = new SceneObject("Toy")
        {
            new BoxCollider { Size = new Vector3(20) },
            new PinchThisInput(),
            new RotateThisInput(),
        };
        _game.World.Add(toy);
        toy.GetAllInChildren<AbstractInput>().ForEach(input => input.Setup(_game.View));

        Play(
            () =>
            {
                Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 71, 0, 0);
                Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 72, 40, 0);
            },
            () => Touch(SDL_EventType.SDL_EVENT_FINGER_MOTION, 72, 0, 100)
        );

        Assert.InRange(toy.LocalScale.X, 1.1f, 2);
        Assert.Equal(90, toy.Angles.Z, 1);
    }

    [Fact]
    public void A_second_finger_leaves_a_drag_alone()
    {
        AddButton("left", -200);
        AddCrate();

        Play(
            () => Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 71, 0, 0),
            () => Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 72, -200, 80),
            () => Touch(SDL_EventType.SDL_EVENT_FINGER_UP, 72, -200, 80),
            () => Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 73, 200, -80),
            () =>
            {
                Touch(SDL_EventType.SDL_EVENT_FINGER_MOTION, 71, 100, 20);
                Touch(SDL_EventType.SDL_EVENT_FINGER_UP, 71, 100, 20);
            },
            // The other finger stays on the screen.
            () => Touch(SDL_EventType.SDL_EVENT_FINGER_DOWN, 74, 0, 0),
            () =>
            {
                Touch(SDL_EventType.SDL_EVENT_FINGER_MOTION, 74, -50, 10);
                Touch(SDL_EventType.SDL_EVENT_FINGER_UP, 74, -50, 10);
            }
        );

        Assert.Equal(["left", "dropped at <100, 20>", "dropped at <-50, 10>"], _events);
    }

    [Fact]
    public void Either_enter_key_ends_the_editing_of_a_field()
    {
        var field = new TextField();
        field.EditingEnded.Add(_ => _events.Add("ended"));
        _game.Canvas.Add(new SceneObject("Field") { UiRect.Box(0, 0, 60, 60), field });

        Play(
            () => _game.World.Ui.Focused = field,
            () => Press(SDL_Scancode.SDL_SCANCODE_RETURN),
            () => _game.World.Ui.Focused = field,
            () => Press(SDL_Scancode.SDL_SCANCODE_KP_ENTER)
        );

        Assert.Equal(["ended", "ended"], _events);
    }

    void AddButton(string name, float x)
    {
        var button = new Button();
        button.Clicked.Add(() => _events.Add(name));
        _game.Canvas.Add(new SceneObject(name) { UiRect.Box(x, 80, 60, 60), new Image(), button });
    }

    void AddCrate() =>
        _game.Canvas.Add(new SceneObject("Crate") { UiRect.Box(0, 0, 60, 60), new Image(), new Crate(_events) });

    sealed class Crate(List<string> events) : Component, IPointerDrag
    {
        public void OnBeginDrag(UiPointer pointer) { }

        public void OnDrag(UiPointer pointer) { }

        public void OnEndDrag(UiPointer pointer) =>
            events.Add($"dropped at {(pointer.Position - World.Display.Size / 2) / Display.PointsPerUnit:0}");
    }

    /// <summary>Opens the window and runs the steps in it, some frames apart.</summary>
    void Play(params Action[] steps)
    {
        using var window = new Window(_game.World, "Test", Width, Height);
        _game.World.Add(new SceneObject("Script") { new Script(steps) });
        window.Run();
    }

    sealed class Script(Action[] steps) : Component
    {
        /// <summary>
        /// On a busy machine the window runs several frames before it reads its events again, and then each press and
        /// each release takes a frame.
        /// </summary>
        const int FramesPerStep = 30;

        protected override void OnStarted() => Run(Play());

        IEnumerator<Wait> Play()
        {
            foreach (var step in steps.Append(World.Close))
            {
                for (var frame = 0; frame < FramesPerStep; frame++)
                    yield return Wait.Frame;
                step();
            }
        }
    }

    static unsafe void Press(SDL_Scancode key)
    {
        var press = new SDL_Event
        {
            key = new SDL_KeyboardEvent
            {
                type = SDL_EventType.SDL_EVENT_KEY_DOWN,
                scancode = key,
                down = true,
            },
        };
        SDL3.SDL_PushEvent(&press);
    }

    static unsafe void Touch(SDL_EventType type, int finger, float x, float y)
    {
        var touch = new SDL_Event
        {
            tfinger = new SDL_TouchFingerEvent
            {
                type = type,
                fingerID = (SDL_FingerID)finger,
                x = 0.5f + x / Width,
                y = 0.5f - y / Height,
            },
        };
        SDL3.SDL_PushEvent(&touch);
    }
}
