using System.Runtime.InteropServices;

namespace Engine;

/// <summary>One texture of a <see cref="GlyphCache"/>, packed in rows of glyphs of similar height.</summary>
sealed class GlyphPage
{
    public const int Size = 1024;

    readonly List<Row> _rows = [];
    int _top;

    public GlyphPage()
    {
        var pixels = new byte[Size * Size * 4];
        // Transparent pixels are white too; otherwise filtering would turn glyph edges grey.
        MemoryMarshal.Cast<byte, uint>(pixels.AsSpan()).Fill(BitConverter.IsLittleEndian ? 0x00FFFFFF : 0xFFFFFF00);
        Texture = new Texture(Size, Size, pixels, "Glyphs");
    }

    public Texture Texture { get; }

    /// <summary>The last frame in which the page was used.</summary>
    public int LastFrame { get; set; }

    /// <summary>Reserves space for a glyph. Returns false if the page has no room for it.</summary>
    public bool TryAllocate(int width, int height, out int x, out int y)
    {
        foreach (var row in _rows)
        {
            if (height > row.Height || height < row.Height * 0.7f || row.Used + width > Size)
                continue;
            (x, y) = (row.Used, row.Top);
            row.Used += width;
            return true;
        }
        (x, y) = (0, _top);
        if (y + height > Size)
            return false;
        _rows.Add(new Row(y, height) { Used = width });
        _top += height;
        return true;
    }

    public void Write(ReadOnlySpan<byte> coverage, int x, int y, int width, int height)
    {
        var pixels = Texture.Pixels!;
        for (var row = 0; row < height; row++)
        for (var column = 0; column < width; column++)
            pixels[((y + row) * Size + x + column) * 4 + 3] = coverage[row * width + column];
        Texture.MarkChanged();
    }

    sealed class Row(int top, int height)
    {
        public readonly int Top = top;
        public readonly int Height = height;
        public int Used;
    }
}
