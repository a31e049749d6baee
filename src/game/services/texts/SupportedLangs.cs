namespace Zorvane;

/// <summary>The list of known locales. The first entry is the fallback for any locale that isn't listed.</summary>
public sealed class SupportedLangs
{
    public SupportedLangsData[] dataArray = [];

    /// <summary>Replaces the list by a table of values by locale code and column, such as an imported one.</summary>
    public void LoadData(IReadOnlyDictionary<string, Dictionary<string, string>> table) =>
        dataArray = [
            .. table.Select(static row => new SupportedLangsData
            {
                KEY = row.Key,
                NAME = row.Value.GetValueOrDefault(nameof(SupportedLangsData.NAME), ""),
                MAPSTO = row.Value.GetValueOrDefault(nameof(SupportedLangsData.MAPSTO), ""),
            }),
        ];

    public string[] GetAllKeys() => Array.ConvertAll(dataArray, static language => language.KEY);
}

public sealed record SupportedLangsData
{
    /// <summary>The locale code, optionally with script and country, such as "zh_Hans_CN".</summary>
    public string KEY { get; init; } = "";

    /// <summary>The name of the language's column in the text sheets, or "" if it has no texts of its own.</summary>
    public string NAME { get; init; } = "";

    /// <summary>The <see cref="KEY"/> of the language to use instead, or "" to use this one.</summary>
    public string MAPSTO { get; init; } = "";
}
