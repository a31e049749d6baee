/*
 * Checks the mixer by rendering test tones and measuring the samples, and by comparing voice
 * positions. Time in these tests moves when Render, RenderLeftChannel or Advance is called, or
 * when the world runs frames, so the sequence of those calls is the timeline. Play and Clip supply
 * the voices and tones; a fresh TestWorld per test case keeps them apart.
 */
namespace Engine.Tests;

public sealed class MixerTests : IDisposable
{
    readonly TestWorld _test = new();

    Mixer Sound => _test.World.Sound;

    /// <summary>
    /// The tone peaks at half of full scale, -6.02 dB, and halving the volume takes off another
    /// 6.02. Group levels add: -6.02 - 20 - 10 = -36.02. Volumes above 1 and levels above 0 are
    /// capped, while -80 dB, lower levels and NaN count as silence, measured as -180.
    /// </summary>
    [Theory]
    [InlineData(1f, 0f, 0f, -6.02)]
    [InlineData(0.5f, 0f, 0f, -12.04)]
    [InlineData(1f, -40f, 0f, -46.02)]
    [InlineData(1f, -20f, -10f, -36.02)]
    [InlineData(3f, 5f, 0f, -6.02)]
    [InlineData(1f, -80f, 0f, -180)]
    [InlineData(1f, 0f, -90f, -180)]
    [InlineData(float.NaN, 0f, 0f, -180)]
    public void Levels_are_decibels_and_add_up(float volume, float level, float masterLevel, double loudness)
    {
        Sound.AddGroup("Master/Speech", "speechLevel");
        Sound["speechLevel"] = level;
        Sound.FindGroup("Master")!.Level = masterLevel;
        var voice = Play(1);
        voice.Group = Sound.FindGroup("Master/Speech");
        voice.Volume = volume;
        Assert.Equal(loudness, Sound.RenderLeftChannel(0.1).PeakDecibels(), 0.05);
    }

    [Fact]
    public void Music_makes_room_for_speech_and_comes_back_half_a_second_later()
    {
        var (music, speech) = (Sound.AddGroup("Master/Music"), Sound.AddGroup("Master/Speech"));
        Sound.Duck(music, under: speech, by: 6);
        Play(9).Group = music;
        Assert.Equal(-6, Sound.RenderLeftChannel(0.5).PeakDecibels(), 0.1);

        // At a thousandth of the volume the line is too quiet to change the measured peak, yet it
        // still ducks the music.
        var line = Play(1);
        (line.Group, line.Volume) = (speech, 0.001f);
        Sound.RenderLeftChannel(0.3);
        Assert.Equal(-12, Sound.RenderLeftChannel(0.5).PeakDecibels(), 0.1);
        Sound.RenderLeftChannel(0.2);
        // The line ended after one second, at the start of this stretch. The music stays down for
        // a while before it rises, so pauses in speech don't make it pump.
        Assert.Equal(-12, Sound.RenderLeftChannel(0.4).PeakDecibels(), 0.1);
        Sound.RenderLeftChannel(0.2);
        Assert.InRange(Sound.RenderLeftChannel(0.1).PeakDecibels(), -11, -7);
        Sound.RenderLeftChannel(0.2);
        Assert.Equal(-6, Sound.RenderLeftChannel(0.1).PeakDecibels(), 0.1);

        // A muted line must not push the music down, even while it plays.
        line.Mute = true;
        line.Play();
        Sound.RenderLeftChannel(0.3);
        Assert.Equal(-6, Sound.RenderLeftChannel(0.1).PeakDecibels(), 0.1);
    }

    [Fact]
    public void The_limiter_keeps_many_loud_voices_from_distorting()
    {
        // Twelve tones peaking at 0.5 would add up to 6, far beyond full scale.
        for (var i = 0; i < 12; i++)
            Play(3);
        var samples = Sound.RenderLeftChannel(1);
        Assert.InRange(samples.Max(MathF.Abs), 0.9f, 1f);
        var settled = samples[4800..];
        // Clipping a 400 Hz tone would flatten its peaks and add the third harmonic at 1200 Hz.
        // The start is skipped to let the limiter settle.
        Assert.InRange(settled.AmplitudeAt(1200) / settled.AmplitudeAt(400), 0, 0.003);
        Assert.InRange(settled.MaxCurvature(), 0, 0.01f);
    }

    [Fact]
    public void Rendering_and_advancing_reach_the_same_positions()
    {
        using var other = new TestWorld();
        var random = new Random(1);
        // ToArray matters: a lazy query would add new voices whenever it is enumerated. Both
        // mixers get the same mix of lengths, rates, loops, pitches and delays.
        var voices = new[] { Sound, other.World.Sound }
            .Select(mixer =>
                Enumerable
                    .Range(0, 20)
                    .Select(i =>
                    {
                        var voice = mixer.AddVoice();
                        voice.Clip = Clip(0.05 + 0.13 * i, i % 2 == 0 ? 44100 : 22050);
                        voice.Loop = i % 3 == 0;
                        voice.Pitch = 0.5f + 0.1f * i;
                        voice.Play(0.07 * (i % 5));
                        return voice;
                    })
                    .ToArray()
            )
            .ToArray();
        for (var i = 0; i < 100; i++)
        {
            var frames = random.Next(1, 3000);
            // The buffer is stereo, two samples per frame; the other mixer advances by the same
            // time without producing samples.
            Sound.Render(new float[frames * 2]);
            other.World.Sound.Advance((double)frames / Mixer.SampleRate);
            foreach (var (rendered, advanced) in voices[0].Zip(voices[1]))
            {
                Assert.Equal(rendered.IsPlaying, advanced.IsPlaying);
                Assert.Equal(rendered.Position, advanced.Position, 1e-6);
            }
        }
        // By now the voices without a loop have ended, which leaves the multiples of three from 0
        // to 18.
        Assert.Equal(7, voices[0].Count(voice => voice.IsPlaying));
    }

    [Fact]
    public void World_frames_advance_the_voices_unless_an_audio_device_does()
    {
        var voice = Play(9);
        // A time scale of zero does not stop sound: 30 frames still move the voice by half a
        // second.
        _test.World.Time.Scale = 0;
        _test.Frames(30);
        Assert.Equal(0.5, voice.Position, 1e-6);

        _test.World.SetPaused(true);
        Sound.RenderLeftChannel(0.1);
        Sound.Advance(0.1);
        Assert.Equal(0.5, voice.Position, 1e-6);
        Assert.True(voice.IsPlaying);
        _test.World.SetPaused(false);

        // With an output, Render moves the voice and frames don't: 0.5 + 0.1 = 0.6 despite the 20
        // frames.
        Sound.HasOutput = true;
        Sound.RenderLeftChannel(0.1);
        _test.Frames(20);
        Assert.Equal(0.6, voice.Position, 1e-6);

        // The audio device was unplugged and no longer calls Render.
        _test.Frames(100);
        // If the frames had counted from the start, the position would be 2.6. The range allows
        // for the wait before they take over.
        Assert.InRange(voice.Position, 1.9, 2.4);
    }

    [Fact]
    public async Task Voices_can_be_changed_while_another_thread_mixes_them()
    {
        SoundClip[] clips = [Clip(0.01), Clip(0.3), new SoundClip("steps", TestSounds.File("steps.ogg"), "steps.ogg")];
        var isOver = false;
        var mixing = Task.Run(
            () =>
            {
                var stereo = new float[1024];
                while (!Volatile.Read(ref isOver))
                {
                    Sound.Render(stereo);
                    Assert.All(stereo, value => Assert.InRange(value, -1, 1));
                }
            },
            TestContext.Current.CancellationToken
        );
        var random = new Random(2);
        var voices = Enumerable.Range(0, 8).Select(_ => Sound.AddVoice()).ToArray();
        // Stops early if the mixing task has failed; awaiting it then rethrows its exception.
        for (var i = 0; i < 20000 && !mixing.IsCompleted; i++)
        {
            var voice = voices[random.Next(voices.Length)];
            switch (random.Next(7))
            {
                case 0:
                    voice.Clip = clips[random.Next(clips.Length)];
                    break;
                case 1:
                    voice.Stop();
                    break;
                case 2:
                    voice.Pause();
                    break;
                case 3:
                    // May lie far beyond the end of the clip, which the mixer has to cope with.
                    voice.Position = random.NextDouble() * 12;
                    break;
                case 4:
                    voice.Loop = !voice.Loop;
                    break;
                default:
                    // The delay runs from -0.01 to 0.01, so negative values are tried too.
                    voice.Play(random.NextDouble() * 0.02 - 0.01);
                    break;
            }
        }
        Volatile.Write(ref isOver, true);
        await mixing;
    }

    [Fact]
    public void Mixing_allocates_nothing()
    {
        for (var i = 0; i < 34; i++)
            Play(0.2 + i * 0.01).Loop = true;
        var stereo = new float[2048];
        // A first run keeps one-time allocations out of the measurement.
        Render();
        Assert.Equal(0, Allocations.Measure(Render));

        void Render()
        {
            for (var i = 0; i < 50; i++)
                Sound.Render(stereo);
        }
    }

    Voice Play(double seconds)
    {
        var voice = Sound.AddVoice();
        voice.Clip = Clip(seconds);
        voice.Play();
        return voice;
    }

    static SoundClip Clip(double seconds, int rate = 48000) =>
        new("tone", TestSounds.Wav(seconds, rate: rate), "tone.wav");

    public void Dispose() => _test.Dispose();
}
