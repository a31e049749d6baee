namespace Zorvane.Tests;

public sealed class StartTests
{
    const string Always =
        "TW_BuildSettings GameSave SoundManager ViewManager InputManager SceneManager CMS GameState GameData "
        + "GameResources DifficultyManager FileManager DownloadManager AnalyticsTrackingManager SpriteAtlasService "
        + "ThermalStateService DeepLinkService NativeUtils ShopSignPostingManager";

    [Theory]
    [InlineData(true, "Server " + Always)]
    [InlineData(false, Always)]
    public void The_services_stand_below_their_registry_in_the_order_in_which_they_need_each_other(
        bool development,
        string expected
    )
    {
        using var game = new GameWorld(device: new Device { Development = development });
        var registry = game.World.Find<GameService>()!.Object;
        Assert.Equal(expected, string.Join(' ', registry.Children.Select(service => service.Name)));
    }
}
