namespace Zorvane;

/// <summary>
/// Typed wrappers for the calls to <see cref="IDevicePlugin"/>. Calls without a result run at the end of the frame, in
/// order. A call that fails logs a warning and returns 0 or false.
/// </summary>
public static class TW_AndroidNative
{
    const string Package = "com.tarnwick.nativeplugin.";
    const string Popups = "PopupManager";
    const string Utils = "NativeUtils";

    public static void CallStatic(string className, string methodName, params object[] arguments) =>
        World.Current.Post(() => Call<object>(className, methodName, arguments));

    public static int CallStaticInt(string className, string methodName) => Call<int>(className, methodName);

    public static bool CallStaticBool(string className, string methodName) => Call<bool>(className, methodName);

    static T? Call<T>(string className, string methodName, params object[] arguments)
    {
        try
        {
            return (T?)Services.NativeUtils.Plugin.Call(Package + className, methodName, arguments);
        }
        catch (Exception failure)
        {
            World.Current.Log.Warning(failure.Message);
            return default;
        }
    }

    /// <summary>
    /// Shows a two-button dialog. The answer is passed to the method named <paramref name="handler"/> on a component of
    /// the object named <paramref name="target"/>.
    /// </summary>
    public static void ShowNativePopup(
        string target,
        string handler,
        string title,
        string message,
        string yes,
        string no
    ) => CallStatic(Popups, "ShowNativePopup", target, handler, title, message, yes, no);

    public static void ShowNativePopup(string target, string handler, string title, string message, string ok) =>
        CallStatic(Popups, "ShowNativePopup", target, handler, title, message, ok);

    public static void CopyFileToDownloads(string target, string handler, string path, string fileName) =>
        CallStatic(Utils, "CopyFileToDownloadsFolder", path, fileName, target, handler);

    public static void SaveImage(string path) => CallStatic(Utils, "SaveImage", path);

    public static void SaveVideo(string path) => CallStatic(Utils, "SaveVideo", path);

    public static int GetCameraOrientation() => CallStaticInt(Utils, "GetCameraOrientation");

    public static void ShowLoadingSpinner() => CallStatic(Utils, "ShowLoadingSpinner");

    public static void HideLoadingSpinner() => CallStatic(Utils, "HideLoadingSpinner");

    public static bool HasCameraAccess() => CallStaticBool(Utils, "HasCameraAccess");

    public static bool HasCameraRollAccess() => CallStaticBool(Utils, "HasStorageAccess");

    public static void RequestCameraAccess() => CallStatic(Utils, "RequestCameraAccess");

    public static void RequestCameraRollAccess() => CallStatic(Utils, "RequestStorageAccess");
}
