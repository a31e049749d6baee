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
        world.AddScene<MainMenuLoaderView>(TWScene.MainApp, () => [GameScenes.Cameras()]);
        world.AddScene<MainMenuLoaderView>(TWScene.GameMenu, () => [GameScenes.Cameras()]);
        world.AddScene<LevelSelectView>(TWScene.LevelSelect, () => [GameScenes.Cameras()]);

        world.AddView<CarvollSelectView>(CarvollSelectView.Template);
        world.AddView<CodingPackSelectView>(CodingPackSelectView.Template);
        world.AddView<EasterEggUnlockedPopup>(EasterEggUnlockedPopup.Template);
        world.AddView<LevelSelectView>(LevelSelectView.Template);
        world.AddView<LoadingOverlay>(LoadingOverlay.Template);
        world.AddView<MainMenuLoaderView>(MainMenuLoaderView.Template);
        world.AddView<UIOverlay>(UIOverlay.Template);
        world.AddView<MenuBackgroundOverlay>(MenuBackgroundOverlay.Template);
        world.AddView<HelpPopup>(HelpPopup.Template);
        world.AddView<PauseOverlay>(PauseOverlay.Template);
        world.AddView<SplashScreenView>(SplashScreenView.Template);
    }
}
