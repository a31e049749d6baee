namespace Zorvane;

/// <summary>The shop's localised product texts, as stored in "ShopCopy.json".</summary>
public sealed class VelmoIAPCopyList
{
    public List<VelmoIAPCopy> iapCopyList = [];
}

[Serializable]
public sealed class VelmoIAPCopy
{
    public string packId = "";
    public string storeTitle = "";
}
