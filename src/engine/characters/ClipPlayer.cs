namespace Engine;

/// <summary>Plays one named clip at a time on request. A simpler alternative to <see cref="Animator"/>.</summary>
public sealed class ClipPlayer : Component
{
    readonly ClipPlayback _playback;
    bool _isRunning;

    public ClipPlayer() => _playback = new ClipPlayback(this);

    public List<AnimationClip> Clips { get; set; } = [];

    public float Speed { get; set; } = 1;

    /// <summary>If true, the player uses real time and keeps running while the game is paused.</summary>
    public bool RealTime { get; set; }

    /// <summary>Raised for each clip event, with its method name and argument.</summary>
    public Signal<string, string> EventReached => _playback.EventReached;

    public bool IsPlaying => _isRunning && _playback.Clip is { } clip && (clip.Loop || !_playback.HasEnded);

    /// <summary>The elapsed fraction of the current clip, from 0 to 1.</summary>
    public float Progress => _playback.Clip is { Length: > 0 } clip ? (float)(_playback.Time / clip.Length) : 0;

    /// <summary>Adds a clip under a name, replacing any clip of that name.</summary>
    public void Add(string name, AnimationClip clip)
    {
        Clips.RemoveAll(other => other.Name == name);
        Clips.Add(clip with { Name = name });
    }

    /// <summary>
    /// Plays the named clip, or the first clip for null, from its start. Does nothing for an unknown name.
    /// </summary>
    public void Play(string? name = null)
    {
        if (Find(name) is not { } clip)
            return;
        _isRunning = true;
        _playback.Play(clip);
    }

    /// <summary>Stops playback and keeps the current pose.</summary>
    public void Stop() => _isRunning = false;

    /// <summary>Stops playback and applies a clip's pose at the given time, without raising its events.</summary>
    public void Sample(string name, double seconds)
    {
        _isRunning = false;
        if (Find(name) is { } clip)
            _playback.Sample(clip, seconds);
    }

    protected internal override void OnAnimate()
    {
        var seconds = (RealTime ? World.Time.RealFrameTime : World.Time.FrameTime) * Speed;
        if (IsPlaying && seconds > 0)
            _playback.Advance(seconds);
    }

    AnimationClip? Find(string? name) => Clips.Find(clip => name is null || clip.Name == name);
}
