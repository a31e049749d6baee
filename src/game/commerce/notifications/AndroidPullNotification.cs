/*
 * Turns each operation into a call, by name, of a method on the native class through Native. The
 * permission calls give no result themselves: the answer comes later through
 * NotificationAuthorisationCallback, which passes it to the one stored callback.
 */
namespace Zorvane;

/// <summary>The notification plugin for Android: maps each operation to a call of the native class.</summary>
public sealed class AndroidPullNotification : Component, IPullNotification
{
    const string NativeClass = "com.tarnwick.pullnotificationlib.AndroidPullNotification";

    /// <summary>The callback of the latest request or check.</summary>
    Action<bool>? _permissionCallback;

    [NotAuthored]
    public IDevicePlugin Native { get; set; } = new RecordingPlugin();

    public void InitPlugin() => Native.Call(NativeClass, "CreateNotificationChannel");

    public void ClearAllPendingNotifications() => Native.Call(NativeClass, "AndroidClearAllPendingNotifications");

    /// <summary>
    /// Arguments go by position, day before month before year. Seconds are dropped: 09:30:45 is
    /// sent as 9 and 30.
    /// </summary>
    public void QueueNotification(DateTime time, string title, string body) =>
        Native.Call(
            NativeClass,
            "AndroidCreateNotification",
            title,
            body,
            time.Day,
            time.Month,
            time.Year,
            time.Hour,
            time.Minute,
            TW_Globals.BUNDLE_ID
        );

    public void ShowPermissionsPopup(Action<bool> callback)
    {
        // Stored before the native call, so that even an immediate answer finds it. It replaces a
        // callback that is still waiting.
        _permissionCallback = callback;
        Native.Call(NativeClass, "AndroidRequestPermission");
    }

    public void CheckIfPermissionsGranted(Action<bool> callback)
    {
        _permissionCallback = callback;
        World.Log.Info("CheckIfPermissionsGranted");
        Native.Call(NativeClass, "AndroidCheckIfPermissionGranted");
    }

    /// <summary>Called by the native code.</summary>
    public void NotificationAuthorisationCallback(string result)
    {
        World.Log.Info("NotificationAuthorisationCallback " + result);
        // Only the exact text "true" grants; "True" counts as a refusal.
        _permissionCallback?.Invoke(result == "true");
    }
}
