using System.Text;
using ICSharpCode.SharpZipLib.Checksum;

namespace Zorvane;

// Single files of packs in the data folder, for tools and for a content server's client. The game uses none of these.
public sealed partial class FileManager
{
    /// <summary>Returns when the pack's manifest in the data folder was written, or null if there is none.</summary>
    public DateTimeOffset? GetTimeStampOfManifest(string packName) =>
        new FileInfo(DataPath(ManifestPath(PACK_DIRECTORY, packName))) is { Exists: true } file
            ? file.LastWriteTimeUtc
            : null;

    /// <summary>
    /// Returns the path of a file directly in a pack's folder, relative to the data folder, and creates that folder.
    /// </summary>
    public string GetPathInPackFolder(string packName, string fileName)
    {
        Directory.CreateDirectory(DataPath(SafePath(PACK_DIRECTORY, packName)));
        return SafePath(PACK_DIRECTORY, packName, fileName);
    }

    /// <summary>Saves a level directly in its pack's folder, not in the level folder that the game reads.</summary>
    public void SaveLevelJSON(string packName, string levelName, ReadOnlySpan<byte> bytes) =>
        Write(GetPathInPackFolder(packName, levelName), bytes);

    /// <summary>Returns true if <see cref="SaveLevelJSON"/> has saved this level.</summary>
    public bool DoesLevelExist(string packName, string levelName) =>
        World.Files.Has(SafePath(PACK_DIRECTORY, packName, levelName));

    public void SaveVideo(ReadOnlySpan<byte> bytes, string packName, string fileName) =>
        Write(GetPathInPackFolder(packName, fileName), bytes);

    /// <summary>Returns a file's full path: in the data folder if it is there, otherwise among the shipped files.</summary>
    public string GetFilePath(string folder, string file) =>
        SafePath(folder, file) is var path && World.Files.Has(path) ? DataPath(path) : ShippedPath(path);

    public bool DoesRemotePackExistButNotAssetBundle(string packName, string bundle) =>
        Directory.Exists(DataPath(SafePath(GetFolderForPackName(packName), packName)))
        && !World.Files.Has(GetSavePathToAssetBundle(bundle));

    /// <summary>Tests for a pack's bundle. A pack with a downloaded manifest can't use a shipped bundle.</summary>
    public bool DoesAssetBundleExist(string bundle, string packName) =>
        AssetPacks.IsDownloaded(bundle)
        || World.Files.Has(GetSavePathToAssetBundle(bundle))
        || (GetTimeStampOfManifest(packName) is null && DoesAssetBundleExist(bundle));

    /// <summary>Returns true if a downloaded bundle has the checksum in the "CRC:" line of its ".manifest" file.</summary>
    public bool ValidateAssetBundle(string bundle)
    {
        var path = GetSavePathToAssetBundle(bundle);
        if (World.Files.Read(path) is not { } bytes || World.Files.Read(path + ".manifest") is not { } manifest)
            return false;
        var line = Array.Find(Encoding.UTF8.GetString(manifest).Split('\n'), static line => line.Contains("CRC:"));
        var actual = new Crc32();
        actual.Update(bytes);
        return uint.TryParse(line?.Replace("CRC: ", ""), out var expected) && expected == actual.Value;
    }

    string DataPath(string path) => Path.Combine(World.Files.DataFolder, path);
}
