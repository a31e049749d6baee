/*
 * Turns Ogg Vorbis bytes into stereo frames, and finds a file's format and length without decoding
 * it. Reads keep a decoder and the frame it has reached in step: a later position is reached by
 * decoding and discarding, an earlier one by starting over. The first failure is reported to the
 * clip, and later reads give silence.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.InteropServices;
using NVorbis;

namespace Engine;

/// <summary>Decodes an .ogg file while it is read. Belongs to one voice, or to the <see cref="DecodedReader"/>.</summary>
sealed class OggReader(SoundClip clip, byte[] bytes) : SoundReader
{
    VorbisReader? _decoder;
    int _at;
    bool _broken;

    /// <summary>Walks over the file's pages without decoding: the last one knows the length.</summary>
    public static (int SampleRate, int Channels, int FrameCount) Measure(ReadOnlySpan<byte> file)
    {
        const int pageHead = 27;
        const int lastPage = 4;

        // Skips the page header and its segment table, whose size is in byte 26: with one segment,
        // the packet starts at byte 28.
        var first = file[(pageHead + file[26])..];
        if (!first.StartsWith("\u0001vorbis"u8))
            throw new InvalidDataException("it holds no Vorbis sound");
        var (channels, sampleRate) = (first[11], BinaryPrimitives.ReadInt32LittleEndian(first[12..]));
        while (true)
        {
            if (file.Length < pageHead || !file.StartsWith("OggS"u8))
                throw new InvalidDataException("it breaks off");
            var size = pageHead + file[26];
            foreach (var length in file.Slice(pageHead, file[26]))
                size += length;
            if (size > file.Length)
                throw new InvalidDataException("it breaks off");
            if ((file[5] & lastPage) != 0)
                break;
            file = file[size..];
        }
        var frames = BinaryPrimitives.ReadInt64LittleEndian(file[6..]);
        if (frames is < 0 or > int.MaxValue)
            throw new InvalidDataException($"{frames} can't be its length");
        return (sampleRate, channels, (int)frames);
    }

    public override void Read(int from, Span<Vector2> frames)
    {
        var filled = 0;
        try
        {
            if (!_broken)
            {
                // The decoder's own way back loses frames of some files, so a new one begins.
                if (_decoder is null || from < _at)
                {
                    _decoder = new VorbisReader(new MemoryStream(bytes), closeOnDispose: true) { ClipSamples = false };
                    _at = 0;
                }
                // The output doubles as scratch space for skipped frames. A result of 0 ends the
                // loop if the stream stops before the target.
                while (_at < from && Decode(frames[..Math.Min(frames.Length, from - _at)]) > 0) { }
                filled = Decode(frames);
                if (filled < frames.Length)
                    Break("frames are missing");
            }
        }
        catch (Exception failure)
        {
            Break(failure.Message);
        }
        // After a decoding exception filled is still 0, so this also wipes leftovers of skipped
        // frames.
        frames[filled..].Clear();
    }

    int Decode(Span<Vector2> frames)
    {
        var channels = _decoder!.Channels;
        // Mono fills just the first half of this memory.
        var samples = MemoryMarshal.Cast<Vector2, float>(frames)[..(frames.Length * channels)];
        var count = 0;
        while (count < samples.Length && _decoder.ReadSamples(samples[count..]) is > 0 and var read)
            count += read;
        count /= channels;
        // Spreads mono in place from the end, since frame i covers floats 2i and 2i + 1: going
        // forwards, frame 0 would overwrite sample 1 before it is read.
        if (channels == 1)
            for (var i = count - 1; i >= 0; i--)
                frames[i] = new Vector2(samples[i]);
        _at += count;
        return count;
    }

    void Break(string reason)
    {
        _broken = true;
        clip.ReportDamage(reason);
    }
}
