namespace Engine;

// The application's lifecycle: pausing, resuming and quitting.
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

    public bool IsQuitting { get; private set; }

    /// <summary>True once <see cref="Close"/> has been called.</summary>
    public bool CloseRequested { get; private set; }

    /// <summary>Asks the host to close the game after this frame.</summary>
    public void Close() => CloseRequested = true;

    bool _isPaused;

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
