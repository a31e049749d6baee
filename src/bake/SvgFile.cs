using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;
using System.Xml;
using System.Xml.Linq;
using Engine;

namespace Bake;

/// <summary>A parsed SVG asset, from which elements can be extracted as standalone SVG documents.</summary>
public sealed partial class SvgFile
{
    static readonly XNamespace _svg = "http://www.w3.org/2000/svg";
    static readonly XName _group = _svg + "g";

    readonly Dictionary<string, XElement> _byId = [];

    public SvgFile(string path, float defaultScale = 1)
    {
        Name = Path.GetFileNameWithoutExtension(path);
        using (var reader = XmlReader.Create(path, new XmlReaderSettings { DtdProcessing = DtdProcessing.Ignore }))
            Root = XElement.Load(reader);
        foreach (var element in Root.Descendants())
        {
            if (element.Attribute("id")?.Value is { } id && !_byId.TryAdd(id, element))
                throw new InvalidDataException($"two elements have the id \"{id}\"");
        }
        Scale = Root.Attribute("data-scale") is null ? defaultScale : ParseNumbers(Root, "data-scale", 1)[0];
        var box = ParseNumbers(Root, "viewBox", 4);
        Box = new Rect(box[0], box[1], box[2], box[3]);
    }

    public string Name { get; }
    public XElement Root { get; }

    /// <summary>UI units per SVG unit.</summary>
    public float Scale { get; }

    /// <summary>The view box, in SVG units.</summary>
    public Rect Box { get; }

    public IEnumerable<XElement> Groups => Root.Descendants(_group);

    public static bool IsGroup(XElement element) => element.Name == _group;

    /// <summary>Parses exactly <paramref name="count"/> numbers from an attribute, or throws.</summary>
    public static float[] ParseNumbers(XElement element, string attribute, int count)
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

    public static Vector2 ParsePoint(XElement element, string attribute)
    {
        var numbers = ParseNumbers(element, attribute, 2);
        return new Vector2(numbers[0], numbers[1]);
    }

    /// <summary>
    /// Returns a standalone SVG document of the elements, with <paramref name="box"/> as its view box. It includes the
    /// styles that they inherit from their ancestors and the definitions that they refer to.
    /// </summary>
    public string Extract(IEnumerable<XElement> elements, Rect box)
    {
        var content = elements.ToList();
        var body = content.Select(element => new XElement(element)).ToArray<object>();
        for (var ancestor = content[0].Parent; ancestor is not null && ancestor != Root; ancestor = ancestor.Parent)
            body = [new XElement(_group, Inherited(ancestor), body)];
        var document = new XElement(_svg + "svg", Inherited(Root), body);
        document.SetAttributeValue("width", box.Width);
        document.SetAttributeValue("height", box.Height);
        document.SetAttributeValue("viewBox", FormattableString.Invariant($"{box.X} {box.Y} {box.Width} {box.Height}"));
        AddReferencedElements(document);
        return document.ToString(SaveOptions.DisableFormatting);
    }

    /// <summary>
    /// Returns the attributes that extracted elements inherit from an ancestor. The ancestor's visibility and transform
    /// only lay out the source file, so they are left out.
    /// </summary>
    static IEnumerable<XAttribute> Inherited(XElement ancestor) =>
        ancestor
            .Attributes()
            .Where(attribute => attribute.Name.LocalName is not ("id" or "display" or "transform" or "viewBox"))
            .Where(attribute => !attribute.Name.LocalName.StartsWith("data-", StringComparison.Ordinal));

    void AddReferencedElements(XElement document)
    {
        var present = document.Descendants().Select(element => element.Attribute("id")?.Value).ToHashSet();
        var pending = new Queue<XElement>([document]);
        while (pending.TryDequeue(out var next))
        {
            foreach (var id in next.DescendantsAndSelf().Attributes().SelectMany(IdsIn).ToList())
            {
                if (!present.Add(id))
                    continue;
                if (!_byId.TryGetValue(id, out var target))
                    throw new InvalidDataException($"no element has the id \"{id}\"");
                var copy = new XElement(target);
                document.AddFirst(new XElement(_svg + "defs", copy));
                pending.Enqueue(copy);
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
