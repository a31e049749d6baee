namespace Tarnwick.IAPs;

/// <summary>The shop's texts in one language. Field names are the keys of the copy file.</summary>
public sealed class VelmoIAPCopyList
{
    public List<VelmoIAPCopy> iapCopyList = [];
    public List<VelmoIAPBannerCopy> featureBannerCopyList = [];

    public VelmoIAPBannerCopy? GetBannerCopy(string storeId) =>
        featureBannerCopyList.Find(copy => copy.storeId == storeId);
}

/// <summary>The values that replace those of the <see cref="VelmoIAP"/> with the same id.</summary>
[Serializable]
public sealed class VelmoIAPCopy
{
    public string storeId = "";

    /// <summary>The pack that takes its title from here if the text catalogue has none.</summary>
    public string packId = "";
    public string storeTitle = "";
    public string storeDescription = "";
    public string storeVideo = "";
    public List<string> storeImages = [];
}

[Serializable]
public sealed class VelmoIAPBannerCopy
{
    public string storeId = "";
    public string bannerTitle = "";
    public string bannerButton = "";
}
