namespace Tarnwick;

// Fetching a newer data set from a server. The shipped game has this switched off, and names no server.
public sealed partial class ShopSignPostingManager
{
    const string DEV_URL = "/clients/Brisco/zorvane/brightlab/devsignposting";
    const string STAGING_URL = "/clients/Brisco/zorvane/brightlab/stagingsignposting";
    const string BASE_URL = "/clients/Brisco/zorvane/brightlab/livesignposting";

    DateTime _prevCheckTime;

    public bool ENABLE_ONLINE_UPDATE { get; set; }

    /// <summary>The scheme and host of the server, without a slash at the end.</summary>
    public string ContentServer { get; set; } = "";

    string GetBaseURL() =>
        !ENABLE_ONLINE_UPDATE ? ""
        : World.Device.Development ? ContentServer + DEV_URL
        : GameService.Data.USE_STAGING_SERVER ? ContentServer + STAGING_URL
        : ContentServer + BASE_URL;

    IEnumerable<(string Language, string Address)> GetAllLocaleURLS(string file)
    {
        var store = TW_Globals.PLATFORM_ID switch
        {
            TW_BuildPlatforms.GooglePlay => "google",
            TW_BuildPlatforms.Amazon => "Amazon",
            _ => "ios",
        };
        return LanguageCandidates().Select(language => (language, $"{GetBaseURL()}/{language}/{store}/{file}"));
    }

    public bool HasEnoughDaysElapsedBeforeCheckingForNewDataFile() =>
        _data is null || GetDaysElapsedSinceLastVersionCheck() >= _data.daysBeforeNextVersionCheck;

    int GetDaysElapsedSinceLastVersionCheck() => -DaysUntil(World.Preferences.GetText(DATE_CHECK_SAVE_KEY)) ?? 0;

    void HandlePauseChanged(bool isPaused)
    {
        var now = GetCurrentTime();
        if (isPaused || !ENABLE_ONLINE_UPDATE || now.Year != _prevCheckTime.Year || (now - _prevCheckTime).Days < 1)
            return;
        World.Log.Info(
            $"[SIGNPOSTING] App unpaused, its been over 1 day since last check of data, so update data{now} {_prevCheckTime}"
        );
        _prevCheckTime = now;
        CheckIfCanDownloadNewData();
    }

    /// <summary>Downloads the data set if the server has a newer one, or one in another language.</summary>
    IEnumerator<Wait> CheckOnlineVersionNumbers(ShopSignPostingSavedData saved)
    {
        Download<ShopSignPostingVersion>? version = null;
        yield return Run(DownloadFirst<ShopSignPostingVersion>(VERSION_NAME, found => version = found));
        if (version is null)
            yield break;
        var isCurrent = _version?.dataVersion >= version.Record.dataVersion && saved.localeUsed == version.Language;
        if (!isCurrent || _data is null)
        {
            Download<ShopSignPostingData>? data = null;
            yield return Run(DownloadFirst<ShopSignPostingData>(DATA_NAME, found => data = found));
            // The version is stored only together with its data set; otherwise a failed download is never repeated.
            if (data is null || !Write(DATA_NAME, data.Bytes))
                yield break;
            _data = WithoutGaps(data.Record);
        }
        (_version, saved.localeUsed) = (version.Record, version.Language);
        Write(VERSION_NAME, version.Bytes);
        SaveSignPostingData();
        StoreDateOfVersionCheck();
    }

    sealed record Download<T>(T Record, byte[] Bytes, string Language);

    /// <summary>Asks for a file in one language after another. Calls back only for the first that can be read.</summary>
    IEnumerator<Wait> DownloadFirst<T>(string file, Action<Download<T>> found)
        where T : class
    {
        foreach (var (language, address) in GetAllLocaleURLS(file))
        {
            using var request = new WebRequest(address);
            yield return request.Done;
            if (request.Error is { } error)
                World.Log.Info("[SIGNPOSTING] " + error);
            else if (Parse<T>(request.Bytes, address) is { } record)
            {
                found(new(record, request.Bytes, language));
                yield break;
            }
        }
    }
}
