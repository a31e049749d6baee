namespace Zorvane;

/// <summary>The system's notifications. They are switched off in this build, so no permission is ever given.</summary>
public sealed class PullNotificationManager : Singleton<PullNotificationManager>
{
    /// <summary>A deep link skips the title, so the manager can't rely on <see cref="InitNotificaiton"/>.</summary>
    protected override void OnCreated()
    {
        base.OnCreated();
        InitNotificaiton();
    }

    public void InitNotificaiton() => Object.KeepAcrossScenes();

    public bool CanShowPreNotificationPopup() => false;

    public bool GetNativePermissionStatus() => false;

    public bool GetInAppPermissionStatus() => false;

    public void IncrementAskCounter() { }

    public void EnablePullNotifications() { }

    public void DisablePullNotifications() { }
}
