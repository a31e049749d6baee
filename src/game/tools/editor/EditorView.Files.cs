using Zorvane.Core.Data;

namespace Zorvane.LevelEditor;

// Saving, loading, starting anew, and the test play.
public sealed partial class EditorView
{
    /// <summary>Where a level with unsaved changes waits for the next start, in the data folder.</summary>
    public const string UnsavedLevel = "Editor/Unsaved.json";

    const string UnnamedLevel = "New Level";
    const float BuildSeconds = 0.5f;
    const float UnsavedSeconds = 20;

    /// <summary>The level as it was opened or saved last; null until it has been built.</summary>
    string? _savedLevel;

    void HandleSaveButtonPressed() => FileBrowserOverlay.Save(Progress.LevelName, Save);

    void Save(string? path)
    {
        if (path is null)
            return;
        var level = _gridManager.GetJSON();
        if (EditorFiles.TryWrite(path, level))
        {
            _savedLevel = level;
            World.Files.Delete(UnsavedLevel);
            EditorNotification.Success("SAVED", "Level has been saved to disk");
        }
        else
            EditorNotification.Error("Please try saving again");
    }

    public void HandleLoadButtonPressed() => FileBrowserOverlay.Open("Open File", Load);

    void HandleMenuLoadPressed() =>
        EditorAreYouSurePopup.Ask(
            "Another level will be loaded. Whatever you haven't saved is lost.",
            HandleLoadButtonPressed
        );

    /// <summary>Keeps unsaved changes for the next start, whatever ends the game.</summary>
    void KeepUnsavedChanges()
    {
        if (_savedLevel is not null && _gridManager.GetJSON() is var level && level != _savedLevel)
            EditorFiles.TryWrite(UnsavedLevel, level);
    }

    IEnumerator<Wait> KeepUnsavedChangesRegularly()
    {
        while (true)
        {
            yield return Wait.Seconds(UnsavedSeconds);
            KeepUnsavedChanges();
        }
    }

    /// <summary>Shows the level that was left unsaved. Returns false if there is none that can be read.</summary>
    bool RestoreUnsavedLevel()
    {
        if (!World.Files.Has(UnsavedLevel))
            return false;
        var path = Path.Combine(World.Files.DataFolder, UnsavedLevel);
        if (EditorFiles.ReadLevel(path) is not { } level)
            return false;
        Progress.LevelName = "";
        ShowLevel(LevelFile.Write(level), isUnsaved: true);
        EditorNotification.Success("RESTORED", "This level had not been saved");
        return true;
    }

    /// <summary>Loads a level file. If it is refused, the open level stays as it is.</summary>
    void Load(string? path)
    {
        if (path is null || EditorFiles.ReadLevel(path, errorTitle: "Error") is not { SelectedPack: { } bundle } level)
            return;
        if (!GameService.Resources.AssetBundleExists(bundle))
        {
            EditorNotification.Error($"The level needs the pack \"{bundle}\", which is not installed", "Error");
            return;
        }
        Progress.LevelName = Path.GetFileNameWithoutExtension(path);
        World.Files.Delete(UnsavedLevel);
        ShowLevel(LevelFile.Write(level));
        EditorNotification.Success("LOADED", "Level has been loaded");
    }

    void ShowLevel(string text, bool isUnsaved = false)
    {
        _gridManager.LoadFromJSON(text, static () => { });
        _levelNameText.Value = Progress.LevelName is { Length: > 0 } name ? name : UnnamedLevel;
        HandleOnboardingClosed();
        if (isUnsaved)
            _savedLevel = "";
        SetLevelState();
    }

    void HandleResetButtonPressed() =>
        EditorAreYouSurePopup.Ask("A new level will be started. Whatever you haven't saved is lost.", ContinueReset);

    void ContinueReset()
    {
        _savedLevel = null;
        World.Files.Delete(UnsavedLevel);
        Progress.LevelName = "";
        MoveTo(TWScene.Editor);
    }

    void HandlePlayButtonPressed()
    {
        if (!_gridManager.HasSetStartAndEndFlags())
        {
            EditorNotification.Error("You MUST place a start and end point", "Error");
            return;
        }
        KeepUnsavedChanges();
        Progress.levelEditorTestJSON = _gridManager.GetJSON();
        Progress.levelEditorTestDifficulty = _gridManager.CurrentDifficulty;
        // Otherwise the rules of the level played last, such as the first tutorial's, would apply to the test.
        Progress.SelectLevel(Progress.SelectedPack, file: null);
        MoveTo(TWScene.GameScene);
    }

    /// <summary>Takes the level back from a test play.</summary>
    void LoadTempJSON(string text)
    {
        _difficultyToggles.Index = _gridManager.CurrentDifficulty = Progress.levelEditorTestDifficulty;
        Progress.levelEditorTestJSON = "";
        ShowLevel(text, isUnsaved: World.Files.Has(UnsavedLevel));
    }

    static void MoveTo(string scene) =>
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);
}
