using static Zorvane.ZorvaneTrackingEvents;

namespace Zorvane;

/// <summary>
/// Would fetch a schedule of notifications and hand it to the device. The feature is switched off in this build: nothing
/// is fetched, scheduled or asked, and the screens are told that there is no permission.
/// </summary>
public sealed class PullNotificationManager : Singleton<PullNotificationManager>
{
    public const bool ENABLE_PULL_NOTIFICATIONS = false;

    public const string PERMISSIONS_KEY = "pullNotificationSaveKey";
    public const string PERMISSIONS_IN_APP_KEY = "pullNotificationInAppSaveKey";

    const string PULL_NOTIFICATION_FILE = "notification.json";
    const string FALLBACK_LANGUAGE = "en";

    /// <summary>This build has no content server, so the addresses are only paths.</summary>
    const string ContentServer = "";
    const string BASE_URL = ContentServer + "/clients/Brisco/zorvane/brightlab/pullnotifications/";
    const string STAGING_URL = ContentServer + "/clients/Brisco/zorvane/brightlab/stagingpullnotifications/";

    bool _hasGivenPermissionNative;
    bool _hasGivenPermissionInApp = true;
    bool _hasSeenPermissions;

    /// <summary>The device's notification service; null while the feature is off.</summary>
    [NotAuthored]
    public IPullNotification? Plugin { get; set; }

    static bool IsAmazon => TW_Globals.PLATFORM_ID == TW_BuildPlatforms.Amazon;

    /// <summary>A deep link skips the title, so the manager can't rely on <see cref="InitNotificaiton"/>.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        InitNotificaiton();
    }

    public void InitNotificaiton() => Object.KeepAcrossScenes();

    // What the screens call. With the feature off, these do nothing.

    public bool CanShowPreNotificationPopup() => ENABLE_PULL_NOTIFICATIONS;

    public bool GetNativePermissionStatus() => ENABLE_PULL_NOTIFICATIONS && _hasGivenPermissionNative;

    public bool GetInAppPermissionStatus() => ENABLE_PULL_NOTIFICATIONS && _hasGivenPermissionInApp;

    public void IncrementAskCounter() { }

    public void ResetAskCounter() { }

    public void ShowPermissions() { }

    public void EnablePullNotifications() { }

    public void DisablePullNotifications() { }

    // The schedule.

    public static string GetBaseURL() => GameService.Data.USE_STAGING_SERVER ? STAGING_URL : BASE_URL;

    /// <summary>Returns the schedule's addresses in the order in which to try them: "pt_BR", "pt", "en".</summary>
    public List<string> GetURLs()
    {
        var store = TW_Globals.PLATFORM_ID switch
        {
            TW_BuildPlatforms.Amazon => "Amazon",
            TW_BuildPlatforms.GooglePlay => "Google",
            _ => "iOS",
        };
        var language = Services.CMS.GetDeviceLanguage();
        List<string> addresses = [AddressOf(language)];
        while (language.LastIndexOf('_') is >= 0 and var cut)
        {
            addresses.Add(AddressOf(language = language[..cut]));
            World.Log.Info("adding " + addresses[^1]);
        }
        return [.. addresses.Union([AddressOf(FALLBACK_LANGUAGE)])];

        string AddressOf(string code) => $"{GetBaseURL()}{code}/{store}/{PULL_NOTIFICATION_FILE}";
    }

    /// <summary>Withdraws the pending notifications and deletes the local copy of the schedule.</summary>
    public void ClearNotifications()
    {
        World.Log.Info("Clearing notifications");
        Plugin?.ClearAllPendingNotifications();
        World.Files.Delete("pn/" + PULL_NOTIFICATION_FILE);
    }

    public void QueueNotification()
    {
        if (_hasSeenPermissions)
            Plugin?.CheckIfPermissionsGranted(ContinueQueueingNotifications);
    }

    /// <summary>With the feature off there is no schedule to queue.</summary>
    void ContinueQueueingNotifications(bool granted) { }

    // The device's answers. Amazon builds ignore them.

    /// <summary>The answer to a request for permission.</summary>
    public void OnPermissionResult(bool granted)
    {
        if (!IsAmazon)
            Services.Tracking.TrackEvent(EVENT_NOTIFICATION_RESULT, PARAM_NOTIFICATION_RESULT, granted ? 1 : 0);
        OnPermissionCheckedResult(granted);
    }

    /// <summary>The answer to a check of the permission.</summary>
    public void OnPermissionCheckedResult(bool granted)
    {
        if (IsAmazon)
            return;
        StorePermissions(granted, _hasGivenPermissionInApp);
        ClearUnlessPermitted();
    }

    /// <summary>A permission that was changed in the device's settings also changes the game's own switch.</summary>
    public void SettingPermissionsAfterFocusRegained(bool granted)
    {
        if (IsAmazon)
            return;
        if (granted != _hasGivenPermissionNative)
            StorePermissions(granted, granted);
        ClearUnlessPermitted();
    }

    void StorePermissions(bool native, bool inApp)
    {
        (_hasGivenPermissionNative, _hasGivenPermissionInApp, _hasSeenPermissions) = (native, inApp, true);
        World.Preferences.Set(PERMISSIONS_KEY, native ? 1 : 0);
        World.Preferences.Set(PERMISSIONS_IN_APP_KEY, inApp ? 1 : 0);
        World.Preferences.Save();
    }

    void ClearUnlessPermitted()
    {
        if (!_hasGivenPermissionNative || !_hasGivenPermissionInApp)
            Plugin?.ClearAllPendingNotifications();
    }
}
