using System.Text.RegularExpressions;

namespace Bake.Levels;

/// <summary>What maps and lists of letters have in common: a thing a line, and remarks behind a "#".</summary>
static partial class MapText
{
    /// <summary>The lines that say something, by their numbers.</summary>
    public static IEnumerable<(int Number, string Line)> Lines(string text) =>
        text.ReplaceLineEndings("\n")
            .Split('\n')
            .Select(static (line, i) => (i + 1, line.TrimEnd()))
            .Where(static line => line.Item2 is not ("" or "#") && !line.Item2.StartsWith("# "));

    /// <summary>What stands before and behind the colon.</summary>
    public static (string Name, string Value) Pair(string line) =>
        line.Split(':', 2) is [var name, var value]
            ? (name, value.Trim())
            : throw new InvalidDataException($"\"{line}\" has no colon");

    [GeneratedRegex(@"\S+")]
    public static partial Regex Word();
}
