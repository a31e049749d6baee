namespace Zorvane;

/// <summary>What the shop says about its goods, in the player's language, as it lies in the file "ShopCopy.json".</summary>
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
