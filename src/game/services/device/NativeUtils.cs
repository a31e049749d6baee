namespace Zorvane;

/// <summary>
/// The service for native device features: dialogs, saving files, permissions and haptics. Dialogs and file requests
/// share one pair of callbacks, so the answer to an earlier request goes to the latest caller.
/// </summary>
public sealed class NativeUtils : AbstractService
{
    const string StoragePermission = "android.permission.WRITE_EXTERNAL_STORAGE";

    Action? _completeCallback;
    Action? _failCallback;

    public IDevicePlugin Plugin { get; set; } = new DesktopPlugin();

    public IHaptics Haptics { get; set; } = new RecordingHaptics();

    public override void Setup() { }

    public void ShowNativePopup(
        string titleKey,
        string bodyKey,
        string okKey,
        string cancelKey,
        Action? complete,
        Action? fail
    )
    {
        (_completeCallback, _failCallback) = (complete, fail);
        TW_AndroidNative.ShowNativePopup(
            Name,
            nameof(HandlePopupCallback),
            Services.CMS.GetText(titleKey),
            Services.CMS.GetText(bodyKey),
            Services.CMS.GetText(okKey),
            Services.CMS.GetText(cancelKey)
        );
    }

    public void ShowNativePopup(string bodyKey, string okKey, Action? complete)
    {
        _completeCallback = complete;
        TW_AndroidNative.ShowNativePopup(
            Name,
            nameof(HandlePopupCallback),
            "",
            Services.CMS.GetText(bodyKey),
            Services.CMS.GetText(okKey)
        );
    }

    public void ShowNativePopup(string bodyKey, string okKey, string cancelKey, Action? complete, Action? fail)
    {
        (_completeCallback, _failCallback) = (complete, fail);
        TW_AndroidNative.ShowNativePopup(
            Name,
            nameof(HandlePopupCallback),
            "",
            Services.CMS.GetText(bodyKey),
            Services.CMS.GetText(okKey),
            Services.CMS.GetText(cancelKey)
        );
    }

    /// <summary>Receives a dialog's answer from the device: "true" or "0" confirms, "false" or "1" declines.</summary>
    public void HandlePopupCallback(string answer)
    {
        World.Log.Info("HandlePopupCallback::: " + answer);
        if (answer is "true" or "0")
            _completeCallback?.Invoke();
        else if (answer is "false" or "1")
            _failCallback?.Invoke();
    }

    /// <summary>Copies a file to the player's downloads folder.</summary>
    public void SavePDF(string folder, string fileName, Action? complete, Action? fail)
    {
        (_completeCallback, _failCallback) = (complete, fail);
        TW_AndroidNative.CopyFileToDownloads(Name, nameof(PDFSaved), $"{folder}/{fileName}", fileName);
    }

    /// <summary>Receives the result of <see cref="SavePDF"/> from the device: "true" or "false".</summary>
    public void PDFSaved(string answer)
    {
        if (answer == "true")
            _completeCallback?.Invoke();
        else if (answer == "false")
            _failCallback?.Invoke();
    }

    public void HasCameraRollAccess(Action complete, Action? fail) =>
        CheckAccess(TW_AndroidNative.HasCameraRollAccess, complete, fail);

    public void HasCameraRollAccessAndRequest(Action complete, Action? fail) =>
        CheckAccess(() => Plugin.RequestPermission(StoragePermission), complete, fail);

    public void HasCameraAccess(Action complete, Action? fail) =>
        CheckAccess(TW_AndroidNative.HasCameraAccess, complete, fail);

    /// <summary>The same check as <see cref="HasCameraAccess"/>. Despite the name, it requests nothing.</summary>
    public void HasCameraAccessAndRequest(Action complete, Action? fail) => HasCameraAccess(complete, fail);

    /// <summary>Writes a picture or video to a file, replacing any that is there, and calls back with the outcome.</summary>
    public void SaveToCameraRoll(byte[] bytes, string fileName, Action? complete, Action? fail)
    {
        (_completeCallback, _failCallback) = (complete, fail);
        var isSaved = true;
        try
        {
            World.Files.Write(fileName, bytes);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            World.Log.Error(failure.Message);
            isSaved = false;
        }
        HandleNativeCallback(isSaved ? "true" : "false");
    }

    /// <summary>Runs the completion callback for the answer "true", and the failure callback for any other.</summary>
    public void HandleNativeCallback(string answer) => (answer == "true" ? _completeCallback : _failCallback)?.Invoke();

    static void CheckAccess(Func<bool> hasAccess, Action complete, Action? fail)
    {
        ArgumentNullException.ThrowIfNull(complete, "complete callback");
        if (hasAccess())
            complete();
        else
            fail?.Invoke();
    }

    public void RequestCameraAccess() => TW_AndroidNative.RequestCameraAccess();

    public void RequestCameraRollAccess() => TW_AndroidNative.RequestCameraRollAccess();

    public void ShowLoadingSpinner() => TW_AndroidNative.ShowLoadingSpinner();

    public void HideLoadingSpinner() => TW_AndroidNative.HideLoadingSpinner();
}
