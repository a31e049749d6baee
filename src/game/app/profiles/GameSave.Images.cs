namespace Zorvane;

// The avatar and screenshots that are stored in a profile's folder.
public sealed partial class GameSave
{
    public const string USER_SCREENSHOT_PATH = "screenshots";
    public const string USER_CUSTOM_AVATAR_PATH = "custom-avatar.png";

    public string GetCustomAvatarFilename(int id) => GetProfileFolder(id) + USER_CUSTOM_AVATAR_PATH;

    public string GetScreenshotFolder(int id) => GetProfileFolder(id) + USER_SCREENSHOT_PATH;

    string GetScreenshotFilename(string subfolder, int n) =>
        $"{GetScreenshotFolder(_activeProfile.ProfileID)}/{subfolder}/{n}.png";

    /// <summary>Writes a profile's custom avatar and returns the file's path.</summary>
    public string SaveProfileImage(byte[] bytes, int profileID)
    {
        var path = GetCustomAvatarFilename(profileID);
        World.Log.Info("Saving profile image to: " + path);
        World.Files.Write(path, bytes);
        return path;
    }

    public void SaveScreenshot(byte[] bytes, string subfolder, int n) =>
        World.Files.Write(GetScreenshotFilename(subfolder, n), bytes);

    /// <summary>
    /// Loads a screenshot of the active profile and calls back with it; does nothing if it is missing.
    /// </summary>
    public void GetScreenshot(string subfolder, int n, Action<Texture, int> callback)
    {
        var path = GetScreenshotFilename(subfolder, n);
        if (World.Files.Read(path) is { } bytes)
            callback(ImageCodec.Decode(bytes, path), n);
    }

    /// <summary>Returns the number of screenshots minus one: the index of the last, or -1 if there are none.</summary>
    public int GetTotalScreenshots(string subfolder) =>
        World.Files.List($"{GetScreenshotFolder(_activeProfile.ProfileID)}/{subfolder}/").Count(IsPng) - 1;

    static bool IsPng(string file) => file.EndsWith(".png", StringComparison.Ordinal);
}
