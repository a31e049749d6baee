/*
 * Parses the chunks of a WAV image once, in the constructor, and then converts samples to stereo
 * vectors on each Read. The caller passes the start frame and no play position is stored, so reads
 * don't affect one another. The constructor either finds a usable "data" chunk after the format or
 * throws InvalidDataException.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Engine;

/// <summary>Reads the samples of a .wav file where they lie. Shared by all voices that play the clip.</summary>
sealed class WavReader : SoundReader
{
    const int WholeNumbers = 1;
    const int FloatNumbers = 3;
    const int Extensible = 0xFFFE;

    /// <summary>
    /// A view into the array given to the constructor, not a copy, so that array must stay
    /// unchanged while the clip is in use.
    /// </summary>
    readonly ReadOnlyMemory<byte> _samples;
    readonly int _format;
    readonly int _width;

    public WavReader(byte[] bytes)
    {
        var file = bytes.AsSpan();
        if (file.Length < 12 || !file.StartsWith("RIFF"u8) || !file[8..].StartsWith("WAVE"u8))
            throw new InvalidDataException("neither .ogg nor .wav");
        // The loop has no end condition: it leaves by the return at "data" or by an exception.
        for (var at = 12; ; )
        {
            if (at + 8 > file.Length)
                throw new InvalidDataException("it has no samples");
            var size = BinaryPrimitives.ReadUInt32LittleEndian(file[(at + 4)..]);
            // The check above guarantees that the right side isn't negative. Passing this one also
            // means that the size fits in an int for the casts below.
            if (size > file.Length - at - 8)
                throw new InvalidDataException("it breaks off");
            var chunk = file.Slice(at + 8, (int)size);
            if (file[at..].StartsWith("fmt "u8))
            {
                _format = BinaryPrimitives.ReadUInt16LittleEndian(chunk);
                Channels = BinaryPrimitives.ReadUInt16LittleEndian(chunk[2..]);
                SampleRate = BinaryPrimitives.ReadInt32LittleEndian(chunk[4..]);
                _width = BinaryPrimitives.ReadUInt16LittleEndian(chunk[14..]) / 8;
                if (_format == Extensible)
                    _format = BinaryPrimitives.ReadUInt16LittleEndian(chunk[24..]);
            }
            else if (file[at..].StartsWith("data"u8))
            {
                // Also catches "data" before "fmt ", since the fields are still zero then, and
                // keeps the division for FrameCount away from zero.
                if ((_format, _width) is not ((WholeNumbers, >= 1 and <= 4) or (FloatNumbers, 4)) || Channels == 0)
                    throw new InvalidDataException($"unknown sample format {_format} of {_width} bytes");
                _samples = bytes.AsMemory(at + 8, (int)size);
                FrameCount = (int)size / (Channels * _width);
                return;
            }
            at += 8 + (int)size + (int)(size & 1);
        }
    }

    public int SampleRate { get; }
    public int Channels { get; }
    public int FrameCount { get; }

    public override void Read(int from, Span<Vector2> frames)
    {
        // Counted in frames: for 16-bit stereo, frame 100 starts at byte 400. The requested range
        // isn't clamped to FrameCount, so the caller has to keep within it.
        var bytes = _samples.Span[(from * Channels * _width)..];
        for (var i = 0; i < frames.Length; i++)
        {
            var left = Sample(bytes);
            bytes = bytes[_width..];
            if (Channels == 1)
            {
                // Mono goes to both sides at equal level.
                frames[i] = new Vector2(left);
                continue;
            }
            frames[i] = new Vector2(left, Sample(bytes));
            bytes = bytes[_width..];
        }
    }

    /// <summary>
    /// Eight-bit samples are unsigned around 128. Three bytes are shifted to the top of an int so
    /// that the sign bit lands in place: 00 00 40 becomes 0x40000000, or 0.5. Floats keep their
    /// value, even beyond 1, but NaN and infinity become silence.
    /// </summary>
    float Sample(ReadOnlySpan<byte> bytes) =>
        _width switch
        {
            1 => (bytes[0] - 128) / 128f,
            2 => BinaryPrimitives.ReadInt16LittleEndian(bytes) / 32768f,
            3 => (bytes[0] << 8 | bytes[1] << 16 | bytes[2] << 24) / 2147483648f,
            _ when _format == WholeNumbers => BinaryPrimitives.ReadInt32LittleEndian(bytes) / 2147483648f,
            _ => BinaryPrimitives.ReadSingleLittleEndian(bytes) is var value && float.IsFinite(value) ? value : 0,
        };
}
