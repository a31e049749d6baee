namespace Tarnwick;

/// <summary>
/// A timeline track that steps through flipbook clips, each stretched to its length on the track. A clip's content is
/// its index in the animator. Of overlapping clips the one with the highest weight shows, and the earlier of equals.
/// </summary>
public sealed class SpriteFrameTimeLineTrack : TimelineTrack<int>
{
    public SpriteAnimator? Binding { get; set; }

    protected override void Evaluate(ReadOnlySpan<ClipSample<int>> clips)
    {
        if (!Binding.Exists())
            return;
        var highestWeight = 0f;
        foreach (var clip in clips)
        {
            if (clip.Weight <= highestWeight)
                continue;
            highestWeight = clip.Weight;
            var frames = Binding.Clips[clip.Content].Sprites.Length;
            var frame = (int)Math.Round(clip.Time / clip.Length * frames);
            if (frame < frames)
                Binding.Show(clip.Content, frame);
        }
    }
}
