using System.Globalization;

namespace Zorvane;

/// <summary>
/// Stands in for the title screen and the menus. Behind the scene-change cover it lets <see cref="LevelOrder"/> choose
/// a level and moves there. If the level's pack could not be downloaded, or no level is playable, it shows an error
/// popup.
/// </summary>
public sealed class LevelOrderView : AbstractView
{
    long? _downloadError;

    LevelOrder Order => World.Singleton<LevelOrder>();

    internal static SceneObject Template() => new() { new LevelOrderView() };

    public override void OnShowStart(SObject? data)
    {
        _downloadError = Order.DownloadError;
        if (_downloadError is not null || !TryToPlay())
            base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        var data = new SObject();
        data.AddString("ErrorMsg", _downloadError?.ToString(CultureInfo.InvariantCulture) ?? "generic");
        data.AddAction("RetryDownload", () => TryAgain(LevelOutcome.Opened));
        data.AddAction(
            "Cancel",
            () => TryAgain(_downloadError is null ? LevelOutcome.Opened : LevelOutcome.PackSkipped)
        );
        SendDataToView<DownloadErrorOverlay>(data);
        RequestOverlay<DownloadErrorOverlay>();
    }

    void TryAgain(LevelOutcome outcome)
    {
        Order.Outcome = outcome;
        Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);
    }

    bool TryToPlay()
    {
        GameService.DownloadManager.StartDownloadingPacks();
        if (!Order.SelectNext())
            return false;
        Services.Scene.MoveToScene(TWScene.GameScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
        return true;
    }
}
