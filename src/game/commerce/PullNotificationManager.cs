namespace Zorvane;

/// <summary>The system's notifications. They are switched off in this build, so no permission is ever given.</summary>
public sealed class PullNotificationManager : Singleton<PullNotificationManager>
{
    public void InitNotificaiton() => Object.KeepAcrossScenes();

    public bool CanShowPreNotificationPopup() => false;

    public bool GetNativePermissionStatus() => false;

    public bool GetInAppPermissionStatus() => false;

    public void IncrementAskCounter() { }

    public void EnablePullNotifications() { }

    public void DisablePullNotifications() { }
}
