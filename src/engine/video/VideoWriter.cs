using System.Buffers.Binary;
using System.Text;
using SkiaSharp;

namespace Engine;

/// <summary>Puts JPEG pictures into an .mp4 file, which <see cref="VideoFile"/> and other players can read.</summary>
public static class VideoWriter
{
    const int UnitsAPicture = 1000;
    const int One = 0x10000;
    const int NoLanguage = 0x55C40000;

    /// <summary>The matrix that neither turns nor moves the picture.</summary>
    static readonly byte[] _upright = Join(One, 0, 0, 0, One, 0, 0, 0, 0x40000000);

    /// <summary>Tells players that the pictures are JPEGs (0x6C).</summary>
    static readonly byte[] _codec = Convert.FromHexString(
        "031500010004" + "0D6C11000000" + "0000000000000000" + "060102"
    );

    /// <param name="pictures">JPEG files of one size.</param>
    /// <param name="frameRate">Pictures a second.</param>
    public static byte[] Write(IReadOnlyList<byte[]> pictures, double frameRate)
    {
        using var first = SKCodec.Create(new MemoryStream(pictures[0]));
        var (width, height) = (first.Info.Width, first.Info.Height);
        var unitsASecond = (int)Math.Round(frameRate * UnitsAPicture);
        var duration = pictures.Count * UnitsAPicture;

        var kind = Box("ftyp", "isom", 512, "isom", "mp41");
        // Where the pictures begin doesn't change the length of what stands before them.
        var start = kind.Length + Movie(0).Length + 8;
        return Join(kind, Movie(start), Box("mdat", [.. pictures]));

        byte[] Movie(int firstPicture) =>
            Box(
                "moov",
                Box("mvhd", 0, 0, 0, unitsASecond, duration, One, 0x01000000, 0, 0, _upright, new byte[24], 2),
                Box(
                    "trak",
                    Box("tkhd", 7, 0, 0, 1, 0, duration, 0, 0, 0, 0, _upright, width * One, height * One),
                    Box(
                        "mdia",
                        Box("mdhd", 0, 0, 0, unitsASecond, duration, NoLanguage),
                        Box("hdlr", 0, 0, "vide", new byte[12], "Film\0"),
                        Box(
                            "minf",
                            Box("vmhd", 1, 0, 0),
                            Box("dinf", Box("dref", 0, 1, Box("url ", 1))),
                            Table(firstPicture)
                        )
                    )
                )
            );

        byte[] Table(int firstPicture) =>
            Box(
                "stbl",
                Box("stsd", 0, 1, Look()),
                Box("stts", 0, 1, pictures.Count, UnitsAPicture),
                Box("stsc", 0, 1, 1, pictures.Count, 1),
                Box("stsz", 0, 0, pictures.Count, Join([.. pictures.Select(picture => (object)picture.Length)])),
                Box("stco", 0, 1, firstPicture)
            );

        byte[] Look()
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

    static byte[] Box(string kind, params object[] parts)
    {
        var content = Join(parts);
        return Join(content.Length + 8, kind, content);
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
