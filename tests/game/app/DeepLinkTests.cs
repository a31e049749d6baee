using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

public sealed class DeepLinkTests
{
    const string ToOrchard = "zorvane://targetScene=GameMenu&packType=Coding&packID=OrchardPack";

    static MenuPlayer Start(bool hasFinishedTutorial = true, string? data = null) =>
        new(
            TWScene.MainApp,
            data: data,
            prepare: _ =>
            {
                Complete(ZVData.TUTORIAL_PACK_NAME, levels: hasFinishedTutorial ? 100 : 1);
                (Progress.SelectedPack, Progress.SelectedLevel) = (null, null);
            }
        );

    /// <summary>Delivers a link, and drops the two lines that the service logs as errors for each one.</summary>
    static void Follow(MenuPlayer player, string link)
    {
        DeepLinkService.Deliver(player.World, link);
        player.Game.Until(() => player.Game.Errors.Count >= 2);
        Assert.StartsWith("Is deeplink valid", player.Game.Errors[1]);
        player.Game.Errors.RemoveRange(0, 2);
    }

    [Theory]
    [InlineData("title")]
    [InlineData("pause")]
    [InlineData("scene change")]
    public void A_link_opens_its_pack_whatever_the_game_is_doing(string when)
    {
        using var player = Start();
        if (when != "title")
            Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);
        if (when == "pause")
        {
            player.UntilSettled();
            player.Press("SettingsButton");
            Assert.True(Services.State.IsPaused());
        }
        Follow(player, ToOrchard + "&colour=red&colour=blue&storeID=7&nonsense");
        player.UntilShown<CodingPackSelectView>();
        player.UntilCarouselRests();
        Assert.Equal((nameof(CodingPackSelectView), "OrchardPack"), (Showing, Carousel.GetSelected()!.ItemName));
    }

    [Theory]
    [InlineData("")]
    [InlineData("targetScene")]
    [InlineData("targetScene=gamemenu")]
    [InlineData("targetScene=none")]
    [InlineData("targetScene=EmptyScene")]
    [InlineData("targetScene=SplashScene")]
    [InlineData("targetScene=PackSelect")]
    [InlineData("targetScene=Heroes")]
    [InlineData("targetScene=Editor")]
    [InlineData("targetScene=GameScene")]
    [InlineData("targetScene=ParentsArea")]
    [InlineData("targetScene=Shop")]
    [InlineData("targetScene=GameMenu&packID=OrchardPack")]
    public void An_invalid_link_leaves_only_its_game_mode(string pairs)
    {
        using var player = Start();
        foreach (var scene in (string[])[TWScene.Editor, TWScene.Shop])
            player.World.Scenes.Add(scene, () => [GameScenes.Cameras()]);
        var orchard = GameService.FileManager.GetPackDataManifest("OrchardPack")!;
        (orchard.StartDate, orchard.EndDate) = ("2026-01-01", "2026-05-31");
        Follow(player, "zorvane://packType=Racing&packID=TutorialPack&" + pairs);
        Assert.Equal(
            (false, false, "", GameData.GameModes.Racing),
            (
                Services.View.IsChangingScene,
                Progress.LoadPackSelect,
                Progress.PackToSelectFromDeeplink,
                GameService.Data.CurrentGameMode
            )
        );
    }

    [Theory]
    [InlineData(false, ToOrchard)]
    [InlineData(true, "other://targetScene=GameMenu&packID=OrchardPack")]
    public void A_link_before_the_tutorial_or_for_another_game_changes_nothing(bool hasFinishedTutorial, string link)
    {
        using var player = Start(hasFinishedTutorial);
        DeepLinkService.Deliver(player.World, link);
        player.Game.Frames(5);
        Assert.Equal((false, null), (Services.View.IsChangingScene, Progress.PackToSelectFromDeeplink));
    }

    [Fact]
    public void A_link_at_start_up_replaces_the_title_and_back_still_reaches_it()
    {
        using var data = new TemporaryFolder();
        Start(data: data.Path).Dispose();
        using var test = new TestWorld(MenuPlayer.Device);
        var scenes = new List<string>();
        test.World.Files = new GameFiles(TestPaths.Baked, data.Path);
        test.World.Scenes.SceneLoaded.Add(scene => scenes.Add(scene.Name));
        Game.Begin(test.World);
        DeepLinkService.Deliver(test.World, ToOrchard);
        Until(() => Services.View?.CurrentScreen is CodingPackSelectView { IsSettingUp: false });
        Assert.Equal(["Loader", "SplashScene", "EmptyScene", "GameMenu"], scenes);
        Services.Scene.GoBack(immediate: false);
        Until(() => Services.View.CurrentScreen is TitleView);
        Assert.Equal(2, test.Errors.Count);
        test.Errors.Clear();

        void Until(Func<bool> condition) =>
            Assert.True(
                SpinWait.SpinUntil(
                    () =>
                    {
                        test.Frames(1);
                        return condition();
                    },
                    TimeSpan.FromSeconds(20)
                )
            );
    }
}
