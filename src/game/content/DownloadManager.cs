using System.Net;

namespace Zorvane;

/// <summary>
/// Keeps the installed packs playable: checks them when a pack select screen opens, and downloads missing bundles from
/// the store. Menus poll it every frame for each pack's progress.
/// </summary>
public sealed partial class DownloadManager : AbstractService
{
    const int MAX_DAYS_BEFORE_PACK_EXPIRY = 7;
    const string TIMESTAMP_SINCE_LAST_DOWNLOAD_KEY = "TimestampSinceLastDownload";

    /// <summary>The store downloads in progress, by pack name and then by bundle.</summary>
    readonly Dictionary<string, Dictionary<string, AssetPackRequest>> _activeFastFollowDownloads = [];

    /// <summary>
    /// Caches by pack id whether a pack is complete. Valid while <see cref="FileManager.Revision"/> equals
    /// <see cref="_cachedRevision"/>.
    /// </summary>
    readonly Dictionary<string, bool> _isPackComplete = [];
    int _cachedRevision;

    static FileManager Files => GameService.FileManager;

    /// <summary>
    /// Raised when all packs of the current game mode have been checked. Downloads may still be running.
    /// </summary>
    public Signal OnManifestUpdated { get; } = new();

    public override void Setup()
    {
        World.PauseChanged.Add(OnPaused);
        World.Quitting.Add(OnQuitting);
    }

    void OnPaused(bool paused)
    {
        if (paused)
            CacheDownloadQueue();
    }

    void OnQuitting()
    {
        CacheDownloadQueue();
        AbortDownload();
    }

    /// <summary>Checks the packs of the current game mode and starts downloading their missing bundles.</summary>
    public void StartDownloadingPacks()
    {
        _errorsForPack.Clear();
        DeletePartialDownloads();
        Files.FindNewManifests();
        var isRacing = GameService.Data.CurrentGameMode == GameData.GameModes.Racing;
        foreach (var packID in Files.InstalledPacks)
        {
            if (Files.GetPackDataManifest(packID) is { } pack && pack.IsRacingPack != isRacing)
                continue;
            // The tutorial ships complete with the game.
            if (packID != ZVData.TUTORIAL_PACK_NAME || !Files.DoesExtractedZipExist(packID))
                DownloadDataForPack(packID);
        }
        DownloadQueueComplete();
        OnManifestUpdated.Raise();
    }

    /// <summary>Starts downloading a pack's missing bundles, those of its associated packs first.</summary>
    public void DownloadDataForPack(string packID)
    {
        var associated = Files.GetPackDataManifest(packID)?.AssociatedPacks ?? [];
        foreach (var other in associated.Select(static pack => pack.packID).Distinct().Reverse())
            if (other != packID)
                DownloadMissingBundles(other);
        DownloadMissingBundles(packID);
    }

    void DownloadMissingBundles(string packID)
    {
        World.Log.Info("Processing download manifest packName: " + packID);
        var name = FileManager.NameOf(packID);
        if (!Files.DoesPackManifestMatchAppVersion(name))
            return;
        foreach (var bundle in Files.BundlesOf(name))
        {
            var exists = Files.DoesAssetBundleExist(bundle);
            World.Log.Info($" ----- Does asset bundle exist for pack? {bundle} {exists}");
            if (exists)
                Files.RemoveDownloadedPackIfPackIsNowPAD(bundle, name);
            else if (Files.DoesPackManifestExistInStreamingAssets(name))
                DownloadFastFollowPack(bundle, name);
        }
    }

    /// <summary>Starts downloading one of a pack's bundles from the store, unless that is already under way.</summary>
    public void DownloadFastFollowPack(string bundle, string packName)
    {
        World.Log.Info("Downloading fast follow pack " + packName);
        if (!_activeFastFollowDownloads.TryGetValue(packName, out var requests))
            _activeFastFollowDownloads[packName] = requests = [];
        if (requests.ContainsKey(bundle))
            return;
        requests[bundle] = World.Singleton<AssetPacks>().Retrieve(bundle);
        Run(DownloadPADPack(bundle, packName, requests));
    }

    /// <summary>Waits for a bundle's download to end. A failed one is retried at the next check of the packs.</summary>
    IEnumerator<Wait> DownloadPADPack(string bundle, string packName, Dictionary<string, AssetPackRequest> requests)
    {
        var request = requests[bundle];
        yield return Wait.Until(() => request.IsDone);
        if (request.Error is null)
            World.Log.Info("Fast Follow Pack has completed download " + bundle);
        else
            requests.Remove(bundle);
        // Finished requests are kept until the last one ends; otherwise the pack's progress would jump back.
        if (requests.Values.All(static other => other.IsDone))
            _activeFastFollowDownloads.Remove(packName);
        Files.InvalidateCaches();
    }

    /// <summary>
    /// Ends a check of the packs: announces and downloads queued files or, if the last download is too old, checks the
    /// packs of both game modes again.
    /// </summary>
    void DownloadQueueComplete()
    {
        var isDue = DaysSinceLastDownload() >= GetExpirationDays();
        if (isDue || _packAssetsDownloadQueue.Count > 0)
            SavePreference(TIMESTAMP_SINCE_LAST_DOWNLOAD_KEY, $"{World.Device.Now():u}");
        if (_packAssetsDownloadQueue.Count > 0)
        {
            OnPackDownloadStarted.Raise();
            ProcessPackQueue();
        }
        else if (isDue)
            foreach (var packID in Files.InstalledPacks)
                DownloadDataForPack(packID);
    }

    /// <summary>Returns the whole days since the last download, or 0 if there has been none.</summary>
    int DaysSinceLastDownload() =>
        GameCulture.ParseDate(World.Preferences.GetText(TIMESTAMP_SINCE_LAST_DOWNLOAD_KEY)) is { } stamp
            ? (World.Device.Now().UtcDateTime - stamp).Days
            : 0;

    int GetExpirationDays() => World.Device.Development ? 1 : MAX_DAYS_BEFORE_PACK_EXPIRY;

    void SavePreference(string key, string text)
    {
        World.Preferences.Set(key, text);
        World.Preferences.Save();
    }

    /// <summary>
    /// Returns true while any part of the pack is missing, even if no download is running. Such a pack can't be played.
    /// </summary>
    public bool IsDownloadingPack(string? packID)
    {
        if (string.IsNullOrEmpty(packID))
            return false;
        var name = FileManager.NameOf(packID);
        return _activeFastFollowDownloads.ContainsKey(name) || _fileCounts.ContainsKey(name) || !IsPackComplete(packID);
    }

    bool IsPackComplete(string packID)
    {
        if (_cachedRevision != Files.Revision)
            _isPackComplete.Clear();
        if (!_isPackComplete.TryGetValue(packID, out var isComplete))
        {
            _isPackComplete[packID] = isComplete = CheckPackFiles(packID);
            World.Log.Info($"Does pack manifest exist? {packID} {isComplete}");
        }
        _cachedRevision = Files.Revision;
        return isComplete;
    }

    bool CheckPackFiles(string packID)
    {
        if (Files.GetPackDataManifest(packID) is not { } pack || !Files.DoesExtractedZipExist(packID))
            return false;
        if (
            pack is { IsRacingPack: true, AssociatedPacks: { } associated }
            && associated.Find(static other => !Files.DoesManifestExist(other.packID)) is { } unknown
        )
        {
            World.Log.Info("A pack manifest file is missing! " + unknown.packID);
            return false;
        }
        if (
            Files.DoesPackManifestExistInStreamingAssets(FileManager.NameOf(packID))
            && pack.AssetBundles.Find(static bundle => !Files.DoesAssetBundleExist(bundle)) is { } missing
        )
        {
            World.Log.Info("Pack is not available on disk! " + missing);
            return false;
        }
        return true;
    }

    /// <summary>
    /// Returns the error code for <see cref="DownloadErrorOverlay"/> if the latest download of one of the pack's
    /// bundles failed; otherwise null. The codes are those of <see cref="OnPackDownloadError"/>.
    /// </summary>
    public long? GetPackDownloadError(string packID)
    {
        foreach (var bundle in Files.BundlesOf(FileManager.NameOf(packID)))
            if (World.Singleton<AssetPacks>().GetFailedRequest(bundle) is { } request)
                return request.Error switch
                {
                    "NetworkError" => 1,
                    "PackUnavailable" => (long)HttpStatusCode.NotFound,
                    _ => (long)HttpStatusCode.InsufficientStorage,
                };
        return null;
    }

    /// <summary>Returns a pack's download progress from 0 to 1; 0 if none of it is being downloaded.</summary>
    public float GetPackDownloadProgress(string packID)
    {
        var name = FileManager.NameOf(packID);
        if (!_activeFastFollowDownloads.TryGetValue(name, out var requests))
            return FileProgress(name);
        var sum = 0f;
        foreach (var request in requests.Values)
            sum += request.Progress;
        return sum / requests.Count;
    }

    /// <summary>Calls back in the next frame with true if the pack is complete.</summary>
    public void HasDownloadedPack(string packID, Action<bool> callback) =>
        Run(HasDownloadedPackRoutine(packID, callback));

    public IEnumerator<Wait> HasDownloadedPackRoutine(string packID, Action<bool> callback)
    {
        // Never call back synchronously: the caller may not be ready for the result yet.
        yield return Wait.Frame;
        callback(packID != "" && !IsDownloadingPack(packID));
    }
}
