using SkiaSharp;

namespace Engine;

/// <summary>
/// A film: an .mp4 file whose one video track holds JPEG pictures. Whoever opens it keeps it; it never changes and may be
/// read on any thread.
/// </summary>
public sealed class VideoFile
{
    /// <summary>Neither side of a picture is longer, so that a damaged number can't ask for all of the memory.</summary>
    const int LongestSide = 4096;

    readonly byte[] _file;
    readonly Range[] _pictures;

    /// <exception cref="InvalidDataException">The file is damaged or something else; the message says how.</exception>
    public VideoFile(byte[] file, string name)
    {
        (_file, Name) = (file, name);
        var track = FindTrack(new BoxReader(file).Inside("moov"));
        var media = track.Inside("mdia");
        var table = media.Inside("minf").Inside("stbl");

        var entry = table.Inside("stsd").Skip(8).Next(out _).Skip(24);
        (Width, Height) = (entry.Number16(), entry.Number16());
        _pictures = FindPictures(table);
        FrameRate = ReadFrameRate(media.Inside("mdhd"), table.Inside("stts"));
        CheckFirstPicture();
    }

    /// <summary>What the log calls it.</summary>
    public string Name { get; }

    public int Width { get; }
    public int Height { get; }
    public int FrameCount => _pictures.Length;

    /// <summary>Pictures a second.</summary>
    public double FrameRate { get; }

    /// <summary>One picture as a JPEG file.</summary>
    public ReadOnlyMemory<byte> this[int frame] => _file.AsMemory(_pictures[frame]);

    static BoxReader FindTrack(BoxReader movie)
    {
        while (!movie.IsAtEnd)
        {
            var box = movie.Next(out var kind);
            if (kind == "trak" && box.Inside("mdia").Inside("hdlr").Skip(8).Kind() == "vide")
                return box;
        }
        throw new InvalidDataException("it has no pictures");
    }

    /// <summary>Pictures lie in chunks one after the other; a table says how many from which chunk on.</summary>
    Range[] FindPictures(BoxReader table)
    {
        var sizes = table.Inside("stsz").Skip(4);
        var commonSize = sizes.Number32();
        var count = sizes.Count(commonSize > 0 ? 0 : 4);
        if (count == 0 || count > _file.Length)
            throw new InvalidDataException("it has no pictures");

        var areLong = table.Has("co64");
        var chunks = table.Inside(areLong ? "co64" : "stco").Skip(4);
        var chunkCount = chunks.Count(areLong ? 8 : 4);
        var runs = table.Inside("stsc").Skip(4);
        var runCount = runs.Count(12);

        var pictures = new Range[count];
        var (found, inChunk, nextRun) = (0, 0L, runCount > 0 ? runs.Number32() : 0);
        for (var chunk = 1; chunk <= chunkCount && found < count; chunk++)
        {
            if (chunk == nextRun)
            {
                inChunk = runs.Number32();
                runs = runs.Skip(4);
                nextRun = --runCount > 0 ? runs.Number32() : 0;
            }
            var start = areLong ? chunks.Number64() : chunks.Number32();
            for (var i = 0; i < inChunk && found < count; i++)
            {
                var size = commonSize > 0 ? commonSize : sizes.Number32();
                if (size == 0 || start < 0 || start > _file.Length - size)
                    throw new InvalidDataException("a picture is not in the file");
                pictures[found++] = (int)start..(int)(start + size);
                start += size;
            }
        }
        return found == count ? pictures : throw new InvalidDataException("some of its pictures lie nowhere");
    }

    double ReadFrameRate(BoxReader header, BoxReader times)
    {
        var isLong = header.Number32() >> 24 == 1;
        var unitsASecond = header.Skip(isLong ? 16 : 8).Number32();
        times = times.Skip(4);
        var (pictures, units) = (0L, 0.0);
        for (var left = times.Count(8); left > 0; left--)
        {
            var count = times.Number32();
            pictures += count;
            units += (double)count * times.Number32();
        }
        var rate = pictures * unitsASecond / units;
        return pictures == FrameCount && rate is >= 1 and <= 1000
            ? rate
            : throw new InvalidDataException("it doesn't say how long its pictures last");
    }

    unsafe void CheckFirstPicture()
    {
        if (Width is 0 or > LongestSide || Height is < 2 or > LongestSide)
            throw new InvalidDataException($"pictures of {Width} x {Height} can't be shown");
        fixed (byte* start = this[0].Span)
        {
            using var data = SKData.Create((nint)start, this[0].Length);
            using var codec = SKCodec.Create(data);
            if (codec is not { EncodedFormat: SKEncodedImageFormat.Jpeg })
                throw new InvalidDataException("its pictures are no JPEGs");
            if (codec.Info.Width != Width || codec.Info.Height != Height)
                throw new InvalidDataException("its pictures have another size than it says");
        }
    }
}
