namespace Zorvane;

/// <summary>The notification plugin for iOS, which schedules nothing and only passes the device's answer on.</summary>
public sealed class iOSPullNotification : Component, IPullNotification
{
    /// <summary>The callback of the latest request or check.</summary>
    Action<bool>? _permissionCallback;

    public void InitPlugin() { }

    public void ClearAllPendingNotifications() { }

    public void QueueNotification(DateTime time, string title, string body) { }

    public void ShowPermissionsPopup(Action<bool> callback) => _permissionCallback = callback;

    public void CheckIfPermissionsGranted(Action<bool> callback) => _permissionCallback = callback;

    /// <summary>Called by the native code.</summary>
    public void NotificationAuthorisationCallback(string result) => _permissionCallback?.Invoke(result == "true");
}
