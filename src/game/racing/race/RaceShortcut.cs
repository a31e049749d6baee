namespace Zorvane.Racing;

/// <summary>Takes the place of the splash screen when the game is started straight into a racing screen.</summary>
public sealed class RaceShortcut(Func<string?> select, string scene, Action refused) : Component
{
    /// <summary>Makes the game's start-up lead to a race, or to a logged error and a callback if there is none.</summary>
    public static void Install(World world, RaceChoice choice, Action refused) =>
        Install(world, choice.Select, choice.StartsInShowRoom ? TWScene.VehicleSelector : TWScene.RacingScene, refused);

    /// <summary>Makes the game's start-up lead to any scene.</summary>
    /// <param name="select">Makes the choices that the scene needs, and returns null or what is wrong.</param>
    public static void Install(World world, Func<string?> select, string scene, Action refused) =>
        world.AddScene<StateCompleteTransitionOverlay>(
            TWScene.SplashScene,
            () =>
                [
                    GameScenes.Cameras(),
                    .. GameScenes.Start(),
                    new SceneObject("Shortcut") { new RaceShortcut(select, scene, refused) },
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
        // The race waits for the pack's bundles if they are still on their way.
        GameService.DownloadManager.StartDownloadingPacks();
        Services.Scene.MoveToScene(
            scene,
            immediateLoad: false,
            manuallyHideLoadingOverlay: scene == TWScene.RacingScene
        );
    }
}
