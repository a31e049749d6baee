/*
 * Walks the chunks of a WAV image held in memory, takes the sample layout from "fmt " and stops at
 * "data", so the layout has to come first. Afterwards Read decodes interleaved samples from the
 * byte array on demand, starting at _nextFrame and moving it on, while Seek just sets that
 * position. The position belongs to the instance, so two independent playbacks need two instances.
 */
using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Decodes a WAV file with integer PCM (8 to 32 bits) or 32-bit float samples.</summary>
sealed class WavFile : SoundFile
{
    internal const int PcmFormat = 1;
    const int FloatFormat = 3;
    const int ExtensibleFormat = 0xFFFE;

    readonly byte[] _bytes;
    readonly int _format;
    readonly int _bytesPerSample;
    readonly int _dataOffset;
    long _nextFrame;

    public WavFile(byte[] bytes)
    {
        _bytes = bytes;
        for (var at = 12; at + 8 <= bytes.Length; )
        {
            var name = bytes.AsSpan(at, 4);
            var length = BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(at + 4));
            var content = bytes.AsSpan(at + 8);
            // A chunk that claims more bytes than remain ends the walk and leads to the
            // "truncated" exception below.
            if (length > content.Length)
                break;
            if (name.SequenceEqual("fmt "u8) && length >= 16)
            {
                _format = BinaryPrimitives.ReadUInt16LittleEndian(content);
                Channels = BinaryPrimitives.ReadUInt16LittleEndian(content[2..]);
                SampleRate = BinaryPrimitives.ReadInt32LittleEndian(content[4..]);
                _bytesPerSample = BinaryPrimitives.ReadUInt16LittleEndian(content[14..]) / 8;
                // The extensible header keeps the real format code in the first two bytes of its
                // sub-format field at offset 24, hence the minimum of 26.
                if (_format == ExtensibleFormat && length >= 26)
                    _format = BinaryPrimitives.ReadUInt16LittleEndian(content[24..]);
            }
            else if (name.SequenceEqual("data"u8))
            {
                if (Channels == 0 || (_format, _bytesPerSample) is not ((PcmFormat, >= 1 and <= 4) or (FloatFormat, 4)))
                    throw new InvalidDataException("The sample format is not supported.");
                _dataOffset = at + 8;
                Frames = length / (Channels * _bytesPerSample);
                return;
            }
            // Chunks are padded to an even length: one of 5 bytes advances by 8 + 5 + 1 = 14.
            at += 8 + (int)length + (int)(length & 1);
        }
        throw new InvalidDataException("The file is truncated.");
    }

    public override int Read(Span<float> samples)
    {
        // Whole frames only, so a stereo buffer of 1024 floats takes at most 512. At the end of
        // the data this yields 0.
        var frames = (int)Math.Min(samples.Length / Channels, Frames - _nextFrame);
        var data = _bytes.AsSpan(
            _dataOffset + (int)_nextFrame * Channels * _bytesPerSample,
            frames * Channels * _bytesPerSample
        );
        for (var i = 0; i < frames * Channels; i++)
            samples[i] = DecodeSample(data.Slice(i * _bytesPerSample, _bytesPerSample));
        _nextFrame += frames;
        return frames;
    }

    public override void Seek(long frame) => _nextFrame = frame;

    float DecodeSample(ReadOnlySpan<byte> bytes) =>
        _bytesPerSample switch
        {
            1 => (bytes[0] - 128) / 128f,
            2 => MemoryMarshal.Read<short>(bytes) / 32768f,
            3 => (bytes[0] << 8 | bytes[1] << 16 | bytes[2] << 24) / 2147483648f,
            _ => _format == FloatFormat
                ? MemoryMarshal.Read<float>(bytes)
                : MemoryMarshal.Read<int>(bytes) / 2147483648f,
        };
}
