namespace Tarnwick;

/// <summary>
/// A component that takes part in the game: it does its work in <see cref="UpdateLoop"/>, which stands still while the
/// game is paused, and hears of fingers that don't touch the interface.
/// </summary>
public abstract class VelmoBehaviour : Component
{
    /// <summary>Seconds of game time from its start until it takes part.</summary>
    const double SetupDelay = 0.1;

    protected internal bool _paused;

    /// <summary>It also hears of fingers that are over the interface.</summary>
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

    /// <summary>Joins the game's loop.</summary>
    public virtual void Setup() => Services.State?.RegisterBehaviour(this);

    protected override void OnDestroyed() => Services.State?.RemoveBheaviour(this);

    public virtual void HandleInputUp(InputTracker tracker) => _inputDown = false;

    public virtual void HandleInputDown(InputTracker tracker) => _inputDown = true;

    public virtual void GamePaused() { }

    public virtual void GameResumed() { }

    /// <summary>Once a frame, unless the game is paused.</summary>
    public virtual void UpdateLoop() { }

    /// <summary>At each physics step, unless the game is paused.</summary>
    public virtual void FixedUpdateLoop() { }

    /// <summary>Counts towards the next <see cref="PlayIdle"/>; for classes that want one, from their loop.</summary>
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

    /// <summary>What it does when nobody has touched anything for a while.</summary>
    public virtual void PlayIdle() { }

    /// <summary>Calls back after some time in which the game isn't paused. A callback waits only once.</summary>
    public void DelayedCall(Action callback, float delay)
    {
        CancelCalls(callback);
        if (delay <= 0)
            callback();
        else
            CallLater(callback, delay);
    }
}
