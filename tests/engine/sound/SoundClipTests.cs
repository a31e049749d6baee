using Xunit;

namespace Engine.Tests;

public sealed class SoundClipTests : IDisposable
{
    readonly SoundLab _lab = new();

    public void Dispose() => _lab.Dispose();

    [Theory]
    [InlineData("arpeggio.ogg", 0.6)]
    [InlineData("tone.ogg", 6)]
    public void An_ogg_sounds_as_long_and_as_loud_as_it_was_recorded(string file, double length)
    {
        var clip = new SoundClip(file, SoundLab.File(file));
        Assert.Equal(length, clip.Length, 0.0001);

        _lab.Voice(clip).Play();
        var sound = _lab.Render(length + 0.1);

        Assert.Equal(-6, SoundLab.Loudness(sound.AsSpan(0, (int)(length * Mixer.SampleRate))), 0.5);
        Assert.Equal(0, sound[^1]);
        Assert.Empty(_lab.Lines);
    }

    [Theory]
    [InlineData(1, 8, 1)]
    [InlineData(1, 16, 2)]
    [InlineData(1, 24, 2)]
    [InlineData(1, 32, 1)]
    [InlineData(3, 32, 2)]
    public void A_wav_may_hold_samples_of_any_common_kind(short format, short bits, short channels)
    {
        var stream = new MemoryStream();
        var file = new BinaryWriter(stream);
        file.Write("RIFF\0\0\0\0WAVELIST\u0003\0\0\0abc\0fmt "u8);
        file.Write(16);
        file.Write(format);
        file.Write(channels);
        file.Write(Mixer.SampleRate);
        file.Write(0);
        file.Write((short)0);
        file.Write(bits);
        file.Write("data"u8);
        file.Write(4800 * channels * bits / 8);
        for (var i = 0; i < 4800; i++)
        for (var channel = 0; channel < channels; channel++)
        {
            // Half up on the left, a quarter down on the right.
            var value = channel == 0 ? 0.5 : -0.25;
            if (format == 3)
                file.Write((float)value);
            else if (bits == 8)
                file.Write((byte)(128 + value * 128));
            else
                file.Write(BitConverter.GetBytes((int)(value * int.MaxValue)).AsSpan(4 - bits / 8));
        }
        _lab.Voice(new SoundClip("steps", stream.ToArray())).Play();

        var stereo = new float[9600];
        _lab.Mixer.Render(stereo);

        Assert.Equal(0.5, stereo[4800], 0.0001);
        Assert.Equal(channels == 1 ? 0.5 : -0.25, stereo[4801], 0.0001);
        Assert.Empty(_lab.Lines);
    }

    public static TheoryData<string, byte[]> Damaged()
    {
        var (wav, ogg, tone) = (
            SoundLab.Wav(0.1, 8000, _ => 0.5),
            SoundLab.File("arpeggio.ogg"),
            SoundLab.File("tone.ogg")
        );
        return new()
        {
            { "empty", [] },
            { "text", "not a sound at all"u8.ToArray() },
            { "wav cut short", wav[..^10] },
            { "wav without samples", wav[..36] },
            { "wav of no known kind", [.. wav[..20], 85, 0, .. wav[22..]] },
            { "wav at 0 Hz", [.. wav[..24], 0, 0, 0, 0, .. wav[28..]] },
            { "wav with a lying size", [.. wav[..40], 255, 255, 255, 255, .. wav[44..]] },
            { "ogg of four bytes", ogg[..4] },
            { "ogg cut short", ogg[..3000] },
            { "ogg with a broken head", [.. ogg[..200], 0, 0, 0, 0, .. ogg[204..]] },
            { "ogg with a broken middle", [.. tone[..^900], 1, 2, 3, 4, .. tone[^896..]] },
        };
    }

    [Theory]
    [MemberData(nameof(Damaged))]
    public void A_damaged_sound_is_named_once_in_the_log_and_stays_silent(string name, byte[] bytes)
    {
        var clip = new SoundClip(name, bytes);
        for (var i = 0; i < 2; i++)
        {
            var voice = _lab.Voice(clip);
            voice.Play();
            Assert.True(voice.Playing);
            var sound = _lab.Render(7);
            Assert.False(voice.Playing);
            Assert.Equal(0, sound[^60_000..].Max(Math.Abs));
        }

        Assert.Contains(name, Assert.Single(_lab.Lines));
    }
}
