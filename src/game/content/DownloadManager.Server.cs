namespace Zorvane;

// The client of a content server. The game has no such server, so nothing calls these as it is shipped.
public sealed partial class DownloadManager
{
    const float OnlineCheckSeconds = 5;

    /// <summary>The error code for a server that can't be reached, or an answer that can't be used.</summary>
    const long Unreachable = 1;

    bool _processingQueue;

    /// <summary>Checks the packs of both game modes, except those with queued files.</summary>
    public void CheckForPackUpdates()
    {
        foreach (var packID in Files.InstalledPacks)
            if (!_fileCounts.ContainsKey(FileManager.NameOf(packID)))
                DownloadDataForPack(packID);
    }

    /// <summary>Returns a pack's folder on the server: "Racing" for the racing group, otherwise none.</summary>
    public static string GetSubfolderForPack(string packID) =>
        packID.StartsWith("Racing/", StringComparison.Ordinal) ? "Racing" : "";

    /// <summary>Returns false if the pack's manifest was downloaded less than a day ago.</summary>
    public bool CanDownloadPack(string packName) =>
        Files.GetTimeStampOfManifest(packName) is not { } written || (World.Device.Now() - written).Days >= 1;

    /// <summary>Calls back with true if an address answers with a status from 200 to 399 within five seconds.</summary>
    public IEnumerator<Wait> CheckIfOffline(string url, Action<bool> isOnline)
    {
        using var request = new WebRequest(url);
        var deadline = World.Time.RealNow + OnlineCheckSeconds;
        yield return Wait.Until(() => request.IsDone || World.Time.RealNow >= deadline);
        if (request is { IsDone: true, Error: { } error })
            World.Log.Info("[----------- OFFLINE ------------ ]" + error);
        isOnline(request is { IsDone: true, Status: >= 200 and < 400 });
    }

    public void HandleOnlineCheckComplete(bool online)
    {
        if (online)
            StartDownloadingPacks();
    }

    /// <summary>Stores a manifest that has arrived, and examines its pack. Null means that there is none.</summary>
    public void HandlePackManifestDownloaded(string packID, BaseManifestFile? manifest)
    {
        Files.SetPackDataManifest(packID, manifest);
        Files.LoadSaveData();
        HandlePackManifestUpdated(packID);
    }

    public void HandlePackManifestUpdated(string packID)
    {
        if (Files.DoesManifestExist(packID))
            DownloadDataForPack(packID);
        else
            Files.MarkPackAsUnavailable(packID);
    }

    /// <summary>Downloads and stores the queued files one after the other, until none is left or one fails.</summary>
    public void ProcessPackQueue()
    {
        if (!_processingQueue)
            Run(DownloadQueuedFiles());
    }

    IEnumerator<Wait> DownloadQueuedFiles()
    {
        _processingQueue = true;
        while (_packAssetsDownloadQueue is [var item, ..])
        {
            World.Log.Info($"Processing downloads for {item.PackName} {item.Type}");
            using var request = new WebRequest(item.URL);
            yield return request.Done;
            // The queue may have been aborted or reordered meanwhile.
            if (_packAssetsDownloadQueue.FirstOrDefault() != item)
                continue;
            if (request.Error is null && Store(item, request))
            {
                HandlePackAssetDownloaded();
                continue;
            }
            _processingQueue = false;
            HandleErrorWhileDownloadingPack(request.Status >= 400 ? request.Status : Unreachable);
            yield break;
        }
        _processingQueue = false;
    }

    /// <summary>Saves a downloaded file, and returns false if it is unusable.</summary>
    bool Store(DownloadItem item, WebRequest answer)
    {
        var (pack, fileName, isStored) = (item.PackName, FileManager.NameOf(item.URL), true);
        switch (item.Type)
        {
            case DownloadType.JSON when ReadManifest(answer.Text) is { } manifest:
                HandlePackManifestDownloaded(item.FullPackName, manifest);
                return true;
            case DownloadType.Image when answer.DecodeTexture() is { } icon:
                Files.SaveTexture(icon, pack, fileName);
                return true;
            case DownloadType.Video:
                Files.SaveVideo(answer.Bytes, pack, fileName);
                return true;
            case DownloadType.AssetBundle:
                Files.SaveAssetBundle(fileName, answer.Bytes);
                return true;
            case DownloadType.ZIP:
                Files.StroreZipFile(pack, pack, answer.Bytes, item.FullPackName, _ => { }, _ => isStored = false);
                return isStored;
            default:
                return false;
        }
    }

    static PackData? ReadManifest(string text)
    {
        try
        {
            return FileManager.ReadPack(text);
        }
        catch (Newtonsoft.Json.JsonException)
        {
            return null;
        }
    }
}
