namespace Zorvane;

/// <summary>Shows while files of packs are fetched, and lets the child stop it.</summary>
public sealed partial class DownloadProgressOverlay : AbstractView
{
    Slider _progressBar = null!;

    /// <summary>Called once the child has closed it.</summary>
    public Action? OnUserClosed;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        _progressBar = Object.Require<Slider>("UICanvas/SafeArea/Popup/Progress");
        _progressBar.Value = 0;
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        AddButtonPressedHandler("CloseButton", Close);
    }

    void Close()
    {
        GameService.DownloadManager.AbortDownload();
        OnUserClosed?.Invoke();
        RequestOverlayClose<DownloadProgressOverlay>();
    }
}
