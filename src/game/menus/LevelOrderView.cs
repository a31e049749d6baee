namespace Zorvane;

/// <summary>
/// Stands in for the title screen and the menus. Behind the scene-change cover it lets <see cref="LevelOrder"/> choose
/// a level and moves there. If no level is playable, it shows an error popup.
/// </summary>
public sealed class LevelOrderView : AbstractView
{
    internal static SceneObject Template() => new() { new LevelOrderView() };

    public override void OnShowStart(SObject? data)
    {
        if (!TryToPlay())
            base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        var data = new SObject();
        data.AddString("ErrorMsg", "generic");
        data.AddAction("RetryDownload", TryAgain);
        data.AddAction("Cancel", TryAgain);
        SendDataToView<DownloadErrorOverlay>(data);
        RequestOverlay<DownloadErrorOverlay>();
    }

    static void TryAgain() =>
        Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);

    bool TryToPlay()
    {
        GameService.DownloadManager.StartDownloadingPacks();
        if (!World.Singleton<LevelOrder>().SelectNext())
            return false;
        Services.Scene.MoveToScene(TWScene.GameScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
        return true;
    }
}
