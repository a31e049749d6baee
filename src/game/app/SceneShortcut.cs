namespace Zorvane;

/// <summary>Takes the place of the splash screen when the game is started straight into another of its screens.</summary>
public sealed class SceneShortcut(string scene, Func<string?> select, Action refused) : Component
{
    /// <summary>Makes the game's start-up lead to a scene.</summary>
    /// <param name="select">Makes the choices that the scene needs. Returns null, or what is wrong with them.</param>
    /// <param name="refused">Called when a wrong choice has been logged.</param>
    public static void Install(World world, string scene, Func<string?> select, Action refused) =>
        world.AddScene<StateCompleteTransitionOverlay>(
            TWScene.SplashScene,
            () =>
                [
                    GameScenes.Cameras(),
                    .. GameScenes.Start(),
                    new SceneObject("Shortcut") { new SceneShortcut(scene, select, refused) },
                ],
            ViewType.Overlay
        );

    protected override void OnStarted() => Run(Launch());

    IEnumerator<Wait> Launch()
    {
        yield return Wait.Until(static () =>
            Services.View?.GetOverlay<StateCompleteTransitionOverlay>() is { IsSettingUp: false }
        );
        if (select() is { } fault)
        {
            World.Log.Error(fault);
            refused();
            yield break;
        }
        GameService.FileManager.LoadSaveData();
        // The splash screen would have done this. Without it the menus' shop buttons do nothing.
        GameService.LoadMonetisation(static () => { });
        // The levels and races wait for the pack's bundles if they are still on their way.
        GameService.DownloadManager.StartDownloadingPacks();
        Services.Scene.MoveToScene(
            scene,
            immediateLoad: false,
            manuallyHideLoadingOverlay: scene is TWScene.GameScene or TWScene.RacingScene
        );
    }
}
