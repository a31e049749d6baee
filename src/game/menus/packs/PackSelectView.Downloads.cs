using System.Globalization;

namespace Zorvane;

// The delivery of packs, and its errors.
public abstract partial class PackSelectView
{
    static DownloadManager Downloads => GameService.DownloadManager;

    void HandleFocusChanged(bool hasFocus)
    {
        if (hasFocus)
            Downloads.StartDownloadingPacks();
    }

    void PackDownloadError(long errorCode) =>
        ShowDownloadError(errorCode, Downloads.RetryCurrentItemDownload, Downloads.SkipToNextItemInDownloadList);

    /// <summary>
    /// Shows the error of a pack whose bundles failed to download, since its tile would only keep spinning. Returns
    /// false if the entry has no such error.
    /// </summary>
    bool ExplainFailedDelivery(BaseScrollMenuDataItem? entry)
    {
        if (
            entry is not PackSelectDataItem { Locked: false }
            || Downloads.GetPackDownloadError(entry.ItemName) is not { } code
        )
            return false;
        ShowDownloadError(code, Downloads.StartDownloadingPacks, static () => { });
        return true;
    }

    void ShowDownloadError(long errorCode, Action retry, Action cancel)
    {
        var data = new SObject();
        data.AddString("ErrorMsg", errorCode.ToString(CultureInfo.InvariantCulture));
        data.AddAction("RetryDownload", retry + UnlessLeaving(_menu.UpdateItems));
        data.AddAction("Cancel", cancel);
        SendDataToView<DownloadErrorOverlay>(data);
        RequestOverlay<DownloadErrorOverlay>();
    }
}
