using System.Buffers.Binary;
using System.Text;

namespace Engine;

/// <summary>A place in the nested boxes of a film. Reading on beyond a box's end says that the file is damaged.</summary>
ref struct BoxReader(ReadOnlySpan<byte> rest)
{
    ReadOnlySpan<byte> _rest = rest;

    public readonly bool IsAtEnd => _rest.IsEmpty;

    public uint Number32() => BinaryPrimitives.ReadUInt32BigEndian(Take(4));

    public long Number64() => BinaryPrimitives.ReadInt64BigEndian(Take(8));

    public int Number16() => BinaryPrimitives.ReadUInt16BigEndian(Take(2));

    public string Kind() => Encoding.Latin1.GetString(Take(4));

    /// <summary>The length of a table whose rows of so many bytes must all be there.</summary>
    public int Count(int rowSize)
    {
        var count = Number32();
        return count <= int.MaxValue && count * (long)rowSize <= _rest.Length ? (int)count : throw Damaged();
    }

    /// <summary>The same, so many bytes further on.</summary>
    public readonly BoxReader Skip(int bytes)
    {
        var further = this;
        further.Take(bytes);
        return further;
    }

    /// <summary>The content of the next box, which is passed over.</summary>
    public BoxReader Next(out string kind)
    {
        var whole = _rest.Length;
        long size = Number32();
        kind = Kind();
        if (size == 1)
            size = Number64();
        else if (size == 0)
            size = whole;
        return new BoxReader(Take(size - (whole - _rest.Length)));
    }

    public readonly bool Has(string kind) => Find(kind, out _);

    /// <summary>The content of the first box of a kind.</summary>
    public readonly BoxReader Inside(string kind) =>
        Find(kind, out var content) ? content : throw new InvalidDataException($"its part \"{kind}\" is missing");

    readonly bool Find(string kind, out BoxReader content)
    {
        var from = this;
        while (!from.IsAtEnd)
        {
            content = from.Next(out var found);
            if (found == kind)
                return true;
        }
        content = default;
        return false;
    }

    ReadOnlySpan<byte> Take(long bytes)
    {
        if (bytes < 0 || bytes > _rest.Length)
            throw Damaged();
        var taken = _rest[..(int)bytes];
        _rest = _rest[(int)bytes..];
        return taken;
    }

    static InvalidDataException Damaged() => new("it ends too early");
}
