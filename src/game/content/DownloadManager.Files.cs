namespace Zorvane;

// The queue of pack files from a content server, which ProcessPackQueue works through. The game has no such server.
public sealed partial class DownloadManager
{
    /// <summary>Failures after which a pack is given up until the next <see cref="StartDownloadingPacks"/>.</summary>
    const int MAX_ALLOWED_NUMBER_OF_ERRORED_DOWNLOADS = 4;
    const string PacksToResume = "PacksToResume";

    readonly List<DownloadItem> _packAssetsDownloadQueue = [];

    /// <summary>The number of downloaded files and of all files, for each pack in the queue.</summary>
    readonly Dictionary<string, (int Done, int Total)> _fileCounts = [];
    readonly Dictionary<string, int> _errorsForPack = [];

    public Signal OnPackDownloadStarted { get; } = new();
    public Signal OnPackDownloadCompleted { get; } = new();

    /// <summary>
    /// Raised when a queued file fails to download, so that a screen can offer to retry. The code is 1 if the server is
    /// unreachable, else an HTTP status.
    /// </summary>
    public Signal<long> OnPackDownloadError { get; } = new();

    public void AddItemToPackDownloadQueue(DownloadItem item, bool forceToFront = false, int forceIndex = 0)
    {
        var (done, total) = _fileCounts.GetValueOrDefault(item.PackName);
        _fileCounts[item.PackName] = (done, total + 1);
        _packAssetsDownloadQueue.Insert(forceToFront ? forceIndex : _packAssetsDownloadQueue.Count, item);
    }

    public bool DoesPackDownloadQueueContainItem(string url) =>
        _packAssetsDownloadQueue.Exists(item => item.URL == url);

    /// <summary>Empties the file queue. Store downloads continue.</summary>
    public void AbortDownload()
    {
        _packAssetsDownloadQueue.Clear();
        _fileCounts.Clear();
    }

    float FileProgress(string packName) =>
        _fileCounts.TryGetValue(packName, out var files) ? (float)files.Done / files.Total : 0;

    /// <summary>Removes the first file from the queue after it has been downloaded and saved.</summary>
    public void HandlePackAssetDownloaded()
    {
        var item = _packAssetsDownloadQueue[0];
        _packAssetsDownloadQueue.RemoveAt(0);
        var (done, total) = _fileCounts[item.PackName];
        _fileCounts[item.PackName] = (done + 1, total);
        if (done + 1 == total)
            _fileCounts.Remove(item.PackName);
        CacheDownloadQueue();
        if (_packAssetsDownloadQueue.Count == 0)
            OnPackDownloadCompleted.Raise();
    }

    /// <summary>
    /// Handles a failed download of the first queued file: raises <see cref="OnPackDownloadError"/> if a screen is
    /// listening, else calls <see cref="SkipToNextItemInDownloadList"/>.
    /// </summary>
    public void HandleErrorWhileDownloadingPack(long code)
    {
        if (OnPackDownloadError.HasListeners)
            OnPackDownloadError.Raise(code);
        else
            SkipToNextItemInDownloadList();
    }

    /// <summary>Discards the pack of the first queued file, requests it again and goes on with the queue.</summary>
    public void RetryCurrentItemDownload()
    {
        if (DiscardCurrentPack() is not { } packID)
            return;
        DownloadDataForPack(packID);
        ProcessPackQueue();
    }

    /// <summary>
    /// Discards the pack of the first queued file and counts a failure. Requests the pack again unless it has failed
    /// too often, and goes on with the queue.
    /// </summary>
    public void SkipToNextItemInDownloadList()
    {
        if (DiscardCurrentPack() is not { } packID)
            return;
        var errors = _errorsForPack[packID] = _errorsForPack.GetValueOrDefault(packID) + 1;
        if (errors < MAX_ALLOWED_NUMBER_OF_ERRORED_DOWNLOADS)
            DownloadDataForPack(packID);
        ProcessPackQueue();
    }

    /// <summary>
    /// Dequeues the pack of the first queued file and deletes its downloaded files, so that no partial pack remains.
    /// Returns its id, or null if the queue is empty.
    /// </summary>
    string? DiscardCurrentPack()
    {
        if (_packAssetsDownloadQueue is not [var item, ..])
            return null;
        _packAssetsDownloadQueue.RemoveAll(other => other.PackName == item.PackName);
        _fileCounts.Remove(item.PackName);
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

    /// <summary>
    /// Saves the list of queued files in the preferences, so that partial files can be deleted after a restart.
    /// </summary>
    public void CacheDownloadQueue()
    {
        var list = string.Concat(
            _packAssetsDownloadQueue.Select(static item => $"{item.PackName}|{item.Type},").Distinct()
        );
        if (list != World.Preferences.GetText(PacksToResume))
            SavePreference(PacksToResume, list);
    }

    /// <summary>
    /// Deletes the files listed by <see cref="CacheDownloadQueue"/>. The preferences are untrusted, so entries for
    /// unknown packs are ignored.
    /// </summary>
    void DeletePartialDownloads()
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
