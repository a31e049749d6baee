namespace Bake;

/// <summary>Finds places for rectangles on square pages: rows as high as their first rectangle, the highest first.</summary>
public static class Packer
{
    public readonly record struct Place(int Page, int X, int Y);

    /// <summary>Places in the order of the sizes, and the part of each page that is used.</summary>
    public static (Place[] Places, (int Width, int Height)[] Pages) Pack((int Width, int Height)[] sizes, int largest)
    {
        var area = sizes.Sum(size => (double)size.Width * size.Height);
        var widest = sizes.Max(size => size.Width);
        // As square as it comes out, with some room for what the rows leave free.
        var width = Math.Min(largest, Math.Max(widest, (int)Math.Sqrt(area * 1.1)));
        var places = new Place[sizes.Length];
        var pages = new List<(int Width, int Height)> { (0, 0) };
        var (x, y, row) = (0, 0, 0);
        foreach (var i in Enumerable.Range(0, sizes.Length).OrderByDescending(i => sizes[i].Height))
        {
            var size = sizes[i];
            if (x + size.Width > width)
                (x, y, row) = (0, y + row, 0);
            if (y + size.Height > largest)
            {
                pages.Add((0, 0));
                (x, y, row) = (0, 0, 0);
            }
            places[i] = new Place(pages.Count - 1, x, y);
            x += size.Width;
            row = Math.Max(row, size.Height);
            pages[^1] = (Math.Max(pages[^1].Width, x), Math.Max(pages[^1].Height, y + size.Height));
        }
        return (places, [.. pages]);
    }
}
