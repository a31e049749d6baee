namespace Zorvane;

// Downloaded bundles.
public sealed partial class FileManager
{
    static AssetPacks AssetPacks => World.Current.Singleton<AssetPacks>();

    /// <summary>Returns the path of a downloaded bundle, relative to the data folder.</summary>
    public string GetSavePathToAssetBundle(string bundle) =>
        SafePath(GameResources.ASSET_BUNDLE_DIRECTORY, GameResources.Platform(), bundle);

    public void SaveAssetBundle(string bundle, ReadOnlySpan<byte> bytes) =>
        Write(GetSavePathToAssetBundle(bundle), bytes);

    public void DeleteAssetBundle(string bundle)
    {
        Delete(GetSavePathToAssetBundle(bundle));
        Delete(GetSavePathToAssetBundle(bundle) + ".manifest");
    }

    /// <summary>Returns true if the bundle is on the device: shipped, downloaded or delivered by the store.</summary>
    public bool DoesAssetBundleExist(string bundle) => GameService.Resources.AssetBundleExists(bundle);

    /// <summary>
    /// Deletes a shipped pack's downloaded bundle and downloaded manifest once the store has delivered that bundle. A
    /// manifest without a downloaded bundle is the user's own file and is kept.
    /// </summary>
    public void RemoveDownloadedPackIfPackIsNowPAD(string bundle, string packName)
    {
        var saved = GetSavePathToAssetBundle(bundle);
        if (
            !World.Files.Has(saved)
            || !AssetPacks.IsDownloaded(bundle)
            || !DoesPackManifestExistInStreamingAssets(packName)
        )
            return;
        foreach (var path in (string[])[saved, saved + ".manifest", ManifestPath(PACK_DIRECTORY, packName)])
        {
            if (!World.Files.Has(path))
                continue;
            World.Log.Info("RemoveDownloadedPackIfPackIsNowPAD Deleting:" + path);
            Delete(path);
        }
    }
}
