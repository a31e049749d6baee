using Xunit;

namespace Engine.Tests;

public sealed class MixerTests : IDisposable
{
    readonly SoundLab _lab = new();

    public void Dispose() => _lab.Dispose();

    [Theory]
    [InlineData(1, 0, 0, 0)]
    [InlineData(0.5, 0, 0, -6.02)]
    [InlineData(1, -20, 0, -20)]
    [InlineData(0.5, -20, -10, -36.02)]
    [InlineData(7, 12, 0, 0)]
    [InlineData(1, -80, 0, -120)]
    [InlineData(1, 0, -80, -120)]
    public void A_voice_is_as_loud_as_its_volume_and_all_groups_above_it_allow(
        float volume,
        float group,
        float master,
        double expected
    )
    {
        var voice = _lab.Voice(SoundLab.Tone(1), loop: true);
        voice.Volume = volume;
        _lab.Mixer.FindParameter("musicVolume")!.Level = group;
        _lab.Mixer.FindGroup("Master")!.Level = master;
        voice.Play();

        Assert.Equal(expected, SoundLab.Loudness(_lab.Render(1)), 0.05);
    }

    [Theory]
    [InlineData(48_000, 1)]
    [InlineData(44_100, 1)]
    [InlineData(8_000, 1)]
    [InlineData(22_050, 1.5)]
    [InlineData(44_100, 0.5)]
    public void A_tone_keeps_its_pitch_at_any_sample_rate_and_follows_the_speed(int sampleRate, float speed)
    {
        var voice = _lab.Voice(SoundLab.Tone(4, sampleRate));
        voice.Play();
        voice.Pitch = speed;

        var sound = _lab.Render(1);

        Assert.Equal(440 * speed, SoundLab.Frequency(sound), 1.5);
        Assert.Equal(speed, voice.Position, 0.0001);
        Assert.InRange(SoundLab.Click(sound), 0, 0.02);
    }

    [Theory]
    [InlineData("wav", 1.0)]
    [InlineData("ogg", 6.0)]
    public void A_loop_has_no_gap_and_its_position_wraps(string kind, double length)
    {
        var clip = kind == "wav" ? SoundLab.Tone(1, 44_100) : new SoundClip("tone", SoundLab.File("tone.ogg"));
        var voice = _lab.Voice(clip, loop: true);
        voice.Play();

        var sound = _lab.Render(length * 2 + 0.25);

        var seam = (int)(length * Mixer.SampleRate);
        var within = sound.AsSpan(seam / 2, 4800);
        var across = sound.AsSpan(seam - 2400, 4800);
        Assert.Equal(SoundLab.Loudness(within), SoundLab.Loudness(across), 0.3);
        Assert.True(SoundLab.Click(across) < 1.5 * SoundLab.Click(within));
        Assert.Equal(440, SoundLab.Frequency(sound), 0.5);
        Assert.True(voice.Playing);
        Assert.Equal(0.25, voice.Position, 0.0001);
    }

    [Fact]
    public void Many_loud_voices_stay_in_range_without_crackling_and_a_single_one_is_untouched()
    {
        var clip = SoundLab.Tone(2, frequency: 200);
        _lab.Voice(clip).Play();
        var alone = _lab.Render(0.5);
        for (var i = 0; i < 7; i++)
            _lab.Voice(SoundLab.Tone(2, frequency: 200 + 30 * i)).Play();
        var together = _lab.Render(1);

        Assert.Equal(0.9999f, alone.Max(), 0.0001f);
        Assert.InRange(together.Max(Math.Abs), 0.9f, 1f);
        Assert.InRange(SoundLab.Click(together.AsSpan(2400)), 0, 0.03);
    }

    [Theory]
    [InlineData("stop")]
    [InlineData("pause")]
    [InlineData("mute")]
    [InlineData("volume")]
    [InlineData("group")]
    [InlineData("seek")]
    [InlineData("other clip")]
    [InlineData("minimised")]
    [InlineData("destroy")]
    public void No_change_clicks(string change)
    {
        var voice = _lab.Voice(SoundLab.Tone(3, frequency: 100, level: 0.5), loop: true);
        voice.Play();
        // A quarter of a wave later than a full one: the sample at hand is at its highest.
        var before = _lab.Render(0.1025);
        switch (change)
        {
            case "stop":
                voice.Stop();
                break;
            case "pause":
                voice.Pause();
                break;
            case "mute":
                voice.Mute = true;
                break;
            case "volume":
                voice.Volume = 0;
                break;
            case "group":
                voice.Group!.Level = -80;
                break;
            case "seek":
                voice.Position = 1.0075;
                break;
            case "other clip":
                voice.Clip = SoundLab.Tone(1);
                break;
            case "minimised":
                _lab.Mixer.Paused = true;
                break;
            case "destroy":
                voice.Destroy();
                break;
        }
        var after = _lab.Render(0.1);

        Assert.Equal(0.5, before[^1], 0.01);
        Assert.InRange(SoundLab.Click([.. before, .. after]), 0, 0.03);
        if (change != "seek")
            Assert.True(SoundLab.Loudness(after.AsSpan(2400)) < -90);
    }

    [Fact]
    public void Drawing_the_stream_makes_no_garbage()
    {
        for (var i = 0; i < 5; i++)
            _lab.Voice(SoundLab.Tone(0.1, 44_100), loop: true).Play();
        var buffer = new float[2048];
        _lab.Mixer.Render(buffer);

        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            _lab.Mixer.Render(buffer);

        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }

    [Fact]
    public async Task The_game_may_steer_voices_while_a_sound_thread_draws()
    {
        var clips = new[] { SoundLab.Tone(0.01), new SoundClip("arpeggio", SoundLab.File("arpeggio.ogg")) };
        using var end = new CancellationTokenSource();
        var drawing = Task.Run(
            () =>
            {
                var buffer = new float[512];
                while (!end.IsCancellationRequested)
                    _lab.Mixer.Render(buffer);
                return buffer;
            },
            TestContext.Current.CancellationToken
        );
        for (var i = 0; i < 3000; i++)
        {
            var voice = _lab.Voice(clips[i % 2], loop: i % 3 == 0);
            voice.Play(i % 5 * -0.002);
            voice.Position = 0.005;
            voice.Clip = clips[(i + 1) % 2];
            voice.Play();
            voice.Destroy();
        }
        await end.CancelAsync();

        Assert.All(await drawing, sample => Assert.InRange(sample, -1, 1));
        Assert.Empty(_lab.Lines);
    }
}
