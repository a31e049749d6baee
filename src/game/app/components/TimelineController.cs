namespace Tarnwick;

/// <summary>Plays the <see cref="Timeline"/> on its object, and reports when it has ended or wrapped around.</summary>
public sealed class TimelineController : Component
{
    [NotAuthored]
    public Action? TimelineComplete;

    Timeline _director = null!;
    double _prevTime;

    public bool IsPlaying { get; private set; }

    protected override void OnCreated() => _director = Object.Require<Timeline>();

    /// <summary>Starts or resumes the timeline.</summary>
    public void Play()
    {
        _director.Play();
        (IsPlaying, _prevTime) = (true, _director.Time);
    }

    public void Pause()
    {
        _director.Pause();
        IsPlaying = false;
    }

    public void Stop()
    {
        _director.Stop();
        IsPlaying = false;
    }

    /// <summary>Sets <see cref="TimelineComplete"/>, and returns this controller.</summary>
    public TimelineController OnComplete(Action callback)
    {
        TimelineComplete = callback;
        return this;
    }

    protected override void OnFrame()
    {
        if (!IsPlaying)
            return;
        IsPlaying = _director.IsPlaying && _director.Time >= _prevTime;
        _prevTime = _director.Time;
        if (!IsPlaying)
            TimelineComplete?.Invoke();
    }
}
