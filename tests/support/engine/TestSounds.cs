using System.Buffers.Binary;

namespace Engine.Tests;

/// <summary>Generates test sounds and measures the mixer's output.</summary>
public static class TestSounds
{
    public const int FloatFormat = 3;

    /// <summary>Returns a WAV file of a sine wave. The right channel, if any, is inverted.</summary>
    public static byte[] Wav(
        double seconds,
        double pitch = 400,
        double loudness = 0.5,
        int rate = 48000,
        int channels = 1,
        int bits = 16,
        int kind = 1
    )
    {
        var size = bits / 8;
        var count = (int)Math.Round(seconds * rate) * channels;
        var file = new byte[44 + count * size];
        "RIFF"u8.CopyTo(file);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(4), file.Length - 8);
        "WAVEfmt "u8.CopyTo(file.AsSpan(8));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(20), (short)kind);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(22), (short)channels);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(24), rate);
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(28), rate * channels * size);
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(32), (short)(channels * size));
        BinaryPrimitives.WriteInt16LittleEndian(file.AsSpan(34), (short)bits);
        "data"u8.CopyTo(file.AsSpan(36));
        BinaryPrimitives.WriteInt32LittleEndian(file.AsSpan(40), count * size);
        for (var i = 0; i < count; i++)
        {
            var value = loudness * Math.Sin(2 * Math.PI * pitch * (i / channels) / rate) * (i % channels == 0 ? 1 : -1);
            var bytes = file.AsSpan(44 + i * size, size);
            if (kind == FloatFormat)
                BinaryPrimitives.WriteSingleLittleEndian(bytes, (float)value);
            else if (bits == 8)
                bytes[0] = (byte)(128 + value * 127);
            else
                for (var part = 0; part < size; part++)
                    bytes[part] = (byte)((long)(value * int.MaxValue) >> (32 - bits + part * 8));
        }
        return file;
    }

    /// <summary>
    /// Returns an embedded sound file. "steps.ogg" is 12 notes of one second, rising from 200 Hz in steps of 40 Hz;
    /// "tone.ogg" is 0.5 s of 400 Hz.
    /// </summary>
    public static byte[] File(string name)
    {
        using var stream = typeof(TestSounds).Assembly.GetManifestResourceStream(name)!;
        var bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return bytes;
    }

    /// <summary>Renders the next seconds of the mix and returns the left channel.</summary>
    public static float[] RenderLeftChannel(this Mixer mixer, double seconds)
    {
        var stereo = new float[(int)Math.Round(seconds * Mixer.SampleRate) * 2];
        mixer.Render(stereo);
        return [.. stereo.Where((_, i) => i % 2 == 0)];
    }

    public static double PeakDecibels(this float[] sound) => 20 * Math.Log10(Math.Max(1e-9, sound.Max(MathF.Abs)));

    /// <summary>Returns the frequency in hertz, measured by zero crossings.</summary>
    public static double Pitch(this float[] sound)
    {
        var rises = Enumerable.Range(1, sound.Length - 1).Where(i => sound[i - 1] < 0 && sound[i] >= 0).ToList();
        return rises.Count < 2 ? 0 : (rises.Count - 1.0) * Mixer.SampleRate / (rises[^1] - rises[0]);
    }

    /// <summary>Returns the amplitude of the sound's component at a frequency in hertz.</summary>
    public static double AmplitudeAt(this float[] sound, double pitch)
    {
        var (cos, sin) = (0.0, 0.0);
        for (var i = 0; i < sound.Length; i++)
        {
            var (s, c) = Math.SinCos(2 * Math.PI * pitch * i / Mixer.SampleRate);
            cos += c * sound[i];
            sin += s * sound[i];
        }
        return 2 * Math.Sqrt(cos * cos + sin * sin) / sound.Length;
    }

    /// <summary>Returns the largest second difference of the samples; a click gives a large value.</summary>
    public static float MaxCurvature(this float[] sound)
    {
        var sharpest = 0f;
        for (var i = 2; i < sound.Length; i++)
            sharpest = MathF.Max(sharpest, MathF.Abs(sound[i] - 2 * sound[i - 1] + sound[i - 2]));
        return sharpest;
    }
}
