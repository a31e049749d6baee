using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>
/// Writes JPEG frames to an MP4 file that <see cref="VideoFile"/> and ordinary video players can read.
/// </summary>
public static class VideoWriter
{
    const int UnitsPerFrame = 1000;

    /// <summary>1.0 in 16.16 fixed point.</summary>
    const int One = 0x10000;
    const int UndefinedLanguage = 0x55C40000;

    /// <summary>The identity matrix, in the fixed-point format of MP4 headers.</summary>
    static readonly byte[] _identity = Join(One, 0, 0, 0, One, 0, 0, 0, 0x40000000);

    /// <summary>The elementary stream descriptor, which declares the frames as JPEG (object type 0x6C).</summary>
    static readonly byte[] _codec = Convert.FromHexString(
        "031500010004" + "0D6C11000000" + "0000000000000000" + "060102"
    );

    /// <summary>Returns the bytes of an MP4 file.</summary>
    /// <param name="frames">JPEG images, all of the same size.</param>
    /// <param name="frameRate">Video frames per second.</param>
    public static byte[] Write(IReadOnlyList<byte[]> frames, double frameRate)
    {
        using var first = SKCodec.Create(new MemoryStream(frames[0]));
        var (width, height) = (first.Info.Width, first.Info.Height);
        var timescale = (int)Math.Round(frameRate * UnitsPerFrame);
        var duration = frames.Count * UnitsPerFrame;

        var fileType = Box("ftyp", "isom", 512, "isom", "mp41");
        // The header's length doesn't depend on the offset in it, so it can be measured with a dummy offset.
        var start = fileType.Length + Movie(0).Length + 8;
        return Join(fileType, Movie(start), Box("mdat", [.. frames]));

        byte[] Movie(int dataOffset) =>
            Box(
                "moov",
                Box("mvhd", 0, 0, 0, timescale, duration, One, 0x01000000, 0, 0, _identity, new byte[24], 2),
                Box(
                    "trak",
                    Box("tkhd", 7, 0, 0, 1, 0, duration, 0, 0, 0, 0, _identity, width * One, height * One),
                    Box(
                        "mdia",
                        Box("mdhd", 0, 0, 0, timescale, duration, UndefinedLanguage),
                        Box("hdlr", 0, 0, "vide", new byte[12], "Film\0"),
                        Box(
                            "minf",
                            Box("vmhd", 1, 0, 0),
                            Box("dinf", Box("dref", 0, 1, Box("url ", 1))),
                            SampleTable(dataOffset)
                        )
                    )
                )
            );

        byte[] SampleTable(int dataOffset) =>
            Box(
                "stbl",
                Box("stsd", 0, 1, SampleEntry()),
                Box("stts", 0, 1, frames.Count, UnitsPerFrame),
                Box("stsc", 0, 1, 1, frames.Count, 1),
                Box("stsz", 0, 0, frames.Count, Join([.. frames.Select(frame => (object)frame.Length)])),
                Box("stco", 0, 1, dataOffset)
            );

        byte[] SampleEntry()
        {
            const int Dpi = 72 * One;
            const int FullColor = 0x0018FFFF;
            var size = width * One + height;
            return Box(
                "mp4v",
                [0, 1, new byte[16], size, Dpi, Dpi, 0, (short)1, new byte[32], FullColor, Box("esds", 0, _codec)]
            );
        }
    }

    static byte[] Box(string type, params object[] parts)
    {
        var content = Join(parts);
        return Join(content.Length + 8, type, content);
    }

    static byte[] Join(params object[] parts)
    {
        var joined = new MemoryStream();
        var number = new byte[4];
        foreach (var part in parts)
        {
            switch (part)
            {
                case int value:
                    BinaryPrimitives.WriteInt32BigEndian(number, value);
                    joined.Write(number);
                    break;
                case short value:
                    BinaryPrimitives.WriteInt16BigEndian(number, value);
                    joined.Write(number, 0, 2);
                    break;
                case string text:
                    joined.Write(Encoding.ASCII.GetBytes(text));
                    break;
                default:
                    joined.Write((byte[])part);
                    break;
            }
        }
        return joined.ToArray();
    }
}
