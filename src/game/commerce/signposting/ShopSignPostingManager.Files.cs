using System.Text;
using Newtonsoft.Json;

namespace Tarnwick;

// The folder "signposting" in the data folder, and the shipped archive from which it is filled.
public sealed partial class ShopSignPostingManager
{
    public const string LOCAL_PATH = "signposting";
    public const string DATA_NAME = "shopsignpostingdata.json";
    public const string VERSION_NAME = "version.json";
    public const string SIGNPOST_SAVE_NAME = "signpostingSave.json";
    public const string IMAGE_DIR = "images";
    public const string ArchiveName = "defaultAssets.zip";
    public const string DATE_CHECK_SAVE_KEY = "DateSinceLastVersionCheck";
    public const string FALLBACK_LANGUAGE = "en";

    /// <summary>A data set with a lower version is replaced by the shipped one.</summary>
    public const int LOCAL_OVERWRITE_VERSION = 10;

    static string DeviceLanguage => Services.CMS.GetDeviceLanguage();

    public string PathToStreamingAssetDefaultAssets => Path.Combine(World.Files.ShippedFolder, LOCAL_PATH, ArchiveName);
    public string PathToPersistentAssetsDefaultAssets => PathOf(ArchiveName);
    public string PathToPersistentSignpostingFiles => Path.Combine(World.Files.DataFolder, LOCAL_PATH);

    string PathOf(string name) => Path.Join(PathToPersistentSignpostingFiles, name);

    string PathOfImage(string name) => Path.Join(PathOf(IMAGE_DIR), name);

    public bool DoesAssetExist(string name) => File.Exists(PathOfImage(name));

    public bool HasLanguageChanged() => _popupsViewed is not null && _popupsViewed.languageLastUsed != DeviceLanguage;

    public void BeginCopyingOverLocalFiles(Action? complete) => Run(CopyOverLocalFiles(complete));

    /// <summary>
    /// Unpacks the shipped archive if the data set is missing or outdated. Doesn't call back if that fails, or if a file
    /// of a current data set is damaged, which is left for its author to mend.
    /// </summary>
    IEnumerator<Wait> CopyOverLocalFiles(Action? complete)
    {
        var (hasData, hasVersion) = (File.Exists(PathOf(DATA_NAME)), File.Exists(PathOf(VERSION_NAME)));
        var version = hasData && hasVersion ? Read<ShopSignPostingVersion>(VERSION_NAME) : new();
        if (version is null)
            yield break;
        if (!hasData || version.dataVersion < LOCAL_OVERWRITE_VERSION)
        {
            World.Log.Info($"src = {PathToStreamingAssetDefaultAssets} dst = {PathToPersistentAssetsDefaultAssets}");
            if (!TryFiles(CopyArchive))
                yield break;
            yield return Wait.Frame;
            if (!TryFiles(UnpackArchive))
                yield break;
            StoreDateOfVersionCheck();
        }
        else if (ReadData() is null)
            yield break;
        complete?.Invoke();
    }

    void CopyArchive()
    {
        var archive = File.ReadAllBytes(PathToStreamingAssetDefaultAssets);
        Directory.CreateDirectory(PathToPersistentSignpostingFiles);
        File.WriteAllBytes(PathToPersistentAssetsDefaultAssets, archive);
    }

    void UnpackArchive()
    {
        // The data file is written last, so that an interrupted unpacking is repeated at the next start.
        World.Files.Delete(PathOf(DATA_NAME));
        FileManager.ExtractZipFile(PathToPersistentAssetsDefaultAssets, PathToPersistentSignpostingFiles);
        ExtractLocalDataFileForLanguage();
        World.Files.Delete(PathToPersistentAssetsDefaultAssets);
    }

    void StoreDateOfVersionCheck()
    {
        World.Preferences.Set(DATE_CHECK_SAVE_KEY, Today);
        World.Preferences.Save();
    }

    /// <summary>Returns the device's language code, then its shorter forms, and last the fallback.</summary>
    static IEnumerable<string> LanguageCandidates()
    {
        var parts = DeviceLanguage.Split('_');
        return parts
            .Select((_, cut) => string.Join('_', parts[..^cut]))
            .Where(static language => language != "")
            .Append(FALLBACK_LANGUAGE)
            .Distinct();
    }

    /// <summary>Makes the data set of the device's language the active one. Without any, the active one stays.</summary>
    public void ExtractLocalDataFileForLanguage()
    {
        // The game may speak another language than the device, such as Spanish on a Basque one.
        var languages = LanguageCandidates().ToList();
        languages.Insert(languages.Count - 1, Services.CMS.GetCurrentLanguage());
        foreach (var language in languages)
        {
            var file = Path.Join(language, DATA_NAME);
            if (Read<ShopSignPostingData>(file) is not null)
            {
                TryFiles(() => World.Files.Write(PathOf(DATA_NAME), File.ReadAllBytes(PathOf(file))));
                return;
            }
            World.Log.Info("failed copying over language file from " + PathOf(language));
        }
    }

    public void LoadShopSignPostingDataFromDisk(Action? complete)
    {
        _version = Read<ShopSignPostingVersion>(VERSION_NAME) ?? _version;
        if (File.Exists(PathOf(SIGNPOST_SAVE_NAME)))
        {
            _popupsViewed = Read<ShopSignPostingSavedData>(SIGNPOST_SAVE_NAME) ?? new();
            _popupsViewed.popupsViewed.RemoveAll(static views => views is null);
            if (HasLanguageChanged())
                ExtractLocalDataFileForLanguage();
        }
        else
        {
            _popupsViewed = new() { languageLastUsed = DeviceLanguage };
            SaveSignPostingData();
        }
        _data = ReadData() ?? new();
        World.Log.Info("LoadShopSignPostingDataFromDisk " + Json.WriteFields(_data));
        complete?.Invoke();
    }

    public void SaveSignPostingData()
    {
        if (_popupsViewed is not null)
            Write(SIGNPOST_SAVE_NAME, Encoding.UTF8.GetBytes(Json.WriteFields(_popupsViewed)));
    }

    ShopSignPostingData? ReadData() => WithoutGaps(Read<ShopSignPostingData>(DATA_NAME));

    static ShopSignPostingData? WithoutGaps(ShopSignPostingData? data)
    {
        data?.bannerData.RemoveAll(static banner => banner is null);
        data?.popupData.RemoveAll(static popup => popup is null);
        return data;
    }

    /// <summary>Returns the record in a file of the folder, or null if the file is missing or damaged.</summary>
    T? Read<T>(string name)
        where T : class
    {
        byte[]? bytes = null;
        TryFiles(() => bytes = World.Files.Read(PathOf(name)));
        return bytes is null ? null : Parse<T>(bytes, name);
    }

    T? Parse<T>(byte[] bytes, string source)
        where T : class
    {
        try
        {
            return Json.ReadFields<T>(Encoding.UTF8.GetString(bytes));
        }
        catch (JsonException failure)
        {
            World.Log.Warning($"[SIGNPOSTING] {source} is damaged: {failure.Message}");
            return null;
        }
    }

    bool Write(string name, byte[] bytes) => TryFiles(() => World.Files.Write(PathOf(name), bytes));

    /// <summary>Runs a file operation. A failure is logged and returns false: the game goes on without sign-posting.</summary>
    bool TryFiles(Action operation)
    {
        try
        {
            operation();
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            World.Log.Warning("[SIGNPOSTING] " + failure.Message);
            return false;
        }
    }
}
