using System.Text.RegularExpressions;

namespace Bake.Levels;

/// <summary>
/// Line syntax shared by level maps and legends: one entry per line, and comment lines that start with "# ".
/// </summary>
static partial class MapText
{
    /// <summary>Returns the lines that are neither blank nor comments, with their line numbers.</summary>
    public static IEnumerable<(int Number, string Line)> Lines(string text) =>
        text.ReplaceLineEndings("\n")
            .Split('\n')
            .Select(static (line, i) => (i + 1, line.TrimEnd()))
            .Where(static line =>
                line.Item2 is not ("" or "#") && !line.Item2.StartsWith("# ", StringComparison.Ordinal)
            );

    /// <summary>Splits a line at its first colon, or throws if it has none.</summary>
    public static (string Name, string Value) Pair(string line) =>
        line.Split(':', 2) is [var name, var value]
            ? (name, value.Trim())
            : throw new InvalidDataException($"\"{line}\" has no colon");

    [GeneratedRegex(@"\S+")]
    public static partial Regex Word();
}
