namespace Engine;

/// <summary>A track of a <see cref="Timeline"/>. Derive from <see cref="TimelineTrack{T}"/>.</summary>
public abstract class TimelineTrack : Component
{
    internal abstract double Length { get; }

    internal abstract void Evaluate(double time);
}

/// <summary>
/// A clip on a timeline track. Its start and length are in seconds, measured from the timeline's start.
/// </summary>
public sealed record TimelineClip<T>(double Start, double Length, T Content);

/// <summary>The state of a timeline clip at the current playback position.</summary>
/// <param name="Content">The clip's content.</param>
/// <param name="Weight">1 while the clip plays alone, 0 while it doesn't play; overlapping clips cross-fade.</param>
/// <param name="Time">Seconds since the clip's start.</param>
/// <param name="Length">The clip's duration in seconds.</param>
public readonly record struct ClipSample<T>(T Content, float Weight, double Time, double Length);

/// <summary>A timeline track with clips of one content type. A subclass applies the clips to the game.</summary>
public abstract class TimelineTrack<T> : TimelineTrack
{
    ClipSample<T>[] _samples = [];

    /// <summary>The clips, which must be sorted by start time.</summary>
    public List<TimelineClip<T>> Clips { get; set; } = [];

    internal override double Length => Clips.Count == 0 ? 0 : Clips[^1].Start + Clips[^1].Length;

    /// <summary>
    /// Applies the clips' current state. Called in each frame of playback, and with all weights 0 when the timeline
    /// stops.
    /// </summary>
    protected abstract void Evaluate(ReadOnlySpan<ClipSample<T>> clips);

    internal override void Evaluate(double time)
    {
        if (_samples.Length != Clips.Count)
            _samples = new ClipSample<T>[Clips.Count];
        for (var i = 0; i < _samples.Length; i++)
        {
            var clip = Clips[i];
            var at = time - clip.Start;
            var isPlaying = at >= -Clock.Tolerance && at < clip.Length - Clock.Tolerance;
            var weight = isPlaying ? 1.0 : 0;
            if (isPlaying && i > 0 && Overlap(i - 1) is > 0 and var before)
                weight = Math.Min(weight, at / before);
            if (isPlaying && i + 1 < _samples.Length && Overlap(i) is > 0 and var after)
                weight = Math.Min(weight, (clip.Length - at) / after);
            _samples[i] = new ClipSample<T>(clip.Content, (float)weight, Math.Clamp(at, 0, clip.Length), clip.Length);
        }
        Evaluate(_samples);
    }

    /// <summary>Returns the seconds by which a clip overlaps the next one.</summary>
    double Overlap(int clip) => Clips[clip].Start + Clips[clip].Length - Clips[clip + 1].Start;
}
