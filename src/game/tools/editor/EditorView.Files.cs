using Zorvane.Core.Data;

namespace Zorvane.LevelEditor;

// Saving, loading, starting anew, and the test play.
public sealed partial class EditorView
{
    const string UnnamedLevel = "New Level";

    void HandleSaveButtonPressed() => FileBrowserOverlay.Save(Progress.LevelName, Save);

    void Save(string? path)
    {
        if (path is null)
            return;
        if (EditorFiles.TryWrite(path, _gridManager.GetJSON()))
            EditorNotification.Success("SAVED", "Level has been saved to disk");
        else
            EditorNotification.Error("Please try saving again");
    }

    public void HandleLoadButtonPressed() => FileBrowserOverlay.Open("Open File", Load);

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
        ShowLevel(LevelFile.Write(level));
        EditorNotification.Success("LOADED", "Level has been loaded");
    }

    void ShowLevel(string text)
    {
        _gridManager.LoadFromJSON(text, static () => { });
        _levelNameText.Value = Progress.LevelName is { Length: > 0 } name ? name : UnnamedLevel;
        HandleOnboardingClosed();
        SetLevelState();
    }

    void HandleResetButtonPressed() =>
        EditorAreYouSurePopup.Ask("A new level will be started. Whatever you haven't saved is lost.", ContinueReset);

    static void ContinueReset()
    {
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
        Progress.levelEditorTestJSON = _gridManager.GetJSON();
        Progress.levelEditorTestDifficulty = _gridManager.CurrentDifficulty;
        // Otherwise the rules of the level played last, such as the first tutorial's, would apply to the test.
        (Progress.SelectedLevel, Progress.IsEasterEggLevel) = (null, false);
        MoveTo(TWScene.GameScene);
    }

    /// <summary>Takes the level back from a test play.</summary>
    void LoadTempJSON(string text)
    {
        _difficultyToggles.Index = _gridManager.CurrentDifficulty = Progress.levelEditorTestDifficulty;
        Progress.levelEditorTestJSON = "";
        ShowLevel(text);
    }

    static void MoveTo(string scene) =>
        Services.Scene.MoveToScene(scene, immediateLoad: false, manuallyHideLoadingOverlay: false);
}
