using System.Buffers.Binary;
using NVorbis;
using NVorbis.Contracts;
using IPacketProvider = NVorbis.Contracts.IPacketProvider;

namespace Engine;

/// <summary>
/// Takes an .ogg file apart for its decoder. The decoder's own way of doing this can't be used: it never returns from
/// seeking into the first or last page of many files.
/// </summary>
sealed class OggPackets : IPacketProvider
{
    const int HeaderPackets = 3;
    const int LastPage = 4;

    static readonly uint[] _checks = [.. Enumerable.Range(0, 256).Select(CheckOf)];

    readonly byte[] _bytes;
    readonly List<Page> _pages = [];
    readonly Packet _packet = new();
    readonly int _firstSound;

    // The next piece of a packet: its page, its number there, and its place in the file.
    int _page = -1;
    int _piece;
    int _place;

    public OggPackets(byte[] bytes)
    {
        _bytes = bytes;
        for (var at = 0; at < bytes.Length; )
        {
            var head = bytes.AsSpan(at);
            if (head.Length < 27 || !head.StartsWith("OggS"u8) || head.Length < 27 + head[26])
                throw new InvalidDataException("It is cut off or not whole.");
            var pieces = head.Slice(27, head[26]);
            var length = 27 + pieces.Length;
            var packets = 0;
            foreach (var piece in pieces)
            {
                length += piece;
                packets += piece < 255 ? 1 : 0;
            }
            _pages.Add(new Page(at, length, packets, BinaryPrimitives.ReadInt64LittleEndian(head[6..])));
            at += length;
        }
        var last = _pages[^1];
        if (last.Start + last.Length > bytes.Length || (bytes[last.Start + 5] & LastPage) == 0)
            throw new InvalidDataException("It is cut off.");
        OpenPage(_pages.Count - 1);
        Frames = Math.Max(0, last.End);

        OpenPage(0);
        Next();
        if (!_packet.Bytes.StartsWith("\u0001vorbis"u8) || _packet.Bytes.Length < 16)
            throw new InvalidDataException("It holds no Vorbis sound.");
        Channels = _packet.Bytes[11];
        Rate = BinaryPrimitives.ReadInt32LittleEndian(_packet.Bytes[12..]);
        for (var i = 1; i < HeaderPackets; i++)
            Next();
        _firstSound = _page + 1;
        OpenPage(0);
    }

    public int Channels { get; }
    public int Rate { get; }
    public long Frames { get; }

    public bool CanSeek => true;

    public int StreamSerial => 0;

    public long GetGranuleCount() => Frames;

    /// <summary>
    /// The frame from which the decoder can go on to reach another: the end of a page, or the start. Never so late that
    /// it would meet the end while it seeks, because it would then cut the sound at a wrong place.
    /// </summary>
    public long PageBefore(long frame)
    {
        for (var i = _pages.Count - 3; i >= _firstSound; i--)
        {
            if (_pages[i].End <= frame && _pages[i].Packets > 1)
                return _pages[i].End;
        }
        return 0;
    }

    /// <summary>Called by the decoder with what <see cref="PageBefore"/> gave. It needs the packet before as well.</summary>
    public long SeekTo(long end, int preRoll, GetPacketGranuleCount _)
    {
        if (end == 0)
        {
            OpenPage(_firstSound);
            return 0;
        }
        OpenPage(_pages.FindIndex(_firstSound, page => page.End == end));
        for (var packets = _pages[_page].Packets - 1; packets > 0; )
        {
            var size = Piece();
            _place += size;
            packets -= size < 255 ? 1 : 0;
        }
        return end;
    }

    public IPacket? GetNextPacket() => Next() ? _packet : null;

    public IPacket? PeekNextPacket()
    {
        var (page, piece, place) = (_page, _piece, _place);
        var packet = GetNextPacket();
        (_page, _piece, _place) = (page, piece, place);
        return packet;
    }

    bool Next()
    {
        _packet.Clear();
        while (_page < _pages.Count)
        {
            while (_piece < _bytes[_pages[_page].Start + 26])
            {
                var size = Piece();
                _packet.Add(_bytes.AsSpan(_place, size));
                _place += size;
                if (size == 255)
                    continue;
                var isLast = _page == _pages.Count - 1 && _piece == _bytes[_pages[_page].Start + 26];
                _packet.Finish(isLast ? Frames : null);
                return true;
            }
            OpenPage(_page + 1);
        }
        return false;
    }

    int Piece() => _bytes[_pages[_page].Start + 27 + _piece++];

    void OpenPage(int number)
    {
        _page = number;
        _piece = 0;
        if (number >= _pages.Count)
            return;
        var page = _pages[number];
        _place = page.Start + 27 + _bytes[page.Start + 26];
        // Damaged sound isn't silent but very loud.
        if (Check(_bytes.AsSpan(page.Start, page.Length)) != BitConverter.ToUInt32(_bytes, page.Start + 22))
            throw new InvalidDataException($"Its page {number} is not as it was written.");
    }

    static uint Check(ReadOnlySpan<byte> page)
    {
        var check = 0u;
        for (var i = 0; i < page.Length; i++)
        {
            // The place of the sum itself counts as zeros.
            var value = i is >= 22 and < 26 ? 0 : page[i];
            check = check << 8 ^ _checks[check >> 24 ^ value];
        }
        return check;
    }

    static uint CheckOf(int value)
    {
        var check = (uint)value << 24;
        for (var bit = 0; bit < 8; bit++)
            check = check << 1 ^ (check >> 31) * 0x04C11DB7;
        return check;
    }

    /// <param name="Packets">Those that end on this page.</param>
    /// <param name="End">Frames of sound up to the end of the last of them.</param>
    readonly record struct Page(int Start, int Length, int Packets, long End);

    /// <summary>The one packet that the decoder looks at; it never keeps two.</summary>
    sealed class Packet : DataPacket
    {
        byte[] _bytes = new byte[4096];
        int _length;
        int _read;

        public ReadOnlySpan<byte> Bytes => _bytes.AsSpan(0, _length);

        protected override int TotalBits => _length * 8;

        public void Clear() => _length = 0;

        public void Add(ReadOnlySpan<byte> piece)
        {
            if (_length + piece.Length > _bytes.Length)
                Array.Resize(ref _bytes, _bytes.Length * 2);
            piece.CopyTo(_bytes.AsSpan(_length));
            _length += piece.Length;
        }

        /// <param name="end">Where the sound ends, when this is its last packet.</param>
        public void Finish(long? end)
        {
            Reset();
            GranulePosition = end;
            IsEndOfStream = end is not null;
        }

        public override void Reset()
        {
            base.Reset();
            _read = 0;
        }

        protected override int ReadNextByte() => _read < _length ? _bytes[_read++] : -1;
    }
}
