namespace Zorvane;

/// <summary>Shown while pack files are downloading. Its close button aborts the download.</summary>
public sealed partial class DownloadProgressOverlay : AbstractView
{
    Slider _progressBar = null!;

    /// <summary>Called when the player presses the close button, after the download has been aborted.</summary>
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
