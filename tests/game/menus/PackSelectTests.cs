using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

public sealed class PackSelectTests
{
    const string Tutorial = ZVData.TUTORIAL_PACK_NAME;
    const string Orchard = ZVData.ORCHARD_PACK_NAME;

    static MenuPlayer Open(Action<MenuPlayer>? prepare = null)
    {
        var player = new MenuPlayer(TWScene.MainApp, prepare: prepare);
        Visit(player);
        return player;
    }

    static void Visit(MenuPlayer player)
    {
        player.Said.Clear();
        Progress.LoadPackSelect = true;
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.UntilCarouselRests();
    }

    static void FinishTutorial(MenuPlayer player)
    {
        Complete(Tutorial);
        Progress.HasTutorialLevelBeenRecentlyCompleted = false;
    }

    static List<PackSelectDataItem> Packs => [.. Entries<PackSelectDataItem>().Where(static entry => !entry.IsShop)];

    static SceneObject Centred => Carousel.GetItem(Carousel.SelectedIndex).Object;

    [Fact]
    public void Only_the_tutorial_is_open_until_it_has_been_completed()
    {
        using var player = Open();
        Assert.Equal([Tutorial], Packs.Where(static pack => !pack.Locked).Select(static pack => pack.ItemName));
        Assert.DoesNotContain(Packs, static pack => pack.ItemName.Contains("Racing", StringComparison.Ordinal));
        Assert.Contains("PackFirstMission", player.Said);
        player.StepTo(Orchard);
        player.Game.Until(() => Centred.Require("Holder/Locked").Active);
        player.Game.Seconds(0.6);
        Assert.Equal(0.33f, Centred.Require<RawImage>("Holder/Icon").Color.A, 0.001f);
        player.Game.Tap(0, 0);
        player.Game.Seconds(0.5);
        Assert.Equal(("PackMissionLocked", nameof(CodingPackSelectView)), (player.Said[^1], Showing));
        Assert.Equal(Tutorial, Carousel.GetSelected()!.ItemName);

        Complete(Tutorial);
        Visit(player);
        Assert.DoesNotContain(Packs, static pack => pack.Locked);
        Assert.Equal(1, Carousel.SelectedIndex);
        Assert.DoesNotContain("PackPickMission", player.Said);

        Visit(player);
        Assert.Equal(0, Carousel.SelectedIndex);
        Assert.Contains("PackPickMission", player.Said);
    }

    [Theory]
    [InlineData(Orchard, false, Orchard)]
    [InlineData(Orchard, true, Tutorial)]
    [InlineData("NoSuchPack", false, Tutorial)]
    public void A_linked_pack_is_centred_if_it_has_a_tile(string linked, bool hasEnded, string opened)
    {
        using var player = Open(player =>
        {
            FinishTutorial(player);
            if (hasEnded)
            {
                var pack = GameService.FileManager.GetPackDataManifest(Orchard)!;
                (pack.StartDate, pack.EndDate) = ("2026-01-01", "2026-05-31");
            }
            Progress.PackToSelectFromDeeplink = linked;
        });
        Assert.Equal(!hasEnded, Packs.Exists(static pack => pack.ItemName == Orchard));
        player.Game.Until(() => Carousel.GetItem(Carousel.SelectedIndex).Unlocked);
        player.Game.Tap(0, 0);
        player.UntilShown<LevelSelectView>();
        Assert.Equal((opened, ""), (Progress.SelectedPack, Progress.PackToSelectFromDeeplink));
    }

    [Fact]
    public void A_refused_choice_changes_nothing_and_a_double_tap_counts_once()
    {
        using var player = Open(FinishTutorial);
        Monetisation.Asked.Clear();
        Monetisation.Refuses = true;
        player.StepTo(Orchard);
        player.Game.Until(() => Carousel.GetItem(Carousel.SelectedIndex).Unlocked);
        player.Game.Tap(0, 0);
        player.Game.Seconds(1);
        Assert.Equal((nameof(CodingPackSelectView), Tutorial), (Showing, Progress.SelectedPack));
        Monetisation.Refuses = false;
        player.Game.Tap(0, 0);
        player.Game.Tap(0, 0);
        player.UntilShown<LevelSelectView>();
        Assert.Equal((Orchard, "PackSelected"), (Progress.SelectedPack, player.TakeEvents()));
        Assert.Equal(["PackSelected:OrchardPack", "PackSelected:OrchardPack"], Monetisation.Asked);
    }

    [Fact]
    public void A_pack_with_new_levels_is_marked_until_it_has_been_opened()
    {
        using var player = Open(static _ =>
        {
            GameService.FileManager.LoadSaveData();
            GameService.FileManager.GetPackDataManifest(Tutorial)!.NewLevels = true;
            Progress.SetNewLevelsForPack(Tutorial);
        });
        Assert.True(Centred.Require("Holder/NewLevels").Active);
        player.Choose(Tutorial);
        player.UntilShown<LevelSelectView>();
        Visit(player);
        Assert.False(Centred.Require("Holder/NewLevels").Active);
    }

    [Fact]
    public void A_pack_uncovers_while_it_is_delivered_and_opens_only_afterwards()
    {
        using var player = Open(static player =>
        {
            FinishTutorial(player);
            var kilobytes = new FileInfo(Path.Combine(TestPaths.Baked, "AssetPacks/orchard")).Length / 1000;
            player.World.Singleton<AssetPacks>().KilobytesASecond = (int)kilobytes / 10;
        });
        player.StepTo(Orchard);
        var tile = Centred.Require<PackSelectMenuItem>();
        player.Until(() => GameService.DownloadManager.GetPackDownloadProgress(Orchard) >= 0.5f);
        Assert.InRange(Centred.Require<Image>("Holder/Downloading/Icon").FillAmount, 0.45f, 0.56f);
        Assert.True(Centred.Require("Holder/Downloading/Loading").ActiveInTree);
        Assert.False(tile.Unlocked);

        player.Game.Until(() => tile.CurrentState == PackSelectMenuItem.PackItemState.Ready);
        player.Game.Seconds(0.45);
        Assert.False(tile.Unlocked || Centred.Require("Holder/Downloading").Active);
        player.Game.Seconds(0.1);
        player.Game.Tap(0, 0);
        player.UntilShown<LevelSelectView>();
    }

    [Theory]
    [InlineData("RetryButton")]
    [InlineData("focus")]
    public void A_failed_delivery_is_explained_on_a_tap_and_can_be_tried_again(string how)
    {
        using var player = Open(static player =>
        {
            FinishTutorial(player);
            player.World.Singleton<AssetPacks>().KilobytesASecond = 0;
        });
        player.Choose(Orchard);
        player.Game.Seconds(1);
        var popup = Services.View.GetOverlay<DownloadErrorOverlay>()!.Object;
        Assert.Equal(
            Services.CMS.GetText("error_code_1"),
            popup.Require<Text>("UICanvas/SafeArea/Panel/ErrorMsg").Value
        );
        Assert.All(player.Game.Errors, static error => Assert.Contains("NetworkError", error));
        player.Game.Errors.Clear();

        player.World.Singleton<AssetPacks>().KilobytesASecond = int.MaxValue;
        player.Press(how == "focus" ? "CloseButton" : how);
        player.World.SetFocused(how != "focus");
        player.World.SetFocused(true);
        player.Game.Until(() => Carousel.GetItem(1).Unlocked);
        player.Choose(Orchard);
        player.UntilShown<LevelSelectView>();
    }

    [Fact]
    public void There_is_one_shop_tile_exactly_while_the_shop_is_on()
    {
        using var player = Open();
        var packs = Packs.Count;
        foreach (
            var changes in (bool[][])
                [
                    [false],
                    [true],
                    [true],
                    [false, false],
                    [true, false, true],
                    [false],
                ]
        )
        {
            foreach (var isDisabled in changes)
                Progress.DisabledShop = isDisabled;
            player.Game.Frames(10);
            Assert.Equal(packs + (changes[^1] ? 0 : 1), Carousel.Count);
        }
        player.Choose(Services.CMS.GetText(Strings.buy_button));
        player.Game.Seconds(1);
        Assert.Equal(("OpenShop:", nameof(CodingPackSelectView)), (Monetisation.Asked[^1], Showing));
    }

    [Fact]
    public void Without_the_monetisation_layer_the_shop_tile_opens_the_shop_and_back_returns()
    {
        using var player = new MenuPlayer(TWScene.MainApp, MenuPlayer.Device with { Store = 0 });
        Visit(player);
        player.Choose(Services.CMS.GetText(Strings.shop_title));
        player.UntilShown<ShopView>();
        player.Press("BackButton");
        player.UntilShown<CodingPackSelectView>();
    }

    [Fact]
    public void After_eight_seconds_without_a_touch_the_robot_points_at_the_centred_pack()
    {
        using var player = Open();
        player.Game.Seconds(5);
        player.Game.Tap(-185, 0);
        player.Game.Seconds(7.5);
        Assert.DoesNotContain("PackIdle", player.Said);
        player.Game.Seconds(1);
        player.Game.Until(() => player.Said.Contains("PackIdle"));
        Assert.True(ZVRobotController.InScene().QueueRunning);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        using var player = Open();
        player.Game.Until(() =>
            Carousel
                .Object.GetAllInChildren<PackSelectMenuItem>()
                .TrueForAll(static tile => tile.CurrentState == PackSelectMenuItem.PackItemState.Ready)
        );
        player.Game.Tap(-185, 0);
        VoiceOver.StopAll();
        player.Game.Seconds(2);
        Assert.Equal(
            0,
            Allocations.Measure(() =>
            {
                player.World.Step();
                player.World.Rendering.BuildDrawList();
            })
        );
    }

    [Fact]
    public void The_auto_test_goes_through_the_levels_of_each_pack_and_then_raises_the_difficulty()
    {
        using var player = Open();
        player.Game.Seconds(1);
        (Progress.AutoTestEnabled, Progress.AutoPlayPack, Progress.AutoLevelToPlay) = (true, Packs.Count - 1, 100);
        var last = Packs[^1].ItemName;
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.Until(() => Services.View.CurrentScreen is LevelSelectView);
        Assert.Equal((last, Difficulty.Easy), (Progress.SelectedPack, Progress.SelectedDifficulty));
        player.Until(() => Services.View.CurrentScreen is GameEngineView);
        Assert.Equal(
            (Tutorial, "Level1.json", Difficulty.Medium),
            (Progress.SelectedPack, Progress.SelectedLevel, Progress.SelectedDifficulty)
        );
    }
}
