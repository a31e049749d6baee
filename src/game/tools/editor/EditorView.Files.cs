using Zorvane.Core.Data;

namespace Zorvane.LevelEditor;

// Saving, loading, starting anew, and the test play.
public sealed partial class EditorView
{
    const string UnnamedLevel = "New Level";

    /// <summary>
    /// The name of the file that was opened or saved last, or "" for a new level. The toolbar shows it, and the next save
    /// proposes it.
    /// </summary>
    string LevelName
    {
        get => Progress.LevelName ?? "";
        set => (Progress.LevelName, _levelNameText.Value) = (value, value == "" ? UnnamedLevel : value);
    }

    void HandleSaveButtonPressed() => FileBrowserOverlay.Save(LevelName, Save);

    void Save(string? path)
    {
        if (path is null)
            return;
        var level = _gridManager.GetJSON();
        if (!EditorFiles.TryWrite(path, level, "Please try saving again"))
            return;
        (_savedLevel, LevelName) = (level, Path.GetFileNameWithoutExtension(path));
        KeepUnsavedChanges();
        EditorNotification.Success("SAVED", "Level has been saved to disk");
    }

    public void HandleLoadButtonPressed() => FileBrowserOverlay.Open("Open File", Load);

    void HandleMenuLoadPressed() =>
        EditorAreYouSurePopup.Ask(
            "Another level will be loaded. Whatever you haven't saved is lost.",
            HandleLoadButtonPressed
        );

    /// <summary>Loads a level file. If it is refused, the open level stays as it is.</summary>
    void Load(string? path)
    {
        if (path is null || ReadLevel(path) is not { } level)
            return;
        ShowLevel(LevelFile.Write(level), Path.GetFileNameWithoutExtension(path));
        KeepUnsavedChanges();
        EditorNotification.Success("LOADED", "Level has been loaded");
    }

    /// <summary>Returns the level in a file, or shows on the banner why it can't be shown, and returns null.</summary>
    static GridData? ReadLevel(string path)
    {
        if (EditorFiles.ReadLevel(path, errorTitle: "Error") is not { SelectedPack: { } bundle } level)
            return null;
        if (GameService.Resources.AssetBundleExists(bundle))
            return level;
        EditorNotification.Error($"The level needs the pack \"{bundle}\", which is not installed", "Error");
        return null;
    }

    void ShowLevel(string text, string name, bool isUnsaved = false)
    {
        _gridManager.LoadFromJSON(text, static () => { });
        LevelName = name;
        HandleOnboardingClosed();
        if (isUnsaved)
            _savedLevel = "";
        SetLevelState();
    }

    void HandleResetButtonPressed() =>
        EditorAreYouSurePopup.Ask("A new level will be started. Whatever you haven't saved is lost.", ContinueReset);

    void ContinueReset()
    {
        World.Files.Delete(UnsavedLevel);
        _savedLevel = null;
        MoveTo(TWScene.Editor);
    }

    void HandlePlayButtonPressed()
    {
        if (!_gridManager.HasSetStartAndEndFlags())
        {
            EditorNotification.Error("You MUST place a start and end point", "Error");
            return;
        }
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
        ShowLevel(text, LevelName, isUnsaved: World.Files.Has(UnsavedLevel));
    }

    static void MoveTo(string scene) =>
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);
}
