using System.Text;
using Zorvane.Core.Data;

namespace Zorvane;

// The files of a pack: levels and pictures.
public sealed partial class FileManager
{
    const string ICON_FILE_NAME = "icon.png";
    const string ICON_1X_FILE_NAME = "icon1x.png";
    const string LocalFile = "file://";

    /// <summary>Who waits for a picture that isn't here yet, by its path.</summary>
    readonly Dictionary<string, List<Action<Texture, string>>> _loadedTextures = [];

    /// <summary>Where the level's file lies, or would lie.</summary>
    public string GetPathToLevelData(string packName, string levelName)
    {
        var path = Place(LevelFolder(packName), levelName);
        return World.Files.Has(path) ? LocalFile + Path.Combine(World.Files.DataFolder, path) : Shipped(path);
    }

    /// <summary>Null when there is no such level, or only a damaged one.</summary>
    public GridData? GetLevelData(string packName, string levelName) =>
        ReadLevel(
            packName,
            levelName,
            static text => LevelFile.Read(text, out var problem) ?? throw new InvalidDataException(problem)
        );

    /// <summary>The text of a track's file, or null.</summary>
    public string? LoadRacingLevel(string packName, string levelName) =>
        ReadLevel(packName, levelName, static text => text);

    T? ReadLevel<T>(string packName, string levelName, Func<string, T?> read)
        where T : class
    {
        var path = Place(LevelFolder(packName), levelName);
        return Parse(World.Files.Has(path) ? path : Shipped(path), Encoding.UTF8, read);
    }

    /// <summary>Are the pack's levels here, in a folder of the player's or with the game?</summary>
    public bool DoesExtractedZipExist(string packID)
    {
        var folder = GetFolderForPackName(packID);
        var name = NameOf(packID);
        return Directory.Exists(Path.Combine(World.Files.DataFolder, Place(folder, name, name)))
            || World.Files.Has(Shipped(ManifestPath(folder, name)));
    }

    public void DeleteLevelFile(string packName)
    {
        Delete(LevelFolder(packName));
        Delete(LevelFolder(packName) + ".zip");
    }

    public void DeletePackManifest(string packName) => Delete(ManifestPath(GetFolderForPackName(packName), packName));

    public void DeletePackIcon(string packName) =>
        Delete(Place(GetFolderForPackName(packName), packName, ICON_FILE_NAME));

    string LevelFolder(string packName)
    {
        var name = NameOf(packName);
        return Place(GetFolderForPackName(name), name, name);
    }

    public bool DoesFileExist(string path) => World.Files.Has(path) || World.Files.Has(Shipped(path));

    /// <summary>An invisible picture when there is none, or only a damaged one.</summary>
    public Texture GetTexture(string path)
    {
        var file = path;
        if (!World.Files.Has(path))
        {
            if (RenderingPlatform.Current == RenderingPlatform.Low)
                path = path.Replace(ICON_FILE_NAME, ICON_1X_FILE_NAME);
            file = Shipped(path);
        }
        if (Parse(file, bytes => ImageCodec.TryDecode(bytes, path)) is { } texture)
            return texture;
        World.Log.Warning($"There is no picture {path}.");
        return new Texture(16, 16, new byte[16 * 16 * 4], path);
    }

    /// <summary>Calls back with a pack's picture, and the pack's name: at once when it is here, else when it comes.</summary>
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

    /// <summary>Keeps a pack's picture and hands it to those who wait for it.</summary>
    public void SaveTexture(Texture texture, string packName, string file)
    {
        Write(TexturePath(PACK_DIRECTORY, packName, file), ImageCodec.EncodePng(texture));
        TextureSaved(packName, file);
    }

    /// <summary>Hands a picture that is here now to those who wait for it.</summary>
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
        Place(folder.TrimEnd('/'), packName, file);

    /// <summary>The pack's title as the shop has it; "" when the shop doesn't know the pack.</summary>
    public string GetLocalisedText(string packID) =>
        Parse("ShopCopy.json", Encoding.UTF8, Json.ReadFields<VelmoIAPCopyList>)
            ?.iapCopyList.Find(copy => copy?.packId == packID)
            ?.storeTitle
        ?? "";
}
