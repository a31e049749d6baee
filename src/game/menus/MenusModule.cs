namespace Zorvane;

/// <summary>Registers the splash screen, the menu scenes and their views and popups.</summary>
public static class MenusModule
{
    public static void Register(World world)
    {
        world.AddScene<SplashScreenView>(
            TWScene.SplashScene,
            () => [GameScenes.Cameras(), .. GameScenes.Start()],
            ViewType.Overlay
        );
        foreach (var scene in (string[])[TWScene.MainApp, TWScene.GameMenu, TWScene.LevelSelect])
            world.AddScene<LevelOrderView>(scene, () => [GameScenes.Cameras()]);

        world.AddView<LevelOrderView>(LevelOrderView.Template);
        world.AddView<MenuBackgroundOverlay>(MenuBackgroundOverlay.Template);
        world.AddView<PauseOverlay>(PauseOverlay.Template);
        world.AddView<SplashScreenView>(SplashScreenView.Template);
    }
}
