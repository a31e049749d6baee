namespace Engine;

/// <summary>
/// Plays the tracks on its object and below it side by side, only when told. At its end it goes back to its start.
/// </summary>
public sealed class Timeline : Component
{
    readonly List<TimelineTrack> _tracks = [];

    /// <summary>Begins again at its end instead of stopping.</summary>
    public bool Loop { get; set; }

    /// <summary>Seconds into it; may be set at any time.</summary>
    [NotAuthored]
    public double Time { get; set; }

    public bool IsPlaying { get; private set; }

    /// <summary>From its start, or from where it was paused.</summary>
    public void Play()
    {
        if (IsPlaying)
            return;
        _tracks.Clear();
        Object.GetAllBelow(_tracks);
        IsPlaying = true;
    }

    public void Pause() => IsPlaying = false;

    public void Stop()
    {
        IsPlaying = false;
        Time = 0;
        Show(-1);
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
        Show(now);
        if (isOver && !Loop)
            Stop();
    }

    void Show(double time)
    {
        foreach (var track in _tracks)
            if (track.IsActive)
                track.Show(time);
    }
}
