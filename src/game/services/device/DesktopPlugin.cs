namespace Zorvane;

/// <summary>
/// The desktop stand-in for a phone's native code. Grants every permission, saves files to the user's own folders,
/// shows dialogs as a <see cref="DevicePopup"/>, and has no loading spinner.
/// </summary>
public sealed class DesktopPlugin : IDevicePlugin
{
    public string Downloads { get; init; } =
        Path.Combine(UserFolder(Environment.SpecialFolder.UserProfile), "Downloads");

    public string Pictures { get; init; } = UserFolder(Environment.SpecialFolder.MyPictures);

    public string Videos { get; init; } = UserFolder(Environment.SpecialFolder.MyVideos);

    /// <summary>Returns the path of one of the user's folders, even if the folder doesn't exist yet.</summary>
    static string UserFolder(Environment.SpecialFolder folder) =>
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
                CopyWithoutOverwriting(path, Path.GetFileName(path), Pictures);
                return null;
            case ("NativeUtils", "SaveVideo", [string path]):
                CopyWithoutOverwriting(path, Path.GetFileName(path), Videos);
                return null;
            case (
                "NativeUtils",
                "CopyFileToDownloadsFolder",
                [string path, string name, string target, string handler]
            ):
                SendAnswer(target, handler, Try(() => CopyWithoutOverwriting(path, name, Downloads)));
                return null;
            case (
                "PopupManager",
                "ShowNativePopup",
                [string target, string handler, string title, string message, string yes, .. var no]
            ):
                Services
                    .View.RequestOverlay<DevicePopup>()
                    .Ask(
                        title,
                        message,
                        yes,
                        no.FirstOrDefault() as string,
                        answer => SendAnswer(target, handler, answer)
                    );
                return null;
            default:
                throw new MissingMethodException(className, methodName);
        }
    }

    /// <summary>Copies a file into a folder. If the name is taken, the copy is numbered: "book (2).pdf".</summary>
    static void CopyWithoutOverwriting(string path, string name, string folder)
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

    /// <summary>Calls the named method on the named object's components with "true" or "false".</summary>
    static void SendAnswer(string target, string handler, bool yes)
    {
        foreach (var component in World.Current.Find(target)?.Components.ToArray() ?? [])
            component.GetType().GetMethod(handler, [typeof(string)])?.Invoke(component, [yes ? "true" : "false"]);
    }
}
