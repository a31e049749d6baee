namespace Zorvane;

/// <summary>A device's service for local notifications.</summary>
public interface IPullNotification
{
    void InitPlugin();

    void ClearAllPendingNotifications();

    void QueueNotification(DateTime time, string title, string body);

    /// <summary>Asks the player for permission, and calls back with the answer.</summary>
    void ShowPermissionsPopup(Action<bool> callback);

    void CheckIfPermissionsGranted(Action<bool> callback);
}
