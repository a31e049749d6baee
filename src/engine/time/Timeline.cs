namespace Engine;

/// <summary>
/// Plays the <see cref="TimelineTrack"/>s on its object and descendants in parallel. It starts on <see cref="Play"/>,
/// and resets to time 0 when it ends.
/// </summary>
public sealed class Timeline : Component
{
    readonly List<TimelineTrack> _tracks = [];

    /// <summary>If true, the timeline restarts at its end instead of stopping.</summary>
    public bool Loop { get; set; }

    /// <summary>The playback position in seconds; may be set at any time.</summary>
    [NotAuthored]
    public double Time { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>Starts or resumes playback at <see cref="Time"/>.</summary>
    public void Play()
    {
        if (IsPlaying)
            return;
        _tracks.Clear();
        Object.GetAllInChildren(_tracks);
        IsPlaying = true;
    }

    public void Pause() => IsPlaying = false;

    public void Stop()
    {
        IsPlaying = false;
        Time = 0;
        Evaluate(-1);
    }

    protected internal override void OnAnimate()
    {
        if (!IsPlaying || World.Time.FrameTime <= 0)
            return;
        var length = 0.0;
        foreach (var track in _tracks)
            length = Math.Max(length, track.Length);
        var now = Time;
        Time += World.Time.FrameTime;
        var isOver = Time >= length - Clock.Tolerance;
        if (isOver && Loop)
            Time = Math.Max(0, Time - length);
        Evaluate(now);
        if (isOver && !Loop)
            Stop();
    }

    void Evaluate(double time)
    {
        foreach (var track in _tracks)
            if (track.IsActive)
                track.Evaluate(time);
    }
}
