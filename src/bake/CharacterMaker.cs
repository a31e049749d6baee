using System.Numerics;
using System.Text;
using System.Xml.Linq;
using Engine;

namespace Bake;

/// <summary>Takes a drawn character apart: each named group becomes a part that the game can move.</summary>
public sealed class CharacterMaker
{
    /// <summary>Characters are drawn in a box of 200 units; so the smallest hero is as high as one cell.</summary>
    public const float UsualScale = 0.324f;

    readonly SvgFile _file;
    readonly Vector2 _feet;
    readonly List<CharacterPart> _parts = [];
    readonly List<Piece> _pieces = [];

    CharacterMaker(SvgFile file)
    {
        _file = file;
        var whole = file.Root.Elements().Where(IsPart).ToList();
        if (whole.Count != 1)
            throw new InvalidDataException("one named group has to hold all others");
        _feet = SvgFile.Point(whole[0], "data-pivot");
        Add(whole[0], "");
    }

    public static Made Make(string name, SvgFile file)
    {
        var maker = new CharacterMaker(file);
        var data = new CharacterData([.. maker.ParentsFirst()]);
        return Made.Join([
            Made.File("character", name, ".json", Encoding.UTF8.GetBytes(Json.Write(data))),
            AtlasMaker.Make(name, maker._pieces),
        ]);
    }

    static bool IsPart(XElement element) => SvgFile.IsGroup(element) && element.Attribute("id") is not null;

    void Add(XElement group, string around)
    {
        var name = group.Attribute("id")!.Value;
        var pivot = SvgFile.Point(group, "data-pivot");
        if (group.Attribute("transform") is not null)
            throw new InvalidDataException($"the part \"{name}\" may not be transformed, only what is in it");
        var place = _parts.Count;
        _parts.Add(null!);
        var pictures = new List<CharacterPicture>();
        var content = new List<XElement>();
        foreach (var element in group.Elements())
        {
            if (!IsPart(element))
            {
                if (element.Descendants().FirstOrDefault(IsPart) is { } lost)
                    throw new InvalidDataException($"\"{lost.Attribute("id")!.Value}\" lies in a group without a name");
                content.Add(element);
                continue;
            }
            AddPicture();
            Add(element, name);
        }
        AddPicture();

        var reach = group.Attribute("data-reach") is null ? Vector2.Zero : SvgFile.Point(group, "data-reach");
        _parts[place] = new CharacterPart(
            name,
            group.Attribute("data-parent")?.Value ?? around,
            (pivot - _feet) * new Vector2(1, -1) * _file.Scale,
            group.Attribute("display")?.Value != "none",
            reach * _file.Scale,
            [.. pictures]
        );

        // What is drawn before a part inside this one stays behind it, the rest comes in front.
        void AddPicture()
        {
            if (
                content.Count > 0
                && Cut(content, pivot, pictures.Count == 0 ? name : $"{name}/{pictures.Count + 1}") is { } piece
            )
            {
                pictures.Add(new CharacterPicture(piece.Name, _pieces.Count));
                _pieces.Add(piece);
            }
            content.Clear();
        }
    }

    /// <summary>The elements in the smallest box that shows them whole; null when they show nothing.</summary>
    Piece? Cut(List<XElement> content, Vector2 pivot, string name)
    {
        // The box is made of whole pixels of the small size, so that both sizes are painted unstretched.
        var pixel = 1 / (_file.Scale * AtlasMaker.Sizes[0].Pixels);
        var all = _file.Box;
        var width = AtlasMaker.WholePixels(all.Width * 2 / pixel);
        var height = AtlasMaker.WholePixels(all.Height * 2 / pixel);
        var around = new Rect(all.X - all.Width / 2, all.Y - all.Height / 2, width * pixel, height * pixel);
        if (Ink(Painter.Paint(_file.Cut(content, around), (width, height))[0]) is not { } ink)
            return null;
        var box = new Rect(around.X + ink.X * pixel, around.Y + ink.Y * pixel, ink.Width * pixel, ink.Height * pixel);
        var share = (pivot - box.Min) / box.Size;
        return new Piece(
            name,
            _file.Cut(content, box),
            box.Size * _file.Scale,
            new Vector2(share.X, 1 - share.Y),
            Vector4.Zero
        );
    }

    /// <summary>The pixels that aren't clear, and one more on each side.</summary>
    static Rect? Ink(Texture picture)
    {
        var (left, top, right, bottom) = (picture.Width, picture.Height, -1, -1);
        for (var y = 0; y < picture.Height; y++)
        {
            for (var x = 0; x < picture.Width; x++)
            {
                if (picture.Pixels![(y * picture.Width + x) * 4 + 3] == 0)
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
        if (_parts.Except(sorted).FirstOrDefault() is { } lost)
            throw new InvalidDataException($"\"{lost.Name}\" has no parent \"{lost.Parent}\"");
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
