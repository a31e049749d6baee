using System.Buffers.Binary;
using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A .wav file of whole numbers (8 to 32 bits) or of floats.</summary>
sealed class WavFile : SoundFile
{
    const int WholeNumbers = 1;
    const int Floats = 3;
    const int SeeFurtherOn = 0xFFFE;

    readonly byte[] _bytes;
    readonly int _kind;
    readonly int _size;
    readonly int _start;
    long _next;

    public WavFile(byte[] bytes)
    {
        _bytes = bytes;
        for (var at = 12; at + 8 <= bytes.Length; )
        {
            var name = bytes.AsSpan(at, 4);
            var length = BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(at + 4));
            var content = bytes.AsSpan(at + 8);
            if (length > content.Length)
                break;
            if (name.SequenceEqual("fmt "u8) && length >= 16)
            {
                _kind = BinaryPrimitives.ReadUInt16LittleEndian(content);
                Channels = BinaryPrimitives.ReadUInt16LittleEndian(content[2..]);
                Rate = BinaryPrimitives.ReadInt32LittleEndian(content[4..]);
                _size = BinaryPrimitives.ReadUInt16LittleEndian(content[14..]) / 8;
                if (_kind == SeeFurtherOn && length >= 26)
                    _kind = BinaryPrimitives.ReadUInt16LittleEndian(content[24..]);
            }
            else if (name.SequenceEqual("data"u8))
            {
                if (Channels == 0 || (_kind, _size) is not ((WholeNumbers, >= 1 and <= 4) or (Floats, 4)))
                    throw new InvalidDataException("Its numbers are of an unknown kind.");
                _start = at + 8;
                Frames = length / (Channels * _size);
                return;
            }
            at += 8 + (int)length + (int)(length & 1);
        }
        throw new InvalidDataException("It is cut off.");
    }

    public override int Read(Span<float> values)
    {
        var frames = (int)Math.Min(values.Length / Channels, Frames - _next);
        var numbers = _bytes.AsSpan(_start + (int)_next * Channels * _size, frames * Channels * _size);
        for (var i = 0; i < frames * Channels; i++)
            values[i] = Number(numbers.Slice(i * _size, _size));
        _next += frames;
        return frames;
    }

    public override void Seek(long frame) => _next = frame;

    float Number(ReadOnlySpan<byte> bytes) =>
        _size switch
        {
            1 => (bytes[0] - 128) / 128f,
            2 => MemoryMarshal.Read<short>(bytes) / 32768f,
            3 => (bytes[0] << 8 | bytes[1] << 16 | bytes[2] << 24) / 2147483648f,
            _ => _kind == Floats ? MemoryMarshal.Read<float>(bytes) : MemoryMarshal.Read<int>(bytes) / 2147483648f,
        };
}
