/*
 * Connects the menus to the world in two steps. AddScene pairs a scene name with its main view
 * type and a function that lists the scene's other objects, and AddView pairs a view type with the
 * template that builds it. The five views named in AddScene appear again under AddView, so a new
 * menu scene needs an entry in both groups.
 */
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
        world.AddScene<TitleView>(TWScene.MainApp, () => [GameScenes.Cameras()]);
        world.AddScene<MainMenuLoaderView>(TWScene.GameMenu, () => [GameScenes.Cameras()]);
        // The pause popup's home button leads here, except from a sandbox race, and so does
        // LevelOrderView after its error popup.
        world.AddScene<LevelSelectView>(TWScene.LevelSelect, () => [GameScenes.Cameras()]);
        world.AddScene<ParentsAreaView>(TWScene.ParentsArea, () => [GameScenes.Cameras()]);

        // The templates are passed as methods and not called here, so registering builds no view.
        world.AddView<AppInfoPopup>(AppInfoPopup.Template);
        world.AddView<AreYouSurePopup>(AreYouSurePopup.Template);
        world.AddView<CarvollSelectView>(CarvollSelectView.Template);
        world.AddView<CodingPackSelectView>(CodingPackSelectView.Template);
        world.AddView<DifficultySelectView>(DifficultySelectView.Template);
        world.AddView<EasterEggUnlockedPopup>(EasterEggUnlockedPopup.Template);
        world.AddView<HelpPopup>(HelpPopup.Template);
        world.AddView<LevelSelectView>(LevelSelectView.Template);
        world.AddView<LoadingOverlay>(LoadingOverlay.Template);
        world.AddView<MainMenuLoaderView>(MainMenuLoaderView.Template);
        world.AddView<MenuBackgroundOverlay>(MenuBackgroundOverlay.Template);
        world.AddView<ParentsAreaView>(ParentsAreaView.Template);
        world.AddView<ParentsGate>(ParentsGate.Template);
        world.AddView<PauseOverlay>(PauseOverlay.Template);
        world.AddView<ProfileSelectView>(ProfileSelectView.Template);
        world.AddView<SettingsOverlay>(SettingsOverlay.Template);
        world.AddView<SplashScreenView>(SplashScreenView.Template);
        world.AddView<TitleView>(TitleView.Template);
        world.AddView<UIOverlay>(UIOverlay.Template);
    }
}
