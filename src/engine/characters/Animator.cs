namespace Engine;

/// <summary>
/// Plays the clips of its object as the game tells it by triggers, flags and numbers. A name that its graph doesn't know
/// does nothing. Hidden, it forgets what it was told; shown again, it begins anew.
/// </summary>
public sealed class Animator : Component
{
    readonly Playback _playback;
    readonly HashSet<string> _triggers = [];
    readonly HashSet<string> _flags = [];
    readonly Dictionary<string, float> _numbers = [];
    AnimationState? _state;

    public Animator() => _playback = new Playback(this);

    public required AnimationGraph Graph { get; set; }

    /// <summary>Found by their names.</summary>
    public required List<AnimationClip> Clips { get; set; }

    /// <summary>0 freezes it: no state changes either.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Runs on while the game is paused, as the interface does.</summary>
    public bool RealTime { get; set; }

    /// <summary>Raised by each clip event with its call and its text.</summary>
    public Signal<string, string> Called => _playback.Called;

    /// <summary>The name of the state that it is in.</summary>
    public string State => _state?.Name ?? "";

    /// <summary>Asks once for a change; it is kept until some change uses it up.</summary>
    public void Trigger(string name) => _triggers.Add(name);

    public void ClearTrigger(string name) => _triggers.Remove(name);

    /// <summary>Sets a flag, which may have the name of a trigger.</summary>
    public void Set(string name, bool on)
    {
        if (on)
            _flags.Add(name);
        else
            _flags.Remove(name);
    }

    public void Set(string name, float number) => _numbers[name] = number;

    /// <summary>Goes to a state whatever leads there.</summary>
    public void Play(string state, float blend = 0)
    {
        if (Array.Find(Graph.States, other => other.Name == state) is not { } next)
            return;
        _state = next;
        if (Clips.Find(clip => clip.Name == (next.Clip ?? next.Name)) is { } clip)
            _playback.Play(clip, blend);
        else
            _playback.Stop();
    }

    /// <summary>Moves on at once, as when time has passed: so that copies of one thing don't move in step.</summary>
    public void Advance(double seconds)
    {
        Begin();
        if (_state is null)
            return;
        if (FindOpen(Graph.Always) is { } always)
            Play(always.To, always.Blend);
        else if (FindOpen(_state.Changes) is { } own)
            Play(own.To, own.Blend);
        _playback.Advance(seconds * (_state.Pace is { } pace ? _numbers.GetValueOrDefault(pace, 1) : 1));
    }

    protected internal override void OnEnabled() => Begin();

    protected internal override void OnAnimate()
    {
        var seconds = (RealTime ? World.Time.RealFrameTime : World.Time.FrameTime) * Speed;
        if (seconds > 0)
            Advance(seconds);
    }

    protected internal override void OnDisabled()
    {
        if (Object.ActiveInTree)
            return;
        _state = null;
        _triggers.Clear();
        _flags.Clear();
        _numbers.Clear();
    }

    void Begin()
    {
        if (_state is null && Graph.States.Length > 0)
            Play(Graph.States[0].Name);
    }

    AnimationChange? FindOpen(AnimationChange[] changes)
    {
        foreach (var change in changes)
        {
            if (change.AtEnd && !_playback.HasEnded)
                continue;
            if (change.Unless is { } unless && _flags.Contains(unless))
                continue;
            var pulled = change.When is { } when && _triggers.Remove(when);
            if (change.When is { } flag && !pulled && !_flags.Contains(flag))
                continue;
            // A flag that stays set doesn't begin its state again and again; a trigger does.
            if (pulled || change.To != _state!.Name)
                return change;
        }
        return null;
    }
}
