/*
 * Checks how clips are decoded, how damaged data is handled and how long a clip lives, by playing
 * clips through a mixer. The tests build a clip from generated or stored bytes, hand it to Play,
 * then draw samples from the mixer, which also moves the voice's position on. The pitch, level and
 * position that come out are compared with the known tone. The test world supplies the mixer and
 * collects logged errors, and is disposed after each test.
 */
using System.IO.Compression;

namespace Engine.Tests;

public sealed class SoundClipTests : IDisposable
{
    readonly TestWorld _test = new();

    Mixer Sound => _test.World.Sound;

    [Theory]
    [InlineData(8, 1)]
    [InlineData(16, 1)]
    [InlineData(24, 1)]
    [InlineData(32, 1)]
    [InlineData(32, TestSounds.FloatFormat)]
    public void Wav_files_of_all_kinds_sound_the_same(int bits, int kind)
    {
        var clip = new SoundClip("a", TestSounds.Wav(0.5, channels: 2, bits: bits, kind: kind), "a.wav");
        Assert.Equal(0.5, clip.Length, 1e-9);
        Play(clip);
        var stereo = new float[2000];
        Sound.Render(stereo);
        for (var i = 0; i < stereo.Length; i += 2)
        {
            // Two floats make one frame, so i / 2 is the frame's number. The right side must be
            // the left one negated, which makes swapped or merged channels fail. The tolerance of
            // 0.02 leaves room for 8-bit samples, whose steps are 1/128, or about 0.008.
            var expected = 0.5 * Math.Sin(2 * Math.PI * 400 * (i / 2) / Mixer.SampleRate);
            Assert.Equal(expected, stereo[i], 0.02);
            Assert.Equal(-expected, stereo[i + 1], 0.02);
        }
    }

    [Theory]
    [InlineData("tone.ogg", 0.5, 0.1, 400)]
    [InlineData("steps.ogg", 12, 0.1, 200)]
    [InlineData("steps.ogg", 12, 7.2, 480)]
    [InlineData("steps.ogg", 12, 11.5, 640)]
    [InlineData("steps.ogg", 12, 3.4, 320)]
    public void Ogg_files_play_from_any_position(string file, double length, double from, double pitch)
    {
        var clip = new SoundClip("a", TestSounds.File(file), file);
        Assert.Equal(length, clip.Length, 1e-9);
        var voice = Play(clip);
        Sound.RenderLeftChannel(0.1);
        voice.Position = from;
        // These 10 ms keep the change of position out of the measured pitch. Together with the
        // next 0.3 s they make up the 0.31 s in the last check.
        Sound.RenderLeftChannel(0.01);
        Assert.Equal(pitch, Sound.RenderLeftChannel(0.3).Pitch(), 2.0);
        Assert.Equal(from + 0.31, voice.Position, 1e-6);
    }

    [Fact]
    public void Damaged_files_log_an_error_and_are_silent()
    {
        var ogg = TestSounds.File("steps.ogg");
        foreach (
            var bytes in new[]
            {
                [],
                "no sound at all"u8.ToArray(),
                ogg[..20],
                ogg[..5000],
                ogg[..^10],
                TestSounds.Wav(0.2)[..1000],
                TestSounds.Wav(0.2)[..30],
                TestSounds.Wav(0.2, channels: 7),
            }
        )
        {
            // The error must be there as soon as Play returns, before anything is rendered.
            var voice = Play(new SoundClip("a", bytes, "bundle/a"));
            Assert.StartsWith("bundle/a is damaged", _test.TakeError());
            Assert.Equal(0, voice.Clip!.Length);
            Assert.All(Sound.RenderLeftChannel(0.02), value => Assert.Equal(0, value));
            Assert.False(voice.IsPlaying);
        }
    }

    [Fact]
    public void A_file_damaged_midway_goes_silent_there_and_still_ends_on_time()
    {
        var bytes = TestSounds.File("steps.ogg");
        bytes[6000] ^= 1;
        var voice = Play(new SoundClip("a", bytes, "bundle/a"));
        Assert.Empty(_test.Errors);
        Assert.Equal(200, Sound.RenderLeftChannel(0.5).Pitch(), 1.0);
        voice.Position = 3.5;
        // Covers 3.5 to 5.5 s of the clip. At 48,000 samples a second, index 80000 is 1.67 s in,
        // so silence is expected from about 5.17 s.
        var samples = Sound.RenderLeftChannel(2);
        Assert.Equal(320, samples[1000..20000].Pitch(), 2.0);
        Assert.InRange(samples[80000..].PeakDecibels(), -200, -100);
        Assert.StartsWith("bundle/a is damaged", _test.TakeError());
        // 5.5 + 6.49 = 11.99 s is just short of the clip's 12 s, and the next 0.02 s pass the end.
        Sound.RenderLeftChannel(6.49);
        Assert.True(voice.IsPlaying);
        Sound.RenderLeftChannel(0.02);
        Assert.False(voice.IsPlaying);
    }

    [Theory]
    [InlineData(0.3)]
    [InlineData(11)]
    public void A_playing_clip_outlives_its_bundle(double length)
    {
        using var folder = new TemporaryFolder();
        using (var archive = ZipFile.Open(folder["speech"], ZipArchiveMode.Create))
        {
            Add(archive, BundleIndex.File, """{"Assets":[{"Name":"hello","Kind":"sound","File":"hello.wav"}]}"""u8);
            Add(archive, "hello.wav", TestSounds.Wav(length));
        }
        var bundle = Bundle.Open(folder["speech"])!;
        var clip = bundle.Load<SoundClip>("hello")!;
        Assert.Equal("hello", clip.Name);
        var voice = Play(clip);
        Sound.RenderLeftChannel(0.1);
        // The paused voice still holds the clip here, so it must survive the release until
        // playback has ended.
        bundle.Unload(releaseAssets: true);
        voice.Pause();
        Assert.True(clip.Exists());
        voice.Play();
        Assert.Equal(400, Sound.RenderLeftChannel(0.1).Pitch(), 1.0);
        Sound.Advance(length);
        Assert.False(clip.Exists());
        voice.Play();
        Assert.False(voice.IsPlaying);
    }

    static void Add(ZipArchive archive, string name, ReadOnlySpan<byte> bytes)
    {
        // An archive in create mode allows one open entry at a time, so this stream must close
        // before the next Add.
        using var stream = archive.CreateEntry(name).Open();
        stream.Write(bytes);
    }

    Voice Play(SoundClip clip)
    {
        var voice = Sound.AddVoice();
        voice.Clip = clip;
        voice.Play();
        return voice;
    }

    public void Dispose() => _test.Dispose();
}
