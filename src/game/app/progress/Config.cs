namespace Zorvane;

/// <summary>
/// Settings shipped with the build. The fields are named after the elements of the "config" resource.
/// </summary>
public sealed class Config
{
    public string? AnalyticsAppId;
    public string? PersistentDataShopDirectory;
    public string? StreamingDataShopDataPath;
    public string? StreamingDataLocalAssetPath;
    public string? PersistentDataAssetsDirectory;
    public string? PersistentDataLocalDirectory;
    public string? StreamingAssetsShopFolder;
    public string? ShopXMLFolder;
    public string? ShopDataServerPath;
    public string? VersionTextFile;
    public string? PersistentDataShopDataPath;
    public string? RemoteShopAssetsFile;
    public string? ShopDataXMLFileIOS;
    public string? ShopDataXMLFileGoogle;
    public string? ShopDataXMLFileAmazon;
    public string? ShopDataXMLFileSamsung;
    public float SFXVolume;

    /// <summary>The web address of a child-safety certificate. While it is empty, the settings show no link.</summary>
    public string? KidsSafeAddress;
}
