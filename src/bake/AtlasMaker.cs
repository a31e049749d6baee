using System.Numerics;
using System.Text;
using System.Xml.Linq;
using Engine;

namespace Bake;

/// <summary>Paints pieces in both sizes and packs them on as few pages as they fit.</summary>
public static class AtlasMaker
{
    /// <summary>Pixels for each interface unit; at 3 a window in full HD is sharp.</summary>
    public static readonly (string Suffix, float Pixels)[] Sizes = [("_1x", 1.5f), ("_2x", 3f)];

    const int PageSize = 2048;

    /// <summary>Repeated edge around each sprite, so that no neighbour shines in.</summary>
    const int Rim = 2;

    /// <summary>Sprites begin at multiples of this, so that two halvings of the page mix none of them.</summary>
    const int Step = 4;

    public static Made Make(string name, IReadOnlyList<Piece> pieces)
    {
        if (pieces.GroupBy(piece => piece.Name).FirstOrDefault(group => group.Count() > 1) is { } twice)
            throw new InvalidDataException($"two sprites are called \"{twice.Key}\"");
        var pictures = new Texture[pieces.Count][];
        Parallel.For(0, pieces.Count, i => pictures[i] = Paint(pieces[i]));
        return Made.Join(
            Sizes.Select((size, i) => Pack(name + size.Suffix, pieces, [.. pictures.Select(sizes => sizes[i])]))
        );
    }

    /// <summary>The sprites of a drawing: its marked groups, or the whole.</summary>
    public static IEnumerable<Piece> Pieces(SvgFile file)
    {
        var marked = file.Groups.Where(group => group.Attribute("data-sprite") is not null).ToList();
        if (marked.Count == 0)
            yield return Piece(file, file.Root, file.Name, file.Box);
        foreach (var group in marked)
        {
            var box = SvgFile.Numbers(group, "data-box", 4);
            yield return Piece(
                file,
                group,
                group.Attribute("data-sprite")!.Value,
                new Rect(box[0], box[1], box[2], box[3])
            );
        }
    }

    static Piece Piece(SvgFile file, XElement drawn, string name, Rect box)
    {
        var pivot = drawn.Attribute("data-pivot") is null ? box.Center : SvgFile.Point(drawn, "data-pivot");
        var share = (pivot - box.Min) / box.Size;
        var border = drawn.Attribute("data-border") is null ? new float[4] : SvgFile.Numbers(drawn, "data-border", 4);
        return new Piece(
            name,
            file.Cut(drawn.Elements(), box),
            box.Size * file.Scale,
            new Vector2(share.X, 1 - share.Y),
            new Vector4(border) * file.Scale
        );
    }

    static Made Pack(string name, IReadOnlyList<Piece> pieces, Texture[] pictures)
    {
        var sizes = pictures.Select(picture => (WithRim(picture.Width), WithRim(picture.Height))).ToArray();
        var (places, pageSizes) = Packer.Pack(sizes, PageSize);
        var pages = pageSizes
            .Select(size => new Texture(size.Width, size.Height, new byte[size.Width * size.Height * 4]))
            .ToArray();
        for (var i = 0; i < pictures.Length; i++)
            Place(pictures[i], pages[places[i].Page], places[i].X + Rim, places[i].Y + Rim);

        var data = new AtlasData(
            [.. pages.Select((page, i) => new AtlasPage(PageFile(i), page.Width, page.Height))],
            [.. pieces.Select((piece, i) => Sprite(piece, pictures[i], places[i]))]
        );
        var index = Made.File("atlas", name, ".json", Encoding.UTF8.GetBytes(Json.Write(data)));
        return new Made(index.Assets, [.. index.Files, .. pages.Select((page, i) => (PageFile(i), page.Pixels!))]);

        string PageFile(int page) => $"atlas/{name}-{page}.pixels";
    }

    static AtlasSprite Sprite(Piece piece, Texture picture, Packer.Place place)
    {
        var region = new Rect(place.X + Rim, place.Y + Rim, picture.Width, picture.Height);
        return new AtlasSprite(piece.Name, place.Page, region, piece.Size, piece.Pivot, piece.Border);
    }

    static Texture[] Paint(Piece piece)
    {
        var sizes = PixelSizes(piece.Size);
        if (sizes.Any(size => Math.Max(WithRim(size.Width), WithRim(size.Height)) > PageSize))
            throw new InvalidDataException($"{piece.Name} is larger than a page; it may be a texture of its own");
        return Painter.Paint(piece.Svg, sizes);
    }

    /// <summary>Width and height in both sizes of what is so large in the interface.</summary>
    public static (int Width, int Height)[] PixelSizes(Vector2 size) =>
        [.. Sizes.Select(each => (WholePixels(size.X * each.Pixels), WholePixels(size.Y * each.Pixels)))];

    public static int WholePixels(float size) => Math.Max(1, (int)MathF.Ceiling(size - 0.01f));

    static int WithRim(int size) => (size + 2 * Rim + Step - 1) / Step * Step;

    /// <summary>Copies a picture to its place and fills the room around it with its edge.</summary>
    static void Place(Texture picture, Texture page, int left, int top)
    {
        for (var y = -Rim; y < WithRim(picture.Height) - Rim; y++)
        {
            for (var x = -Rim; x < WithRim(picture.Width) - Rim; x++)
            {
                var from = Math.Clamp(y, 0, picture.Height - 1) * picture.Width + Math.Clamp(x, 0, picture.Width - 1);
                var to = (top + y) * page.Width + left + x;
                picture.Pixels.AsSpan(from * 4, 4).CopyTo(page.Pixels.AsSpan(to * 4));
            }
        }
    }
}
