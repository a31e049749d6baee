using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

/// <summary>The hub, the loader that opens it, and the backdrop that the menu screens share.</summary>
public sealed class HubTests
{
    static MenuPlayer OpenMenus(Action request)
    {
        var player = new MenuPlayer(TWScene.MainApp);
        request();
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        return player;
    }

    static MenuPlayer OpenHub()
    {
        var player = OpenMenus(static () => Progress.LoadCarvollSelect = true);
        player.UntilShown<CarvollSelectView>();
        return player;
    }

    static UiRect Backdrop =>
        Services.View.GetOverlay<MenuBackgroundOverlay>()!.Object.Require<UiRect>("UICanvas/Background");

    [Theory]
    [InlineData("", nameof(ProfileSelectView))]
    [InlineData("hub", nameof(CarvollSelectView))]
    [InlineData("packs", nameof(CodingPackSelectView))]
    [InlineData("levels", nameof(LevelSelectView))]
    public void The_menu_scene_opens_the_screen_that_was_asked_for(string request, string screen)
    {
        using var player = OpenMenus(() =>
        {
            if (request == "hub")
                Progress.LoadCarvollSelect = true;
            else if (request == "packs")
                Progress.LoadPackSelect = true;
            else
                Progress.LoadLevelSelect = request == "levels";
        });
        player.UntilSettled();
        Assert.Equal(screen, Showing);
    }

    [Theory]
    [InlineData(false, "menu-panel-2 menu-panel-3")]
    [InlineData(true, "menu-panel-1 menu-panel-2")]
    public void The_backdrop_slides_by_one_panel_and_back(bool skippedAge, string panels)
    {
        using var player = OpenMenus(() =>
            (Progress.LoadCarvollSelect, Progress.SkippingDifficultySelectAfterProfileSelect) = (true, skippedAge)
        );
        player.Choose("Coding");
        player.Game.Seconds(0.45);
        Assert.InRange(Backdrop.AnchoredPosition.X, -550, -350);
        player.UntilShown<CodingPackSelectView>();
        Assert.Equal((-912, panels), (Backdrop.AnchoredPosition.X, Panels()));
        player.BackKey();
        player.UntilShown<CarvollSelectView>();
        Assert.Equal((0, panels), (Backdrop.AnchoredPosition.X, Panels()));

        static string Panels() =>
            string.Join(" ", Backdrop.Object.GetAllInChildren<Image>().Select(static it => it.Sprite!.Name));
    }

    [Fact]
    public void The_robot_points_at_the_centred_mode_while_the_player_waits_and_leaves_with_the_screen()
    {
        using var player = OpenHub();
        player.Game.Until(static () => ZVRobotController.InScene().QueueRunning);
        player.Choose("Coding");
        player.UntilShown<CodingPackSelectView>();
        Assert.False(ZVRobotController.InScene().QueueRunning);
    }

    [Fact]
    public void A_refused_choice_leaves_the_hub_usable()
    {
        using var player = OpenHub();
        player.Game.Until(() => player.Said.Contains("CarvollSelectIdle"));
        Monetisation.Refuses = true;
        player.Choose("Coding");
        player.Game.Seconds(1);
        Assert.Equal((nameof(CarvollSelectView), ""), (Showing, player.TakeEvents()));
        Assert.Equal("CarvollSelected:Coding", Monetisation.Asked[^1]);
        player.BackKey();
        player.UntilShown<ProfileSelectView>();
    }

    [Fact]
    public void A_choice_in_the_frame_the_tile_appears_is_made_once()
    {
        using var player = OpenMenus(static () => Progress.LoadCarvollSelect = true);
        player.Until(() => Services.View.CurrentScreen is CarvollSelectView && Carousel.GetSelected() is not null);
        for (var tap = 0; tap < 8; tap++)
            player.Game.Tap(0, 0);
        player.UntilShown<PackSelectView>();
        Assert.Equal("GameModeSelected", player.TakeEvents());
    }

    [Theory]
    [InlineData("Coding")]
    [InlineData("Driving")]
    public void The_name_of_the_chosen_mode_is_said_to_its_end(string mode)
    {
        // The Spanish names last longer than the change of screens.
        using var player = new MenuPlayer(
            TWScene.GameMenu,
            MenuPlayer.Device with
            {
                Locale = "es_ES",
            },
            prepare: static _ =>
            {
                AddPlayer(0, "avatar-cat");
                GameService.FileManager.LoadSaveData();
                Progress.LoadCarvollSelect = true;
            }
        );
        var finished = new List<string>();
        Services.Sound.VOChannel.OnAudioComplete.Add(finished.Add);
        player.Choose(mode);
        player.Until(() => player.Said[^1] is "PackFirstMission" or "DrivingTutorialIdle");
        Assert.Equal(mode == "Coding" ? "CodingTitle" : "RacingTitle", finished[^1]);
    }
}
