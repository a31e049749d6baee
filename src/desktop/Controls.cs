using System.Numerics;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>Reports mouse and keys to the world, in its own units and from the bottom left.</summary>
sealed class Controls(World world)
{
    static readonly (KeyboardKey From, Key To)[] _keys =
    [
        .. Enum.GetValues<Key>()
            .Where(key => key != Key.None)
            .Select(key => (Enum.Parse<KeyboardKey>(key.ToString()), key)),
    ];

    readonly bool[] _buttons = new bool[2];

    /// <summary>Somebody has closed the window; the library only tells so until the next poll.</summary>
    public bool IsClosing { get; private set; }

    /// <summary>Called several times a frame: the library only tells what is held, so a quick tap has to be caught.</summary>
    public void Poll()
    {
        Raylib.PollInputEvents();
        IsClosing |= Raylib.WindowShouldClose();
        var mouse = Raylib.GetMousePosition() * Raylib.GetWindowScaleDPI();
        var position = new Vector2(mouse.X, world.Display.Pixels.Y - mouse.Y) / world.Display.PixelsPerPoint;
        for (var button = 0; button < _buttons.Length; button++)
        {
            var isDown = (bool)Raylib.IsMouseButtonDown((MouseButton)button);
            if (isDown == _buttons[button])
            {
                if (button == 0 || isDown)
                    world.Input.Move(button, position);
                continue;
            }
            _buttons[button] = isDown;
            if (isDown)
                world.Input.Press(button, position);
            else
                world.Input.Release(button, position);
        }
        if (Raylib.GetMouseWheelMoveV() is var wheel && wheel != Vector2.Zero)
            world.Input.Scroll(wheel);
        foreach (var (from, to) in _keys)
        {
            if (Raylib.IsKeyPressed(from) || Raylib.IsKeyPressedRepeat(from))
                world.Input.Press(to);
            else if (Raylib.IsKeyReleased(from))
                world.Input.Release(to);
        }
        while (Raylib.GetCharPressed() is var letter and > 0)
            world.Input.Type(char.ConvertFromUtf32(letter));
    }
}
