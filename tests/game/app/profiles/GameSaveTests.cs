using System.Text;
using System.Text.Json;

namespace Zorvane.Tests;

public sealed class GameSaveTests : IDisposable
{
    const string Pack = "Meadow";
    static readonly List<string> _levels = ["1.json", "2.json", "3.json"];

    readonly TemporaryFolder _data = new();

    public void Dispose() => _data.Dispose();

    static CancellationToken Cancel => TestContext.Current.CancellationToken;

    string PathOf(int id) => _data[$"user/userprofile{id}/userprofile{id}.json"];

    JsonElement FileOf(int id) => JsonDocument.Parse(File.ReadAllText(PathOf(id))).RootElement;

    /// <summary>Starts the game, runs the action and quits.</summary>
    void Play(Action<GameWorld> action)
    {
        using var game = new GameWorld(_data.Path);
        action(game);
        game.World.Quit();
    }

    /// <summary>Creates and selects a profile with an avatar, and completes its first level.</summary>
    static void Create(int id, int stars)
    {
        var profile = Services.Save.LoadUserProfile(id);
        profile.ProfileImage = $"picture{id}";
        Services.Save.Save(profile);
        Choose(id);
        Complete(stars);
    }

    static void Choose(int id)
    {
        Services.Save.SetActiveProfile(Services.Save.LoadUserProfile(id));
        GameService.Data.SetActiveProfile();
        GameService.Data.ZVData.AddSelectedPackAndLevelIfNotFound(Pack, _levels);
    }

    static void Complete(int stars) => GameService.Data.ZVData.SaveLevelCompleted(Pack, "1.json", stars, 0, 0);

    static int? Stars() => GameService.Data.ZVData.GetLevelSaveDataForPack(Pack).FirstOrDefault()?.StarsCollected;

    [Fact]
    public void The_first_start_leaves_a_whole_file_and_closing_the_game_saves()
    {
        Play(game =>
        {
            Assert.Equal(
                "ProfileID SlotID ProfileAvatarPath Name Muted SelectedLanguage OnboardingComplete locationData "
                    + "ProfileImage DifficultySaveData Difficulty HasTutorialLevelBeenRecentlyCompleted "
                    + "HasTutorialLevelBeenFullyCompleted AmountOfMediumLevelsPlayed DisabledShop UpdatedToV1_1 "
                    + "AmazonDateSinceLastPolledShop HasSetDifficulty HasSeenAppStartInfo RacingDifficultySaveData",
                string.Join(' ', FileOf(0).EnumerateObject().Select(field => field.Name))
            );
            Assert.Equal(-1, FileOf(0).GetProperty("SlotID").GetInt32());
            Assert.Equal(0, FileOf(0).GetProperty("DifficultySaveData").GetArrayLength());

            GameService.Data.ZVData.AmountOfMediumLevelsPlayed = 4;
            game.World.SetPaused(true);
            Assert.Equal(4, FileOf(0).GetProperty("AmountOfMediumLevelsPlayed").GetInt32());
            game.World.SetPaused(false);
            GameService.Data.ZVData.AmountOfMediumLevelsPlayed = 5;
        });
        Assert.Equal(5, FileOf(0).GetProperty("AmountOfMediumLevelsPlayed").GetInt32());
        Assert.Equal(3, FileOf(0).GetProperty("DifficultySaveData").GetArrayLength());
    }

    [Theory]
    [InlineData("cut in half")]
    [InlineData("full of zeros")]
    [InlineData("zeros in one place")]
    [InlineData("empty")]
    [InlineData("gone")]
    [InlineData("no profile")]
    [InlineData("an empty object")]
    [InlineData("null progress")]
    [InlineData("another player's")]
    [InlineData("whole, but its copy is cut in half")]
    public void A_damaged_file_costs_no_level(string damage)
    {
        Play(_ =>
        {
            Create(1, stars: 1);
            Create(0, stars: 3);
        });
        var text = File.ReadAllText(PathOf(0));
        if (damage == "gone")
            File.Delete(PathOf(0));
        else
            File.WriteAllText(
                damage.StartsWith("whole", StringComparison.Ordinal) ? PathOf(0) + ".copy" : PathOf(0),
                damage switch
                {
                    "full of zeros" => new string('\0', text.Length),
                    "zeros in one place" => text.Replace("\"StarsCollected\": 3,", new string('\0', 20)),
                    "empty" => "",
                    "no profile" => "[1, 2]",
                    "an empty object" => "{}",
                    "null progress" => """{ "DifficultySaveData": null }""",
                    "another player's" => File.ReadAllText(PathOf(1)),
                    _ => text[..(text.Length / 2)],
                }
            );

        Play(game =>
        {
            Assert.Equal(3, Stars());
            game.Errors.Clear();
            Choose(1);
            Assert.Equal(1, Stars());
        });
        Assert.Equal("picture0", FileOf(0).GetProperty("ProfileImage").GetString());
        Assert.Equal("picture1", FileOf(1).GetProperty("ProfileImage").GetString());
    }

    [Theory]
    [InlineData("utf-8")]
    [InlineData("utf-16")]
    public void A_file_with_a_byte_order_mark_is_read(string encoding)
    {
        Play(_ => Create(0, stars: 3));
        File.WriteAllText(PathOf(0), File.ReadAllText(PathOf(0)), Encoding.GetEncoding(encoding));
        File.Delete(PathOf(0) + ".copy");
        Play(_ => Assert.Equal(3, Stars()));
    }

    [Fact]
    public void Without_a_good_copy_the_game_starts_with_a_new_player_and_keeps_the_damaged_file()
    {
        Play(_ => Create(0, stars: 3));
        var half = File.ReadAllText(PathOf(0))[..500];
        File.WriteAllText(PathOf(0), half);
        File.WriteAllText(PathOf(0) + ".copy", half);
        Play(game =>
        {
            Assert.Equal(2, game.Errors.Count(error => error.Contains("set aside")));
            game.Errors.Clear();
            Assert.Equal([0, 1, 2], Services.Save.GetEmptyProfileSlots());
        });
        Assert.Equal(half, File.ReadAllText(PathOf(0) + ".aside"));

        File.WriteAllText(PathOf(0), "{}");
        Play(game => Assert.Contains("set aside", game.TakeError()));
        Assert.Equal(half, File.ReadAllText(PathOf(0) + ".aside"));
    }

    [Fact]
    public void A_deletion_that_cannot_be_written_reports_failure()
    {
        Play(game =>
        {
            // A file in the place of the profile's folder stops the write, also for root.
            File.WriteAllText(Path.GetDirectoryName(PathOf(1))!, "");
            Assert.False(GameService.Data.DeleteProfile(1));
            Assert.Contains("isn't saved", game.TakeError());
        });
    }

    /// <summary>Locks a file as another program would. Permissions would not stop a test that runs as root.</summary>
    static FileStream Lock(string path) => File.Open(path, FileMode.Open, FileAccess.Read, FileShare.None);

    /// <summary>Returns the name and time of last write of each file in the profile's folder.</summary>
    List<(string, DateTime)> FolderOf(int id) =>
        [
            .. Directory
                .GetFiles(Path.GetDirectoryName(PathOf(id))!)
                .Order(StringComparer.Ordinal)
                .Select(file => (file, File.GetLastWriteTimeUtc(file))),
        ];

    static void CompleteSecond(int stars) => GameService.Data.ZVData.SaveLevelCompleted(Pack, "2.json", stars, 0, 0);

    static int[] AllStars() =>
        [.. GameService.Data.ZVData.GetLevelSaveDataForPack(Pack).Select(level => level.StarsCollected)];

    [Theory]
    [InlineData("locked", "locked", null)]
    [InlineData("locked", "intact", 3)]
    [InlineData("locked", "missing", null)]
    [InlineData("missing", "locked", null)]
    public void A_profile_that_cannot_be_opened_is_left_alone_and_no_star_is_lost(string file, string copy, int? shown)
    {
        Play(_ => Create(0, stars: 3));
        using (Prepare(PathOf(0), file))
        using (Prepare(PathOf(0) + ".copy", copy))
        {
            var before = FolderOf(0);
            Play(game =>
            {
                Assert.Contains("can't be opened", game.TakeError());
                Assert.Equal(shown, Stars());
                Assert.Equal([1, 2], Services.Save.GetEmptyProfileSlots());
                Assert.Equal([true, false, false], Enumerable.Range(0, 3).Select(Services.Save.IsProfileUnreadable));

                Choose(0);
                Complete(stars: 1);
                CompleteSecond(stars: 2);
                game.World.SetPaused(true);
                Services.Save.SetSlotIDForProfile(0, 2);
                Services.Save.Save(new PlayerProfile { ProfileImage = "newcomer" });
                Services.Save.Save(null, 0);
                Services.Save.ResetActiveProfile();
                Assert.False(GameService.Data.ResetData());
                Assert.False(GameService.Data.DeleteProfile(0));
            });
            // A second start while the profile is still locked.
            Play(game =>
            {
                game.TakeError();
                Assert.Equal([shown ?? 1, 2, 0], AllStars());
            });
            Assert.Equal(before, FolderOf(0));
        }
        Play(_ =>
        {
            Assert.Equal([3, 2, 0], AllStars());
            Assert.Equal("picture0", Services.Save.GetActiveProfile().ProfileImage);
            Assert.True(GameService.Data.ResetData());
        });
        // The pending results were merged once and don't come back after the reset.
        Play(_ => Assert.Null(Stars()));

        static FileStream? Prepare(string path, string state)
        {
            if (state == "missing")
                File.Delete(path);
            return state == "locked" ? Lock(path) : null;
        }
    }

    [Fact]
    public void A_locked_copy_does_not_affect_a_readable_profile()
    {
        Play(_ => Create(0, stars: 1));
        using (Lock(PathOf(0) + ".copy"))
            Play(_ =>
            {
                Assert.False(Services.Save.IsProfileUnreadable(0));
                Complete(stars: 3);
            });
        Play(_ => Assert.Equal(3, Stars()));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_profile_that_becomes_readable_during_play_keeps_old_and_new_results(bool menuReadsIt)
    {
        Play(_ =>
        {
            Create(0, stars: 3);
            Race(stars: 3, time: 50);
        });
        using var file = Lock(PathOf(0));
        using var copy = Lock(PathOf(0) + ".copy");
        Play(game =>
        {
            game.TakeError();
            Choose(0);
            Race(stars: 1, time: 40);
            file.Dispose();
            copy.Dispose();
            if (menuReadsIt)
                Assert.Equal(["picture0", "", ""], Services.Save.GetAllProfileImagesUsed());
            CompleteSecond(stars: 2);
        });
        Play(_ =>
        {
            Assert.Equal([3, 2, 0], AllStars());
            var track = Services.Save.GetActiveProfile().RacingDifficultySaveData!.PackSaveData![0].Levels![0];
            Assert.Equal((3, 40), (track.StarsCollected, track.BestTime));
            Assert.Equal(
                ["reward3", "reward1"],
                GameService.Data.ZVData.Racing.UnseenUnlockedTiles.Select(tile => tile.Sprite)
            );
        });

        static void Race(int stars, int time)
        {
            GameService.Data.Save();
            var track = new RacingLevelSaveData
            {
                LevelName = "track",
                StarsCollected = stars,
                BestTime = time,
            };
            Services.Save.GetActiveProfile().RacingDifficultySaveData!.UnseenUnlockedTiles =
            [
                new() { Sprite = $"reward{stars}" },
            ];
            Services.Save.GetActiveProfile().RacingDifficultySaveData!.PackSaveData =
            [
                new() { PackName = "Races", Levels = [track] },
            ];
            GameService.Data.Save();
        }
    }

    [Fact]
    public void A_save_while_a_profile_is_chosen_again_does_not_write_fallback_progress_over_it()
    {
        Play(_ => Create(0, stars: 3));
        using var file = Lock(PathOf(0));
        using var copy = Lock(PathOf(0) + ".copy");
        Play(game =>
        {
            game.TakeError();
            Choose(0);
            CompleteSecond(stars: 2);
            file.Dispose();
            copy.Dispose();
            Services.Save.SetActiveProfile(Services.Save.LoadUserProfile(0));
            game.World.SetPaused(true);
            GameService.Data.SetActiveProfile();
            Assert.Equal([3, 2, 0], AllStars());
        });
    }

    [Fact]
    public void Results_are_kept_when_the_file_cannot_be_replaced_during_play()
    {
        Play(game =>
        {
            Create(0, stars: 3);
            // A lock stops a rename only on some systems; a folder in the file's place stops it on all.
            File.Delete(PathOf(0));
            Directory.CreateDirectory(PathOf(0));
            CompleteSecond(stars: 2);
            game.World.Quit();
            Assert.Contains("isn't saved", game.Errors[0]);
            game.Errors.Clear();
        });
        Directory.Delete(PathOf(0));
        Play(_ => Assert.Equal([3, 2, 0], AllStars()));
    }

    [Fact]
    public void A_profile_whose_menu_slot_was_given_away_while_it_was_locked_is_listed_again()
    {
        Play(game =>
        {
            Create(1, stars: 1);
            Create(2, stars: 1);
            Assert.Equal(["", "picture1", "picture2"], Services.Save.GetAllProfileImagesUsed());
            using (Lock(PathOf(1)))
            using (Lock(PathOf(1) + ".copy"))
            {
                Assert.Equal(["", "", "picture2"], Services.Save.GetAllProfileImagesUsed());
                game.TakeError();
                Services.Save.SetSlotIDForProfile(2, 1);
            }
            Assert.Equal(["picture2", "picture1", ""], Services.Save.GetAllProfileImagesUsed());
        });
    }

    [Fact]
    public async Task Killing_the_game_at_any_moment_loses_no_saved_progress()
    {
        // 1000 saves, with a kill after every 125.
        await Parallel.ForAsync(
            0,
            8,
            Cancel,
            async (run, _) =>
            {
                var data = _data[$"{run}"];
                using var playing = new PlayingProcess(data);
                var saved = 0;
                while (saved < 125)
                    saved = int.Parse(await playing.ReadLine(), GameCulture.Culture);
                saved += (await playing.Kill()).Count(letter => letter == '\n');

                using var game = new GameWorld(data);
                GameService.Data.ZVData.SelectedPack = PlayingProcess.Pack;
                GameService.Data.ZVData.SelectedLevel = PlayingProcess.Level;
                var stars = GameService.Data.ZVData.GetCurrentSaveDataForLevel()?.StarsCollected ?? 0;
                Assert.InRange(stars, saved, saved + 1);
            }
        );
    }

    [Fact]
    public async Task On_a_full_disk_the_game_goes_on_and_the_file_stays_as_it_was()
    {
        Play(_ => Create(0, stars: 3));
        var before = await File.ReadAllTextAsync(PathOf(0), Cancel);
        // A file size limit fails the write as a full disk would. The variable stops the runtime from creating a large
        // file of its own.
        using var playing = new PlayingProcess(
            _data.Path,
            "trap '' XFSZ; ulimit -f 16; export DOTNET_EnableWriteXorExecute=0; "
        );
        for (var save = 0; save < 3; save++)
            Assert.Contains("isn't saved", await playing.ReadLine());
        await playing.Kill();
        Assert.Equal(before, await File.ReadAllTextAsync(PathOf(0), Cancel));
        Play(_ => Assert.Equal(3, Stars()));
    }

    [Fact]
    public void What_a_full_disk_refuses_outlasts_a_change_of_players_and_is_written_later()
    {
        Play(game =>
        {
            Create(0, stars: 1);
            Create(1, stars: 1);
            game.Disk.IsFull = true;
            for (var round = 0; round < 2; round++)
                foreach (var id in (int[])[0, 1])
                {
                    GameService.Data.SwitchProfile(id);
                    GameService.Data.ZVData.AddSelectedPackAndLevelIfNotFound(Pack, _levels);
                    Assert.Equal(round == 0 ? [1, 0, 0] : [1, 2 + id, 0], AllStars());
                    CompleteSecond(stars: 2 + id);
                }
            Assert.All(game.Errors, error => Assert.Contains("isn't saved", error));
            game.Errors.Clear();
            game.Disk.IsFull = false;
        });
        Play(_ =>
        {
            Assert.Equal([1, 2, 0], AllStars());
            Choose(1);
            Assert.Equal([1, 3, 0], AllStars());
        });
    }

    [Fact]
    public void A_reset_on_a_full_disk_is_not_undone_when_there_is_room_again()
    {
        Play(game =>
        {
            Create(0, stars: 1);
            game.Disk.IsFull = true;
            CompleteSecond(stars: 3);
            Assert.True(GameService.Data.ResetData());
            Assert.All(game.Errors, error => Assert.Contains("isn't saved", error));
            game.Errors.Clear();
            game.Disk.IsFull = false;
        });
        Play(_ => Assert.Empty(AllStars()));
    }

    [Fact]
    public void A_profile_with_one_unreadable_value_keeps_the_others()
    {
        Play(_ => Create(0, stars: 3));
        var text = File.ReadAllText(PathOf(0)).Replace("\"SlotID\": -1", "\"SlotID\": \"left\"");
        File.WriteAllText(PathOf(0), text);
        File.WriteAllText(PathOf(0) + ".copy", text);
        Play(game =>
        {
            Assert.Equal(2, game.Errors.Count(error => error.Contains("These values are invalid: SlotID.")));
            game.Errors.Clear();
            Assert.Equal((3, "picture0"), (Stars(), Services.Save.GetActiveProfile().ProfileImage));
        });
        Assert.Equal(text, File.ReadAllText(PathOf(0) + ".aside"));
        Play(_ => Assert.Equal(3, Stars()));
    }

    [Fact]
    public void A_profile_deleted_while_active_stays_deleted()
    {
        Play(game =>
        {
            Create(2, stars: 3);
            GameService.Data.DeleteProfile(2);
            game.World.SetPaused(true);
            Assert.Null(Stars());
            Assert.Equal([0, 1, 2], Services.Save.GetEmptyProfileSlots());
        });
        // The spare copy must not restore the profile either.
        File.Delete(PathOf(2));
        Play(_ => Assert.Equal([0, 1, 2], Services.Save.GetEmptyProfileSlots()));
    }

    [Fact]
    public void A_save_while_the_next_player_is_chosen_mixes_nothing_up()
    {
        Play(game =>
        {
            Create(1, stars: 1);
            Create(0, stars: 3);
            Services.Save.SetActiveProfile(Services.Save.LoadUserProfile(1));
            GameService.Data.ZVData.DisabledShop = true;
            game.World.SetPaused(true);
            GameService.Data.SetActiveProfile();
            Assert.Equal(1, Stars());
            Choose(0);
            Assert.Equal(3, Stars());
        });
    }

    [Fact]
    public void Profiles_keep_their_menu_slots()
    {
        Play(_ =>
        {
            Create(0, stars: 1);
            Create(2, stars: 1);
            // An invalid slot, as in an edited file.
            var profile = Services.Save.LoadUserProfile(0);
            profile.SlotID = 7;
            Services.Save.Save(profile);
            Assert.Equal(["picture0", "", "picture2"], Services.Save.GetAllProfileImagesUsed());
            Assert.Equal([1], Services.Save.GetEmptyProfileSlots());

            // Profile 2 is active, and its next save must not undo the move.
            Services.Save.SetSlotIDForProfile(2, 1);
            Complete(stars: 2);
            Assert.Equal(2, Services.Save.GetActiveProfile().ProfileID);
            Assert.Equal(["picture0", "picture2", ""], Services.Save.GetAllProfileImagesUsed());
            Assert.Equal(2, Services.Save.GetNumberOfProfiles());
            Assert.Equal(2, Services.Save.GetAllProfileImagesVOUsed()[1].profileID);
        });
    }

    [Fact]
    public void A_new_record_has_its_id_although_the_default_file_has_id_0()
    {
        Play(_ =>
        {
            var profile = Services.Save.LoadUserProfile(2);
            Assert.Equal((2, 0), (profile.ProfileID, FileOf(2).GetProperty("ProfileID").GetInt32()));
            Services.Save.Save(profile);
            Assert.Equal(2, FileOf(2).GetProperty("ProfileID").GetInt32());
        });
    }
}
