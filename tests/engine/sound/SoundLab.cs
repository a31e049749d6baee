using System.Runtime.CompilerServices;
using System.Text;

namespace Engine.Tests;

/// <summary>A world with a mixer whose stream can be drawn and measured, and clips made for it.</summary>
sealed class SoundLab : IDisposable
{
    readonly World _world = new();

    public SoundLab() => _world.Log.Written += (_, text) => Lines.Add(text);

    public List<string> Lines { get; } = [];

    public Mixer Mixer { get; } =
        new(
            ["Master/Music", "Master/Effects"],
            new Dictionary<string, string> { ["musicVolume"] = "Master/Music", ["allVolume"] = "Master" }
        );

    public void Dispose() => _world.Dispose();

    public Voice Voice(SoundClip clip, bool loop = false)
    {
        var voice = Mixer.AddVoice(Mixer.FindGroup("Master/Music"));
        voice.Clip = clip;
        voice.Loop = loop;
        return voice;
    }

    /// <summary>The left side of the next part of the stream, drawn in uneven pieces as a sound card would.</summary>
    public float[] Render(double seconds)
    {
        var stereo = new float[(int)Math.Round(seconds * Mixer.SampleRate) * 2];
        for (var at = 0; at < stereo.Length; at += 1022)
            Mixer.Render(stereo.AsSpan(at, Math.Min(1022, stereo.Length - at)));
        return [.. stereo.Where((_, i) => i % 2 == 0)];
    }

    /// <summary>Decibels of a full sine wave's loudness.</summary>
    public static double Loudness(ReadOnlySpan<float> samples)
    {
        var sum = 0.0;
        foreach (var sample in samples)
            sum += sample * sample;
        return 10 * Math.Log10(2 * sum / samples.Length + 1e-12);
    }

    public static double Frequency(ReadOnlySpan<float> samples)
    {
        var crossings = 0;
        for (var i = 1; i < samples.Length; i++)
            if (samples[i - 1] < 0 && samples[i] >= 0)
                crossings++;
        return (double)crossings * Mixer.SampleRate / samples.Length;
    }

    /// <summary>The hardest bend between neighbouring samples: small for a tone, large where it clicks.</summary>
    public static double Click(ReadOnlySpan<float> samples)
    {
        var worst = 0.0;
        for (var i = 2; i < samples.Length; i++)
            worst = Math.Max(worst, Math.Abs(samples[i] - 2 * samples[i - 1] + samples[i - 2]));
        return worst;
    }

    public static SoundClip Tone(double seconds, int sampleRate = 48_000, double frequency = 440, double level = 1) =>
        new("tone", Wav(seconds, sampleRate, time => level * Math.Sin(time * frequency * Math.Tau)));

    public static byte[] Wav(double seconds, int sampleRate, Func<double, double> wave)
    {
        var count = (int)Math.Round(seconds * sampleRate);
        var stream = new MemoryStream();
        var file = new BinaryWriter(stream, Encoding.ASCII);
        file.Write("RIFF"u8);
        file.Write(36 + count * 2);
        file.Write("WAVEfmt "u8);
        file.Write(16);
        file.Write((short)1);
        file.Write((short)1);
        file.Write(sampleRate);
        file.Write(sampleRate * 2);
        file.Write((short)2);
        file.Write((short)16);
        file.Write("data"u8);
        file.Write(count * 2);
        for (var i = 0; i < count; i++)
            file.Write((short)Math.Round(wave((double)i / sampleRate) * short.MaxValue));
        return stream.ToArray();
    }

    /// <summary>
    /// "tone.ogg" is 6 s of 440 Hz at half volume, "arpeggio.ogg" has 0.2 s each of 440, 550 and 660 Hz.
    /// </summary>
    public static byte[] File(string name, [CallerFilePath] string here = "") =>
        System.IO.File.ReadAllBytes(Path.Combine(Path.GetDirectoryName(here)!, name));
}
