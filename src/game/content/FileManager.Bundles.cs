namespace Zorvane;

// Downloaded bundles and level archives.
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

    /// <summary>Saves an archive of a pack's levels and unpacks it with <see cref="ValidateZipFile"/>.</summary>
    public void StroreZipFile(
        string folder,
        string fileName,
        byte[] archive,
        string packID,
        Action<string> onComplete,
        Action<long> onError
    )
    {
        Write(SafePath(PACK_DIRECTORY, folder, fileName + ".zip"), archive);
        ValidateZipFile(folder, fileName, packID, onComplete, onError);
    }

    /// <summary>
    /// Unpacks a saved archive into a folder of the same name, then deletes the archive. Returns true on success.
    /// </summary>
    /// <param name="onComplete">Called with the pack id on success.</param>
    /// <param name="onError">Called with code 1 on failure, after the target folder has been deleted.</param>
    public bool ValidateZipFile(
        string folder,
        string fileName,
        string packID,
        Action<string> onComplete,
        Action<long> onError
    )
    {
        var levels = SafePath(PACK_DIRECTORY, folder, fileName);
        try
        {
            var folderPath = Path.Combine(World.Files.DataFolder, levels);
            ZipFiles.Extract(folderPath + ".zip", folderPath);
        }
        catch (Exception failure)
        {
            World.Log.Error($"[Extract Zip Error] {levels}.zip: {failure.Message}");
            Delete(levels);
            onError(1);
            return false;
        }
        Delete(levels + ".zip");
        onComplete(packID);
        return true;
    }
}
