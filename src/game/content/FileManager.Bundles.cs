using System.IO.Compression;

namespace Zorvane;

// The bundles that a pack's levels load, and the archives that its levels come in.
public sealed partial class FileManager
{
    /// <summary>What an archive may unpack to; one that claims more would only fill the disk.</summary>
    const long LargestPack = 500_000_000;

    static AssetPacks AssetPacks => World.Current.Singleton<AssetPacks>();

    /// <summary>Where a bundle that was fetched lies.</summary>
    public string GetSavePathToAssetBundle(string bundle) =>
        Place(GameResources.ASSET_BUNDLE_DIRECTORY, GameResources.Platform(), bundle);

    public void SaveAssetBundle(string bundle, ReadOnlySpan<byte> bytes) =>
        Write(GetSavePathToAssetBundle(bundle), bytes);

    public void DeleteAssetBundle(string bundle)
    {
        Delete(GetSavePathToAssetBundle(bundle));
        Delete(GetSavePathToAssetBundle(bundle) + ".manifest");
    }

    /// <summary>Is it on this device, wherever it came from?</summary>
    public bool DoesAssetBundleExist(string bundle) => GameService.Resources.AssetBundleExists(bundle);

    /// <summary>
    /// Once the store delivers a bundle of one of the game's own packs, the one that was fetched before goes, with the
    /// manifest that came with it. A manifest alone is somebody's own work and stays.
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

    /// <summary>Keeps an archive with a pack's levels, and unpacks it.</summary>
    public void StroreZipFile(
        string folder,
        string fileName,
        byte[] archive,
        string packID,
        Action<string> onComplete,
        Action<long> onError
    )
    {
        Write(Place(PACK_DIRECTORY, folder, fileName + ".zip"), archive);
        ValidateZipFile(folder, fileName, packID, onComplete, onError);
    }

    /// <summary>Unpacks an archive that is here into a folder of its name, and deletes it.</summary>
    /// <param name="onComplete">Is given the id.</param>
    /// <param name="onError">Is given 1; nothing of the archive is left in the folder then.</param>
    public bool ValidateZipFile(
        string folder,
        string fileName,
        string packID,
        Action<string> onComplete,
        Action<long> onError
    )
    {
        var levels = Place(PACK_DIRECTORY, folder, fileName);
        try
        {
            ExtractZipFile(levels + ".zip", levels);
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

    /// <summary>An entry that would lie outside the folder is left out.</summary>
    void ExtractZipFile(string path, string folder)
    {
        using var archive = ZipFile.OpenRead(Path.Combine(World.Files.DataFolder, path));
        if (archive.Entries.Sum(static entry => entry.Length) > LargestPack)
            throw new InvalidDataException("It is too large for a pack.");
        folder = Path.GetFullPath(Path.Combine(World.Files.DataFolder, folder)) + Path.DirectorySeparatorChar;
        Directory.CreateDirectory(folder);
        foreach (var entry in archive.Entries)
        {
            var target = Path.GetFullPath(Path.Combine(folder, entry.FullName));
            if (entry.Name == "" || !target.StartsWith(folder, StringComparison.Ordinal))
                continue;
            if (entry.IsEncrypted)
                throw new InvalidDataException("It is locked with a password.");
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            using var from = entry.Open();
            using var to = File.Create(target);
            from.CopyTo(to);
        }
    }
}
