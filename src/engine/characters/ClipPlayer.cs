namespace Engine;

/// <summary>Plays clips by name on its object, one at a time and only when told: for what needs no animator.</summary>
public sealed class ClipPlayer : Component
{
    readonly Playback _playback;
    bool _isOn;

    public ClipPlayer() => _playback = new Playback(this);

    public List<AnimationClip> Clips { get; set; } = [];

    public float Speed { get; set; } = 1;

    /// <summary>Runs on while the game is paused.</summary>
    public bool RealTime { get; set; }

    /// <summary>Raised by each clip event with its call and its text.</summary>
    public Signal<string, string> Called => _playback.Called;

    public bool IsPlaying => _isOn && _playback.Clip is { } clip && (clip.Loop || !_playback.HasEnded);

    /// <summary>How much of the clip is over, from 0 to 1.</summary>
    public float Progress => _playback.Clip is { Length: > 0 } clip ? (float)(_playback.Time / clip.Length) : 0;

    /// <summary>Adds a clip under a name, in place of the one that had it.</summary>
    public void Add(string name, AnimationClip clip)
    {
        Clips.RemoveAll(other => other.Name == name);
        Clips.Add(clip with { Name = name });
    }

    /// <summary>From its start; an unknown name does nothing. Without a name, the first clip.</summary>
    public void Play(string? name = null)
    {
        if (Find(name) is not { } clip)
            return;
        _isOn = true;
        _playback.Play(clip);
    }

    /// <summary>Leaves everything where it is.</summary>
    public void Stop() => _isOn = false;

    /// <summary>Shows a clip as it is at a time, while nothing plays.</summary>
    public void Show(string name, double seconds)
    {
        _isOn = false;
        if (Find(name) is { } clip)
            _playback.Show(clip, seconds);
    }

    protected internal override void OnAnimate()
    {
        var seconds = (RealTime ? World.Time.RealFrameTime : World.Time.FrameTime) * Speed;
        if (IsPlaying && seconds > 0)
            _playback.Advance(seconds);
    }

    AnimationClip? Find(string? name) => Clips.Find(clip => name is null || clip.Name == name);
}
