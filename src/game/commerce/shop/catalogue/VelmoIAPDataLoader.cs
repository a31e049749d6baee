using Newtonsoft.Json;

namespace Tarnwick.IAPs;

/// <summary>
/// Reads the copy file of the best language that has one, then the data file, and merges them. Every load ends with
/// exactly one of <see cref="DataLoaded"/> and <see cref="DataFailedToLoad"/>.
/// </summary>
public sealed class VelmoIAPDataLoader : Component
{
    public const string DataFile = $"ShopData.{TW_Globals.BUNDLE_ID}.json";
    public const string CopyFile = $"ShopCopy.{TW_Globals.BUNDLE_ID}.json";

    /// <summary>The file in the data folder that keeps the copy of the last load, for the titles of packs.</summary>
    public const string SavedCopyFile = "ShopCopy.json";
    public const string ImagesFolder = "Store/storecontent/Images";

    readonly Candidates _dataFolders = new();
    readonly Candidates _copyFolders = new();

    public Signal DataLoaded { get; } = new();
    public Signal DataFailedToLoad { get; } = new();

    public string IAPDataPath { get; private set; } = "";
    public string IAPContentPath { get; private set; } = "";
    public VelmoIAPData? iapData { get; private set; }
    public VelmoIAPCopyList? copyData { get; private set; }

    /// <summary>Folders that are tried from the last to the first. The next load starts with the one that worked.</summary>
    sealed class Candidates
    {
        readonly List<string> _folders = [];
        int _index = -1;

        public string Current => _folders[_index];

        public void Reset(string fallback)
        {
            _folders.Clear();
            _folders.Add(fallback);
            _index = -1;
        }

        public void Add(string folder)
        {
            if (!_folders.Contains(folder))
                _folders.Add(folder);
        }

        /// <summary>Returns false if there is no folder to try.</summary>
        public bool Begin() => _index >= 0 || (_index = _folders.Count - 1) >= 0;

        public bool MoveToPrevious() => --_index >= 0;
    }

    public void SetupFallbacks(string dataPath, string contentPath)
    {
        _dataFolders.Reset(dataPath);
        _copyFolders.Reset(contentPath);
    }

    /// <param name="dataPath">The folder of the data file.</param>
    /// <param name="contentPath">The folder that holds a folder for each language.</param>
    /// <param name="languageCode">For "fr_FR", the folder of that name is tried, then "fr", then the fallback.</param>
    public void GetIAPData(string dataPath, string contentPath, string languageCode)
    {
        _dataFolders.Add(dataPath);
        if (languageCode.IndexOf('_', StringComparison.Ordinal) is > 0 and var separator)
            _copyFolders.Add(Path.Combine(contentPath, languageCode[..separator]));
        if (languageCode != "")
            _copyFolders.Add(Path.Combine(contentPath, languageCode));
        if (_dataFolders.Begin() && _copyFolders.Begin())
            Run(LoadCopy());
        else
            DataFailedToLoad.Raise();
    }

    IEnumerator<Wait> LoadCopy()
    {
        do
        {
            using var request = new WebRequest(Path.Combine(_copyFolders.Current, CopyFile));
            yield return request.Done;
            if (!HasArrived(request) || Parse(request, ReadCopy) is not { } copy)
                continue;
            (copyData, IAPContentPath) = (copy, _copyFolders.Current);
            CopyLoaded();
            SaveCopy(request.Bytes);
            yield break;
        } while (_copyFolders.MoveToPrevious());
        DataFailedToLoad.Raise();
    }

    /// <summary>Starts to load the data file.</summary>
    public void CopyLoaded() => Run(LoadData());

    IEnumerator<Wait> LoadData()
    {
        do
        {
            using var request = new WebRequest(Path.Combine(_dataFolders.Current, DataFile));
            yield return request.Done;
            if (!HasArrived(request))
                break;
            iapData = Parse(request, ReadData);
            if (iapData is null)
                continue;
            IAPDataPath = _dataFolders.Current;
            DataLoaded.Raise();
            yield break;
        } while (_dataFolders.MoveToPrevious());
        World.Log.Warning("The shop's catalogue can't be loaded.");
        DataFailedToLoad.Raise();
    }

    bool HasArrived(WebRequest request)
    {
        if (request.Error is { } error)
            World.Log.Info($"{request.Address} {error}");
        return request.Error is null;
    }

    T? Parse<T>(WebRequest request, Func<string, T> read)
        where T : class
    {
        try
        {
            return read(request.Text);
        }
        catch (Exception failure) when (failure is JsonException or FormatException)
        {
            World.Log.Warning($"{request.Address} is damaged: {failure.Message}");
            return null;
        }
    }

    static VelmoIAPCopyList ReadCopy(string text)
    {
        var copy = Json.ReadFields<VelmoIAPCopyList>(text);
        copy.iapCopyList.RemoveAll(static entry => entry is null);
        copy.featureBannerCopyList.RemoveAll(static entry => entry is null);
        return copy;
    }

    VelmoIAPData ReadData(string text)
    {
        var data = Json.ReadFields<VelmoIAPData>(text);
        data.iapList.RemoveAll(static item => item is null);
        data.featureList.RemoveAll(static feature => feature is null);
        data.iapList.ForEach(Complete);
        return data;
    }

    /// <summary>Gives an item its texts and the path of its pictures, and applies the version and date rules.</summary>
    void Complete(VelmoIAP item)
    {
        if (copyData?.iapCopyList.FindLast(entry => entry.storeId == item.storeId) is { } copy)
        {
            (item.storeTitle, item.storeDescription) = (copy.storeTitle, copy.storeDescription);
            (item.storeVideo, item.storeImages) = (copy.storeVideo, copy.storeImages);
        }
        item.packIdList.RemoveAll(static pack => pack is null);
        item.storeImages.RemoveAll(static image => image is null);
        item.storeFolder = Path.Join(World.Files.ShippedFolder, ImagesFolder, item.storeFolder);
        if (VersionOf(item.appVersion) > VersionOf(World.Device.AppVersion))
            item.isAvailable = false;
        if (item.IsPackWithinExpirationDate())
            return;
        World.Log.Info("making pack unavailable: " + item.name);
        item.isAvailable = item.isInStore = false;
    }

    static float VersionOf(string text) =>
        FileManager.ParseVersion(text) ?? throw new FormatException($"\"{text}\" is not a version.");

    void SaveCopy(byte[] copy)
    {
        try
        {
            World.Files.Write(SavedCopyFile, copy);
        }
        catch (IOException failure)
        {
            World.Log.Warning(failure.Message);
        }
    }
}
