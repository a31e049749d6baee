namespace Tarnwick;

/// <summary>
/// Base class of gameplay components. <see cref="GameState"/> calls their <see cref="UpdateLoop"/> while the game isn't
/// paused, and sends them presses and releases that aren't over the UI.
/// </summary>
public abstract class VelmoBehaviour : Component
{
    /// <summary>Seconds of game time between the start hook and <see cref="Setup"/>.</summary>
    const double SetupDelay = 0.1;

    HashSet<Action>? _delayedCallbacks;

    protected internal bool _paused;

    /// <summary>True if this behaviour also receives presses and releases that are over the UI.</summary>
    protected internal bool _canStartOverUI;
    protected float _idleCounter;
    protected float _idleTime = 15;
    protected bool _canPlayIdle;
    protected bool _inputDown;
    protected internal InputTracker? _currentTracker;

    protected override void OnStarted()
    {
        _paused = Services.State is { } state && state.IsPaused();
        CallLater(Setup, SetupDelay);
    }

    /// <summary>Registers this behaviour with <see cref="GameState"/>, which starts its updates.</summary>
    public virtual void Setup() => Services.State?.RegisterBehaviour(this);

    protected override void OnDestroyed() => Services.State?.RemoveBheaviour(this);

    public virtual void HandleInputUp(InputTracker tracker) => _inputDown = false;

    public virtual void HandleInputDown(InputTracker tracker) => _inputDown = true;

    /// <summary>Marks this behaviour as paused, and then calls <see cref="GamePaused"/>.</summary>
    public void GameService_State_GamePaused()
    {
        _paused = true;
        GamePaused();
    }

    public void GameService_State_GameResumed()
    {
        _paused = false;
        GameResumed();
    }

    public virtual void GamePaused() { }

    public virtual void GameResumed() { }

    /// <summary>Called once per frame while this behaviour is enabled and the game isn't paused.</summary>
    public virtual void UpdateLoop() { }

    /// <summary>Called at each physics step while the game isn't paused.</summary>
    public virtual void FixedUpdateLoop() { }

    /// <summary>
    /// Advances the idle timer and calls <see cref="PlayIdle"/> when it expires. Subclasses that want this call it from
    /// <see cref="UpdateLoop"/>.
    /// </summary>
    public virtual void UpdateIdle()
    {
        if (_canPlayIdle && _idleCounter < _idleTime)
        {
            _idleCounter += World.Time.FrameTime;
            return;
        }
        if (_canPlayIdle)
            PlayIdle();
        ResetIdle();
    }

    public virtual void ResetIdle() => _idleCounter = 0;

    /// <summary>Called by <see cref="UpdateIdle"/> when the idle timer expires.</summary>
    public virtual void PlayIdle() { }

    public int RandomiseIndex(IReadOnlyList<string> sounds) => World.Random.Next(sounds.Count);

    /// <summary>Advances an index through a list of sounds, from the last to the first, and returns that sound.</summary>
    public static string GetNextIdleSounds(IReadOnlyList<string> sounds, ref int index) =>
        sounds[index = index + 1 < sounds.Count ? index + 1 : 0];

    /// <summary>
    /// Calls back after a delay in seconds of game time, or at once if the delay isn't positive. Replaces any pending
    /// call of the same callback.
    /// </summary>
    public void DelayedCall(Action callback, float delay)
    {
        CancelCalls(callback);
        if (delay <= 0)
        {
            callback();
            return;
        }
        (_delayedCallbacks ??= []).Add(callback);
        CallLater(callback, delay);
    }

    /// <summary>Cancels what <see cref="DelayedCall"/> has scheduled. Other calls, such as the set-up, stay.</summary>
    public void StopAllDelayedCalls()
    {
        foreach (var callback in _delayedCallbacks ?? [])
            CancelCalls(callback);
        _delayedCallbacks = null;
    }
}
