using System.Text.RegularExpressions;

namespace Bake.Sounds;

/// <summary>One row of a voice script: a clip's name, its words and, optionally, the word "praise".</summary>
/// <param name="IsPraise">True if the line is spoken higher and livelier.</param>
public sealed partial record VoiceLine(string Clip, string Words, bool IsPraise)
{
    /// <summary>The comment in the rendered file that tells what it was rendered from.</summary>
    public string Comment => $"LINE=[{(IsPraise ? "praise" : "plain")}] {Words} [end]";

    /// <summary>Reads all .tsv files of one language's folder. Skips empty rows and those that start with #.</summary>
    /// <exception cref="InvalidDataException">A row is malformed or repeats a clip's name.</exception>
    public static List<VoiceLine> ReadAll(string folder)
    {
        var lines = new Dictionary<string, VoiceLine>(StringComparer.OrdinalIgnoreCase);
        foreach (var file in Directory.GetFiles(folder, "*.tsv").Order(StringComparer.Ordinal))
        foreach (var (index, row) in File.ReadLines(file).Index())
        {
            if (string.IsNullOrWhiteSpace(row) || row.StartsWith('#'))
                continue;
            var fields = Row().Match(row).Groups;
            if (!fields[0].Success)
                throw new InvalidDataException($"{file}:{index + 1}: expected NAME, tab, WORDS [, tab, praise]");
            var line = new VoiceLine(fields[1].Value, fields[2].Value, fields[3].Success);
            if (!lines.TryAdd(line.Clip, line))
                throw new InvalidDataException($"{file}:{index + 1}: there already is a line {line.Clip}");
        }
        return [.. lines.Values];
    }

    /// <summary>True if the file exists and was rendered from the line as it is now.</summary>
    public bool IsRenderedIn(string file) =>
        File.Exists(file) && File.ReadAllBytes(file).AsSpan().IndexOf(System.Text.Encoding.UTF8.GetBytes(Comment)) >= 0;

    [GeneratedRegex(@"^(\w+)\t([^\t]+)(\tpraise)?$")]
    private static partial Regex Row();
}
