namespace Zorvane;

/// <summary>Opens one coding level without the splash screen and the menus, for <c>./play --level PACK/LEVEL</c>.</summary>
public sealed class LevelShortcut : Component
{
    public const string Scene = nameof(LevelShortcut);

    /// <summary>The level, such as "OrchardPack/Level3". The extension ".json" is optional.</summary>
    public string Level { get; set; } = "";

    /// <summary>Registers the scene that starts the services and then opens the level.</summary>
    public static void Register(World world, string level) =>
        world.Scenes.Add(
            Scene,
            () =>
                [
                    GameScenes.Cameras(),
                    .. GameScenes.Start(),
                    new SceneObject(Scene) { new LevelShortcut { Level = level } },
                ]
        );

    protected override void OnStarted() => Run(Open());

    IEnumerator<Wait> Open()
    {
        yield return Wait.Frame;
        var packName = Path.GetDirectoryName(Level);
        var name = Path.ChangeExtension(Path.GetFileName(Level), ".json");
        var pack = GameService.FileManager.GetPackDataManifest(packName);
        if (pack is not { IsRacingPack: false } || !pack.Pack.Concat(pack.EasterEggLevels).Contains(name))
        {
            World.Log.Error($"There is no coding level \"{Level}\". Name one like TutorialPack/Level2.");
            World.Close();
            yield break;
        }
        var progress = GameService.Data.ZVData;
        (progress.SelectedPack, progress.SelectedLevel) = (packName, name);
        progress.SelectedLevelIndex = Math.Max(0, pack.Pack.IndexOf(name));
        progress.IsEasterEggLevel = pack.EasterEggLevels.Contains(name);
        GameService.FileManager.LoadSaveData();
        GameService.DownloadManager.StartDownloadingPacks();
        var cover = Services.View.RequestOverlay<StateCompleteTransitionOverlay>();
        yield return Wait.Until(() => !cover.IsSettingUp);
        Services.Scene.Reset();
        Services.Scene.MoveToScene(TWScene.GameScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
    }
}
