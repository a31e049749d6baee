namespace Bake;

/// <summary>Packs rectangles into atlas pages in rows, tallest first.</summary>
public static class Packer
{
    public readonly record struct Placement(int Page, int X, int Y);

    /// <summary>Returns each rectangle's placement, in input order, and the used size of each page.</summary>
    public static (Placement[] Placements, (int Width, int Height)[] Pages) Pack(
        (int Width, int Height)[] sizes,
        int maxPageSize
    )
    {
        var area = sizes.Sum(size => (double)size.Width * size.Height);
        var widest = sizes.Max(size => size.Width);
        // Aim for a square page, allowing 10% for gaps in the rows.
        var width = Math.Min(maxPageSize, Math.Max(widest, (int)Math.Sqrt(area * 1.1)));
        var placements = new Placement[sizes.Length];
        var pages = new List<(int Width, int Height)> { (0, 0) };
        var (x, y, rowHeight) = (0, 0, 0);
        foreach (var i in Enumerable.Range(0, sizes.Length).OrderByDescending(i => sizes[i].Height))
        {
            var size = sizes[i];
            if (x + size.Width > width)
                (x, y, rowHeight) = (0, y + rowHeight, 0);
            if (y + size.Height > maxPageSize)
            {
                pages.Add((0, 0));
                (x, y, rowHeight) = (0, 0, 0);
            }
            placements[i] = new Placement(pages.Count - 1, x, y);
            x += size.Width;
            rowHeight = Math.Max(rowHeight, size.Height);
            pages[^1] = (Math.Max(pages[^1].Width, x), Math.Max(pages[^1].Height, y + size.Height));
        }
        return (placements, [.. pages]);
    }
}
