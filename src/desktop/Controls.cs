using System.Numerics;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>Reports mouse and keys to the world, in its own units and from the bottom left.</summary>
sealed class Controls(World world, TapWatcher? watcher)
{
    static readonly Dictionary<KeyboardKey, Key> _keys = Enum.GetValues<Key>()
        .Where(key => key != Key.None)
        .ToDictionary(key => Enum.Parse<KeyboardKey>(key.ToString()));

    readonly Button[] _buttons = [new(), new()];

    /// <summary>Somebody has closed the window; the library only tells so until the next poll.</summary>
    public bool IsClosing { get; private set; }

    sealed class Button
    {
        public bool IsDown;

        /// <summary>True if the current press began on a letterbox bar, and so is not reported.</summary>
        public bool IsIgnored;

        /// <summary>Taps that the world has heard of or that went elsewhere.</summary>
        public int KnownTaps;

        /// <summary>How often in a row more taps were made than are known.</summary>
        public int Doubts;
    }

    public void Poll()
    {
        Raylib.PollInputEvents();
        IsClosing |= Raylib.WindowShouldClose();
        var mouse = Raylib.GetMousePosition() * Raylib.GetWindowScaleDPI();
        var position = world.Display.WindowToPoints(new Vector2(mouse.X, Raylib.GetRenderHeight() - mouse.Y));
        for (var number = 0; number < _buttons.Length; number++)
            Poll(number, _buttons[number], position);
        if (Raylib.GetMouseWheelMoveV() is var wheel && wheel != Vector2.Zero)
            world.Input.Scroll(wheel);
        PollKeys();
    }

    void PollKeys()
    {
        // Only this queue knows of a key that went down and up again between two polls.
        while ((KeyboardKey)Raylib.GetKeyPressed() is var pressed and not KeyboardKey.Null)
        {
            if (!_keys.TryGetValue(pressed, out var key))
                continue;
            world.Input.Press(key);
            if (!Raylib.IsKeyDown(pressed))
                world.Input.Release(key);
        }
        foreach (var (from, to) in _keys)
        {
            if (Raylib.IsKeyPressedRepeat(from))
                world.Input.Repeat(to);
            else if (Raylib.IsKeyReleased(from))
                world.Input.Release(to);
        }
        while (Raylib.GetCharPressed() is var letter and > 0)
            world.Input.Type(char.ConvertFromUtf32(letter));
    }

    void Poll(int number, Button button, Vector2 position)
    {
        var isDown = (bool)Raylib.IsMouseButtonDown((MouseButton)number);
        if (isDown != button.IsDown)
        {
            button.IsDown = isDown;
            button.Doubts = 0;
            if (isDown)
                button.IsIgnored = IsOnBar(position);
            else
                button.KnownTaps++;
            if (button.IsIgnored)
                return;
            if (isDown)
                world.Input.Press(number, position);
            else
                world.Input.Release(number, position);
            return;
        }
        if (number == 0 || isDown)
            world.Input.Move(number, position);
        if (watcher is null || isDown)
            return;
        // The watcher may hear of a tap before the library does, so only one that stays unheard of was missed.
        var taps = watcher.Taps(number);
        if (taps <= button.KnownTaps)
            button.Doubts = 0;
        else if (++button.Doubts > 2)
        {
            button.Doubts = 0;
            button.KnownTaps++;
            if (!Raylib.IsCursorOnScreen() || IsOnBar(position))
                return;
            world.Input.Press(number, position);
            world.Input.Release(number, position);
        }
    }

    bool IsOnBar(Vector2 position) => Vector2.Clamp(position, Vector2.Zero, world.Display.Size) != position;
}
