using System.Text;
using Tarnwick.IAPs;
using Zorvane.Core.Data;

namespace Zorvane;

// A pack's level files and textures.
public sealed partial class FileManager
{
    const string ICON_FILE_NAME = "icon.png";
    const string ICON_1X_FILE_NAME = "icon1x.png";
    const string FileScheme = "file://";

    /// <summary>Callbacks that wait for a texture to be downloaded, by the texture's path.</summary>
    readonly Dictionary<string, List<Action<Texture, string>>> _loadedTextures = [];

    /// <summary>
    /// Returns the full path of a level: a "file://" path if it is in the data folder, else the shipped path, whether
    /// or not that file exists.
    /// </summary>
    public string GetPathToLevelData(string packName, string levelName)
    {
        var path = SafePath(LevelFolder(packName), levelName);
        return World.Files.Has(path) ? FileScheme + Path.Combine(World.Files.DataFolder, path) : ShippedPath(path);
    }

    /// <summary>Loads a level; returns null if it is missing or damaged.</summary>
    public GridData? GetLevelData(string packName, string levelName) =>
        ReadLevel(
            packName,
            levelName,
            static text => LevelFile.Read(text, out var problem) ?? throw new InvalidDataException(problem)
        );

    /// <summary>Returns the text of a pack's racing track, or null if the file is missing.</summary>
    public string? LoadRacingLevel(string packName, string levelName) =>
        ReadLevel(packName, levelName, static text => text);

    T? ReadLevel<T>(string packName, string levelName, Func<string, T?> read)
        where T : class
    {
        var path = SafePath(LevelFolder(packName), levelName);
        return Parse(World.Files.Has(path) ? path : ShippedPath(path), Encoding.UTF8, read);
    }

    /// <summary>Returns true if the pack has a level folder in the data folder, or is a shipped pack.</summary>
    public bool DoesExtractedZipExist(string packID)
    {
        var folder = GetFolderForPackName(packID);
        var name = NameOf(packID);
        return Directory.Exists(Path.Combine(World.Files.DataFolder, SafePath(folder, name, name)))
            || World.Files.Has(ShippedPath(ManifestPath(folder, name)));
    }

    public void DeleteLevelFile(string packName)
    {
        Delete(LevelFolder(packName));
        Delete(LevelFolder(packName) + ".zip");
    }

    public void DeletePackManifest(string packName) => Delete(ManifestPath(GetFolderForPackName(packName), packName));

    public void DeletePackIcon(string packName) =>
        Delete(SafePath(GetFolderForPackName(packName), packName, ICON_FILE_NAME));

    string LevelFolder(string packName)
    {
        var name = NameOf(packName);
        return SafePath(GetFolderForPackName(name), name, name);
    }

    public bool DoesFileExist(string path) => World.Files.Has(path) || World.Files.Has(ShippedPath(path));

    /// <summary>
    /// Loads a texture from an image file; returns a transparent one if the file is missing or damaged.
    /// </summary>
    public Texture GetTexture(string path)
    {
        var file = path;
        if (!World.Files.Has(path))
        {
            if (RenderingPlatform.Current == RenderingPlatform.Low)
                path = path.Replace(ICON_FILE_NAME, ICON_1X_FILE_NAME);
            file = ShippedPath(path);
        }
        if (Parse(file, bytes => ImageCodec.TryDecode(bytes, path)) is { } texture)
            return texture;
        World.Log.Warning($"The image {path} is missing or damaged.");
        return new Texture(16, 16, new byte[16 * 16 * 4], path);
    }

    /// <summary>
    /// Calls back with a pack's texture and the pack's name: at once if the file exists, else when it is saved.
    /// </summary>
    public void GetTextureWhenLoaded(string folder, string packName, string file, Action<Texture, string> callback)
    {
        var path = TexturePath(folder, packName, file);
        if (DoesFileExist(path))
            callback(GetTexture(path), packName);
        else if (_loadedTextures.TryGetValue(path, out var waiting))
            waiting.Add(callback);
        else
            _loadedTextures[path] = [callback];
    }

    public void RemoveTextureCallback(string folder, string packName, string file, Action<Texture, string> callback)
    {
        if (_loadedTextures.TryGetValue(TexturePath(folder, packName, file), out var waiting))
            waiting.RemoveAll(callback.Equals);
    }

    /// <summary>Saves a pack's texture as a PNG file and passes it to the waiting callbacks.</summary>
    public void SaveTexture(Texture texture, string packName, string file)
    {
        Write(TexturePath(PACK_DIRECTORY, packName, file), ImageCodec.EncodePng(texture));
        TextureSaved(packName, file);
    }

    /// <summary>Passes a newly saved texture to the callbacks waiting in <see cref="GetTextureWhenLoaded"/>.</summary>
    public void TextureSaved(string packName, string file)
    {
        var path = TexturePath(PACK_DIRECTORY, packName, file);
        if (!_loadedTextures.Remove(path, out var waiting))
            return;
        World.Log.Info("_loadedTextures dispatch" + path);
        foreach (var callback in waiting)
            callback(GetTexture(path), packName);
    }

    static string TexturePath(string folder, string packName, string file) =>
        SafePath(folder.TrimEnd('/'), packName, file);

    /// <summary>Returns the pack's title in the shop, or "" if the shop doesn't list the pack.</summary>
    public string GetLocalisedText(string packID) =>
        Parse(VelmoIAPDataLoader.SavedCopyFile, Encoding.UTF8, Json.ReadFields<VelmoIAPCopyList>)
            ?.iapCopyList.Find(copy => copy?.packId == packID)
            ?.storeTitle
        ?? "";
}
