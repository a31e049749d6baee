namespace Engine;

/// <summary>
/// Plays clips on its object according to an <see cref="AnimationGraph"/>, driven by triggers, flags and numbers.
/// Unknown parameter names are ignored. Deactivating the object clears the parameters and resets the state.
/// </summary>
public sealed class Animator : Component
{
    readonly ClipPlayback _playback;
    readonly HashSet<string> _triggers = [];
    readonly HashSet<string> _flags = [];
    readonly Dictionary<string, float> _numbers = [];
    AnimationState? _state;

    public Animator() => _playback = new ClipPlayback(this);

    public required AnimationGraph Graph { get; set; }

    /// <summary>The clips that the graph's states refer to by name.</summary>
    public required List<AnimationClip> Clips { get; set; }

    /// <summary>Playback speed multiplier. 0 freezes the animator, including its transitions.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>If true, the animator uses real time and keeps running while the game is paused.</summary>
    public bool RealTime { get; set; }

    /// <summary>The name of the current state, or "" if the animator hasn't started.</summary>
    public string State => _state?.Name ?? "";

    /// <summary>Sets a trigger. It stays set until a transition consumes it.</summary>
    public void Trigger(string name) => _triggers.Add(name);

    public void ClearTrigger(string name) => _triggers.Remove(name);

    /// <summary>Sets or clears a flag. A flag may share its name with a trigger.</summary>
    public void Set(string name, bool on)
    {
        if (on)
            _flags.Add(name);
        else
            _flags.Remove(name);
    }

    public void Set(string name, float number) => _numbers[name] = number;

    /// <summary>Returns a number's value, or 0 if it has never been set.</summary>
    public float GetNumber(string name) => _numbers.GetValueOrDefault(name);

    /// <summary>Switches to a state directly, ignoring transitions. Does nothing for an unknown state.</summary>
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

    /// <summary>
    /// Takes a pending transition and advances the animation immediately. Useful for putting copies of an object out of
    /// phase.
    /// </summary>
    public void Advance(double seconds)
    {
        EnterInitialState();
        if (_state is null)
            return;
        if (FindTransition(Graph.AnyStateTransitions) is { } fromAnyState)
            Play(fromAnyState.To, fromAnyState.Blend);
        else if (FindTransition(_state.Transitions) is { } fromCurrent)
            Play(fromCurrent.To, fromCurrent.Blend);
        _playback.Advance(
            seconds * (_state.SpeedParameter is { } parameter ? _numbers.GetValueOrDefault(parameter, 1) : 1)
        );
    }

    protected internal override void OnEnabled() => EnterInitialState();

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

    void EnterInitialState()
    {
        if (_state is null && Graph.States.Length > 0)
            Play(Graph.States[0].Name);
    }

    AnimationTransition? FindTransition(AnimationTransition[] transitions)
    {
        foreach (var transition in transitions)
        {
            if (transition.AtEnd && !_playback.HasEnded)
                continue;
            if (transition.Unless is { } unless && _flags.Contains(unless))
                continue;
            var isTriggered = transition.When is { } when && _triggers.Remove(when);
            if (transition.When is { } flag && !isTriggered && !_flags.Contains(flag))
                continue;
            // A trigger restarts the current state; a flag that stays set doesn't.
            if (isTriggered || transition.To != _state!.Name)
                return transition;
        }
        return null;
    }
}
