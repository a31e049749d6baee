/*
 * Checks how a timeline's sound track starts its clips. Play puts a timeline and a track with the
 * given clips into the stage's world and starts it, and the stage then tells what was heard. A
 * clip is given by its start, its duration and its sound.
 */
namespace Zorvane.Tests;

public sealed class SoundTrackTests : IDisposable
{
    readonly SoundStage _stage = new();

    public void Dispose() => _stage.Dispose();

    /// <summary>
    /// The first clip lasts from 0.1 to 0.4 s. A second one that starts at 0.3 or exactly at 0.4 is
    /// skipped; a gap of 0.02 s is enough for both to play.
    /// </summary>
    [Theory]
    [InlineData(0.1, 0.4, "swoosh")]
    [InlineData(0.1, 0.3, "swoosh")]
    [InlineData(0.1, 0.42, "swoosh swoosh_2")]
    [InlineData(0, 1, "swoosh swoosh_2")]
    public void Touching_or_overlapping_clips_play_only_the_first_sound(double first, double second, string expected)
    {
        Play([new(first, 0.3, new(Sounds.swoosh)), new(second, 0.3, new(Sounds.swoosh_2))]);
        _stage.Hear(3);
        // Cuts the seven characters of " begins" and leaves the name.
        var begun = _stage.Events.Where(e => e.EndsWith(" begins", StringComparison.Ordinal)).Select(e => e[..^7]);
        Assert.Equal(expected, string.Join(' ', begun));
    }

    [Fact]
    public void A_voice_clip_replaces_the_current_line()
    {
        _stage.Sound.VOChannel.Play(Sounds.zv_sting1);
        Play([new(0.5, 0.1, new(Sounds.zv_sting2, isVO: true))]);
        _stage.Hear(0.45);
        Assert.Equal("zv_sting1 50", _stage.Loudness(0.05));
        _stage.Hear(0.05);
        // The tone is heard well beyond the clip's 0.1 s, so the clip's duration doesn't cut the
        // sound.
        Assert.Equal("zv_sting2 50", _stage.Loudness(0.5));
    }

    void Play(List<TimelineClip<TWSoundPlayerBehaviour>> clips)
    {
        var timeline = new Timeline();
        _stage.World.Add(
            new SceneObject("Film")
            {
                timeline,
                new TWSoundPlayerTrack { Clips = clips },
            }
        );
        timeline.Play();
    }
}
