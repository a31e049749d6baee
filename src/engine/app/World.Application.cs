namespace Engine;

// The application's lifecycle: focus, pausing, resuming and quitting, and what the game asks of its host.
public sealed partial class World
{
    /// <summary>
    /// Raised with true when the application is paused (the window is minimised) and with false when it resumes.
    /// </summary>
    public Signal<bool> PauseChanged { get; } = new();

    /// <summary>
    /// Raised once before the application exits, while all objects still exist: the last chance to save.
    /// </summary>
    public Signal Quitting { get; } = new();

    /// <summary>Raised with true when the window gains the focus and with false when it loses it.</summary>
    public Signal<bool> FocusChanged { get; } = new();

    /// <summary>Raised by the game to have the host minimise the window.</summary>
    public Signal MinimiseRequested { get; } = new();

    /// <summary>Raised by the game to have the host show a page in the user's browser.</summary>
    public Signal<Uri> BrowserRequested { get; } = new();

    public bool IsQuitting { get; private set; }

    /// <summary>True once <see cref="Close"/> has been called.</summary>
    public bool CloseRequested { get; private set; }

    /// <summary>Asks the host to close the game after this frame.</summary>
    public void Close() => CloseRequested = true;

    bool _isPaused;
    bool _hasFocus = true;

    /// <summary>Reports whether the window has the focus. Called by the host. Losing it doesn't pause.</summary>
    public void SetFocused(bool focused)
    {
        if (focused == _hasFocus)
            return;
        _hasFocus = focused;
        FocusChanged.Raise(focused);
    }

    /// <summary>Pauses or resumes the application and its sound. Called by the host (the window or a test).</summary>
    public void SetPaused(bool paused)
    {
        if (paused == _isPaused)
            return;
        Sound.Paused = _isPaused = paused;
        PauseChanged.Raise(paused);
    }

    /// <summary>
    /// Pauses the application and raises <see cref="Quitting"/>. Called by the host after the last frame.
    /// </summary>
    public void Quit()
    {
        if (IsQuitting)
            return;
        IsQuitting = true;
        SetPaused(true);
        Quitting.Raise();
    }
}
