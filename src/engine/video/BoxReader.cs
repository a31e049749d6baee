using System.Buffers.Binary;
using System.Text;

namespace Engine;

/// <summary>
/// Reads the nested boxes of an MP4 file. Reading past the end of a box throws <see cref="InvalidDataException"/>.
/// </summary>
ref struct BoxReader(ReadOnlySpan<byte> rest)
{
    ReadOnlySpan<byte> _rest = rest;

    public readonly bool IsAtEnd => _rest.IsEmpty;

    public uint ReadUInt32() => BinaryPrimitives.ReadUInt32BigEndian(Take(4));

    public long ReadInt64() => BinaryPrimitives.ReadInt64BigEndian(Take(8));

    public int ReadUInt16() => BinaryPrimitives.ReadUInt16BigEndian(Take(2));

    public string ReadType() => Encoding.Latin1.GetString(Take(4));

    /// <summary>Reads a table's row count and checks that the box has enough bytes left for that many rows.</summary>
    public int ReadCount(int rowSize)
    {
        var count = ReadUInt32();
        return count <= int.MaxValue && count * (long)rowSize <= _rest.Length ? (int)count : throw Truncated();
    }

    /// <summary>Returns a copy of the reader that is advanced by a number of bytes.</summary>
    public readonly BoxReader Skip(int bytes)
    {
        var copy = this;
        copy.Take(bytes);
        return copy;
    }

    /// <summary>Returns a reader for the next box's content and moves past that box.</summary>
    public BoxReader ReadBox(out string type)
    {
        var available = _rest.Length;
        long size = ReadUInt32();
        type = ReadType();
        if (size == 1)
            size = ReadInt64();
        else if (size == 0)
            size = available;
        return new BoxReader(Take(size - (available - _rest.Length)));
    }

    public readonly bool Has(string type) => Find(type, out _);

    /// <summary>Returns a reader for the content of the first box of a type. Throws if there is none.</summary>
    public readonly BoxReader Child(string type) =>
        Find(type, out var content) ? content : throw new InvalidDataException($"the \"{type}\" box is missing");

    readonly bool Find(string type, out BoxReader content)
    {
        var reader = this;
        while (!reader.IsAtEnd)
        {
            content = reader.ReadBox(out var found);
            if (found == type)
                return true;
        }
        content = default;
        return false;
    }

    ReadOnlySpan<byte> Take(long bytes)
    {
        if (bytes < 0 || bytes > _rest.Length)
            throw Truncated();
        var taken = _rest[..(int)bytes];
        _rest = _rest[(int)bytes..];
        return taken;
    }

    static InvalidDataException Truncated() => new("a box is truncated");
}
