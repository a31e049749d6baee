namespace Zorvane;

/// <summary>The languages that devices may ask for. The first one is for all that the list doesn't have.</summary>
public sealed class SupportedLangs
{
    public SupportedLangsData[] dataArray = [];
}

public sealed record SupportedLangsData
{
    /// <summary>A device's language, perhaps with script and country: "zh_Hans_CN".</summary>
    public string KEY { get; init; } = "";

    /// <summary>The column of its texts; empty when it has none of its own.</summary>
    public string NAME { get; init; } = "";

    /// <summary>The key of the language that it gets instead of its own.</summary>
    public string MAPSTO { get; init; } = "";
}
