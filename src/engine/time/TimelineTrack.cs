namespace Engine;

/// <summary>Part of a timeline: derive from the one with clips.</summary>
public abstract class TimelineTrack : Component
{
    internal abstract double Length { get; }

    internal abstract void Show(double time);
}

/// <summary>Something that a track does for a while, in seconds from the timeline's start.</summary>
public sealed record TimelineClip<T>(double Start, double Length, T Content);

/// <summary>A clip at one moment.</summary>
/// <param name="Content">What the clip is about.</param>
/// <param name="Weight">1 while it is alone, 0 while it isn't on; where two overlap, one fades into the other.</param>
/// <param name="Time">Seconds into the clip.</param>
/// <param name="Length">Seconds that it lasts.</param>
public readonly record struct ClipMoment<T>(T Content, float Weight, double Time, double Length);

/// <summary>Clips of one kind, and what they do to the game.</summary>
public abstract class TimelineTrack<T> : TimelineTrack
{
    ClipMoment<T>[] _moments = [];

    /// <summary>In order of their start.</summary>
    public List<TimelineClip<T>> Clips { get; set; } = [];

    internal override double Length => Clips.Count == 0 ? 0 : Clips[^1].Start + Clips[^1].Length;

    /// <summary>Called in each frame of the timeline, and once with no clip on when it ends.</summary>
    protected abstract void Show(ReadOnlySpan<ClipMoment<T>> clips);

    internal override void Show(double time)
    {
        if (_moments.Length != Clips.Count)
            _moments = new ClipMoment<T>[Clips.Count];
        for (var i = 0; i < _moments.Length; i++)
        {
            var clip = Clips[i];
            var at = time - clip.Start;
            var isOn = at >= -Clock.Tolerance && at < clip.Length - Clock.Tolerance;
            var weight = isOn ? 1.0 : 0;
            if (isOn && i > 0 && Overlap(i - 1) is > 0 and var before)
                weight = Math.Min(weight, at / before);
            if (isOn && i + 1 < _moments.Length && Overlap(i) is > 0 and var after)
                weight = Math.Min(weight, (clip.Length - at) / after);
            _moments[i] = new ClipMoment<T>(clip.Content, (float)weight, Math.Clamp(at, 0, clip.Length), clip.Length);
        }
        Show(_moments);
    }

    /// <summary>Seconds that a clip shares with the next one.</summary>
    double Overlap(int clip) => Clips[clip].Start + Clips[clip].Length - Clips[clip + 1].Start;
}
