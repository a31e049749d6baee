using System.Globalization;
using System.Text;
using Zorvane.Core.Data;

namespace Zorvane.LevelEditor;

/// <summary>Reads and writes the files that the user chooses. Any of them may be damaged or out of reach.</summary>
static class EditorFiles
{
    /// <summary>Returns a file's text, or shows the reason on the banner and returns null.</summary>
    public static string? ReadText(string path, string errorTitle = "ERROR")
    {
        try
        {
            // What the disk had no space for is still in memory.
            var bytes = World.Current.Files.Read(path) ?? throw new FileNotFoundException($"{path} doesn't exist");
            using var reader = new StreamReader(new MemoryStream(bytes));
            return reader.ReadToEnd();
        }
        catch (Exception failure) when (IsFileFailure(failure))
        {
            EditorNotification.Error(failure.Message, errorTitle);
            return null;
        }
    }

    /// <summary>Returns the level in a file, or shows the reason on the banner and returns null.</summary>
    public static GridData? ReadLevel(string path, string errorTitle = "ERROR")
    {
        if (ReadText(path, errorTitle) is not { } text)
            return null;
        // The game plays what it can of a damaged level, but saving that would make the loss permanent.
        var level = LevelFile.Read(text, out var problem);
        if (problem == "" && level is { DifficultyLayout: not null, SelectedPack.Length: > 0 })
            return level;
        EditorNotification.Error(
            $"{Path.GetFileName(path)} is damaged or is not a level" + (problem == "" ? "" : ": " + problem),
            errorTitle
        );
        return null;
    }

    /// <summary>
    /// Replaces a file as a whole. If that fails, the old file stays, the banner shows the error with its reason, and the
    /// result is false.
    /// </summary>
    public static bool TryWrite(string path, byte[] bytes, string error)
    {
        try
        {
            World.Current.Files.Write(path, bytes);
            return true;
        }
        catch (Exception failure) when (IsFileFailure(failure))
        {
            EditorNotification.Error($"{error}. {ReasonOf(failure)}");
            return false;
        }
    }

    public static bool TryWrite(string path, string text, string error) =>
        TryWrite(path, Encoding.UTF8.GetBytes(text), error);

    /// <summary>Returns the system's own words for a failure, without the path that <see cref="GameFiles"/> adds.</summary>
    public static string ReasonOf(Exception failure) => (failure.InnerException ?? failure).Message;

    public static bool IsFileFailure(Exception failure) => failure is IOException or UnauthorizedAccessException;

    /// <summary>Parses a number as the game's files write it, whatever the machine's culture; null if it is none.</summary>
    public static float? ParseNumber(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : null;
}
