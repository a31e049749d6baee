using System.Numerics;

namespace Tarnwick;

/// <summary>
/// Updates every <see cref="VelmoBehaviour"/> in order of registration, pauses and resumes the game, and forwards the
/// presses and releases of one finger at a time to the behaviours.
/// </summary>
[FrameOrder(-10)]
public sealed class GameState : AbstractService
{
    // A behaviour removed during an iteration leaves a null entry until the outermost iteration ends.
    readonly List<VelmoBehaviour?> _behaviours = [];
    int _iterationDepth;

    bool _paused;
    bool _muted;
    InputTracker? _currentTracker;

    public Signal GamePaused { get; } = new();
    public Signal GameResumed { get; } = new();
    public Signal GameMuted { get; } = new();
    public Signal GameUnmuted { get; } = new();

    public override void Setup() => SetInputSubscribed(true);

    void SetInputSubscribed(bool subscribed)
    {
        if (subscribed)
        {
            Services.Input.EventPressed.Add(InternalInputDown);
            Services.Input.EventReleased.Add(InternalInputUp);
        }
        else
        {
            Services.Input.EventPressed.Remove(InternalInputDown);
            Services.Input.EventReleased.Remove(InternalInputUp);
        }
    }

    public void RegisterBehaviour(VelmoBehaviour behaviour)
    {
        if (!_behaviours.Contains(behaviour))
            _behaviours.Add(behaviour);
    }

    public void RemoveBheaviour(VelmoBehaviour behaviour)
    {
        var index = _behaviours.IndexOf(behaviour);
        if (index < 0)
            return;
        if (_iterationDepth > 0)
            _behaviours[index] = null;
        else
            _behaviours.RemoveAt(index);
    }

    /// <summary>Unregisters the behaviours that have been destroyed.</summary>
    public void ClearBehaviours()
    {
        foreach (var behaviour in _behaviours.ToArray())
            if (behaviour is { IsDestroyed: true })
                RemoveBheaviour(behaviour);
    }

    public bool IsPaused() => _paused;

    public bool IsMuted() => _muted;

    protected override void OnFrame()
    {
        if (!_paused)
            ForEach(static behaviour =>
            {
                if (behaviour.Enabled)
                    behaviour.UpdateLoop();
            });
    }

    protected override void OnStep()
    {
        if (!_paused)
            ForEach(static behaviour => behaviour.FixedUpdateLoop());
    }

    /// <summary>
    /// Calls the action for each behaviour, including those registered during the iteration. An exception is logged and
    /// the iteration continues.
    /// </summary>
    void ForEach(Action<VelmoBehaviour> action)
    {
        _iterationDepth++;
        for (var i = 0; i < _behaviours.Count; i++)
        {
            if (_behaviours[i] is not { } behaviour)
                continue;
            try
            {
                action(behaviour);
            }
            catch (Exception failure)
            {
                World.Log.Error(behaviour.ToString(), failure);
            }
        }
        if (--_iterationDepth == 0)
            _behaviours.RemoveAll(static behaviour => behaviour is null);
    }

    /// <summary>
    /// Pauses or resumes game time and sound effects; anything on real time keeps running. A held finger is reported as
    /// released first.
    /// </summary>
    public void PauseGame(bool paused)
    {
        if (_currentTracker is { } held)
            InternalInputUp(held);
        _paused = paused;
        if (paused)
        {
            Services.Sound.SFXChannel.PauseAudio();
            GamePaused.Raise();
            ForEach(static behaviour => behaviour.GameService_State_GamePaused());
        }
        else
        {
            Services.Sound.SFXChannel.ResumeAudio();
            GameResumed.Raise();
            ForEach(static behaviour => behaviour.GameService_State_GameResumed());
        }
        SetInputSubscribed(!paused);
        World.Time.Scale = paused ? 0 : 1;
        _currentTracker = null;
    }

    public void ToggleMuteAudio() => MuteAudio(!_muted, save: true);

    public void MuteAudio(bool mute, bool save)
    {
        _muted = mute;
        var profile = Services.Save.GetActiveProfile();
        profile.Muted = mute;
        if (save)
            Services.Save.Save(profile);
        Services.Sound.SFXChannel.Mute(mute);
        Services.Sound.BGChannel.Mute(mute);
        (mute ? GameMuted : GameUnmuted).Raise();
    }

    public void InternalInputDown(InputTracker tracker)
    {
        if (World.Ui.Pointer(tracker.FingerId).IsStray)
            return;
        if (_currentTracker is { } tracked)
        {
            if (tracked.FingerId == tracker.FingerId)
                return;
            _currentTracker = null;
            Run(ChangeTracker(tracker));
            return;
        }
        if (_paused)
            return;
        _currentTracker = tracker;
        Dispatch(tracker, tracker, static (behaviour, tracker) => behaviour.HandleInputDown(tracker));
    }

    public void InternalInputUp(InputTracker tracker)
    {
        if (tracker != _currentTracker || _paused)
            return;
        _currentTracker = null;
        Dispatch(tracker, null, static (behaviour, tracker) => behaviour.HandleInputUp(tracker));
    }

    void Dispatch(InputTracker tracker, InputTracker? held, Action<VelmoBehaviour, InputTracker> handler)
    {
        var blocked = IsPointerOverUIObject(tracker.Position);
        ForEach(behaviour =>
        {
            if (blocked && !behaviour._canStartOverUI)
                return;
            behaviour._currentTracker = held;
            handler(behaviour, tracker);
        });
    }

    public bool IsPointerOverUIObject(Vector3 position) =>
        World.Ui.HitTest(new Vector2(position.X, position.Y)) is not null;

    /// <summary>Switches to another finger one frame later, unless it has been released by then.</summary>
    IEnumerator<Wait> ChangeTracker(InputTracker tracker)
    {
        yield return Wait.Frame;
        if (tracker.Alive)
            InternalInputDown(tracker);
    }
}
