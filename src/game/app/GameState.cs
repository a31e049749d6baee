using System.Numerics;

namespace Tarnwick;

/// <summary>
/// Runs the game's behaviours in the order in which they joined, pauses them all at once, and hands them the one finger
/// that isn't on the interface.
/// </summary>
[FrameOrder(-10)]
public sealed class GameState : AbstractService
{
    // Whoever leaves during a walk leaves a gap until its end.
    readonly List<VelmoBehaviour?> _behaviours = [];
    int _walks;

    bool _paused;
    bool _muted;
    InputTracker? _currentTracker;

    public Signal GamePaused { get; } = new();
    public Signal GameResumed { get; } = new();
    public Signal GameMuted { get; } = new();
    public Signal GameUnmuted { get; } = new();

    public override void Setup() => ListenToInput(true);

    void ListenToInput(bool on)
    {
        if (on)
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
        var place = _behaviours.IndexOf(behaviour);
        if (place < 0)
            return;
        if (_walks > 0)
            _behaviours[place] = null;
        else
            _behaviours.RemoveAt(place);
    }

    /// <summary>Forgets those whose objects are gone.</summary>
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

    /// <summary>Those that join meanwhile come too; one that fails doesn't keep the others from their turn.</summary>
    void ForEach(Action<VelmoBehaviour> action)
    {
        _walks++;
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
        if (--_walks == 0)
            _behaviours.RemoveAll(static behaviour => behaviour is null);
    }

    /// <summary>Pausing stops game time and everything that runs on it; what runs on real time goes on.</summary>
    public void PauseGame(bool paused)
    {
        if (_currentTracker is { } held)
            InternalInputUp(held);
        _paused = paused;
        if (paused)
        {
            Services.Sound.SFXChannel.PauseAudio();
            GamePaused.Raise();
            ForEach(static behaviour =>
            {
                behaviour._paused = true;
                behaviour.GamePaused();
            });
        }
        else
        {
            Services.Sound.SFXChannel.ResumeAudio();
            GameResumed.Raise();
            ForEach(static behaviour =>
            {
                behaviour._paused = false;
                behaviour.GameResumed();
            });
        }
        ListenToInput(!paused);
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
        Tell(tracker, tracker, static (behaviour, tracker) => behaviour.HandleInputDown(tracker));
    }

    public void InternalInputUp(InputTracker tracker)
    {
        if (tracker != _currentTracker || _paused)
            return;
        _currentTracker = null;
        Tell(tracker, null, static (behaviour, tracker) => behaviour.HandleInputUp(tracker));
    }

    void Tell(InputTracker tracker, InputTracker? held, Action<VelmoBehaviour, InputTracker> tell)
    {
        var blocked = IsPointerOverUIObject(tracker.Position);
        ForEach(behaviour =>
        {
            if (blocked && !behaviour._canStartOverUI)
                return;
            behaviour._currentTracker = held;
            tell(behaviour, tracker);
        });
    }

    public bool IsPointerOverUIObject(Vector3 position) =>
        World.Interface.HitTest(new Vector2(position.X, position.Y)) is not null;

    /// <summary>Another finger takes over one frame later, unless it is up again by then.</summary>
    IEnumerator<Wait> ChangeTracker(InputTracker tracker)
    {
        yield return Wait.Frame;
        if (tracker.Alive)
            InternalInputDown(tracker);
    }
}
