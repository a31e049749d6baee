namespace Tarnwick.IAPs;

/// <summary>The shop's catalogue. Field names are the keys of the data file.</summary>
public sealed class VelmoIAPData
{
    /// <summary>The items, in display order.</summary>
    public List<VelmoIAP> iapList = [];
    public List<VelmoIAPFeatureData> featureList = [];

    /// <summary>Returns the item with this id, or else a blank one that is not part of the catalogue.</summary>
    public VelmoIAP GetIAP(string storeId) =>
        iapList.Find(item => item.storeId == storeId) ?? new VelmoIAP { storeId = storeId };

    public VelmoIAPFeatureData? GetFeatureData(string storeId) =>
        featureList.Find(feature => feature.storeId == storeId);

    public bool IsFeatured(string storeId) => GetFeatureData(storeId) is not null;

    /// <summary>Returns the first item that is no bundle and starts with this pack, or null.</summary>
    public VelmoIAP? GetSinglePackIAP(string packId) =>
        iapList.Find(item => item is { isBundle: false, packCount: > 0 } && item.packIdAt(0) == packId);

    /// <summary>Updates every item's flags, and returns the items that are on offer now.</summary>
    public List<VelmoIAP> GetInStoreIAPs()
    {
        foreach (var item in iapList)
        {
            item.IsOwned = GameService.FileManager.AreAllPacksInstalled(item.packIdList);
            item.isAvailable &= item.IsPackWithinExpirationDate();
            item.isInStore = item.isAvailable && !item.IsOwned;
        }
        return iapList.FindAll(static item => item.isInStore);
    }

    public void PrintIAPS(string message)
    {
        var items = iapList.Select(static item =>
            $"{item.storeId} available:{item.isAvailable} owned:{item.IsOwned} inStore:{item.isInStore} {item.price}"
        );
        World.Current.Log.Info($"{message} {string.Join(" | ", items)}");
    }

    public override string ToString() => string.Join(" | ", iapList);
}

[Serializable]
public sealed class VelmoIAPFeatureData
{
    public string storeId = "";
    public bool showDetails;
}
