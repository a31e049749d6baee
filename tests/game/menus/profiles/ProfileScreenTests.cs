using System.Numerics;

namespace Zorvane.Tests;

public sealed class ProfileScreenTests
{
    static readonly string[] _pictures = ["avatar-owl", "avatar-cat", "avatar-lion"];

    static MenuPlayer Start(int players, string? data = null) =>
        new(
            TWScene.GameMenu,
            data: data,
            prepare: _ =>
            {
                for (var id = 0; id < players; id++)
                    MenuPlayer.AddPlayer(id, _pictures[id]);
            }
        );

    /// <summary>Returns the picture on each house, and "new" for the free one.</summary>
    static string Houses(MenuPlayer player) =>
        string.Join(
            " ",
            player
                .World.FindAll<ProfileCreationButton>()
                .OrderBy(static house => house.Object.Position.X)
                .Select(static house =>
                    house.IsNew ? "new" : house.Object.Require<Image>("Look/Existing/ProfileIcon").Sprite!.Name[7..]
                )
        );

    static void OpenPictures(MenuPlayer player)
    {
        player.Tap(player.World.FindAll<ProfileCreationButton>().Single(static house => house.IsNew).Name);
        player.Game.Seconds(2.1);
    }

    static void Delete(MenuPlayer player, int slot)
    {
        player.Press($"DeleteButton{slot}");
        player.AnswerGate();
        player.Press("YesButton");
    }

    static void BackToProfiles(MenuPlayer player)
    {
        for (var press = 0; press < 20 && Services.View.CurrentScreen is not ProfileSelectView; press++)
        {
            player.BackKey();
            player.UntilSettled();
        }
        player.UntilShown<ProfileSelectView>();
    }

    [Fact]
    public void Behind_a_popup_nobody_is_prompted()
    {
        using var player = Start(players: 1);
        player.Game.Seconds(8);
        Services.View.RequestOverlay<DevicePopup>();
        player.Said.Clear();
        player.Game.Seconds(25);
        Assert.Empty(player.Said);
        Services.View.RequestOverlayClose<DevicePopup>();
        player.Until(() => player.Said.Contains("ProfileIdle"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void The_guide_shows_himself_at_once_only_to_the_first_player(int players)
    {
        using var player = Start(players);
        player.Game.Seconds(1);
        Assert.Equal(players == 0, ZVRobotController.InScene().ZVRobot.Active);
    }

    [Theory]
    [InlineData("3", Difficulty.Easy)]
    [InlineData("4", Difficulty.Easy)]
    [InlineData("5", Difficulty.Medium)]
    [InlineData("6", Difficulty.Medium)]
    [InlineData("7", Difficulty.Hard)]
    public void A_new_player_picks_a_picture_and_an_age_once(string age, Difficulty difficulty)
    {
        using var player = Start(players: 0);
        Assert.Equal("new", Houses(player));
        OpenPictures(player);
        player.Game.Tap(-210, 0);
        player.Game.Seconds(0.6);
        player.Game.Tap(0, 0);
        player.UntilShown<DifficultySelectView>();
        Assert.Equal(
            ["PicturePicked", "AgeSelectIntro"],
            player.Said.SkipWhile(list => list != "PicturePicked").Take(2)
        );
        player.Tap(age);
        player.UntilShown<CarvollSelectView>();
        var saved = Services.Save.LoadUserProfile(0);
        Assert.Equal(("avatar-hare", 0, difficulty), (saved.ProfileImage, saved.SlotID, saved.Difficulty));

        BackToProfiles(player);
        Assert.Equal("hare new", Houses(player));
        player.Tap("Profile0");
        player.Game.Seconds(1);
        Assert.Equal(1, player.UntilShown<CarvollSelectView>().GetViewIndex());
    }

    [Theory]
    [InlineData(30, true)]
    [InlineData(45, false)]
    public void The_picker_offers_the_unused_pictures_and_takes_only_a_steady_tap(float travel, bool chooses)
    {
        using var player = Start(players: 2);
        OpenPictures(player);
        var menu = player.World.Find<ProfileCreationMenu>()!;
        var offered = Enumerable.Range(0, menu.Count).Select(i => menu.GetItem(i).GetData()!.ItemName[7..]);
        Assert.Equal("hare elephant lion octopus panda dragon", string.Join(" ", offered));
        var centre = player.World.Display.Size / 2;
        player.World.Input.Press(0, centre);
        player.Game.Frames(2);
        player.World.Input.Release(0, centre + new Vector2(0, travel));
        player.Game.Frames(2);
        Assert.Equal(chooses ? 3 : 2, Services.Save.GetNumberOfProfiles());
    }

    [Fact]
    public void Backing_out_of_the_pictures_leaves_no_player_and_back_waits_for_each_slide()
    {
        using var player = Start(players: 1);
        player.Tap("Profile1");
        for (var press = 0; press < 4; press++)
            player.BackKey();
        Assert.Equal("", Houses(player));
        player.Game.Seconds(0.5);
        player.BackKey();
        player.Game.Tap(0, 0);
        player.BackKey();
        player.Game.Seconds(0.5);
        Assert.Equal(("owl new", "ProfileSelectView"), (Houses(player), MenuPlayer.Showing));
        player.BackKey();
        player.UntilShown<TitleView>();
    }

    [Fact]
    public void A_second_tap_while_the_screen_leaves_starts_and_deletes_nobody_else()
    {
        using var player = Start(players: 3);
        player.Tap("Profile1");
        // Resuming switches a screen's inputs on.
        Services.State.PauseGame(false);
        player.Tap("Profile2");
        player.Tap("DeleteButton2");
        player.UntilShown<CarvollSelectView>();
        Assert.Equal((1, "CarvollSelectView"), (Services.Save.GetActiveProfile().ProfileID, MenuPlayer.Showing));
        Assert.Contains("ProfilePicked", player.Said);
    }

    [Fact]
    public void A_deleted_player_stays_deleted_and_the_others_close_ranks()
    {
        using var data = new TemporaryFolder();
        using (var player = Start(players: 3, data.Path))
        {
            Assert.Equal("owl cat lion", Houses(player));
            GameService.Data.SwitchProfile(1);
            Delete(player, slot: 1);
            Assert.Equal("owl lion new", Houses(player));
            Assert.Equal(1, Services.Save.LoadUserProfile(2).SlotID);
            player.World.Quit();
        }
        using var restarted = Start(players: 0, data.Path);
        Assert.Equal("owl lion new", Houses(restarted));
    }

    [Theory]
    [InlineData("2020", null)]
    [InlineData(null, null)]
    [InlineData("1990", "NoButton")]
    [InlineData("1990", null)]
    public void A_deletion_that_is_given_up_keeps_the_player_and_the_screen_goes_on(string? year, string? answer)
    {
        using var player = Start(players: 1);
        player.Press("DeleteButton0");
        Assert.Equal(
            Services.CMS.GetText(Strings.profileCopy_DeleteProfilePopup_WhatYear),
            Services.View.GetOverlay<ParentsGate>()!.Object.Require<Text>("Canvas/SafeArea/Panel/Canvas/Question").Value
        );
        player.Game.Seconds(6);
        player.Said.Clear();
        player.Game.Seconds(11);
        Assert.Empty(player.Said);
        if (year is not null)
            player.AnswerGate(year);
        if (answer is not null)
            player.Press(answer);
        else if (year != "2020")
            player.BackKey();
        Assert.Equal(("owl new", "ProfileSelectView"), (Houses(player), MenuPlayer.Showing));
        player.Game.Seconds(10.5);
        Assert.Equal(["ProfileIdle"], player.Said);
        player.Tap("Profile0");
        player.UntilShown<CarvollSelectView>();
    }

    [Fact]
    public void A_profile_that_cannot_be_opened_keeps_its_id_and_a_failed_deletion_says_so()
    {
        using var player = Start(players: 3);
        using var locked = File.Open(
            Services.Save.GetProfileFilename(1),
            FileMode.Open,
            FileAccess.Read,
            FileShare.None
        );
        Delete(player, slot: 1);
        player.Game.Seconds(0.5);
        Assert.Equal(("owl cat lion", "ProfileSelectView DevicePopup"), (Houses(player), MenuPlayer.Showing));
        Assert.Null(player.Button("DeleteButton1"));
        Assert.Contains("can't be opened", player.Game.TakeError());
    }

    [Fact]
    public void While_no_id_is_free_there_is_no_house_for_a_new_player()
    {
        using var player = Start(players: 3);
        var path = Services.Save.GetProfileFilename(1);
        using var locked = File.Open(path, FileMode.Open, FileAccess.Read, FileShare.None);
        File.Delete(path + ".copy");
        player.Tap("Profile0");
        player.UntilShown<CarvollSelectView>();
        BackToProfiles(player);
        Assert.Equal("owl lion", Houses(player));
        Assert.Contains("can't be opened", player.Game.TakeError());
    }

    [Theory]
    [InlineData("Profile0", false)]
    [InlineData("Profile1", true)]
    public void A_proposed_difficulty_stays_with_the_player_who_earned_it(string house, bool isKept)
    {
        using var player = Start(players: 2);
        MenuPlayer.Progress.RequestChangeDifficulty = true;
        player.Tap(house);
        Assert.Equal(isKept, MenuPlayer.Progress.RequestChangeDifficulty);
    }

    /// <summary>Creates, plays, deletes and restarts in a random order, and compares with a list kept beside the game.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Three_players_never_see_or_change_each_others_progress(int seed)
    {
        var random = new Random(seed);
        using var data = new TemporaryFolder();
        var expected = new List<(string Picture, List<int> Stars)>();
        var player = Start(players: 0, data.Path);
        try
        {
            for (var step = 0; step < 16; step++)
            {
                var slot = step < 3 ? step : random.Next(Math.Min(3, expected.Count + 1));
                var action = random.Next(5);
                if (slot < expected.Count && action == 0)
                {
                    Delete(player, slot);
                    expected.RemoveAt(slot);
                }
                else
                {
                    if (slot == expected.Count)
                        expected.Add((CreatePlayer(player), []));
                    else
                        player.Tap($"Profile{slot}");
                    player.UntilShown<CarvollSelectView>();
                    PlayNextLevel(expected[slot].Stars, random.Next(1, 4));
                    BackToProfiles(player);
                }
                if (action <= 1)
                {
                    player.World.Quit();
                    player.Dispose();
                    player = Start(players: 0, data.Path);
                }
                var houses = expected.Select(static each => each.Picture).Append("new").Take(3);
                Assert.Equal(string.Join(" ", houses), Houses(player));
            }
        }
        finally
        {
            player.Dispose();
        }
    }

    static string CreatePlayer(MenuPlayer player)
    {
        OpenPictures(player);
        player.Game.Tap(0, 0);
        player.UntilShown<DifficultySelectView>();
        player.Tap("3");
        return Services.Save.GetActiveProfile().ProfileImage![7..];
    }

    static void PlayNextLevel(List<int> earned, int stars)
    {
        var levels = MenuPlayer.Progress.GetLevelSaveDataForPack(ZVData.TUTORIAL_PACK_NAME);
        Assert.Equal(
            earned,
            levels.Where(static level => level.Completed).Select(static level => level.StarsCollected)
        );
        if (earned.Count == levels.Count)
            return;
        MenuPlayer.Progress.SaveLevelCompleted(ZVData.TUTORIAL_PACK_NAME, levels[earned.Count].LevelName!, stars, 0, 0);
        earned.Add(stars);
    }
}
