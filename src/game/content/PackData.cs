using Newtonsoft.Json;

namespace Zorvane;

/// <summary>What a content pack says of itself.</summary>
public sealed class PackData : BaseManifestFile
{
    /// <summary>The last part of its id.</summary>
    public string PackName = "";

    /// <summary>A whole number, by which analytics know the pack.</summary>
    public string TrackingID = "";

    public string MinimumAppVersionRequired = "";

    /// <summary>
    /// The level file names in play order. The list may be empty, but a manifest without it counts as damaged.
    /// </summary>
    [JsonRequired]
    public List<string> Pack = [];

    /// <summary>The first of them is the one that the level select opens.</summary>
    public List<string> EasterEggLevels = [];

    /// <summary>What its levels load; the store's asset packs have the same names.</summary>
    public List<string> AssetBundles = [];

    /// <summary>Fetched together with it. None isn't the same as an empty list: see <see cref="RacingCatalogue{T}"/>.</summary>
    public List<AssociatedPack>? AssociatedPacks;

    /// <summary>Levels that the tutorial can be completed without.</summary>
    public List<string> OptionalLevels = [];

    public List<ExpiringLevelData> ExpiringLevels = [];
    public bool NewLevels;

    /// <summary>Day before month. The pack always shows unless both dates are there.</summary>
    public string StartDate = "";
    public string EndDate = "";
    public bool UpdateManifestOnly;
    public bool IsRacingPack;

    internal override string NeededVersion => MinimumAppVersionRequired;
    internal override IReadOnlyList<string> Bundles => AssetBundles;

    /// <summary>Replaces null strings and lists with empty ones, and removes null items. Returns this manifest.</summary>
    internal PackData WithoutGaps()
    {
        PackName ??= "";
        TrackingID ??= "";
        MinimumAppVersionRequired ??= "";
        StartDate ??= "";
        EndDate ??= "";
        Fill(ref Pack);
        Fill(ref EasterEggLevels);
        Fill(ref AssetBundles);
        Fill(ref OptionalLevels);
        Fill(ref ExpiringLevels);
        AssociatedPacks?.RemoveAll(static pack => pack?.packID is null);
        return this;
    }

    static void Fill<T>(ref List<T> list)
    {
        list ??= [];
        list.RemoveAll(static item => item is null);
    }
}

/// <summary>Another pack that belongs to one, by its id.</summary>
public sealed class AssociatedPack
{
    public string packID = "";
    public string type = "";
}

/// <summary>A level that is there for some time only.</summary>
[Serializable]
public sealed class ExpiringLevelData
{
    public string LevelName = "";
    public string ExpiryData = "";
}
