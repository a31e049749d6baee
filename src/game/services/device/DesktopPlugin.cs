namespace Zorvane;

/// <summary>
/// A computer in place of a phone: everything is allowed, what is kept for the player goes to the player's own folders, and
/// the system shows no wheel that turns.
/// </summary>
public sealed class DesktopPlugin : IDevicePlugin
{
    public string Downloads { get; init; } = Path.Combine(Own(Environment.SpecialFolder.UserProfile), "Downloads");

    public string Pictures { get; init; } = Own(Environment.SpecialFolder.MyPictures);

    public string Videos { get; init; } = Own(Environment.SpecialFolder.MyVideos);

    /// <summary>Also when the folder isn't there yet.</summary>
    static string Own(Environment.SpecialFolder folder) =>
        Environment.GetFolderPath(folder, Environment.SpecialFolderOption.DoNotVerify);

    public bool RequestPermission(string permission) => true;

    public object? Call(string className, string methodName, params object[] arguments)
    {
        switch (className[(className.LastIndexOf('.') + 1)..], methodName, arguments)
        {
            case ("NativeUtils", "HasCameraAccess" or "HasStorageAccess", []):
                return true;
            case ("NativeUtils", "GetCameraOrientation", []):
                return 0;
            case ("NativeUtils", "RequestCameraAccess" or "RequestStorageAccess", []):
            case ("NativeUtils", "ShowLoadingSpinner" or "HideLoadingSpinner", []):
                return null;
            case ("NativeUtils", "SaveImage", [string path]):
                Keep(path, Path.GetFileName(path), Pictures);
                return null;
            case ("NativeUtils", "SaveVideo", [string path]):
                Keep(path, Path.GetFileName(path), Videos);
                return null;
            case (
                "NativeUtils",
                "CopyFileToDownloadsFolder",
                [string path, string name, string target, string handler]
            ):
                Answer(target, handler, Try(() => Keep(path, name, Downloads)));
                return null;
            case (
                "PopupManager",
                "ShowNativePopup",
                [string target, string handler, string title, string message, string yes, .. var no]
            ):
                Services
                    .View.RequestOverlay<DevicePopup>()
                    .Ask(title, message, yes, no.FirstOrDefault() as string, answer => Answer(target, handler, answer));
                return null;
            default:
                throw new MissingMethodException(className, methodName);
        }
    }

    /// <summary>Beside what the player has there by the same name, never in its place.</summary>
    static void Keep(string path, string name, string folder)
    {
        Directory.CreateDirectory(folder);
        name = Path.GetFileName(name);
        var target = Path.Combine(folder, name);
        for (var i = 2; File.Exists(target); i++)
            target = Path.Combine(folder, $"{Path.GetFileNameWithoutExtension(name)} ({i}){Path.GetExtension(name)}");
        File.Copy(path, target);
    }

    static bool Try(Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            World.Current.Log.Warning(failure.Message);
            return false;
        }
    }

    /// <summary>Answers go to a method of an object, both by name.</summary>
    static void Answer(string target, string handler, bool yes)
    {
        foreach (var component in World.Current.Find(target)?.Components.ToArray() ?? [])
            component.GetType().GetMethod(handler, [typeof(string)])?.Invoke(component, [yes ? "true" : "false"]);
    }
}
