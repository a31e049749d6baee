namespace Engine;

/// <summary>
/// Base class of seekable audio file decoders. An instance belongs to one reader, but the bytes may be shared. Damaged
/// data throws <see cref="InvalidDataException"/>.
/// </summary>
abstract class SoundFile
{
    public int Channels { get; protected init; }

    /// <summary>Sample frames per second. A sample frame is one sample per channel.</summary>
    public int SampleRate { get; protected init; }

    public long Frames { get; protected init; }

    public static SoundFile Open(byte[] bytes)
    {
        SoundFile file =
            bytes.AsSpan().StartsWith("OggS"u8) ? new OggFile(bytes)
            : bytes.AsSpan().StartsWith("RIFF"u8) ? new WavFile(bytes)
            : throw new InvalidDataException("The file is neither Ogg nor WAV.");
        if (file.Channels is < 1 or > 2 || file.SampleRate is < 1000 or > 200_000)
            throw new InvalidDataException($"Unsupported format: {file.Channels} channels at {file.SampleRate} Hz.");
        return file;
    }

    /// <summary>
    /// Reads as many whole sample frames as fit or remain, interleaved. Returns the number of frames.
    /// </summary>
    public abstract int Read(Span<float> samples);

    public abstract void Seek(long frame);
}
