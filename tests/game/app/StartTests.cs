namespace Zorvane.Tests;

public sealed class StartTests
{
    const string Always =
        "TW_BuildSettings GameSave SoundManager ViewManager InputManager SceneManager CMS GameState GameData "
        + "GameResources DifficultyManager FileManager DownloadManager VelmoIAPManager AnalyticsTrackingManager "
        + "SpriteAtlasService ThermalStateService DeepLinkService NativeUtils ShopSignPostingManager";

    [Theory]
    [InlineData(true, "Server " + Always)]
    [InlineData(false, Always)]
    public void Services_are_children_of_the_registry_in_dependency_order(bool development, string expected)
    {
        using var game = new GameWorld(device: new Device { Development = development });
        var registry = game.World.Find<GameService>()!.Object;
        Assert.Equal(expected, string.Join(' ', registry.Children.Select(service => service.Name)));
    }

    [Theory]
    [InlineData(2048, 256, "1x", 30)]
    [InlineData(1024, 2000, "1x", 30)]
    [InlineData(1025, 257, "2x", 60)]
    public void The_device_decides_how_finely_and_how_often_pictures_are_drawn(
        int width,
        int memory,
        string platform,
        int rate
    )
    {
        using var folder = new TemporaryFolder();
        using var test = new TestWorld(new Device { GraphicsMegabytes = memory });
        test.World.Files = new GameFiles(TestPaths.Baked, folder.Path);
        test.World.Display.Resize(width, 900);
        Game.Begin(test.World);
        test.Frames(3);
        Assert.Equal((platform, rate), (RenderingPlatform.Current, test.World.Time.FrameRate));
    }

    [Theory]
    [InlineData(TWScene.MainApp)]
    [InlineData(TWScene.ParentsArea)]
    [InlineData(TWScene.Shop)]
    [InlineData(TWScene.Editor)]
    public void The_game_can_start_in_one_of_its_own_screens(string scene)
    {
        using var folder = new TemporaryFolder();
        using var test = new TestWorld();
        test.World.Files = new GameFiles(TestPaths.Baked, folder.Path);
        Assert.True(Game.Begin(test.World, scene));
        for (var frame = 0; frame < 900 && Services.View?.CurrentScreen is not { IsShowing: true }; frame++)
            test.Frames(1);
        Assert.Equal(scene, test.World.Scenes.Active.Name);
        // The menus' shop buttons need it.
        Assert.NotNull(Services.monetisationManager);
    }

    [Theory]
    [InlineData("nothing")]
    [InlineData("Video")]
    [InlineData("Packs")]
    [InlineData("Data")]
    [InlineData("heroes")]
    [InlineData("interface")]
    [InlineData("instructionicons")]
    [InlineData("menus")]
    [InlineData("resources")]
    public void The_game_reaches_its_first_screen_whichever_shipped_files_are_missing(string missing)
    {
        using var shipped = new TemporaryFolder();
        using var written = new TemporaryFolder();
        TestPaths.LinkBakedFiles(shipped.Path);
        if (Directory.Exists(shipped[missing]))
            Directory.Delete(shipped[missing], recursive: true);
        else
            File.Delete(shipped[missing]);
        using var test = new TestWorld();
        var scenes = new List<string>();
        test.World.Files = new GameFiles(shipped.Path, written.Path);
        test.World.Scenes.SceneLoaded.Add(scene => scenes.Add(scene.Name));

        Game.Begin(test.World);
        test.Frames(2);
        for (var i = 0; i < 600 && Services.View.GetOverlay<SplashScreenView>() is not null; i++)
            test.Frames(1);
        test.Frames(120);
        Assert.False(Services.View.CurrentScreen!.IsSettingUp);
        Assert.False(Services.View.GetOverlay<StateCompleteTransitionOverlay>()!.Transitioning);
        Assert.Equal(["Loader", "SplashScene", "EmptyScene", "MainApp"], scenes);
        if (missing != "nothing")
            test.Errors.Clear();
    }

    public sealed class SilentAdverts : MonetisationManager
    {
        public Action? Ready { get; private set; }

        public override void Init(string platform, Action initComplete) => Ready = initComplete;
    }

    [Fact]
    public void Unreachable_adverts_delay_start_up_only_until_the_timeout()
    {
        using var game = new GameWorld();
        game.World.Templates.Add(
            "resources",
            nameof(MonetisationManager),
            () => new SceneObject { new SilentAdverts() }
        );
        var answers = 0;
        GameService.LoadMonetisation(() => answers++);
        game.Seconds(4.9);
        Assert.Equal(0, answers);
        game.Seconds(0.2);
        Assert.Equal(1, answers);
        ((SilentAdverts)Services.monetisationManager!).Ready!();
        Assert.Equal(1, answers);
    }
}
