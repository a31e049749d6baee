namespace Tarnwick.IAPs;

/// <summary>One item of the shop, which stands for any number of packs. Field names are the catalogue's keys.</summary>
[Serializable]
public sealed class VelmoIAP
{
    public string name = "";
    public string storeId = "";

    /// <summary>True if the item is offered. Cleared if it needs a newer game or is outside its dates.</summary>
    public bool isAvailable;
    public bool isNew;
    public bool isFree;
    public bool isComingSoon;

    /// <summary>The text that the upsell popup shows. The shop's own screens show no price.</summary>
    public string price = "";
    public long value;

    /// <summary>The folder of the item's pictures: a name in the file, a full path once loaded.</summary>
    public string storeFolder = "";
    public string storeTitle = "";
    public string storeDescription = "";

    /// <summary>Available and not owned, as of the last <see cref="VelmoIAPData.GetInStoreIAPs"/>.</summary>
    public bool isInStore;
    public bool isBundle;

    /// <summary>The lowest version of the game that offers the item. Without one the whole catalogue is invalid.</summary>
    public string appVersion = "";
    public string startDate = "";
    public string endDate = "";
    public List<string> packIdList = [];
    public List<string> storeImages = [];

    /// <summary>The path of a shipped ".mp4" file, or the number of a hosted video.</summary>
    public string storeVideo = "";

    /// <summary>True if all its packs were installed at the last <see cref="VelmoIAPData.GetInStoreIAPs"/>.</summary>
    public bool IsOwned { get; internal set; }

    public int packCount => packIdList.Count;
    public int storeImageCount => storeImages.Count;

    public string packIdAt(int index) => packIdList.ElementAtOrDefault(index) ?? "";

    public string storeImageAt(int index) => storeImages.ElementAtOrDefault(index) ?? "";

    public bool containsPack(string packId) => packIdList.Contains(packId);

    public bool IsPackWithinExpirationDate() => DateWindow.IsOpen(startDate, endDate);

    public override string ToString() => $"{name} ({storeId}) {price}";
}
