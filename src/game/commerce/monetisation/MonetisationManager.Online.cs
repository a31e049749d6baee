using System.Globalization;
using static Zorvane.MonetisationTrackingEvents;

namespace Zorvane;

// Fetching the campaign of the player's test group. The shipped game names no address, so it requests nothing.
partial class MonetisationManager
{
    const string CONFIG_PATH = "[X]/config.json";
    const string VERSION_PATH = "[X]/version.json";

    /// <summary>The file with the first and the last test group, such as "1-20".</summary>
    const string GroupsPath = "groups.txt";

    /// <summary>True to use <see cref="DebugGroupURL"/>, false to use <see cref="LiveGroupURL"/>.</summary>
    public bool UseDebugURLS = true;

    /// <summary>The address of the folder that has a folder for each test group; "" to fetch nothing.</summary>
    public string DebugGroupURL = "";

    public string LiveGroupURL = "";

    string GroupURL => UseDebugURLS ? DebugGroupURL : LiveGroupURL;

    /// <param name="path">The path of a file, in which "[X]" stands for the test group.</param>
    WebRequest Request(string path) =>
        new($"{GroupURL.TrimEnd('/')}/{path.Replace("[X]", $"{_settings.TestGroup}", StringComparison.Ordinal)}");

    /// <summary>The step that draws a test group, and then fetches that group's campaign.</summary>
    protected virtual IEnumerator<Wait> StartAssigningTestGroup()
    {
        if (GroupURL != "")
        {
            using var groups = Request(GroupsPath);
            yield return groups.Done;
            if (
                groups.Text.Split('-') is [var from, var to]
                && ParseWhole(from) is { } first
                && ParseWhole(to) is { } last
                && first <= last
            )
            {
                _settings.TestGroup = (int)World.Random.NextInt64(first, last + 1L);
                _settings.VersionOfLastChecked = 0;
                SaveSettings();
                TrackMonetisationEvent(TEST_GROUP_ASSIGNED_EVENT);
                for (var step = CheckForConfigUpdates(); step.MoveNext(); )
                    yield return step.Current;
                yield break;
            }
        }
        Diagnose("Failed to assign test group, use existing config.");
    }

    /// <summary>The step that fetches the test group's campaign if there is a newer one, and its missing images.</summary>
    protected virtual IEnumerator<Wait> CheckForConfigUpdates()
    {
        if (GroupURL == "")
            yield break;
        using var newest = Request(VERSION_PATH);
        yield return newest.Done;
        if (ParseWhole(newest.Text) is { } version && version > _settings.VersionOfLastChecked)
        {
            using var answer = Request(CONFIG_PATH);
            yield return answer.Done;
            var config = answer.Error is null
                ? Parse<MonetisationConfig>(answer.Bytes, answer.Address, IsUsable)
                : null;
            if (answer.Status >= 400 || (config is not null && !MayReplaceCampaign(config)))
            {
                // The current campaign stays, and a later check draws another group.
                LeaveTestGroup();
                yield break;
            }
            if (config is null)
                yield break;
            Store(LOCAL_CONFIG_PATH, answer.Bytes);
            // Stored only together with its campaign; otherwise a failed request is never repeated.
            _settings.VersionOfLastChecked = version;
            UseConfig(config);
        }

        foreach (var trigger in TriggersWithoutImage().Where(static it => IsWebAddress(it.PopupImageUrl)))
        {
            using var image = new WebRequest(trigger.PopupImageUrl);
            yield return image.Done;
            if (image.DecodeTexture() is not { } picture)
                continue;
            picture.Release();
            Store(PathOfPopupImage(trigger)!, image.Bytes);
        }
    }

    bool MayReplaceCampaign(MonetisationConfig config) =>
        config.TestGroupActive && config.CampaignID == _config.CampaignID;

    void LeaveTestGroup()
    {
        TrackMonetisationEvent(TEST_GROUP_REMOVED_EVENT);
        _settings.TestGroup = MonetisationSettings.NoTestGroup;
        SaveSettings();
    }

    static int? ParseWhole(string text) =>
        int.TryParse(text.Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;

    static bool IsWebAddress(string address) =>
        Uri.TryCreate(address, UriKind.Absolute, out var uri) && uri.Scheme is "http" or "https";
}
