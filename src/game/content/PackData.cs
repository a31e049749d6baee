using Newtonsoft.Json;

namespace Zorvane;

/// <summary>The manifest of a content pack.</summary>
public sealed class PackData : BaseManifestFile
{
    /// <summary>The part of the pack id after the last "/".</summary>
    public string PackName = "";

    /// <summary>The integer that identifies the pack in analytics events.</summary>
    public string TrackingID = "";

    public string MinimumAppVersionRequired = "";

    /// <summary>
    /// The level file names in play order. The list may be empty, but a manifest without it counts as damaged.
    /// </summary>
    [JsonRequired]
    public List<string> Pack = [];

    /// <summary>The file names of the hidden bonus levels. The level select screen opens the first.</summary>
    public List<string> EasterEggLevels = [];

    /// <summary>The bundles that the pack's levels need. The store's asset packs have the same names.</summary>
    public List<string> AssetBundles = [];

    /// <summary>
    /// The packs that are downloaded together with this one. Null differs from an empty list: see
    /// <see cref="RacingCatalogue{T}"/>.
    /// </summary>
    public List<AssociatedPack>? AssociatedPacks;

    /// <summary>The levels that are not required for completing the tutorial.</summary>
    public List<string> OptionalLevels = [];

    public List<ExpiringLevelData> ExpiringLevels = [];
    public bool NewLevels;

    /// <summary>
    /// The date from which the pack is shown, day before month. Ignored unless <see cref="EndDate"/> is set too.
    /// </summary>
    public string StartDate = "";
    public string EndDate = "";
    public bool UpdateManifestOnly;
    public bool IsRacingPack;

    internal override string MinimumAppVersion => MinimumAppVersionRequired;
    internal override IReadOnlyList<string> Bundles => AssetBundles;

    /// <summary>
    /// Replaces null strings and lists with empty ones, except <see cref="AssociatedPacks"/>, and removes null items.
    /// Returns this manifest.
    /// </summary>
    internal PackData RemoveNulls()
    {
        PackName ??= "";
        TrackingID ??= "";
        MinimumAppVersionRequired ??= "";
        StartDate ??= "";
        EndDate ??= "";
        RemoveNulls(ref Pack);
        RemoveNulls(ref EasterEggLevels);
        RemoveNulls(ref AssetBundles);
        RemoveNulls(ref OptionalLevels);
        RemoveNulls(ref ExpiringLevels);
        AssociatedPacks?.RemoveAll(static pack => pack?.packID is null);
        return this;
    }

    static void RemoveNulls<T>(ref List<T> list)
    {
        list ??= [];
        list.RemoveAll(static item => item is null);
    }
}

/// <summary>A manifest's reference to another pack or to a racing catalogue entry.</summary>
public sealed class AssociatedPack
{
    public string packID = "";
    public string type = "";
}

/// <summary>A level that is available only until an expiry date.</summary>
[Serializable]
public sealed class ExpiringLevelData
{
    public string LevelName = "";
    public string ExpiryData = "";
}
