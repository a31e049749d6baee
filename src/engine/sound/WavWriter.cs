/*
 * Streams samples to disk behind a header that is written twice: first as a placeholder with no
 * sample bytes, then again by Dispose, when the file's length gives the real sizes.
 */
namespace Engine;

/// <summary>Writes a stereo WAV file with 16-bit samples, which every player opens. It is valid once disposed.</summary>
sealed class WavWriter : IDisposable
{
    const int HeaderLength = 44;
    const short FrameLength = 4;

    readonly BinaryWriter _file;

    public WavWriter(string path)
    {
        _file = new BinaryWriter(File.Create(path));
        WriteHeader();
    }

    public void Write(ReadOnlySpan<float> stereo)
    {
        // Clamping comes before the cast because a louder value wouldn't fit in a short. Full
        // scale is symmetric: 1 gives 32767 and -1 gives -32767.
        foreach (var value in stereo)
            _file.Write((short)MathF.Round(Math.Clamp(value, -1, 1) * short.MaxValue));
    }

    void WriteHeader()
    {
        // A byte count. The empty new file gives 0, one of 444 bytes gives 400.
        var samples = (uint)(Math.Max(_file.BaseStream.Length, HeaderLength) - HeaderLength);
        _file.Write("RIFF"u8);
        _file.Write(HeaderLength - 8 + samples);
        _file.Write("WAVEfmt "u8);
        _file.Write(16);
        _file.Write((short)WavFile.PcmFormat);
        _file.Write((short)2);
        _file.Write(Mixer.SampleRate);
        _file.Write(Mixer.SampleRate * FrameLength);
        _file.Write(FrameLength);
        _file.Write((short)16);
        _file.Write("data"u8);
        _file.Write(samples);
    }

    public void Dispose()
    {
        _file.Flush();
        _file.Seek(0, SeekOrigin.Begin);
        WriteHeader();
        _file.Dispose();
    }
}
