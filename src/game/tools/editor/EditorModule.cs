namespace Zorvane.LevelEditor;

/// <summary>Registers the level editor's scenes and views.</summary>
public static class EditorModule
{
    /// <summary>The scene that starts the services and then opens the editor, for a run that begins there.</summary>
    public const string LauncherScene = "EditorLauncher";

    public static void Register(World world)
    {
        world.Scenes.Add(
            LauncherScene,
            () => [GameScenes.Cameras(), .. GameScenes.Start(), new SceneObject("Launcher") { new Launcher() }]
        );
        world.AddScene<EditorView>(TWScene.Editor, () => [EditorView.Cameras(), DebugLog.Template()]);

        world.AddView<BackgroundEditorHelpPopup>(BackgroundEditorHelpPopup.Template);
        world.AddView<CharacterSelectOverlay>(CharacterSelectOverlay.Template);
        world.AddView<CloneBackgroundPopup>(CloneBackgroundPopup.Template);
        world.AddView<CloneDifficultyLevelPopup>(CloneDifficultyLevelPopup.Template);
        world.AddView<CreatePackOverlay>(CreatePackOverlay.Template);
        world.AddView<DateSetterOverlay>(DateSetterOverlay.Template);
        world.AddView<EditorAppManifestCreatorOverlay>(EditorAppManifestCreatorOverlay.Template);
        world.AddView<EditorAreYouSurePopup>(EditorAreYouSurePopup.Template);
        world.AddView<EditorBackgroundSelectOverlay>(EditorBackgroundSelectOverlay.Template);
        world.AddView<EditorLevelCompleteEnemySelectOverlay>(EditorLevelCompleteEnemySelectOverlay.Template);
        world.AddView<EditorLevelFailVFXSelectOverlay>(EditorLevelFailVFXSelectOverlay.Template);
        world.AddView<EditorOnBoardingPopup>(EditorOnBoardingPopup.Template);
        world.AddView<EditorView>(EditorView.Template);
        world.AddView<FileBrowserOverlay>(FileBrowserOverlay.Template);
        world.AddView<GridSettingsPopup>(GridSettingsPopup.Template);
        world.AddView<InstructionsSelectionPopup>(InstructionsSelectionPopup.Template);
        world.AddView<ItemSelectOverlay>(ItemSelectOverlay.Template);
        world.AddView<LevelEditorItemInfoPopup>(LevelEditorItemInfoPopup.Template);
    }

    sealed class Launcher : Component
    {
        protected override void OnStarted()
        {
            // As in SceneShortcut, for the menus' shop buttons.
            GameService.LoadMonetisation(static () => { });
            // The back button must never lead here again: the services are running by then.
            Services.Scene.Reset();
            Services.Scene.MoveToScene(TWScene.Editor, immediateLoad: true, manuallyHideLoadingOverlay: false);
        }
    }
}
