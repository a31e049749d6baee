using Zorvane.Racing;
using static Zorvane.LevelSelectScrollMenuData;
using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

public sealed class LevelSelectTests
{
    const string Tutorial = ZVData.TUTORIAL_PACK_NAME;

    static PackData Pack => GameService.FileManager.GetPackDataManifest(Progress.SelectedPack)!;

    static List<LevelSelectScrollMenuData> Tiles => Entries<LevelSelectScrollMenuData>();

    static BaseScrollMenuItem Last => Carousel.GetItem(Carousel.Count - 1);

    static MenuPlayer Open(Action? prepare = null)
    {
        var player = new MenuPlayer(TWScene.MainApp);
        foreach (var scene in (string[])[TWScene.TrackDesigner, TWScene.SandboxMenu])
            player.World.Scenes.Add(scene, () => [GameScenes.Cameras()]);
        prepare?.Invoke();
        Visit(player);
        return player;
    }

    static void Visit(MenuPlayer player)
    {
        VoiceOver.StopAll();
        player.Said.Clear();
        Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.UntilShown<LevelSelectView>();
        player.Until(() => Carousel.GetSelected() is not null);
    }

    static void AssertSays(MenuPlayer player, params string[] lists)
    {
        player.Game.Until(() => player.Said.Count >= lists.Length);
        Assert.Equal(lists, player.Said);
    }

    [Theory]
    [InlineData("another pack")]
    [InlineData("a race")]
    [InlineData("another player's game")]
    public void After_a_level_elsewhere_the_list_opens_at_the_player_s_own_next_level(string elsewhere)
    {
        using var player = new MenuPlayer(TWScene.MainApp);
        AddPlayer(0, "avatar-owl");
        Complete(ZVData.ORCHARD_PACK_NAME, levels: 5);
        Progress.NewUnlockedLevelShownToPlayer();
        // The same file name as in the orchard.
        const string Level = "Level1.json";
        if (elsewhere == "another pack")
            Progress.SelectLevel(Tutorial, Level);
        else if (elsewhere == "a race")
            Progress.Racing.SelectTrack(ZVRacingData.TUTORIAL_PACK, Level);
        else
        {
            AddPlayer(1, "avatar-fox");
            Progress.SelectLevel(ZVData.ORCHARD_PACK_NAME, Level);
            GameService.Data.SwitchProfile(0);
        }
        GameService.Data.CurrentGameMode = GameData.GameModes.Coding;
        Progress.LoadPackSelect = true;
        Services.Scene.MoveToScene(TWScene.GameMenu, immediateLoad: false, manuallyHideLoadingOverlay: false);
        player.UntilShown<CodingPackSelectView>();
        player.Choose(ZVData.ORCHARD_PACK_NAME);
        player.UntilShown<LevelSelectView>();
        player.UntilCarouselRests();
        Assert.Equal("Level6.json", Carousel.GetSelected()!.ItemName);
    }

    [Fact]
    public void After_a_change_of_difficulty_the_list_opens_at_the_level_that_unlocks()
    {
        using var player = new MenuPlayer(
            TWScene.LevelSelect,
            prepare: static _ =>
            {
                AddPlayer(0, "avatar-owl", Difficulty.Medium);
                Complete(Tutorial, levels: 5);
                GameService.DownloadManager.StartDownloadingPacks();
            }
        );
        var screen = new GameScreen(player.Game);
        player.Choose("Level6.json");
        screen.UntilUncovered();
        screen.SolveLevel();
        screen.Tap("ChangeDifficultyButton");
        player.Game.Seconds(2);
        screen.Tap("Easy");
        player.UntilShown<LevelSelectView>();
        player.UntilCarouselRests();
        Assert.Equal("Level7.json", Carousel.GetSelected()!.ItemName);
    }

    [Theory]
    [InlineData("Level3.json")]
    [InlineData("Level6.json")]
    public void A_level_not_yet_solved_in_this_difficulty_is_in_the_centre_again_after_it(string level)
    {
        using var player = Open(() =>
        {
            Complete(Tutorial, levels: 5);
            Progress.NewUnlockedLevelShownToPlayer();
            Progress.SetDifficulty(Difficulty.Medium, track: false, manual: false);
            Progress.SelectLevel(Tutorial, level);
        });
        player.UntilCarouselRests();
        Assert.Equal(level, Carousel.GetSelected()!.ItemName);
    }

    [Theory]
    [InlineData("OrchardPack", "level-island")]
    [InlineData("SnowPack", "level-island-snow")]
    [InlineData("RacingHarbourPack", "level-island-harbour")]
    public void The_tiles_stand_on_the_ground_of_their_pack(string pack, string island)
    {
        using var player = Open(() => Progress.SelectedPack = pack);
        Assert.All(
            Carousel.Object.GetAllInChildren<Image>().Where(static image => image.Name == "Island"),
            image => Assert.Equal(island, image.Sprite!.Name)
        );
    }

    [Theory]
    [InlineData(null)]
    [InlineData("NoSuchPack")]
    public void Without_a_pack_the_tutorial_is_listed_and_only_its_first_level_opens(string? pack)
    {
        using var player = Open(() => Progress.SelectedPack = pack);
        player.Choose("Level3.json");
        player.Game.Seconds(0.5);
        Assert.Equal((0, "PackMissionLocked"), (Carousel.SelectedIndex, player.Said[^1]));
        Assert.Equal(0.33f, Carousel.GetItem(1).Object.Require<CanvasGroup>().Alpha);
        Assert.Equal(1, Carousel.GetItem(1).Object.Require<Image>("Padlock").EffectiveColor.A);

        Monetisation.Refuses = true;
        player.Game.Tap(0, 0);
        player.Game.Seconds(1);
        Assert.Equal(nameof(LevelSelectView), Showing);
        Monetisation.Refuses = false;
        player.Game.Tap(0, 0);
        player.Game.Tap(0, 0);
        player.UntilShown<GameEngineView>();
        Assert.Equal((Tutorial, "Level1.json"), (Progress.SelectedPack, Progress.SelectedLevel));
        Assert.Equal(
            ["CodingLevelStart:10", "CodingLevelStart:10"],
            Monetisation.Asked.TakeLast(3).Where(static it => it.StartsWith('C'))
        );
    }

    [Theory]
    [InlineData(false, "1 2 3 4", 3)]
    [InlineData(true, "1 3 4 5", 2)]
    public void The_next_level_is_centred_and_unlocks_once(bool secondHasExpired, string numbers, int centred)
    {
        using var player = Open(() =>
        {
            Complete(Tutorial, levels: 3);
            if (secondHasExpired)
                Pack.ExpiringLevels = [new ExpiringLevelData { LevelName = "Level2.json", ExpiryData = "2026-01-01" }];
        });
        Assert.Equal(numbers, string.Join(" ", Tiles.Take(4).Select(static tile => tile.LevelName)));
        var first = Carousel.GetItem(0).Object;
        Assert.Equal([true, true, false], first.Require("Stars").Children.Select(static star => star.Active));
        Assert.Equal("rennic_emblem", first.Require("Emblem").GetAllInChildren<Image>()[1].Sprite!.Name);

        var next = Carousel.GetItem(centred);
        var colours = next.Object.Require<CanvasGroup>();
        player.Until(() => colours.Alpha > 0.34f);
        Assert.Equal(1, colours.Alpha);
        player.Game.Seconds(1.05);
        Assert.True(next.Object.Require<SpriteAnimationVFX>("UnlockVFX").Playing);
        Assert.Equal("Level4.json", Carousel.GetSelected()!.ItemName);
        AssertSays(player, "LevelSelectUnlockLevel", "LevelSelectPickLevel");

        Visit(player);
        Assert.True(Carousel.GetItem(centred).Unlocked);
        AssertSays(player, "LevelSelectPickLevel");
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(9, false)]
    [InlineData(9, true)]
    public void A_new_level_can_be_chosen_as_soon_as_the_list_takes_taps(int completed, bool isResized)
    {
        using var player = Open(() => Complete(ZVData.ORCHARD_PACK_NAME, completed));
        if (isResized)
            player.World.Display.Resize(1024, 768);
        player.Until(static () => Carousel.Object.Require<ScrollView>().Enabled);
        Monetisation.Refuses = true;
        player.Game.Tap(0, 0);
        Assert.Equal($"Level{completed + 1}.json", Progress.SelectedLevel);
    }

    [Fact]
    public void After_the_last_level_a_tap_plays_on_although_the_key_has_not_been_found()
    {
        using var player = Open(static () => Complete(Tutorial));
        player.UntilCarouselRests();
        Monetisation.Refuses = true;
        player.Game.Tap(0, 0);
        Assert.StartsWith("CodingLevelStart:", Monetisation.Asked[^1]);
    }

    [Theory]
    [InlineData(2, 2)]
    [InlineData(100, -1)]
    public void A_new_key_is_celebrated_once_and_opens_the_hidden_level(int completed, int waiting)
    {
        using var player = Open(() => Complete(Tutorial, completed, keys: 1));
        var popup = Services.View.GetOverlay<EasterEggUnlockedPopup>()!;
        var key = popup.Object.Require("UICanvas/SafeArea/key");
        var frame = Services.View.CurrentScreen!.Object.Require("UICanvas/SafeArea/EasterEgg/Frame");
        player.Game.Seconds(2);
        player.Game.Tap(-185, 0);
        Assert.False(Last.Unlocked);
        player.Until(() => !key.Active);
        Assert.Equal((frame.Position.X, frame.Position.Y), (key.Position.X, key.Position.Y));
        Assert.Equal("EasterEgg", Carousel.GetSelected()!.ItemName);
        player.Game.Seconds(1.2);
        Assert.True(Last.Unlocked);
        Assert.Equal(waiting < 0, Carousel.GetItem(Math.Max(0, waiting)).Unlocked);

        player.Until(() => !popup.Exists());
        player.Game.Frames(2);
        Assert.True(Carousel.GetItem(0).Unlocked);
        player.UntilCarouselRests();
        Assert.Equal(waiting < 0 ? Carousel.Count - 1 : waiting, Carousel.SelectedIndex);
        Assert.True(Carousel.GetItem(Carousel.SelectedIndex).Unlocked);

        GameService.Data.SetActiveProfile();
        Visit(player);
        Assert.False(Services.View.IsOverlayShowing<EasterEggUnlockedPopup>());
        player.Choose("EasterEgg");
        player.UntilShown<GameEngineView>();
        Assert.Equal((Pack.EasterEggLevels[0], true), (Progress.SelectedLevel, Progress.IsEasterEggLevel));
        Assert.Equal("CodingLevelStart:EasterEgg", Monetisation.Asked[^1]);
        Assert.Equal($"PackName={Pack.TrackingID}", player.EventParameters["EasterEggLevelStarted"]);

        // It hasn't been solved.
        Visit(player);
        player.UntilCarouselRests();
        Assert.Equal("EasterEgg", Carousel.GetSelected()!.ItemName);
    }

    [Fact]
    public void Going_back_during_the_celebration_keeps_the_key()
    {
        using var player = Open(static () => Complete(Tutorial, 2, keys: 1));
        player.BackKey();
        player.UntilShown<CodingPackSelectView>();
        player.Choose(Tutorial);
        player.UntilShown<LevelSelectView>();
        player.UntilCarouselRests();
        player.Game.Seconds(1);
        Assert.True(Last.Unlocked && Carousel.GetItem(2).Unlocked);
    }

    [Fact]
    public void After_going_back_during_the_celebration_a_track_left_without_a_race_is_in_the_centre_again()
    {
        using var player = Open(static () => Complete(Tutorial, 2, keys: 1));
        GameService.Data.CurrentGameMode = GameData.GameModes.Racing;
        player.BackKey();
        player.UntilShown<RacingPackSelectView>();
        player.Choose(ZVRacingData.TUTORIAL_PACK);
        player.UntilShown<LevelSelectView>();
        player.Choose("Level1.json");
        player.Until(static () => Services.Scene.GetCurrentItem(pop: false) == TWScene.TrackDesigner);
        player.UntilSettled();
        Visit(player);
        player.UntilCarouselRests();
        Assert.Equal("Level1.json", Carousel.GetSelected()!.ItemName);
    }

    [Fact]
    public void A_finished_pack_is_praised_and_its_pictures_are_freed_on_leaving()
    {
        using var player = Open(static () => Complete(ZVData.ORCHARD_PACK_NAME));
        AssertSays(player, "LevelSelectAllLevelsComplete", "LevelSelectPlayLevelsAgain");
        Assert.Equal(Carousel.Count - 1, Carousel.SelectedIndex);
        var picture = Services.View.CurrentScreen!.Object.Require<RawImage>("BGCanvas/BG").Texture!;
        Assert.Equal(1920, picture.Width);
        player.BackKey();
        player.UntilShown<CodingPackSelectView>();
        Assert.False(picture.Exists());
    }

    [Fact]
    public void Behind_a_popup_the_guide_gives_no_hints_and_one_that_opens_sends_him_away()
    {
        using var player = Open();
        player.Until(() => ZVRobotController.InScene().ZVRobot.Active);
        var data = new SObject();
        data.AddBool(DifficultyChangePopup.OpenedFromSettings, true);
        Services.View.RequestOverlay<DifficultyChangePopup>(data);
        player.Game.Seconds(1.5);
        player.Said.Clear();
        for (var second = 0; second < 40; second++)
        {
            Assert.False(ZVRobotController.InScene().ZVRobot.Active);
            player.Game.Seconds(1);
        }
        Assert.Empty(player.Said);
        player.BackKey();
        player.Until(() => player.Said.Contains("LevelSelectIdle"));
    }

    static void Race(int levels, int objectives)
    {
        Progress.SelectedPack = ZVRacingData.TUTORIAL_PACK;
        GameService.FileManager.LoadSaveData();
        foreach (var record in Progress.Racing.GetPackSaveData(Progress.SelectedPack)!.Levels!.Take(levels))
            (record.Unlocked, record.Completed, record.ObejctivesCollected) = (true, true, objectives);
    }

    [Fact]
    public void A_racing_pack_opens_the_designer_whatever_the_game_mode_was()
    {
        using var player = Open(static () => Race(levels: 0, objectives: 0));
        Assert.Equal((true, LockDefinition.Locked), (Tiles[^1].Sandbox, Tiles[^1].LockState));
        AssertSays(player, "DrivingTutorialLevelSelectIntro", "DrivingTutorialLevelSelectIntro");
        Progress.Racing.CurrentTrack = "an earlier track";
        player.Choose(Pack.Pack[0]);
        Assert.Equal(
            (TWScene.TrackDesigner, Pack.Pack[0], "", GameData.GameModes.Racing),
            (
                Services.Scene.PreviousScene,
                Progress.Racing.CurrentSelectedLevel,
                Progress.Racing.CurrentTrack,
                GameService.Data.CurrentGameMode
            )
        );
        Assert.Equal($"RacingLevelStart:{Pack.TrackingID}0", Monetisation.Asked[^1]);
    }

    [Theory]
    [InlineData(3, "DrivingLevelSelectPlayAgain_1")]
    [InlineData(2, "DrivingLevelSelectPlayAgain_2")]
    public void A_finished_racing_pack_suggests_the_sandbox_with_every_fourth_prompt(int objectives, string line)
    {
        using var player = Open(() => Race(levels: 100, objectives));
        player.Game.Until(() => Services.Sound.VOChannel.IsPlaying(line));
        AssertSays(player, "LevelSelectAllLevelsComplete", "DrivingLevelSelectPlayAgain");
        player.Said.Clear();
        AssertSays(player, "LevelSelectIdle", "LevelSelectIdle", "LevelSelectIdle", "MyTracksIdle");
        player.UntilCarouselRests();
        player.Game.Tap(0, 0);
        Assert.Equal(
            (TWScene.SandboxMenu, RacingEngineMode.Sandbox),
            (Services.Scene.PreviousScene, Progress.Racing.CurrentMode)
        );
    }

    [Fact]
    public void A_newly_earned_sandbox_is_centred_and_announced_once()
    {
        using var player = Open(static () =>
        {
            Race(levels: 100, objectives: 1);
            Progress.Racing.HasTutorialLevelBeenRecentlyCompleted = true;
        });
        AssertSays(player, "MyTracksUnlock");
        player.UntilCarouselRests();
        Assert.Equal(("Sandbox", LockDefinition.JustUnlocked), (Carousel.GetSelected()!.ItemName, Tiles[^1].LockState));
        Visit(player);
        Assert.Equal(LockDefinition.Unlocked, Tiles[^1].LockState);
    }
}
