using SkiaSharp;

namespace Engine;

/// <summary>
/// An MP4 file whose video track consists of JPEG frames. It is immutable and may be read from any thread.
/// </summary>
public sealed class VideoFile
{
    /// <summary>
    /// The limit for width and height in pixels, so that a corrupt header can't cause a huge allocation.
    /// </summary>
    const int MaxDimension = 4096;

    readonly byte[] _file;
    readonly Range[] _frames;

    /// <exception cref="InvalidDataException">The file is damaged or has an unsupported format.</exception>
    public VideoFile(byte[] file, string name)
    {
        (_file, Name) = (file, name);
        var track = FindTrack(new BoxReader(file).Child("moov"));
        var media = track.Child("mdia");
        var table = media.Child("minf").Child("stbl");

        var entry = table.Child("stsd").Skip(8).ReadBox(out _).Skip(24);
        (Width, Height) = (entry.ReadUInt16(), entry.ReadUInt16());
        _frames = FindFrames(table);
        FrameRate = ReadFrameRate(media.Child("mdhd"), table.Child("stts"));
        CheckFirstFrame();
    }

    /// <summary>The name used in error messages.</summary>
    public string Name { get; }

    public int Width { get; }
    public int Height { get; }
    public int FrameCount => _frames.Length;

    /// <summary>Video frames per second.</summary>
    public double FrameRate { get; }

    /// <summary>The JPEG data of one frame.</summary>
    public ReadOnlyMemory<byte> this[int frame] => _file.AsMemory(_frames[frame]);

    static BoxReader FindTrack(BoxReader movie)
    {
        while (!movie.IsAtEnd)
        {
            var box = movie.ReadBox(out var type);
            if (type == "trak" && box.Child("mdia").Child("hdlr").Skip(8).ReadType() == "vide")
                return box;
        }
        throw new InvalidDataException("there is no video track");
    }

    /// <summary>
    /// Returns each frame's byte range. Frames are stored back to back in chunks, and the "stsc" table gives the number
    /// of frames per chunk.
    /// </summary>
    Range[] FindFrames(BoxReader table)
    {
        var sizes = table.Child("stsz").Skip(4);
        var commonSize = sizes.ReadUInt32();
        var count = sizes.ReadCount(commonSize > 0 ? 0 : 4);
        if (count == 0 || count > _file.Length)
            throw new InvalidDataException("the frame count is invalid");

        var has64BitOffsets = table.Has("co64");
        var chunks = table.Child(has64BitOffsets ? "co64" : "stco").Skip(4);
        var chunkCount = chunks.ReadCount(has64BitOffsets ? 8 : 4);
        var runs = table.Child("stsc").Skip(4);
        var runCount = runs.ReadCount(12);

        var frames = new Range[count];
        var (found, framesPerChunk, nextRun) = (0, 0L, runCount > 0 ? runs.ReadUInt32() : 0);
        for (var chunk = 1; chunk <= chunkCount && found < count; chunk++)
        {
            if (chunk == nextRun)
            {
                framesPerChunk = runs.ReadUInt32();
                runs = runs.Skip(4);
                nextRun = --runCount > 0 ? runs.ReadUInt32() : 0;
            }
            var start = has64BitOffsets ? chunks.ReadInt64() : chunks.ReadUInt32();
            for (var i = 0; i < framesPerChunk && found < count; i++)
            {
                var size = commonSize > 0 ? commonSize : sizes.ReadUInt32();
                if (size == 0 || start < 0 || start > _file.Length - size)
                    throw new InvalidDataException("a frame is outside the file");
                frames[found++] = (int)start..(int)(start + size);
                start += size;
            }
        }
        return found == count ? frames : throw new InvalidDataException("some frames belong to no chunk");
    }

    double ReadFrameRate(BoxReader header, BoxReader times)
    {
        var isVersion1 = header.ReadUInt32() >> 24 == 1;
        var timescale = header.Skip(isVersion1 ? 16 : 8).ReadUInt32();
        times = times.Skip(4);
        var (frames, units) = (0L, 0.0);
        for (var remaining = times.ReadCount(8); remaining > 0; remaining--)
        {
            var count = times.ReadUInt32();
            frames += count;
            units += (double)count * times.ReadUInt32();
        }
        var rate = frames * timescale / units;
        return frames == FrameCount && rate is >= 1 and <= 1000
            ? rate
            : throw new InvalidDataException("the frame durations are invalid");
    }

    unsafe void CheckFirstFrame()
    {
        if (Width is 0 or > MaxDimension || Height is < 2 or > MaxDimension)
            throw new InvalidDataException($"a frame size of {Width} x {Height} is not supported");
        fixed (byte* start = this[0].Span)
        {
            using var data = SKData.Create((nint)start, this[0].Length);
            using var codec = SKCodec.Create(data);
            if (codec is not { EncodedFormat: SKEncodedImageFormat.Jpeg })
                throw new InvalidDataException("the frames are not JPEG images");
            if (codec.Info.Width != Width || codec.Info.Height != Height)
                throw new InvalidDataException("the frame size doesn't match the header");
        }
    }
}
