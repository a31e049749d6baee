using System.Buffers.Binary;
using NVorbis;
using NVorbis.Contracts;
using IPacketProvider = NVorbis.Contracts.IPacketProvider;

namespace Engine;

/// <summary>
/// Splits an Ogg file into packets for the Vorbis decoder. It replaces the decoder's own container reader, which hangs
/// when seeking into the first or last page of many files.
/// </summary>
sealed class OggPackets : IPacketProvider
{
    const int HeaderPackets = 3;
    const int EndOfStreamFlag = 4;

    static readonly uint[] _crcTable = [.. Enumerable.Range(0, 256).Select(CrcTableEntry)];

    readonly byte[] _bytes;
    readonly List<Page> _pages = [];
    readonly Packet _packet = new();
    readonly int _firstAudioPage;

    // The read position: the page, the segment within that page, and the byte offset in the file.
    int _page = -1;
    int _segment;
    int _offset;

    public OggPackets(byte[] bytes)
    {
        _bytes = bytes;
        for (var at = 0; at < bytes.Length; )
        {
            var header = bytes.AsSpan(at);
            if (header.Length < 27 || !header.StartsWith("OggS"u8) || header.Length < 27 + header[26])
                throw new InvalidDataException("An Ogg page header is truncated or invalid.");
            var segments = header.Slice(27, header[26]);
            var length = 27 + segments.Length;
            var packets = 0;
            foreach (var segment in segments)
            {
                length += segment;
                packets += segment < 255 ? 1 : 0;
            }
            _pages.Add(new Page(at, length, packets, BinaryPrimitives.ReadInt64LittleEndian(header[6..])));
            at += length;
        }
        var last = _pages[^1];
        if (last.Start + last.Length > bytes.Length || (bytes[last.Start + 5] & EndOfStreamFlag) == 0)
            throw new InvalidDataException("The file is truncated.");
        OpenPage(_pages.Count - 1);
        Frames = Math.Max(0, last.End);

        OpenPage(0);
        ReadPacket();
        if (!_packet.Bytes.StartsWith("\u0001vorbis"u8) || _packet.Bytes.Length < 16)
            throw new InvalidDataException("The file contains no Vorbis stream.");
        Channels = _packet.Bytes[11];
        SampleRate = BinaryPrimitives.ReadInt32LittleEndian(_packet.Bytes[12..]);
        for (var i = 1; i < HeaderPackets; i++)
            ReadPacket();
        _firstAudioPage = _page + 1;
        OpenPage(0);
    }

    public int Channels { get; }
    public int SampleRate { get; }
    public long Frames { get; }

    public bool CanSeek => true;

    public int StreamSerial => 0;

    public long GetGranuleCount() => Frames;

    /// <summary>
    /// Returns a sample frame, at or before the given one, that the decoder can seek to: the end of a page, or 0. The
    /// last two pages are never used, because a decoder that reaches the end while seeking trims the sound wrongly.
    /// </summary>
    public long PageBefore(long frame)
    {
        for (var i = _pages.Count - 3; i >= _firstAudioPage; i--)
        {
            if (_pages[i].End <= frame && _pages[i].Packets > 1)
                return _pages[i].End;
        }
        return 0;
    }

    /// <summary>
    /// Called by the decoder with a result of <see cref="PageBefore"/>. Moves to that page's last packet, which the
    /// decoder needs as pre-roll.
    /// </summary>
    public long SeekTo(long end, int preRoll, GetPacketGranuleCount _)
    {
        if (end == 0)
        {
            OpenPage(_firstAudioPage);
            return 0;
        }
        OpenPage(_pages.FindIndex(_firstAudioPage, page => page.End == end));
        for (var packets = _pages[_page].Packets - 1; packets > 0; )
        {
            var size = NextSegmentSize();
            _offset += size;
            packets -= size < 255 ? 1 : 0;
        }
        return end;
    }

    public IPacket? GetNextPacket() => ReadPacket() ? _packet : null;

    public IPacket? PeekNextPacket()
    {
        var (page, segment, offset) = (_page, _segment, _offset);
        var packet = GetNextPacket();
        (_page, _segment, _offset) = (page, segment, offset);
        return packet;
    }

    bool ReadPacket()
    {
        _packet.Clear();
        while (_page < _pages.Count)
        {
            while (_segment < _bytes[_pages[_page].Start + 26])
            {
                var size = NextSegmentSize();
                _packet.Add(_bytes.AsSpan(_offset, size));
                _offset += size;
                if (size == 255)
                    continue;
                var isLast = _page == _pages.Count - 1 && _segment == _bytes[_pages[_page].Start + 26];
                _packet.Finish(isLast ? Frames : null);
                return true;
            }
            OpenPage(_page + 1);
        }
        return false;
    }

    int NextSegmentSize() => _bytes[_pages[_page].Start + 27 + _segment++];

    void OpenPage(int index)
    {
        _page = index;
        _segment = 0;
        if (index >= _pages.Count)
            return;
        var page = _pages[index];
        _offset = page.Start + 27 + _bytes[page.Start + 26];
        // Verify the checksum, because corrupt audio decodes to very loud noise.
        if (Crc(_bytes.AsSpan(page.Start, page.Length)) != BitConverter.ToUInt32(_bytes, page.Start + 22))
            throw new InvalidDataException($"Ogg page {index} has a wrong checksum.");
    }

    static uint Crc(ReadOnlySpan<byte> page)
    {
        var crc = 0u;
        for (var i = 0; i < page.Length; i++)
        {
            // The checksum field itself counts as zeros.
            var value = i is >= 22 and < 26 ? 0 : page[i];
            crc = crc << 8 ^ _crcTable[crc >> 24 ^ value];
        }
        return crc;
    }

    static uint CrcTableEntry(int value)
    {
        var crc = (uint)value << 24;
        for (var bit = 0; bit < 8; bit++)
            crc = crc << 1 ^ (crc >> 31) * 0x04C11DB7;
        return crc;
    }

    /// <param name="Packets">The number of packets that end on this page.</param>
    /// <param name="End">The granule position: sample frames up to the end of the last of those packets.</param>
    readonly record struct Page(int Start, int Length, int Packets, long End);

    /// <summary>A reusable packet buffer. One is enough, since the decoder never holds two packets.</summary>
    sealed class Packet : DataPacket
    {
        byte[] _bytes = new byte[4096];
        int _length;
        int _read;

        public ReadOnlySpan<byte> Bytes => _bytes.AsSpan(0, _length);

        protected override int TotalBits => _length * 8;

        public void Clear() => _length = 0;

        public void Add(ReadOnlySpan<byte> segment)
        {
            if (_length + segment.Length > _bytes.Length)
                Array.Resize(ref _bytes, _bytes.Length * 2);
            segment.CopyTo(_bytes.AsSpan(_length));
            _length += segment.Length;
        }

        /// <param name="end">The stream's length in sample frames if this is the last packet, otherwise null.</param>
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
