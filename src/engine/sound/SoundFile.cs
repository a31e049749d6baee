namespace Engine;

/// <summary>
/// Reads a sound file from its start or from any place in it. Belongs to one reader; the bytes may be shared.
/// Throws an <see cref="InvalidDataException"/> at what is damaged.
/// </summary>
abstract class SoundFile
{
    public int Channels { get; protected init; }

    /// <summary>Frames a second; a frame is one value for each channel.</summary>
    public int Rate { get; protected init; }

    public long Frames { get; protected init; }

    public static SoundFile Open(byte[] bytes)
    {
        SoundFile file =
            bytes.AsSpan().StartsWith("OggS"u8) ? new OggFile(bytes)
            : bytes.AsSpan().StartsWith("RIFF"u8) ? new WavFile(bytes)
            : throw new InvalidDataException("It is neither .ogg nor .wav.");
        if (file.Channels is < 1 or > 2 || file.Rate is < 1000 or > 200_000)
            throw new InvalidDataException($"It has {file.Channels} channels of {file.Rate} Hz.");
        return file;
    }

    /// <summary>Reads whole frames, as many as fit or are left; returns their number.</summary>
    public abstract int Read(Span<float> values);

    public abstract void Seek(long frame);
}
