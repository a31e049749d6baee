namespace Zorvane;

// Single files of packs that come from a server. This game has none: whoever brings one takes the first file of the
// queue, stores it, and says how it went.
public sealed partial class DownloadManager
{
    /// <summary>A pack that has failed so often is given up until the packs are looked through again.</summary>
    const int MAX_ALLOWED_NUMBER_OF_ERRORED_DOWNLOADS = 4;
    const string PacksToResume = "PacksToResume";

    readonly List<DownloadItem> _packAssetsDownloadQueue = [];

    /// <summary>Files of each pack in the queue: how many have come, and of how many.</summary>
    readonly Dictionary<string, (int Done, int Total)> _files = [];
    readonly Dictionary<string, int> _errorsForPack = [];

    public Signal OnPackDownloadStarted { get; } = new();
    public Signal OnPackDownloadCompleted { get; } = new();

    /// <summary>1 when the server can't be reached, else what it answered. Raised for a screen that lets the child choose.</summary>
    public Signal<long> OnPackDownloadError { get; } = new();

    public void AddItemToPackDownloadQueue(DownloadItem item)
    {
        var (done, total) = _files.GetValueOrDefault(item.PackName);
        _files[item.PackName] = (done, total + 1);
        _packAssetsDownloadQueue.Add(item);
    }

    public bool DoesPackDownloadQueueContainItem(string url) =>
        _packAssetsDownloadQueue.Exists(item => item.URL == url);

    /// <summary>Fetches none of the files that wait.</summary>
    public void AbortDownload()
    {
        _packAssetsDownloadQueue.Clear();
        _files.Clear();
    }

    float FileProgress(string packName) =>
        _files.TryGetValue(packName, out var files) ? (float)files.Done / files.Total : 0;

    /// <summary>The queue's first file is here.</summary>
    public void HandlePackAssetDownloaded()
    {
        var item = _packAssetsDownloadQueue[0];
        _packAssetsDownloadQueue.RemoveAt(0);
        var (done, total) = _files[item.PackName];
        _files[item.PackName] = (done + 1, total);
        if (done + 1 == total)
            _files.Remove(item.PackName);
        CacheDownloadQueue();
        if (_packAssetsDownloadQueue.Count == 0)
            OnPackDownloadCompleted.Raise();
    }

    /// <summary>The queue's first file can't be had. A child who waits for it is asked, else it is tried again later.</summary>
    public void HandleErrorWhileDownloadingPack(long code)
    {
        if (OnPackDownloadError.HasListeners)
            OnPackDownloadError.Raise(code);
        else
            SkipToNextItemInDownloadList();
    }

    /// <summary>Begins again with the pack of the queue's first file.</summary>
    public void RetryCurrentItemDownload()
    {
        if (ForgetCurrentPack() is { } packID)
            DownloadDataForPack(packID);
    }

    /// <summary>Leaves the pack of the queue's first file for later, unless it has failed too often.</summary>
    public void SkipToNextItemInDownloadList()
    {
        if (ForgetCurrentPack() is not { } packID)
            return;
        var errors = _errorsForPack[packID] = _errorsForPack.GetValueOrDefault(packID) + 1;
        if (errors < MAX_ALLOWED_NUMBER_OF_ERRORED_DOWNLOADS)
            DownloadDataForPack(packID);
    }

    /// <summary>Deletes what has come of it, so that no half pack is left. Null when no file is queued.</summary>
    string? ForgetCurrentPack()
    {
        if (_packAssetsDownloadQueue is not [var item, ..])
            return null;
        _packAssetsDownloadQueue.RemoveAll(other => other.PackName == item.PackName);
        _files.Remove(item.PackName);
        foreach (var type in Enum.GetValues<DownloadType>())
            Delete(type, item.PackName);
        Files.RemoveLocalManifestForPack(item.PackName);
        return item.FullPackName;
    }

    static void Delete(DownloadType type, string packName)
    {
        switch (type)
        {
            case DownloadType.JSON:
                Files.DeletePackManifest(packName);
                break;
            case DownloadType.Image:
                Files.DeletePackIcon(packName);
                break;
            case DownloadType.AssetBundle:
                foreach (var bundle in Files.GetPackDataManifest(packName)?.AssetBundles ?? [])
                    Files.DeleteAssetBundle(bundle);
                break;
            case DownloadType.ZIP:
                Files.DeleteLevelFile(packName);
                break;
        }
    }

    /// <summary>Notes which files are on their way, in case this is the end of the program.</summary>
    public void CacheDownloadQueue()
    {
        var list = string.Concat(
            _packAssetsDownloadQueue.Select(static item => $"{item.PackName}|{item.Type},").Distinct()
        );
        if (list != World.Preferences.GetText(PacksToResume))
            Remember(PacksToResume, list);
    }

    /// <summary>The note lies where anybody can write, so it counts only for packs that the game knows.</summary>
    void DeleteHalfFetchedFiles()
    {
        foreach (var entry in World.Preferences.GetText(PacksToResume).Split(','))
        {
            if (
                entry.Split('|') is [var name, var text, ..]
                && Enum.TryParse<DownloadType>(text, out var type)
                && Files.IsInstalled(name)
            )
                Delete(type, name);
        }
    }
}
