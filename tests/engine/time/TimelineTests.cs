/*
 * Plays two overlapping clips on a timeline, with a pause in the middle, and compares the frames
 * in which the clips' weights change.
 */
namespace Engine.Tests;

public sealed class TimelineTests : IDisposable
{
    readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    /// <summary>Records the playing clips and their weights in tenths, whenever these change.</summary>
    sealed class RecordingTrack : TimelineTrack<string>
    {
        string _last = "";

        public List<string> Events = [];

        protected override void Evaluate(ReadOnlySpan<ClipSample<string>> clips)
        {
            // Clips at or below 0.05 are left out, as their weight would be shown as 0.
            var now = "";
            foreach (var clip in clips)
                if (clip.Weight > 0.05f)
                    now += $"{clip.Content}{MathF.Round(clip.Weight * 10)}";
            if (now != _last)
                Events.Add($"{World.Time.Frame}:{now}");
            _last = now;
        }
    }

    [Fact]
    public void Clips_begin_overlap_and_end_in_their_time_and_the_timeline_goes_back_to_its_start()
    {
        var timeline = new Timeline();
        var notes = new RecordingTrack { Events = _test.Events, Clips = [new(0.1, 0.1, "a"), new(0.15, 0.1, "b")] };
        _test.World.Add(new SceneObject("film") { timeline, notes });
        _test.Frames(5);
        Assert.Empty(_test.Events);

        timeline.Play();
        _test.Frames(10);
        Assert.Equal(10 / 60.0, timeline.Time, 3);
        timeline.Pause();
        _test.Frames(5);
        timeline.Play();
        _test.Frames(5);
        Assert.False(timeline.IsPlaying);
        Assert.Equal(0, timeline.Time);
        // The weights belong to the time before the frame's step. Frame 21 shows 10/60 s, a third
        // of the way through the overlap from 0.15 to 0.2 s, hence a7b3. The end at 0.25 s comes
        // in frame 25, the fifth after the pause.
        Assert.Equal("12:a10 21:a7b3 22:a3b7 23:b10 25:", _test.TakeEvents());
    }
}
