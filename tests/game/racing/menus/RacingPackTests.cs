using Zorvane.Racing;
using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

/// <summary>The racing pack screen, and the tiles of a racing pack's level list.</summary>
public sealed class RacingPackTests
{
    const string Tutorial = ZVRacingData.TUTORIAL_PACK;
    const string Snow = "RacingSnowPack";

    static MenuPlayer Open(Action? prepare = null) =>
        new(
            TWScene.GameMenu,
            prepare: _ =>
            {
                GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
                Progress.LoadPackSelect = true;
                prepare?.Invoke();
            }
        );

    static void Visit(MenuPlayer player)
    {
        player.Said.Clear();
        Progress.LoadPackSelect = true;
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.UntilCarouselRests();
    }

    static List<PackSelectDataItem> Tiles => [.. Entries<PackSelectDataItem>().Where(static entry => !entry.IsShop)];

    static PackSelectDataItem Centred => (PackSelectDataItem)Carousel.GetSelected()!;

    [Fact]
    public void The_tutorial_opens_the_other_packs_and_the_track_builder_which_is_announced_once()
    {
        using var player = Open(static () => CompleteTracks(levels: 5));
        player.UntilCarouselRests();
        Assert.Equal([Tutorial, "RacingHarbourPack", Snow], Tiles[..^1].Select(static tile => tile.ItemName));
        Assert.Equal([false, true, true, true], Tiles.Select(static tile => tile.Locked));
        Assert.Equal(["DrivingTutorialIdle"], player.Said);

        CompleteTracks(levels: 6);
        Visit(player);
        Assert.DoesNotContain(Tiles, static tile => tile.Locked);
        Assert.True(Centred.IsTrackBuilder);
        Assert.Equal(["MyTracksUnlock"], player.Said);

        Visit(player);
        Assert.DoesNotContain(Tiles, static tile => tile.Locked);
        Assert.Equal((Tutorial, "PackPickMission"), (Centred.ItemName, Assert.Single(player.Said)));
    }

    [Fact]
    public void A_linked_pack_comes_before_the_announcement_and_an_expired_pack_has_no_tile()
    {
        using var player = Open(static () =>
        {
            CompleteTracks(levels: 6);
            Progress.PackToSelectFromDeeplink = Snow;
            var expired = GameService.FileManager.GetPackDataManifest("RacingHarbourPack")!;
            (expired.StartDate, expired.EndDate) = ("01/01/2026", "31/05/2026");
        });
        player.UntilCarouselRests();
        Assert.Equal((Snow, 1, ""), (Centred.ItemName, Carousel.SelectedIndex, Progress.PackToSelectFromDeeplink));
        Assert.Empty(player.Said);
    }

    [Theory]
    [InlineData(5, "PackIdle")]
    [InlineData(6, "MyTracksIdle")]
    public void After_the_tutorial_every_fourth_prompt_leads_to_the_track_builder(int levels, string fourth)
    {
        using var player = Open(() =>
        {
            CompleteTracks(levels);
            Progress.Racing.HasTutorialLevelBeenRecentlyCompleted = false;
        });
        for (var lines = 2; lines <= 5; lines++)
            player.Until(() => player.Said.Count == lines);
        Assert.Equal(["PackIdle", "PackIdle", "PackIdle", fourth], player.Said[1..]);
        player.UntilCarouselRests();
        Assert.Equal(levels == 6, Centred.IsTrackBuilder);
    }

    [Fact]
    public void The_hub_leads_to_racing_and_the_track_builder_to_my_tracks_and_back()
    {
        using var player = Open(static () =>
        {
            CompleteTracks(levels: 6);
            GameService.Data.CurrentGameMode = GameData.GameModes.Coding;
            Progress.LoadCarvollSelect = true;
        });
        player.Choose("Driving");
        player.UntilShown<RacingPackSelectView>();
        player.UntilCarouselRests();
        player.Game.Tap(0, 0);
        player.UntilShown<SandboxLevelSelectView>();
        Assert.Equal("GameModeSelected PackSelected", player.TakeEvents());
        Assert.Equal(RacingEngineMode.Sandbox, Progress.Racing.CurrentMode);
        player.BackKey();
        player.UntilShown<RacingPackSelectView>();
        Assert.Equal(RacingEngineMode.Premade, Progress.Racing.CurrentMode);
    }

    [Theory]
    [InlineData(0, "False False False")]
    [InlineData(2, "True True False")]
    [InlineData(4, "True True True")]
    public void A_track_shows_its_objectives_and_score_and_a_locked_one_leads_back(int objectives, string emblems)
    {
        using var player = new MenuPlayer(TWScene.LevelSelect, prepare: _ => CompleteTracks(levels: 1, objectives));
        player.UntilCarouselRests();
        var tile = Carousel.GetItem(0).Object;
        Assert.Equal(emblems, string.Join(" ", tile.Require("Stars").Children.Select(static star => star.Active)));
        Assert.Equal("UI_objective_emblem", tile.Require<Image>("Stars/Left").Sprite?.Name);
        Assert.Equal(("1", "40"), (tile.Require<Text>("Title/Text").Value, tile.Require<Text>("ScoreBox/Score").Value));

        player.Choose("Level3.json");
        player.Game.Seconds(0.6);
        Assert.Equal((nameof(LevelSelectView), 1), (Showing, Carousel.SelectedIndex));
    }

    [Fact]
    public void A_newly_earned_sandbox_can_be_opened_as_soon_as_the_list_takes_taps()
    {
        using var player = new MenuPlayer(TWScene.LevelSelect, prepare: static _ => CompleteTracks(levels: 6));
        player.Until(static () => Carousel.GetSelected()?.ItemName == "Sandbox");
        var tile = Carousel.GetItem(Carousel.SelectedIndex);
        Assert.Equal(
            ["Island", "SandBox", "Locked"],
            tile.Object.Children.Where(part => part.Active).Select(part => part.Name)
        );
        player.Until(static () => Carousel.Object.Require<ScrollView>().Enabled);
        player.Game.Tap(0, 0);
        player.UntilShown<SandboxLevelSelectView>();
    }
}
