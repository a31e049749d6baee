namespace Zorvane;

// The pictures that lie beside a player's file.
public sealed partial class GameSave
{
    public const string USER_SCREENSHOT_PATH = "screenshots";
    public const string USER_CUSTOM_AVATAR_PATH = "custom-avatar.png";

    public string GetCustomAvatarFilename(int id) => GetProfileFolder(id) + USER_CUSTOM_AVATAR_PATH;

    public string GetScreenshotFolder(int id) => GetProfileFolder(id) + USER_SCREENSHOT_PATH;

    string GetScreenshotFilename(string subfolder, int n) =>
        $"{GetScreenshotFolder(_activeProfile.ProfileID)}/{subfolder}/{n}.png";

    /// <summary>Returns where it lies.</summary>
    public string SaveProfileImage(byte[] bytes, int profileID)
    {
        var path = GetCustomAvatarFilename(profileID);
        World.Log.Info("Saving profile image to: " + path);
        World.Files.Write(path, bytes);
        return path;
    }

    public void SaveScreenshot(byte[] bytes, string subfolder, int n) =>
        World.Files.Write(GetScreenshotFilename(subfolder, n), bytes);

    /// <summary>Calls back only when there is such a picture.</summary>
    public void GetScreenshot(string subfolder, int n, Action<Texture, int> callback)
    {
        var path = GetScreenshotFilename(subfolder, n);
        if (World.Files.Read(path) is { } bytes)
            callback(PictureCodec.Decode(bytes, path), n);
    }

    /// <summary>The number of the last one, as they count from 0; -1 when there is none.</summary>
    public int GetTotalScreenshots(string subfolder) =>
        World.Files.List($"{GetScreenshotFolder(_activeProfile.ProfileID)}/{subfolder}/").Count(IsPicture) - 1;

    static bool IsPicture(string file) => file.EndsWith(".png", StringComparison.Ordinal);
}
