using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Engine;

namespace Bake;

/// <summary>A drawing as it lies in the assets: its scale, its groups, and pieces of it cut out to be drawn alone.</summary>
public sealed partial class SvgFile
{
    static readonly XNamespace Svg = "http://www.w3.org/2000/svg";
    static readonly XName Group = Svg + "g";

    readonly Dictionary<string, XElement> _byId = [];

    public SvgFile(string path, float usualScale = 1)
    {
        Name = Path.GetFileNameWithoutExtension(path);
        using (var reader = XmlReader.Create(path, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore }))
            Root = XElement.Load(reader);
        foreach (var element in Root.Descendants())
        {
            if (element.Attribute("id")?.Value is { } id && !_byId.TryAdd(id, element))
                throw new InvalidDataException($"two elements are called \"{id}\"");
        }
        Scale = Root.Attribute("data-scale") is null ? usualScale : Numbers(Root, "data-scale", 1)[0];
        var box = Numbers(Root, "viewBox", 4);
        Box = new Rect(box[0], box[1], box[2], box[3]);
    }

    public string Name { get; }
    public XElement Root { get; }

    /// <summary>Interface units for each unit of the drawing.</summary>
    public float Scale { get; }

    /// <summary>All that is seen of the drawing, in its own units.</summary>
    public Rect Box { get; }

    public IEnumerable<XElement> Groups => Root.Descendants(Group);

    public static bool IsGroup(XElement element) => element.Name == Group;

    /// <summary>So many numbers of an attribute; an error when they aren't there.</summary>
    public static float[] Numbers(XElement element, string attribute, int count)
    {
        var text = element.Attribute(attribute)?.Value ?? "";
        var numbers = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries)
            .Select(part => float.TryParse(part, CultureInfo.InvariantCulture, out var number) ? number : float.NaN)
            .ToArray();
        if (numbers.Length == count && numbers.All(float.IsFinite))
            return numbers;
        var name = element.Attribute("data-sprite") ?? element.Attribute("id");
        throw new InvalidDataException(
            $"{name?.Value ?? element.Name.LocalName} needs {count} numbers as {attribute}, not \"{text}\""
        );
    }

    public static Vector2 Point(XElement element, string attribute)
    {
        var numbers = Numbers(element, attribute, 2);
        return new Vector2(numbers[0], numbers[1]);
    }

    /// <summary>
    /// Some elements as a drawing of their own that shows just this box. They keep the colours and lines that they
    /// inherit from the groups around them, and what they refer to elsewhere in the file.
    /// </summary>
    public string Cut(IEnumerable<XElement> elements, Rect box)
    {
        var content = elements.ToList();
        var body = content.Select(element => new XElement(element)).ToArray<object>();
        for (var around = content[0].Parent; around is not null && around != Root; around = around.Parent)
            body = [new XElement(Group, Inherited(around), body)];
        var drawing = new XElement(Svg + "svg", Inherited(Root), body);
        drawing.SetAttributeValue("width", box.Width);
        drawing.SetAttributeValue("height", box.Height);
        drawing.SetAttributeValue("viewBox", FormattableString.Invariant($"{box.X} {box.Y} {box.Width} {box.Height}"));
        AddWhatItRefersTo(drawing);
        return drawing.ToString(SaveOptions.DisableFormatting);
    }

    /// <summary>Whether a piece is hidden in the whole drawing, or where it stands there, doesn't matter to it.</summary>
    static IEnumerable<XAttribute> Inherited(XElement around) =>
        around
            .Attributes()
            .Where(attribute => attribute.Name.LocalName is not ("id" or "display" or "transform" or "viewBox"))
            .Where(attribute => !attribute.Name.LocalName.StartsWith("data-"));

    void AddWhatItRefersTo(XElement drawing)
    {
        var there = drawing.Descendants().Select(element => element.Attribute("id")?.Value).ToHashSet();
        var open = new Queue<XElement>([drawing]);
        while (open.TryDequeue(out var next))
        {
            foreach (var id in next.DescendantsAndSelf().Attributes().SelectMany(IdsIn).ToList())
            {
                if (!there.Add(id))
                    continue;
                if (!_byId.TryGetValue(id, out var target))
                    throw new InvalidDataException($"nothing is called \"{id}\"");
                var copy = new XElement(target);
                drawing.AddFirst(new XElement(Svg + "defs", copy));
                open.Enqueue(copy);
            }
        }
    }

    static IEnumerable<string> IdsIn(XAttribute attribute) =>
        attribute.Name.LocalName == "href"
            ? [attribute.Value.TrimStart('#')]
            : Reference().Matches(attribute.Value).Select(match => match.Groups[1].Value);

    [GeneratedRegex(@"url\(#(.+?)\)")]
    private static partial Regex Reference();
}
