namespace Zorvane;

/// <summary>What a content pack says of itself. Its fields are the keys of the manifest's file.</summary>
public sealed class PackData
{
    public string? PackName;
    public List<string>? Pack;
    public List<string>? EasterEggLevels;
    public List<string>? OptionalLevels;
    public List<ExpiringLevelData>? ExpiringLevels;
    public bool NewLevels;
    public string? StartDate;
    public string? EndDate;
    public bool IsRacingPack;
}

/// <summary>A level that is there for some time only.</summary>
public sealed class ExpiringLevelData
{
    public string? LevelName;
    public string? ExpiryData;
}
