/*
 * Checks a voice's playback: speed, looping, delays, pausing, stopping and changes in mid-sound.
 * The constructor gives every test a fresh voice with a one-second 400 Hz tone at half amplitude,
 * which some tests replace. Time passes for the voice when a test renders samples, calls Advance
 * or runs frames of 1/60 s. The results are read from the samples and from the voice's Position
 * and IsPlaying.
 */
namespace Engine.Tests;

public sealed class VoiceTests : IDisposable
{
    readonly TestWorld _test = new();
    readonly Voice _voice;

    public VoiceTests()
    {
        _voice = Sound.AddVoice();
        _voice.Clip = Tone(1);
    }

    Mixer Sound => _test.World.Sound;

    [Theory]
    [InlineData(8000, 1f, 400)]
    [InlineData(44100, 1f, 400)]
    [InlineData(96000, 1f, 400)]
    [InlineData(48000, 2f, 800)]
    [InlineData(44100, 0.5f, 200)]
    [InlineData(44100, 20f, 8000)]
    public void Pitch_sets_the_speed_at_any_sample_rate(int rate, float speed, double pitch)
    {
        // Nine seconds are enough for the fastest case: at speed 20, rendering 0.25 s uses up 5 s
        // of the clip.
        _voice.Clip = Tone(9, rate);
        _voice.Play();
        _voice.Pitch = speed;
        var samples = Sound.RenderLeftChannel(0.25);
        Assert.Equal(pitch, samples.Pitch(), pitch / 200);
        Assert.Equal(0.5, samples.AmplitudeAt(pitch), 0.02);
        Assert.Equal(0.25 * speed, _voice.Position, 1e-9);
    }

    [Fact]
    public void The_treble_of_a_clip_with_half_the_sample_rate_is_not_mirrored()
    {
        _voice.Clip = new SoundClip("hiss", TestSounds.Wav(1, pitch: 9000, rate: 24000), "hiss.wav");
        _voice.Play();
        var samples = Sound.RenderLeftChannel(0.5);
        Assert.Equal(0.5, samples.AmplitudeAt(9000), 0.02);
        // Doubling the rate without a good filter would mirror the 9000 Hz tone around 12000 Hz,
        // to 24000 - 9000 = 15000 Hz.
        Assert.InRange(samples.AmplitudeAt(24000 - 9000), 0, 0.003);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Playback_ends_at_the_clip_s_length_even_if_muted(bool mute)
    {
        _voice.Mute = mute;
        _voice.Play();
        Assert.Equal(mute, Sound.RenderLeftChannel(0.5).PeakDecibels() < -100);
        // 0.5 s plus 29 frames is 0.983 s, so the voice must still be playing. The 30th frame
        // reaches exactly 1 s and must end it.
        _test.Frames(29);
        Assert.True(_voice.IsPlaying);
        _test.Frames(1);
        Assert.False(_voice.IsPlaying);
        Assert.Equal(0, _voice.Position);
        Assert.Equal("tone", _voice.Clip!.Name);
    }

    [Theory]
    [InlineData("short.wav")]
    [InlineData("long.wav")]
    [InlineData("tone.ogg")]
    [InlineData("steps.ogg")]
    public void A_loop_has_no_seam(string file)
    {
        var bytes = file switch
        {
            "short.wav" => TestSounds.Wav(0.5, rate: 44100),
            "long.wav" => TestSounds.Wav(10.5, rate: 44100),
            _ => TestSounds.File(file),
        };
        _voice.Clip = new SoundClip("a", bytes, file);
        _voice.Loop = true;
        _voice.Play();
        for (var loop = 0; loop < 3; loop++)
        {
            // Positions for the loop: advance to 0.1 s before the end, render 0.08 s as a
            // reference, then 0.04 s across the seam. Half of the last piece lies after the
            // restart, hence the position of 0.02. Later rounds start from there, which is why the
            // current position is subtracted.
            var last = _voice.Clip.Length - 0.1;
            Sound.Advance(last - _voice.Position);
            var before = Sound.RenderLeftChannel(0.08);
            var seam = Sound.RenderLeftChannel(0.04);
            Assert.InRange(seam.MaxCurvature(), 0, 0.012f);
            Assert.InRange(seam.PeakDecibels(), before.PeakDecibels() - 1, before.PeakDecibels() + 1);
            Assert.Equal(0.02, _voice.Position, 1e-6);
        }
        _voice.Loop = false;
        Sound.Advance(_voice.Clip.Length);
        Assert.False(_voice.IsPlaying);
    }

    [Fact]
    public void A_delay_runs_in_real_time_and_counts_as_playing()
    {
        _test.World.Time.Scale = 0;
        _voice.Play(0.5);
        _test.Frames(15);
        Assert.True(_voice.IsPlaying);
        Assert.Equal(0, _voice.Position);
        // 15 frames use up 0.25 s of the delay although the world's time stands still. The other
        // 0.25 s are 12000 silent samples, which leaves 0.05 s of sound. Sample 12000 is the
        // sine's zero start, so the first one checked for sound is 12001.
        var samples = Sound.RenderLeftChannel(0.3);
        Assert.All(samples[..12000], value => Assert.Equal(0, value));
        Assert.NotEqual(0, samples[12001]);
        Assert.Equal(0.05, _voice.Position, 1e-6);
    }

    [Theory]
    [InlineData(0.25, 0.25)]
    [InlineData(7, 1)]
    public void It_can_start_inside_the_clip(double from, double position)
    {
        _voice.Play(from: from);
        // A start beyond the end is clamped to the clip's length: 7 becomes 1. Such a voice then
        // ends as soon as time moves on.
        Assert.Equal(position, _voice.Position, 1e-9);
        Sound.Advance(1 - position + 0.0001);
        Assert.False(_voice.IsPlaying);
    }

    [Fact]
    public void Stop_resets_the_position_and_pause_keeps_it()
    {
        _voice.Play();
        Sound.Advance(0.3);
        _voice.Pause();
        Sound.Advance(0.3);
        Assert.False(_voice.IsPlaying);
        Assert.Equal(0.3, _voice.Position, 1e-9);
        _voice.Play();
        Sound.Advance(0.3);
        Assert.Equal(0.6, _voice.Position, 1e-9);
        _voice.Stop();
        Assert.False(_voice.IsPlaying);
        Assert.Equal(0, _voice.Position);

        // Pausing also keeps what is left of a delay. After 0.1 of 0.2 s, the resumed voice waits
        // another 0.1 s, so 0.15 s later it has played 0.05 s.
        _voice.Play(0.2);
        Sound.Advance(0.1);
        _voice.Pause();
        _voice.Play();
        Sound.Advance(0.15);
        Assert.Equal(0.05, _voice.Position, 1e-9);
    }

    [Fact]
    public void A_voice_without_a_clip_or_a_destroyed_one_does_not_play()
    {
        _voice.Play();
        _voice.Clip = null;
        Assert.False(_voice.IsPlaying);
        // A delay counts as playing, but not without a clip, and setting a position has no effect
        // then either.
        _voice.Play(1);
        _voice.Position = 3;
        Assert.False(_voice.IsPlaying);
        Assert.Equal(0, _voice.Position);

        _voice.Clip = Tone(1);
        _voice.Play();
        _voice.Destroy();
        _voice.Play();
        Assert.False(_voice.Exists());
        Assert.False(_voice.IsPlaying);
        Assert.InRange(Sound.RenderLeftChannel(0.1).PeakDecibels(), -200, -100);
    }

    /// <summary>
    /// The changes look the mixer up through World.Current when they run, because this static data
    /// can't reach the world of a test instance.
    /// </summary>
    public static TheoryData<string, Action<Voice>> Interruptions =>
        new()
        {
            { "volume", voice => voice.Volume = 0.1f },
            { "mute", voice => voice.Mute = true },
            { "level", voice => World.Current.Sound["level"] = -80 },
            { "stop", voice => voice.Stop() },
            { "pause", voice => voice.Pause() },
            { "position", voice => voice.Position = 0.501 },
            { "clip", voice => voice.Clip = null },
            { "destroy", voice => voice.Destroy() },
            { "all", voice => World.Current.Sound.Paused = true },
        };

    [Theory]
    [MemberData(nameof(Interruptions), DisableDiscoveryEnumeration = true)]
    public void Interrupting_a_voice_does_not_click(string what, Action<Voice> change)
    {
        // The group must exist before the change runs, as the "level" case sets the parameter
        // declared here.
        _voice.Group = Sound.AddGroup("Master/Any", "level");
        _voice.Play();
        // Stop at the peak of a wave, where an interruption makes the largest jump.
        var before = Sound.RenderLeftChannel(0.100625);
        // 0.100625 s are 4830 samples, and a wave takes 120. The last sample, 4829, is 29 past a
        // whole wave, next to the peak at 30.
        Assert.Equal(0.5, before[^1], 0.01);
        change(_voice);
        // Both parts are joined so that the step between them is measured too.
        var samples = before.Concat(Sound.RenderLeftChannel(0.1)).ToArray();
        Assert.True(samples.MaxCurvature() < 0.008, $"{what} clicks: {samples.MaxCurvature()}");
    }

    [Fact]
    public void A_clip_starts_without_a_fade_in()
    {
        _voice.Play();
        // Sample 30 is a quarter of the 120-sample wave, so the first peak must already have full
        // height.
        Assert.Equal(0.5, Sound.RenderLeftChannel(0.001)[30], 0.01);
    }

    SoundClip Tone(double seconds, int rate = 48000) => new("tone", TestSounds.Wav(seconds, rate: rate), "tone.wav");

    public void Dispose() => _test.Dispose();
}
