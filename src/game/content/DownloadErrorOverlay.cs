namespace Zorvane;

/// <summary>Reports that a pack could not be downloaded, and offers to retry.</summary>
public sealed partial class DownloadErrorOverlay : BaseZVPopup
{
    Text _errorText = null!;
    Action? _retryDownloadCallback;
    Action? _cancelDownloadCallback;
    bool _hasChosen;

    public override void Setup(ViewManagerBase manager)
    {
        _errorText = Object.Require<Text>("UICanvas/SafeArea/Panel/ErrorMsg");
        base.Setup(manager);
    }

    /// <summary>Reads the error code "ErrorMsg" and the actions "RetryDownload" and "Cancel" from the data.</summary>
    public override void OnShowStart(SObject? data)
    {
        if (data is not null)
        {
            var key = "error_code_" + data.GetString("ErrorMsg");
            if (Services.CMS.HasKey(key))
                _errorText.Value = Services.CMS.GetText(key);
            _retryDownloadCallback = data.GetAction("RetryDownload");
            _cancelDownloadCallback = data.GetAction("Cancel");
        }
        base.OnShowStart(data);
    }

    public override void OnShowComplete()
    {
        AddButtonPressedHandler("CloseButton", Cancel);
        AddButtonPressedHandler("Overlay", Cancel);
        AddButtonPressedHandler("RetryButton", Retry);
        base.OnShowComplete();
    }

    void Cancel() => Close(_cancelDownloadCallback);

    void Retry() => Close(_retryDownloadCallback);

    void Close(Action? callback)
    {
        Choose(callback);
        RequestOverlayClose<DownloadErrorOverlay>();
    }

    /// <summary>Only the first choice counts: the buttons still take taps during the hide animation.</summary>
    void Choose(Action? callback)
    {
        if (_hasChosen)
            return;
        _hasChosen = true;
        callback?.Invoke();
    }

    /// <summary>
    /// Closing without a choice, as the back key does, counts as cancel: the opener waits for an answer.
    /// </summary>
    public override void OnHideStart()
    {
        Choose(_cancelDownloadCallback);
        base.OnHideStart();
    }
}
