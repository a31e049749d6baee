using System.Numerics;
using Engine;
using Raylib_cs;

namespace Desktop;

/// <summary>Passes mouse and keyboard events to the world. Positions are in points from the bottom left.</summary>
sealed class InputPoller(World world, ClickWatcher? watcher)
{
    static readonly Dictionary<KeyboardKey, Key> _keys = Enum.GetValues<Key>()
        .Where(key => key != Key.None)
        .ToDictionary(key => Enum.Parse<KeyboardKey>(key.ToString()));

    readonly ButtonState[] _buttons = [new(), new()];

    /// <summary>True once the user has closed the window. The library reports that for one poll only.</summary>
    public bool IsClosing { get; private set; }

    sealed class ButtonState
    {
        public bool IsDown;

        /// <summary>True if the current press began on a letterbox bar, and so is not reported.</summary>
        public bool IsIgnored;

        /// <summary>Clicks that have been passed to the world, or that happened outside the window.</summary>
        public int HandledClicks;

        /// <summary>Consecutive polls in which the watcher counted more clicks than have been handled.</summary>
        public int PollsBehind;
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
        // Only this queue reports a key that was pressed and released between two polls.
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

    void Poll(int number, ButtonState button, Vector2 position)
    {
        var isDown = (bool)Raylib.IsMouseButtonDown((MouseButton)number);
        if (isDown != button.IsDown)
        {
            button.IsDown = isDown;
            button.PollsBehind = 0;
            if (isDown)
                button.IsIgnored = IsOnBar(position);
            else
                button.HandledClicks++;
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
        // The watcher can see a click before the library does, so a click counts as missed only after three polls.
        var clicks = watcher.ClickCount(number);
        if (clicks <= button.HandledClicks)
            button.PollsBehind = 0;
        else if (++button.PollsBehind > 2)
        {
            button.PollsBehind = 0;
            button.HandledClicks++;
            if (!Raylib.IsCursorOnScreen() || IsOnBar(position))
                return;
            world.Input.Press(number, position);
            world.Input.Release(number, position);
        }
    }

    bool IsOnBar(Vector2 position) => Vector2.Clamp(position, Vector2.Zero, world.Display.Size) != position;
}
