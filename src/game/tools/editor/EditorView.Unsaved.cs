using System.Text;
using Zorvane.Core.Data;

namespace Zorvane.LevelEditor;

// Unsaved changes, and the copy of them that waits for the next start.
public sealed partial class EditorView
{
    /// <summary>The copy's file in the data folder. The file browser neither lists it nor writes to it.</summary>
    public const string UnsavedLevel = ".unsaved-level";

    /// <summary>Preferences key of the copied level's name.</summary>
    const string UnsavedNameKey = "EditorLevelName";
    const float UnsavedSeconds = 20;

    /// <summary>The level as it was opened or saved last, "" for one that never was, or null if none is open.</summary>
    string? _savedLevel;

    IEnumerator<Wait> KeepUnsavedChangesRegularly()
    {
        while (true)
        {
            yield return Wait.Seconds(UnsavedSeconds);
            KeepUnsavedChanges();
        }
    }

    /// <summary>Copies a level with unsaved changes for the next start. For any other, removes the copy.</summary>
    void KeepUnsavedChanges()
    {
        if (_savedLevel is null)
            return;
        if (_currentEditState == EditState.Background)
            _gridManager.SaveBackgroundLayout();
        var level = _gridManager.GetJSON();
        try
        {
            if (level == _savedLevel)
            {
                World.Files.Delete(UnsavedLevel);
                return;
            }
            World.Preferences.Set(UnsavedNameKey, LevelName);
            World.Preferences.Save();
            World.Files.WriteOrKeep(UnsavedLevel, Encoding.UTF8.GetBytes(level));
        }
        catch (Exception failure) when (EditorFiles.IsFileFailure(failure))
        {
            EditorNotification.Error("Unsaved changes can't be kept: " + EditorFiles.ReasonOf(failure));
        }
    }

    /// <summary>
    /// Runs an action that only shows something of the level. What the grid adds to the document meanwhile doesn't count
    /// as a change.
    /// </summary>
    void WithoutMarkingAsChanged(Action show)
    {
        var isSaved = _savedLevel is not null && _gridManager.GetJSON() == _savedLevel;
        show();
        if (isSaved)
            _savedLevel = _gridManager.GetJSON();
    }

    /// <summary>
    /// Shows the level that was left unsaved, and returns false if there is none. One that can't be shown, for example
    /// without its pack, becomes an ordinary level file.
    /// </summary>
    public bool RestoreUnsavedLevel()
    {
        if (!World.Files.Has(UnsavedLevel))
            return false;
        var (path, name) = (
            Path.Combine(World.Files.DataFolder, UnsavedLevel),
            World.Preferences.GetText(UnsavedNameKey)
        );
        if (ReadLevel(path) is { } level)
        {
            ShowLevel(LevelFile.Write(level), name, isUnsaved: true);
            EditorNotification.Success("RESTORED", "This level had not been saved");
            return true;
        }
        if (FileBrowserOverlay.MoveToDefaultFolder(path, name == "" ? UnnamedLevel : name) is { } file)
            EditorNotification.Error($"The level that had not been saved can't be shown. It is now the file {file}");
        return false;
    }
}
