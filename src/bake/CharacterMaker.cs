using System.Numerics;
using System.Text;
using System.Xml.Linq;
using Engine;

namespace Bake;

/// <summary>
/// Splits a character's SVG into a rig and its atlases. Each group with an id becomes a movable part.
/// </summary>
public sealed class CharacterMaker
{
    /// <summary>
    /// Default UI units per SVG unit. Characters are drawn in a box of 200 units; at this scale the smallest hero is
    /// one cell high.
    /// </summary>
    public const float DefaultScale = 0.324f;

    readonly SvgFile _file;
    readonly Vector2 _feet;
    readonly List<CharacterPart> _parts = [];
    readonly List<SpriteSource> _sprites = [];

    CharacterMaker(SvgFile file)
    {
        _file = file;
        var roots = file.Root.Elements().Where(IsPart).ToList();
        if (roots.Count != 1)
            throw new InvalidDataException("a character needs exactly one top-level group with an id");
        _feet = SvgFile.ParsePoint(roots[0], "data-pivot");
        Add(roots[0], "");
    }

    public static BakedContent Make(string name, SvgFile file)
    {
        var maker = new CharacterMaker(file);
        var data = new CharacterData([.. maker.ParentsFirst()]);
        var giant = file.Root.Attribute("data-giant") is null ? 1 : SvgFile.ParseNumbers(file.Root, "data-giant", 1)[0];
        var made = new List<BakedContent>
        {
            BakedContent.File("character", name, ".json", Encoding.UTF8.GetBytes(Json.Write(data))),
            AtlasMaker.Make(name, maker._sprites),
        };
        if (giant > 1)
            made.Add(AtlasMaker.Make(name + CharacterData.GiantSuffix, maker._sprites, giant));
        return BakedContent.Join([.. made]);
    }

    static bool IsPart(XElement element) => SvgFile.IsGroup(element) && element.Attribute("id") is not null;

    void Add(XElement group, string enclosingPart)
    {
        var name = group.Attribute("id")!.Value;
        var pivot = SvgFile.ParsePoint(group, "data-pivot");
        if (group.Attribute("transform") is not null)
            throw new InvalidDataException(
                $"the part \"{name}\" must not have a transform; put it on the shapes inside"
            );
        var index = _parts.Count;
        _parts.Add(null!);
        var images = new List<CharacterSprite>();
        var content = new List<XElement>();
        foreach (var element in group.Elements())
        {
            if (!IsPart(element))
            {
                if (element.Descendants().FirstOrDefault(IsPart) is { } orphan)
                    throw new InvalidDataException(
                        $"\"{orphan.Attribute("id")!.Value}\" is inside a group without an id"
                    );
                content.Add(element);
                continue;
            }
            AddPicture();
            Add(element, name);
        }
        AddPicture();

        var reach = group.Attribute("data-reach") is null ? Vector2.Zero : SvgFile.ParsePoint(group, "data-reach");
        _parts[index] = new CharacterPart(
            name,
            group.Attribute("data-parent")?.Value ?? enclosingPart,
            (pivot - _feet) * new Vector2(1, -1) * _file.Scale,
            group.Attribute("display")?.Value != "none",
            reach * _file.Scale,
            [.. images]
        );

        // Nested parts split this part's shapes into several sprites, which keeps the drawing order.
        void AddPicture()
        {
            if (
                content.Count > 0
                && CroppedSprite(content, pivot, images.Count == 0 ? name : $"{name}/{images.Count + 1}") is { } sprite
            )
            {
                images.Add(new CharacterSprite(sprite.Name, _sprites.Count));
                _sprites.Add(sprite);
            }
            content.Clear();
        }
    }

    /// <summary>
    /// Returns a sprite of the elements, cropped to their visible bounds, or null if they draw nothing.
    /// </summary>
    SpriteSource? CroppedSprite(List<XElement> content, Vector2 pivot, string name)
    {
        // Snap the box to whole pixels of the lower resolution, so that neither resolution is stretched.
        var pixel = 1 / (_file.Scale * AtlasMaker.Resolutions[0].Pixels);
        var all = _file.Box;
        var width = AtlasMaker.WholePixels(all.Width * 2 / pixel);
        var height = AtlasMaker.WholePixels(all.Height * 2 / pixel);
        var searchArea = new Rect(all.X - all.Width / 2, all.Y - all.Height / 2, width * pixel, height * pixel);
        if (
            VisibleBounds(Rasterizer.Rasterize(_file.Extract(content, searchArea), (width, height))[0])
            is not { } bounds
        )
            return null;
        var box = new Rect(
            searchArea.X + bounds.X * pixel,
            searchArea.Y + bounds.Y * pixel,
            bounds.Width * pixel,
            bounds.Height * pixel
        );
        var fraction = (pivot - box.Min) / box.Size;
        return new SpriteSource(
            name,
            _file.Extract(content, box),
            box.Size * _file.Scale,
            new Vector2(fraction.X, 1 - fraction.Y),
            Vector4.Zero
        );
    }

    /// <summary>Returns the bounds of all visible pixels plus a one-pixel margin, or null if there are none.</summary>
    static Rect? VisibleBounds(Texture image)
    {
        var (left, top, right, bottom) = (image.Width, image.Height, -1, -1);
        for (var y = 0; y < image.Height; y++)
        {
            for (var x = 0; x < image.Width; x++)
            {
                if (image.Pixels![(y * image.Width + x) * 4 + 3] == 0)
                    continue;
                (left, right) = (Math.Min(left, x), Math.Max(right, x));
                (top, bottom) = (Math.Min(top, y), Math.Max(bottom, y));
            }
        }
        return right < 0 ? null : new Rect(left - 1, top - 1, right - left + 3, bottom - top + 3);
    }

    List<CharacterPart> ParentsFirst()
    {
        var sorted = new List<CharacterPart>();
        AddChildren("");
        if (_parts.Except(sorted).FirstOrDefault() is { } orphan)
            throw new InvalidDataException($"\"{orphan.Name}\" has an unknown parent \"{orphan.Parent}\"");
        return sorted;

        void AddChildren(string parent)
        {
            foreach (var part in _parts.Where(part => part.Parent == parent))
            {
                sorted.Add(part);
                AddChildren(part.Name);
            }
        }
    }
}
