namespace Zorvane.Tests;

/// <summary>Unlocking, completion and availability of levels and packs.</summary>
public sealed class ProgressTests : IDisposable
{
    const string Pack = "Meadow";

    readonly TemporaryFolder _data = new();
    GameWorld? _game;
    readonly DateTimeOffset _now = new(2030, 2, 10, 12, 0, 0, TimeSpan.Zero);

    public void Dispose()
    {
        _game?.Dispose();
        _data.Dispose();
    }

    /// <summary>Starts the game, with this pack manifest if given, and returns its progress.</summary>
    ZVData Start(PackData? manifest = null)
    {
        if (manifest is not null)
        {
            var folder = Directory.CreateDirectory(_data[$"Packs/{manifest.PackName}"]);
            File.WriteAllText(Path.Combine(folder.FullName, $"{manifest.PackName}.json"), Json.Write(manifest));
        }
        _game = new GameWorld(_data.Path, new Device { Locale = "en_GB", Now = () => _now });
        return GameService.Data.ZVData;
    }

    static List<string> Levels(string names) => [.. names.Split(' ', StringSplitOptions.RemoveEmptyEntries)];

    /// <summary>
    /// Describes a pack in each difficulty, one character per level: its stars if completed, "o" if unlocked, "-" if
    /// locked.
    /// </summary>
    static string Describe(ZVData progress, string pack = Pack) =>
        string.Join(
            " ",
            Enum.GetValues<Difficulty>()
                .Select(difficulty =>
                {
                    progress.SetDifficulty(difficulty, false, false);
                    return string.Concat(
                        progress
                            .GetLevelSaveDataForPack(pack)
                            .Select(level =>
                                level.Completed ? $"{level.StarsCollected}"
                                : level.Unlocked ? "o"
                                : "-"
                            )
                    );
                })
        );

    /// <summary>Completes levels given as space-separated "difficulty:level:stars", such as "Hard:b:2".</summary>
    static void Play(ZVData progress, string runs, string pack = Pack)
    {
        foreach (var run in Levels(runs).Select(run => run.Split(':')))
        {
            progress.SetDifficulty(Enum.Parse<Difficulty>(run[0]), false, false);
            progress.SaveLevelCompleted(pack, run[1], int.Parse(run[2], GameCulture.Culture), 0, 0);
        }
    }

    [Theory]
    [InlineData("", "o-- o-- o--")]
    [InlineData("Medium:a:2", "oo- 2o- oo-")]
    [InlineData("Medium:a:2 Medium:a:1 Easy:a:0", "0o- 2o- oo-")]
    [InlineData("Easy:a:1 Hard:b:2 Easy:c:3", "1o3 ooo o2o")]
    public void A_completed_level_unlocks_the_next_in_every_difficulty(string runs, string expected)
    {
        var progress = Start();
        progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels("a b c"));
        Play(progress, runs);
        Assert.Equal(runs.Length > 0, progress.NewLevelUnlocked);
        // A restart registers the packs again.
        progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels("a b c"));
        Assert.Equal(expected, Describe(progress));
    }

    [Theory]
    [InlineData("Easy:a:1 Easy:b:1", "a b c d", "11o- ooo- ooo-")]
    [InlineData("Easy:a:1 Easy:b:1 Easy:c:1", "a b c d e", "111o- oooo- oooo-")]
    [InlineData("Easy:a:1 Easy:b:1", "a b d", "11o ooo ooo")]
    [InlineData("Easy:a:1 Easy:b:1", "x a b c", "o11o oooo oooo")]
    [InlineData("Easy:a:1 Easy:b:1", "a x b c", "1o1o oooo oooo")]
    [InlineData("Easy:a:1 Easy:b:1", "a b c x", "11o- ooo- ooo-")]
    [InlineData("Easy:a:1 Easy:b:1", "b", "1 o o")]
    [InlineData("Easy:a:1", "", "  ")]
    public void A_changed_pack_keeps_its_progress(string runs, string levels, string expected)
    {
        var progress = Start();
        progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels("a b c"));
        Play(progress, runs);
        progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels(levels));
        Assert.Equal(expected, Describe(progress));
    }

    [Fact]
    public void A_copy_of_the_profile_keeps_the_results_of_levels_that_leave_their_pack()
    {
        var progress = Start();
        progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels("a b c d"));
        Play(progress, "Easy:a:3 Hard:a:2 Hard:b:1");
        foreach (var levels in (string[])["a b c", "b c", "b c", "c"])
            progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels(levels));
        var copies = Directory.GetFiles(_data["user/userprofile0"], "*.aside*").Order(StringComparer.Ordinal);
        Assert.Equal(
            ["a3 a2 b1", "b1"],
            copies.Select(static file =>
                string.Join(
                    " ",
                    Json.Read<PlayerProfile>(File.ReadAllText(file))!
                        .DifficultySaveData!.SelectMany(static difficulty => difficulty.PackSaveData)
                        .Where(static pack => pack.PackName == Pack)
                        .SelectMany(static pack => pack.Levels)
                        .Where(static level => level.Completed)
                        .Select(static level => $"{level.LevelName}{level.StarsCollected}")
                )
            )
        );
    }

    [Theory]
    [InlineData("null")]
    [InlineData("[]")]
    [InlineData("[null, {\"PackSaveData\": null}, {}, {}, {\"PackSaveData\": []}]")]
    [InlineData(
        "[{\"PackSaveData\": [null, {\"PackName\": \"Other\", \"Levels\": [null]}, {\"PackName\": \"Meadow\"}]}]"
    )]
    public void Incomplete_records_are_repaired(string records)
    {
        var folder = Directory.CreateDirectory(_data["user/userprofile0"]);
        File.WriteAllText(
            Path.Combine(folder.FullName, "userprofile0.json"),
            $$"""{ "Difficulty": 9, "DifficultySaveData": {{records}} }"""
        );
        var progress = Start();
        Assert.Equal(Difficulty.Easy, progress.SelectedDifficulty);
        progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels("a b"));
        Play(progress, "Hard:a:1");
        Assert.Equal("oo oo 1o", Describe(progress));
        Assert.Null(progress.GetPackSaveData("Missing"));
        Assert.Equal("No pack save data for pack: Missing", _game!.TakeError());
    }

    [Theory]
    [InlineData(false, false, "")]
    [InlineData(true, false, "DifficultyChanged PreviousDifficulty: 0, TargetDifficulty: 2")]
    [InlineData(true, true, "DifficultyManuallyChanged PreviousDifficulty: 0, TargetDifficulty: 2")]
    public void A_difficulty_change_is_saved_and_tracked_on_request(bool track, bool manual, string tracked)
    {
        var progress = Start();
        _game!.Seconds(1);
        progress.SetDifficulty(Difficulty.Hard, track, manual);
        Assert.Equal(tracked, _game.Log.Find(line => line.StartsWith("Difficulty", StringComparison.Ordinal)) ?? "");
        GameService.Data.SetActiveProfile();
        Assert.Equal((Difficulty.Hard, true), (progress.SelectedDifficulty, progress.HasSetDifficulty));
    }

    [Fact]
    public void An_easter_egg_is_shown_once_where_it_was_found()
    {
        var progress = Start();
        progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels("a b"));
        progress.SaveLevelCompleted(Pack, "a", 3, 1, easterEggs: 1);
        Assert.True(progress.GetPackSaveData(Pack) is { EasterEggUnlocked: true, EasterEggJustUnlocked: true });
        progress.SetDifficulty(Difficulty.Hard, false, false);
        Assert.True(progress.GetPackSaveData(Pack) is { EasterEggUnlocked: true, EasterEggJustUnlocked: false });
        progress.IsEasterEggLevel = true;
        progress.SaveLevelCompleted(Pack, "egg", 3, 1, easterEggs: 1);
        Assert.True(progress.GetPackSaveData(Pack) is { EasterEggeCompleted: true, EasterEggJustUnlocked: false });
        Assert.Equal("3o oo oo", Describe(progress));
    }

    [Fact]
    public void The_tutorial_is_completed_once_for_each_player_in_any_mix_of_difficulties()
    {
        const string Tutorial = ZVData.TUTORIAL_PACK_NAME;
        var progress = Start(
            new PackData
            {
                PackName = Tutorial,
                Pack = Levels("a b c"),
                OptionalLevels = Levels("b"),
            }
        );
        foreach (var player in new[] { 0, 1 })
        {
            Services.Save.SetActiveProfile(Services.Save.LoadUserProfile(player));
            GameService.Data.SetActiveProfile();
            Assert.False(progress.HasCompletedTutorialLevel(false));
            progress.AddSelectedPackAndLevelIfNotFound(Tutorial, Levels("a b c"));

            Play(progress, "Easy:a:1", Tutorial);
            Assert.False(progress.HasTutorialLevelBeenRecentlyCompleted);
            Play(progress, "Hard:c:1", Tutorial);
            Assert.True(progress.HasTutorialLevelBeenRecentlyCompleted);
            Assert.Equal((true, false), Completion());
            // The menu has shown it.
            progress.HasTutorialLevelBeenRecentlyCompleted = false;
            Play(progress, "Medium:b:1", Tutorial);
            Assert.Equal((true, true), Completion());
            Assert.Equal(
                (false, true),
                (progress.HasTutorialLevelBeenRecentlyCompleted, progress.HasTutorialLevelBeenFullyCompleted)
            );
            Play(progress, "Medium:b:1", Tutorial);
            Assert.False(progress.HasTutorialLevelBeenFullyCompleted);
        }

        (bool, bool) Completion() =>
            (progress.HasCompletedTutorialLevel(false), progress.HasCompletedTutorialLevel(true));
    }

    [Theory]
    [InlineData("a", "", "oo-- oo-- oo--", false)]
    [InlineData("b c", "Hard:a:2", "oooo oooo 2ooo", false)]
    [InlineData("d", "Easy:a:1 Easy:b:1 Medium:c:1", "11oo oo1o oooo", true)]
    public void An_expired_level_holds_nobody_up(string expired, string runs, string expected, bool isTutorialCompleted)
    {
        const string Tutorial = ZVData.TUTORIAL_PACK_NAME;
        var expiry = new PackData
        {
            PackName = Tutorial,
            Pack = Levels("a b c d"),
            ExpiringLevels = Levels(expired)
                .ConvertAll(static name => new ExpiringLevelData { LevelName = name, ExpiryData = "2030-02-01" }),
        };
        var progress = Start(expiry);
        Play(progress, runs, Tutorial);
        Assert.Equal(expected, Describe(progress, Tutorial));
        Assert.Equal(isTutorialCompleted, progress.HasCompletedTutorialLevel(ignoreOptionalLevels: true));
    }

    [Theory]
    [InlineData("b", false)]
    [InlineData("c", true)]
    public void Only_a_level_that_can_be_played_is_announced(string expired, bool expected)
    {
        var progress = Start(
            new PackData
            {
                PackName = ZVData.TUTORIAL_PACK_NAME,
                Pack = Levels("a b"),
                ExpiringLevels = [new ExpiringLevelData { LevelName = expired, ExpiryData = "2030-02-01" }],
            }
        );
        Play(progress, "Easy:a:1", ZVData.TUTORIAL_PACK_NAME);
        Assert.Equal(expected, progress.NewLevelUnlocked);
    }

    [Fact]
    public void A_level_that_is_added_to_the_tutorial_locks_no_pack_that_was_played()
    {
        const string Tutorial = ZVData.TUTORIAL_PACK_NAME;
        var manifest = new PackData { PackName = Tutorial, Pack = Levels("a") };
        var progress = Start(manifest);
        Play(progress, "Easy:a:1", Tutorial);
        progress.AddSelectedPackAndLevelIfNotFound(Pack, Levels("a b"));
        Play(progress, "Hard:a:3");
        GameService.FileManager.GetPackDataManifest(Tutorial)!.Pack.Add("b");
        GameService.FileManager.LoadSaveData();
        Assert.Equal("1o oo oo", Describe(progress, Tutorial));
        Assert.Equal(
            (true, false),
            (progress.HasCompletedTutorialLevel(false), progress.HasCompletedTutorialLevel(true))
        );
    }

    [Theory]
    [InlineData("2030-02-10 11:30Z", "2031-01-01", false)]
    [InlineData("2030-02-10 10:30Z", "2031-01-01", true)]
    [InlineData("01/02/2030", "2030-02-09 16:00Z", true)]
    [InlineData("01/02/2030", "2030-02-09 11:00Z", false)]
    [InlineData("03/02/2030", "31/12/2030", true)]
    [InlineData("02/03/2030", "31/12/2030", false)]
    [InlineData("02/03/2030", "", true)]
    [InlineData("soon", "31/12/2030", false)]
    public void A_pack_is_available_between_its_dates(string start, string end, bool expected)
    {
        // Any installed pack will do: only its dates matter.
        const string Tutorial = ZVData.TUTORIAL_PACK_NAME;
        var manifest = new PackData
        {
            PackName = Tutorial,
            Pack = Levels("a"),
            StartDate = start,
            EndDate = end,
        };
        Assert.Equal(expected, Start(manifest).IsPackWithinExpirationDate(Tutorial));
    }

    [Theory]
    [InlineData("2030-02-11 11:00Z", false)]
    [InlineData("2030-02-11 13:00Z", true)]
    [InlineData("01/03/2030", true)]
    [InlineData("one day", true)]
    public void A_level_expires_a_day_before_its_date(string date, bool expected)
    {
        var progress = Start();
        List<ExpiringLevelData> levels = [new() { LevelName = "a", ExpiryData = date }];
        Assert.Equal(expected, progress.IsLevelWithinExpirationData(levels, "a"));
        Assert.True(progress.IsLevelWithinExpirationData(levels, "b"));
        Assert.True(progress.IsLevelWithinExpirationData(null, "a"));
    }

    [Fact]
    public void New_levels_are_marked_until_they_were_seen()
    {
        const string Tutorial = ZVData.TUTORIAL_PACK_NAME;
        var progress = Start(
            new PackData
            {
                PackName = Tutorial,
                Pack = Levels("a b"),
                NewLevels = true,
            }
        );
        progress.ResetSave();
        progress.AddSelectedPackAndLevelIfNotFound(Tutorial, Levels("a"));
        Assert.False(progress.DoesPackHaveNewLevels(Tutorial));
        progress.AddSelectedPackAndLevelIfNotFound(Tutorial, Levels("a b"));
        Assert.True(progress.DoesPackHaveNewLevels(Tutorial));
        progress.SeenNewLevelsForPack(Tutorial);
        Assert.False(progress.DoesPackHaveNewLevels(Tutorial));
    }
}
