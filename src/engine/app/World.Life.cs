namespace Engine;

// The life of the program as the game sees it.
public sealed partial class World
{
    /// <summary>True when the game is put away (the window minimised), false when it is taken up again.</summary>
    public Signal<bool> Paused { get; } = new();

    /// <summary>The last moment to save; everything still exists.</summary>
    public Signal Quitting { get; } = new();

    public bool IsQuitting { get; private set; }

    /// <summary>The game has asked to be closed.</summary>
    public bool IsOver { get; private set; }

    /// <summary>Closes the game at the end of this frame.</summary>
    public void Close() => IsOver = true;

    bool _isPutAway;

    /// <summary>Called by whoever runs the world.</summary>
    public void Pause(bool paused)
    {
        if (paused == _isPutAway)
            return;
        Sound.Paused = _isPutAway = paused;
        Paused.Raise(paused);
    }

    /// <summary>Called by whoever runs the world, once, after its last frame.</summary>
    public void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        Pause(true);
        Quitting.Raise();
    }
}
