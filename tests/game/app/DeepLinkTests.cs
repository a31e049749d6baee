/*
 * Tests how the running game reacts to links that name a target scene and, optionally, a pack, a
 * game mode or a shop item. Start brings up the menus with a chosen tutorial progress, Follow
 * delivers a link and waits for the game's verdict, and the tests then look at the view, the
 * carousel or the stored progress. Valid links must arrive from any state, invalid ones must not
 * start a scene change, and one test delivers its link during start-up.
 */
using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;
using static Zorvane.Tests.TestStore;

namespace Zorvane.Tests;

public sealed class DeepLinkTests
{
    const string ToOrchard = "zorvane://targetScene=GameMenu&packType=Coding&packID=OrchardPack";

    static MenuPlayer Start(bool hasFinishedTutorial = true, string? data = null, TestStore? store = null) =>
        new(
            TWScene.MainApp,
            store?.Device,
            data: data,
            shipped: store?.Shipped,
            prepare: _ =>
            {
                // Links are followed only once the tutorial is finished, so one completed level
                // stands for a player who is still in it. The selection is cleared so that a pack
                // found selected later comes from the link.
                Complete(ZVData.TUTORIAL_PACK_NAME, levels: hasFinishedTutorial ? 100 : 1);
                (Progress.SelectedPack, Progress.SelectedLevel) = (null, null);
            }
        );

    /// <summary>Delivers a link, and waits until the game has judged it.</summary>
    static void Follow(MenuPlayer player, string link)
    {
        // The service keeps the link in deeplinkURL once it has judged it, whether it is valid or
        // not. A link that the game ignores needs another way of waiting.
        DeepLinkService.Deliver(player.World, link);
        player.Game.Until(() => Services.DeepLink.deeplinkURL != "");
    }

    [Theory]
    [InlineData("title")]
    [InlineData("pause")]
    [InlineData("scene change")]
    public void A_link_opens_its_pack_whatever_the_game_is_doing(string when)
    {
        using var player = Start();
        // "title" stays on the first screen. "pause" lets the level selection settle and opens the
        // settings, which pause the game. "scene change" delivers the link while the level
        // selection is still loading.
        if (when != "title")
            Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);
        if (when == "pause")
        {
            player.UntilSettled();
            player.Press("SettingsButton");
            Assert.True(Services.State.IsPaused());
        }
        // The unknown key, the repeated key, the unneeded store item and the word without a value
        // must not spoil the link.
        Follow(player, ToOrchard + "&colour=red&colour=blue&storeID=7&nonsense");
        player.UntilShown<CodingPackSelectView>();
        player.UntilCarouselRests();
        Assert.Equal((nameof(CodingPackSelectView), "OrchardPack"), (Showing, Carousel.GetSelected()!.ItemName));
    }

    [Fact]
    public void A_link_to_the_shop_selects_its_item()
    {
        // The link names the last of three items, so a carousel that merely rests on its first
        // item fails the test.
        using var store = new TestStore(Item("first"), Item("second"), Item("third"));
        using var player = Start(store: store);
        Follow(player, "zorvane://targetScene=Shop&storeID=third");
        player.UntilShown<ShopView>();
        player.UntilCarouselRests();
        Assert.Equal("third", Carousel.GetSelected()!.ItemName);
    }

    /// <summary>A release build for GooglePlay, where the title's way to the shop leads through the parents gate.</summary>
    [Theory]
    [InlineData(TWScene.Shop, nameof(ShopView))]
    [InlineData(TWScene.Editor, nameof(LevelEditor.EditorView))]
    public void A_link_leads_to_the_shop_and_to_the_editor(string scene, string view)
    {
        using var player = Start();
        Follow(player, "zorvane://targetScene=" + scene);
        // The wait is the check: it ends only when the scene change is over and the expected view
        // shows.
        player.Until(() => !Services.View.IsChangingScene && Showing == view);
    }

    [Fact]
    public void A_link_to_the_designer_from_My_Tracks_opens_the_packs_track()
    {
        using var player = Start();
        Assert.Null(new Racing.DesignerChoice("RacingTutorialPack/Level2").Select());
        // The track is selected first and the mode switched afterwards, so the link has to bring
        // the mode back to Premade.
        Progress.Racing.CurrentMode = RacingEngineMode.Sandbox;
        Follow(player, "zorvane://targetScene=TrackDesigner");
        player.UntilShown<Racing.TrackDesignerView>();
        Assert.Equal(RacingEngineMode.Premade, Progress.Racing.CurrentMode);
    }

    /// <summary>
    /// Covers missing, unknown and wrongly cased scene names, scenes that links may not open, and
    /// targets that the setup below makes unavailable. The GameMenu row names a second pack after
    /// the one in the common part.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("targetScene")]
    [InlineData("targetScene=gamemenu")]
    [InlineData("targetScene=none")]
    [InlineData("targetScene=EmptyScene")]
    [InlineData("targetScene=SplashScene")]
    [InlineData("targetScene=PackSelect")]
    [InlineData("targetScene=Heroes")]
    [InlineData("targetScene=GameScene")]
    [InlineData("targetScene=ParentsArea")]
    [InlineData("targetScene=Shop")]
    [InlineData("targetScene=GameMenu&packID=OrchardPack")]
    public void An_invalid_link_leaves_only_its_game_mode(string pairs)
    {
        using var player = Start();
        // Makes the Shop row invalid. The pack of the last row gets a start and an end date for
        // the same purpose.
        Progress.DisabledShop = true;
        var orchard = GameService.FileManager.GetPackDataManifest("OrchardPack")!;
        (orchard.StartDate, orchard.EndDate) = ("2026-01-01", "2026-05-31");
        Follow(player, "zorvane://packType=Racing&packID=TutorialPack&storeID=offer&" + pairs);
        // A judged link leaves empty strings where an ignored one leaves null, and the Racing mode
        // from packType is kept although the target is refused.
        Assert.Equal(
            (false, false, "", "", GameData.GameModes.Racing),
            (
                Services.View.IsChangingScene,
                Progress.LoadPackSelect,
                Progress.PackToSelectFromDeeplink,
                Progress.StoreItemToSelectFromDeeplink,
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
        // Follow is not used, because nothing is expected to happen; five frames give the game
        // time to react wrongly.
        DeepLinkService.Deliver(player.World, link);
        player.Game.Frames(5);
        Assert.Equal((false, null), (Services.View.IsChangingScene, Progress.PackToSelectFromDeeplink));
    }

    [Fact]
    public void A_link_at_start_up_replaces_the_title_and_back_still_reaches_it()
    {
        using var data = new TemporaryFolder();
        // A first run leaves the finished tutorial in the folder, without which the second run
        // would ignore the link.
        Start(data: data.Path).Dispose();
        using var test = new TestWorld(MenuPlayer.Device);
        var scenes = new List<string>();
        test.World.Files = new GameFiles(TestPaths.Baked, data.Path);
        // Subscribed before the game begins, so that the list includes the very first scene.
        test.World.Scenes.SceneLoaded.Add(scene => scenes.Add(scene.Name));
        Game.Begin(test.World);
        DeepLinkService.Deliver(test.World, ToOrchard);
        // The services don't exist in the first frames, so View may still be null here.
        Until(() => Services.View?.CurrentScreen is CodingPackSelectView { IsSettingUp: false });
        Assert.Equal(["Loader", "SplashScene", "EmptyScene", "GameMenu"], scenes);
        // The title's scene was never loaded in this run, yet going back must lead to it.
        Services.Scene.GoBack(immediate: false);
        Until(() => Services.View.CurrentScreen is TitleView);

        void Until(Func<bool> condition) => test.Until(condition, seconds: 20);
    }
}
