using System.Numerics;
using Engine;
using SDL;

namespace Desktop;

/// <summary>
/// Passes mouse, touch and keyboard events to the world, each with its own position. The left mouse button is pointer 0,
/// the right one pointer 1. The first finger is pointer 0 too, and further fingers count from 2.
/// </summary>
sealed class InputEvents(World world, Window window)
{
    const int RightButton = 1;

    static readonly Dictionary<SDL_Scancode, Key> _keys = new(
        Enum.GetValues<Key>()
            .Where(key => key != Key.None)
            .ToDictionary(key => Enum.Parse<SDL_Scancode>($"SDL_SCANCODE_{NameOf(key)}", ignoreCase: true))
    )
    {
        [SDL_Scancode.SDL_SCANCODE_KP_ENTER] = Key.Enter,
    };

    /// <summary>The pointers of the fingers that touch the screen.</summary>
    readonly Dictionary<SDL_FingerID, int> _fingers = [];

    static string NameOf(Key key) =>
        key switch
        {
            Key.Enter => "RETURN",
            Key.LeftShift => "LSHIFT",
            Key.RightShift => "RSHIFT",
            Key.LeftControl => "LCTRL",
            Key.RightControl => "RCTRL",
            _ => $"{key}",
        };

    public void Handle(in SDL_Event report)
    {
        switch (report.Type)
        {
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var pointed = ToPoints(report.motion.x, report.motion.y);
                world.Input.Move(0, pointed);
                if (report.motion.state.HasFlag(SDL_MouseButtonFlags.SDL_BUTTON_RMASK))
                    world.Input.Move(RightButton, pointed);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                if (report.button.Button is SDLButton.SDL_BUTTON_LEFT or SDLButton.SDL_BUTTON_RIGHT)
                    Report(
                        report.button.Button == SDLButton.SDL_BUTTON_LEFT ? 0 : RightButton,
                        ToPoints(report.button.x, report.button.y),
                        report.button.down
                    );
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                world.Input.Scroll(new Vector2(report.wheel.x, report.wheel.y));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN
            or SDL_EventType.SDL_EVENT_FINGER_MOTION
            or SDL_EventType.SDL_EVENT_FINGER_UP
            or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                HandleFinger(report.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                if (!_keys.TryGetValue(report.key.scancode, out var key))
                    break;
                if (report.key.repeat)
                    world.Input.Repeat(key);
                else if (report.key.down)
                    world.Input.Press(key);
                else
                    world.Input.Release(key);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                world.Input.Type(report.text.GetText() ?? "");
                break;
        }
    }

    /// <summary>Releases everything, because releases may be missed while the window is minimised.</summary>
    public void ReleaseAll()
    {
        world.Input.ReleaseAll();
        _fingers.Clear();
    }

    void HandleFinger(in SDL_TouchFingerEvent finger)
    {
        var isDown = finger.type == SDL_EventType.SDL_EVENT_FINGER_DOWN;
        if (isDown)
            _fingers[finger.fingerID] = FreePointer();
        if (!_fingers.TryGetValue(finger.fingerID, out var pointer))
            return;
        var (width, height) = window.PixelSize;
        var position = world.Display.WindowToPoints(new Vector2(finger.x * width, (1 - finger.y) * height));
        if (finger.type == SDL_EventType.SDL_EVENT_FINGER_MOTION)
        {
            world.Input.Move(pointer, position);
            return;
        }
        Report(pointer, position, isDown);
        if (!isDown)
            _fingers.Remove(finger.fingerID);
    }

    int FreePointer()
    {
        var pointer = 0;
        while (pointer == RightButton || _fingers.ContainsValue(pointer))
            pointer++;
        return pointer;
    }

    /// <summary>Reports a press or a release. A press on a letterbox bar is ignored.</summary>
    void Report(int pointer, Vector2 position, bool isDown)
    {
        if (!isDown)
            world.Input.Release(pointer, position);
        else if (Vector2.Clamp(position, Vector2.Zero, world.Display.Size) == position)
            world.Input.Press(pointer, position);
    }

    /// <summary>Converts a mouse position, in window units from the top left.</summary>
    Vector2 ToPoints(float x, float y) =>
        world.Display.WindowToPoints(
            new Vector2(x * window.PixelDensity, window.PixelSize.Height - y * window.PixelDensity)
        );
}
