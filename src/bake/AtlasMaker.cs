using System.Numerics;
using System.Text;
using System.Xml.Linq;
using Engine;

namespace Bake;

/// <summary>Rasterizes sprites at both resolutions and packs them into atlas pages.</summary>
public static class AtlasMaker
{
    /// <summary>Name suffix and pixels per UI unit of each resolution. 3 is sharp in a full HD window.</summary>
    public static readonly (string Suffix, float Pixels)[] Resolutions = [("_1x", 1.5f), ("_2x", 3f)];

    const int PageSize = 2048;

    /// <summary>
    /// Width in pixels of the repeated edge around each sprite, which keeps neighbours from bleeding in.
    /// </summary>
    const int Padding = 2;

    /// <summary>
    /// Padded sprites start at multiples of this many pixels, so that two mipmap levels never mix them.
    /// </summary>
    const int Alignment = 4;

    /// <param name="enlarged">How many times its own size a sprite may be shown and still be sharp.</param>
    public static BakedContent Make(string name, IReadOnlyList<SpriteSource> sprites, float enlarged = 1)
    {
        if (sprites.GroupBy(sprite => sprite.Name).FirstOrDefault(group => group.Count() > 1) is { } duplicate)
            throw new InvalidDataException($"two sprites are named \"{duplicate.Key}\"");
        // Sprites with the same drawing share their pixels.
        var drawings = sprites.GroupBy(sprite => (sprite.Svg, sprite.Size)).Select(same => same.ToArray()).ToList();
        var images = new Texture[drawings.Count][];
        Parallel.For(0, drawings.Count, i => images[i] = Rasterize(drawings[i][0], enlarged));
        return BakedContent.Join(
            Resolutions.Select((size, i) => Pack(name + size.Suffix, drawings, [.. images.Select(sizes => sizes[i])]))
        );
    }

    /// <summary>
    /// Returns a sprite for each group marked with data-sprite, or one for the whole file if none is marked.
    /// </summary>
    public static IEnumerable<SpriteSource> Sprites(SvgFile file)
    {
        var marked = file.Groups.Where(group => group.Attribute("data-sprite") is not null).ToList();
        if (marked.Count == 0)
            yield return ToSprite(file, file.Root, file.Name, file.Box);
        foreach (var group in marked)
        {
            var box = SvgFile.ParseNumbers(group, "data-box", 4);
            yield return ToSprite(
                file,
                group,
                group.Attribute("data-sprite")!.Value,
                new Rect(box[0], box[1], box[2], box[3])
            );
        }
    }

    static SpriteSource ToSprite(SvgFile file, XElement element, string name, Rect box)
    {
        var pivot = element.Attribute("data-pivot") is null ? box.Center : SvgFile.ParsePoint(element, "data-pivot");
        var fraction = (pivot - box.Min) / box.Size;
        var border = element.Attribute("data-border") is null
            ? new float[4]
            : SvgFile.ParseNumbers(element, "data-border", 4);
        return new SpriteSource(
            name,
            file.Extract(element.Elements(), box),
            box.Size * file.Scale,
            new Vector2(fraction.X, 1 - fraction.Y),
            new Vector4(border) * file.Scale
        );
    }

    static BakedContent Pack(string name, List<SpriteSource[]> drawings, Texture[] images)
    {
        var sizes = images.Select(image => (PaddedSize(image.Width), PaddedSize(image.Height))).ToArray();
        var (placements, pageSizes) = Packer.Pack(sizes, PageSize);
        var pages = pageSizes
            .Select(size => new Texture(size.Width, size.Height, new byte[size.Width * size.Height * 4]))
            .ToArray();
        for (var i = 0; i < images.Length; i++)
            Blit(images[i], pages[placements[i].Page], placements[i].X + Padding, placements[i].Y + Padding);

        var data = new AtlasData(
            [.. pages.Select((page, i) => new AtlasPage(PageFile(i), page.Width, page.Height))],
            [.. drawings.SelectMany((same, i) => same.Select(sprite => Sprite(sprite, images[i], placements[i])))]
        );
        var index = BakedContent.File("atlas", name, ".json", Encoding.UTF8.GetBytes(Json.Write(data)));
        return new BakedContent(
            index.Assets,
            [.. index.Files, .. pages.Select((page, i) => (PageFile(i), page.Pixels!))]
        );

        string PageFile(int page) => $"atlas/{name}-{page}.pixels";
    }

    static AtlasSprite Sprite(SpriteSource sprite, Texture image, Packer.Placement placement)
    {
        var region = new Rect(placement.X + Padding, placement.Y + Padding, image.Width, image.Height);
        return new AtlasSprite(sprite.Name, placement.Page, region, sprite.Size, sprite.Pivot, sprite.Border);
    }

    static Texture[] Rasterize(SpriteSource sprite, float enlarged)
    {
        var sizes = PixelSizes(sprite.Size * enlarged);
        if (sizes.Any(size => Math.Max(PaddedSize(size.Width), PaddedSize(size.Height)) > PageSize))
            throw new InvalidDataException($"{sprite.Name} is larger than an atlas page; make it a separate texture");
        return Rasterizer.Rasterize(sprite.Svg, sizes);
    }

    /// <summary>Converts a size in UI units to a size in pixels for each of the <see cref="Resolutions"/>.</summary>
    public static (int Width, int Height)[] PixelSizes(Vector2 size) =>
        [.. Resolutions.Select(each => (WholePixels(size.X * each.Pixels), WholePixels(size.Y * each.Pixels)))];

    public static int WholePixels(float size) => Math.Max(1, (int)MathF.Ceiling(size - 0.01f));

    static int PaddedSize(int size) => (size + 2 * Padding + Alignment - 1) / Alignment * Alignment;

    /// <summary>Copies an image into the atlas page and fills the padding around it with its edge pixels.</summary>
    static void Blit(Texture image, Texture page, int left, int top)
    {
        for (var y = -Padding; y < PaddedSize(image.Height) - Padding; y++)
        {
            for (var x = -Padding; x < PaddedSize(image.Width) - Padding; x++)
            {
                var from = Math.Clamp(y, 0, image.Height - 1) * image.Width + Math.Clamp(x, 0, image.Width - 1);
                var to = (top + y) * page.Width + left + x;
                image.Pixels.AsSpan(from * 4, 4).CopyTo(page.Pixels.AsSpan(to * 4));
            }
        }
    }
}
