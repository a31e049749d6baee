using System.Globalization;
using System.Text.RegularExpressions;
using AngleSharp.Css.Dom;
using AngleSharp.Css.Parser;
using AngleSharp.Dom;

namespace Zorvane;

/// <summary>A page's style rules. Selectors are tags, classes and ids, up to three deep; other rules are ignored.</summary>
sealed class PageStyles
{
    const int MaxRules = 500;
    const int MaxDeclarationsLength = 2000;

    static readonly Regex _comment = new(@"/\*.*?(\*/|\z)", RegexOptions.Singleline);
    static readonly Regex _simpleSelector = new(@"^[\w.#*-]{1,80}( (> )?[\w.#*-]{1,80}){0,2}$");

    readonly List<(ISelector Selector, string Declarations)> _rules = [];

    public PageStyles() =>
        Add(
            "head, script, style, template { display: none } h1 { font-size: 24px } h2 { font-size: 19px } h1, h2, h3 { font-weight: bold } a { color: #2F93E2 }"
        );

    /// <summary>Returns a selector, or null if it is invalid or could take long to match.</summary>
    public static ISelector? ParseSelector(string text) =>
        _simpleSelector.IsMatch(text) ? new CssSelectorParser().ParseSelector(text) : null;

    public void Add(string sheet)
    {
        foreach (var rule in _comment.Replace(sheet, "").Split('}'))
            if (rule.Split('{') is [var selectors, { Length: <= MaxDeclarationsLength } declarations])
                foreach (var text in selectors.Split(',', StringSplitOptions.TrimEntries))
                    if (_rules.Count < MaxRules && ParseSelector(text) is { } selector)
                        _rules.Add((selector, declarations));
    }

    public ElementStyle Of(IElement element)
    {
        var values = new Dictionary<string, string>();
        var declarations = _rules
            .Where(rule => rule.Selector.Match(element, null))
            .OrderBy(static rule => rule.Selector.Specificity)
            .Select(static rule => rule.Declarations)
            .Append(element.GetAttribute("style") ?? "")
            .Append(element.HasAttribute("hidden") ? "display: none" : "");
        foreach (var declaration in declarations.SelectMany(static block => block.Split(';')))
            if (declaration.Split(':', 2, StringSplitOptions.TrimEntries) is [var name, var value])
                values[name] = value;
        return new ElementStyle(values);
    }
}

/// <summary>The style properties that are set on one element. An invalid value counts as not set.</summary>
sealed class ElementStyle(Dictionary<string, string> values)
{
    const float MaxLength = 2000;

    public string? this[string property] => values.GetValueOrDefault(property);

    /// <summary>Returns a length in "px", which is one UI unit.</summary>
    public float? Length(string property) =>
        this[property] is [.. var number, 'p', 'x']
        && float.TryParse(number, CultureInfo.InvariantCulture, out var length)
        && length is >= 0 and <= MaxLength
            ? length
            : null;

    /// <summary>Returns a colour that is written as "#RRGGBB".</summary>
    public Color? Colour(string property) =>
        this[property] is ['#', .. var digits] hex && digits.Length == 6 && digits.All(char.IsAsciiHexDigit)
            ? Color.Hex(hex)
            : null;
}
