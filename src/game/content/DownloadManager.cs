using System.Net;

namespace Zorvane;

/// <summary>
/// Keeps the installed packs ready to play: looks through them when a pack select opens, and has the store deliver what is
/// missing. Menus ask it in every frame how far a pack is.
/// </summary>
public sealed partial class DownloadManager : AbstractService
{
    const int MAX_DAYS_BEFORE_PACK_EXPIRY = 7;
    const string TIMESTAMP_SINCE_LAST_DOWNLOAD_KEY = "TimestampSinceLastDownload";

    /// <summary>What the store is delivering, by pack and bundle.</summary>
    readonly Dictionary<string, Dictionary<string, AssetPackRequest>> _activeFastFollowDownloads = [];

    /// <summary>By id, as found when the store's files were at this revision.</summary>
    readonly Dictionary<string, bool> _isPackHere = [];
    int _foundAt;

    static FileManager Files => GameService.FileManager;

    /// <summary>All packs of the game mode have been looked through.</summary>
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

    /// <summary>Looks through the packs of the game mode.</summary>
    public void StartDownloadingPacks()
    {
        _errorsForPack.Clear();
        DeleteHalfFetchedFiles();
        Files.FindNewManifests();
        var isRacing = GameService.Data.CurrentGameMode == GameData.GameModes.Racing;
        foreach (var packID in Files.InstalledPacks)
        {
            if (Files.GetPackDataManifest(packID) is { } pack && pack.IsRacingPack != isRacing)
                continue;
            // The tutorial comes whole with the game.
            if (packID != ZVData.TUTORIAL_PACK_NAME || !Files.DoesExtractedZipExist(packID))
                DownloadDataForPack(packID);
        }
        DownloadQueueComplete();
        OnManifestUpdated.Raise();
    }

    /// <summary>Has all that a pack lacks delivered, after what the packs lack that belong to it.</summary>
    void DownloadDataForPack(string packID)
    {
        var associated = Files.GetPackDataManifest(packID)?.AssociatedPacks ?? [];
        foreach (var other in associated.Select(static pack => pack.packID).Distinct().Reverse())
            if (other != packID)
                Examine(other);
        Examine(packID);
    }

    void Examine(string packID)
    {
        World.Log.Info("Processing download manifest packName: " + packID);
        var name = FileManager.NameOf(packID);
        if (!Files.DoesPackManifestMatchAppVersion(name))
            return;
        foreach (var bundle in Files.BundlesOf(name))
        {
            var isHere = Files.DoesAssetBundleExist(bundle);
            World.Log.Info($" ----- Does asset bundle exist for pack? {bundle} {isHere}");
            if (isHere)
                Files.RemoveDownloadedPackIfPackIsNowPAD(bundle, name);
            else if (Files.DoesPackManifestExistInStreamingAssets(name))
                DownloadFastFollowPack(bundle, name);
        }
    }

    /// <summary>Has the store deliver a bundle for a pack.</summary>
    public void DownloadFastFollowPack(string bundle, string packName)
    {
        World.Log.Info("Downloading fast follow pack " + packName);
        if (!_activeFastFollowDownloads.TryGetValue(packName, out var fetches))
            _activeFastFollowDownloads[packName] = fetches = [];
        if (fetches.ContainsKey(bundle))
            return;
        fetches[bundle] = World.Singleton<AssetPacks>().Retrieve(bundle);
        Run(DownloadPADPack(bundle, packName, fetches));
    }

    /// <summary>A bundle that didn't come is asked for again when the packs are next looked through.</summary>
    IEnumerator<Wait> DownloadPADPack(string bundle, string packName, Dictionary<string, AssetPackRequest> fetches)
    {
        var fetch = fetches[bundle];
        yield return Wait.Until(() => fetch.IsDone);
        if (fetch.Error is null)
            World.Log.Info("Fast Follow Pack has completed download " + bundle);
        else
            fetches.Remove(bundle);
        // Those that have come count until the last one has, or the pack's progress would go back.
        if (fetches.Values.All(static other => other.IsDone))
            _activeFastFollowDownloads.Remove(packName);
        Files.LookAgain();
    }

    /// <summary>After some days all packs are looked through again, whatever their mode.</summary>
    void DownloadQueueComplete()
    {
        var isDue = DaysSinceLastDownload() >= GetExpirationDays();
        if (isDue || _packAssetsDownloadQueue.Count > 0)
            Remember(TIMESTAMP_SINCE_LAST_DOWNLOAD_KEY, $"{World.Device.Now():u}");
        if (_packAssetsDownloadQueue.Count > 0)
            OnPackDownloadStarted.Raise();
        else if (isDue)
            foreach (var packID in Files.InstalledPacks)
                DownloadDataForPack(packID);
    }

    /// <summary>0 when nothing was ever fetched.</summary>
    int DaysSinceLastDownload() =>
        GameCulture.ParseDate(World.Preferences.GetText(TIMESTAMP_SINCE_LAST_DOWNLOAD_KEY)) is { } stamp
            ? (World.Device.Now().UtcDateTime - stamp).Days
            : 0;

    int GetExpirationDays() => World.Device.Development ? 1 : MAX_DAYS_BEFORE_PACK_EXPIRY;

    void Remember(string key, string text)
    {
        World.Preferences.Set(key, text);
        World.Preferences.Save();
    }

    /// <summary>Is something of this pack still missing, so that it can't be played?</summary>
    public bool IsDownloadingPack(string? packID)
    {
        if (string.IsNullOrEmpty(packID))
            return false;
        var name = FileManager.NameOf(packID);
        return _activeFastFollowDownloads.ContainsKey(name) || _files.ContainsKey(name) || !IsPackHere(packID);
    }

    bool IsPackHere(string packID)
    {
        if (_foundAt != Files.Revision)
            _isPackHere.Clear();
        if (!_isPackHere.TryGetValue(packID, out var isHere))
        {
            _isPackHere[packID] = isHere = Find(packID);
            World.Log.Info($"Does pack manifest exist? {packID} {isHere}");
        }
        _foundAt = Files.Revision;
        return isHere;
    }

    bool Find(string packID)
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
    /// Returns the error code for <see cref="DownloadErrorOverlay"/> if the latest download of one of the pack's bundles
    /// failed; otherwise null. The codes are those of <see cref="OnPackDownloadError"/>.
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

    /// <summary>From 0 to 1; 0 when nothing of the pack is on its way.</summary>
    public float GetPackDownloadProgress(string packID)
    {
        var name = FileManager.NameOf(packID);
        if (!_activeFastFollowDownloads.TryGetValue(name, out var fetches))
            return FileProgress(name);
        var sum = 0f;
        foreach (var fetch in fetches.Values)
            sum += fetch.Progress;
        return sum / fetches.Count;
    }

    /// <summary>Calls back with whether the pack is complete.</summary>
    public void HasDownloadedPack(string packID, Action<bool> callback) =>
        Run(HasDownloadedPackRoutine(packID, callback));

    public IEnumerator<Wait> HasDownloadedPackRoutine(string packID, Action<bool> callback)
    {
        // Never within the call, so that the caller is ready for the answer.
        yield return Wait.Frame;
        callback(packID != "" && !IsDownloadingPack(packID));
    }
}
