using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class RacingProgressTests
{
    const string Pack = ZVRacingData.TUTORIAL_PACK;

    static ZVData Progress => GameService.Data.ZVData;

    static ZVRacingData Racing => Progress.Racing;

    static List<RacingLevelSaveData> Levels => Racing.GetPackSaveData(Pack)!.Levels!;

    /// <summary>Completes a tutorial level, and returns the piece that this unlocks.</summary>
    static TrackPieceData? Complete(int level, int stars, int objectives)
    {
        (Progress.SelectedPack, Progress.SelectedLevel) = (Pack, $"Level{level}.json");
        var answers = new List<TrackPieceData?>();
        Racing.LevelCompleted(Progress.SelectedLevel, stars, objectives, 30, (piece, _) => answers.Add(piece));
        return Assert.Single(answers);
    }

    [Fact]
    public void The_best_result_is_kept_across_a_restart_and_unlocks_the_next_level()
    {
        using var data = new TemporaryFolder();
        using (new GameWorld(data["data"]))
        {
            Assert.Equal([true, false], Levels.Take(2).Select(level => level.Unlocked));
            Complete(1, stars: 40, objectives: 1);
            Complete(1, stars: 12, objectives: 2);
        }
        using var game = new GameWorld(data["data"]);
        (Progress.SelectedPack, Progress.SelectedLevel) = (Pack, "Level1.json");

        Assert.Equal((40, 2), (Racing.GetHighScore(), Racing.GetCurrentSaveDataForLevel()!.ObejctivesCollected));
        Assert.Equal([true, true, false], Levels.Take(3).Select(level => level.Unlocked));

        Racing.ClearCustomTrack();
        Assert.Equal((0, false, true), (Racing.GetHighScore(), Levels[0].Completed, Levels[0].Unlocked));
    }

    [Fact]
    public void Each_level_with_all_objectives_gives_one_reward_once()
    {
        using var game = new GameWorld();
        Assert.Null(Complete(1, 0, objectives: 2));
        var pond = Complete(1, 0, objectives: 3)!;
        Assert.Null(Complete(1, 0, objectives: 3));
        Assert.Equal(("Pond", "Pumpkins"), (pond.Name, Complete(2, 0, objectives: 3)!.Name));

        Assert.Equal((true, false), (Racing.IsTileUnlocked(Pack, 2), Racing.IsTileUnlocked(Pack, 3)));
        Assert.Equal((true, false), (Racing.IsTileUnlocked(null, 0), Racing.IsTileUnlocked("Unknown", 0)));
        Assert.True(Racing.IsTileUnseen(pond));
        Racing.RemoveUnseenTile(pond);
        Assert.False(Racing.IsTileUnseen(pond));
        Assert.True(Racing.IsUnseenTileAvailableForTrackType(TrackType.Scenery));
        Assert.False(Racing.IsUnseenTileAvailableForTrackType(TrackType.Road));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_level_that_an_update_adds_is_open_if_the_one_before_it_is_completed(bool isCompleted)
    {
        using var game = new GameWorld();
        if (isCompleted)
            Complete(6, 0, 0);
        Racing.AddSelectedPackAndLevelIfNotFound(Pack, ["Level6.json", "Level7.json", "Level8.json"]);
        Assert.Equal([isCompleted, false], Levels.TakeLast(2).Select(level => level.Unlocked));
    }

    [Theory]
    [InlineData(1, 0, "Level1.json Level2.json")]
    [InlineData(2, 1, "Level1.json Level2.json Level3.json")]
    public void An_expired_level_holds_nobody_up(int expired, int completed, string unlocked)
    {
        using var game = new GameWorld();
        GameService.FileManager.GetPackDataManifest(Pack)!.ExpiringLevels =
        [
            new ExpiringLevelData { LevelName = $"Level{expired}.json", ExpiryData = "2020-01-01" },
        ];
        if (completed > 0)
            Complete(completed, 0, 0);
        GameService.FileManager.LoadSaveData();
        Assert.Equal(
            unlocked,
            string.Join(" ", Levels.Where(level => level.Unlocked).Select(level => level.LevelName))
        );
    }

    [Fact]
    public void A_level_that_an_update_puts_first_or_after_an_expired_one_is_open()
    {
        using var game = new GameWorld();
        Complete(1, 0, 0);
        GameService.FileManager.GetPackDataManifest(Pack)!.ExpiringLevels =
        [
            new ExpiringLevelData { LevelName = "Level1.json", ExpiryData = "2020-01-01" },
        ];
        Racing.AddSelectedPackAndLevelIfNotFound(Pack, ["New1.json", "Level1.json", "New2.json", "New3.json"]);
        Assert.Equal([true, true, false], Levels.TakeLast(3).Select(level => level.Unlocked));
    }

    [Fact]
    public void The_sixth_tutorial_level_raises_the_flag_and_a_seventh_does_not()
    {
        using var game = new GameWorld();
        Racing.AddSelectedPackAndLevelIfNotFound(Pack, ["Level1.json", "Level7.json"]);
        Assert.Equal(("Level7.json", false, 7), (Levels[^1].LevelName, Levels[^1].Unlocked, Levels.Count));
        for (var level = 1; level <= 7; level++)
        {
            Complete(level, 0, 0);
            Assert.Equal(
                (level == 6, level >= 6),
                (Racing.HasTutorialLevelBeenRecentlyCompleted, Racing.HasCompletedTutorialMenu())
            );
            Racing.HasTutorialLevelBeenRecentlyCompleted = false;
        }
    }

    [Fact]
    public void A_menu_that_has_shown_the_unlocked_sandbox_does_not_show_it_again_after_a_restart()
    {
        using var data = new TemporaryFolder();
        using (new GameWorld(data["data"]))
        {
            for (var level = 1; level <= 6; level++)
                Complete(level, 0, 0);
            Racing.HasTutorialLevelBeenRecentlyCompleted = false;
            GameService.Data.Save();
        }
        using var game = new GameWorld(data["data"]);
        Assert.Equal((false, true), (Racing.HasTutorialLevelBeenRecentlyCompleted, Racing.HasCompletedTutorialMenu()));
    }

    [Fact]
    public void A_level_that_an_update_inserted_is_unlocked_in_the_order_of_the_manifest()
    {
        using var game = new GameWorld();
        var second = Levels[1];
        Levels.Remove(second);
        Levels.Add(second);

        Complete(1, 0, 0);

        Assert.Equal(
            ["Level1.json", "Level3.json", "Level2.json"],
            Levels.Where(level => level.Unlocked).Select(level => level.LevelName)
        );
    }

    [Theory]
    [InlineData("null")]
    [InlineData("""{"PackSaveData":null,"RecentlyCompletedTutorial":true,"UnseenUnlockedTiles":null}""")]
    [InlineData("""{"PackSaveData":[null,{"PackName":"Gone","Levels":null},{"PackName":"Odd","Levels":[null]}]}""")]
    public void An_old_or_edited_record_counts_as_a_fresh_start(string record)
    {
        using var game = new GameWorld();
        Racing.LoadRacingData(Json.Read<PlayerProfile>($"{{\"RacingDifficultySaveData\":{record}}}")!);
        GameService.FileManager.LoadSaveData();

        Assert.False(Racing.HasTutorialLevelBeenRecentlyCompleted);
        Assert.Equal(["Level1.json"], Levels.Where(level => level.Unlocked).Select(level => level.LevelName));
        Assert.Equal(10, Racing.GetPackSaveData(ZVData.MY_TRACKS_PACK_NAME)!.Levels!.Count);
    }

    [Fact]
    public void Catalogues_answer_once_even_without_any_racing_pack()
    {
        using var shelf = new PackShelf();
        using var game = new GameWorld(shipped: shelf.Shipped);
        var answers = new List<int>();

        Racing.GetAllTrackTiles(pieces => answers.Add(pieces.Length));
        Racing.GetAllAvailableObstacles((entries, bundles) => answers.Add(entries.Length + bundles.Length));

        Assert.Equal([0, 0], answers);
        Assert.Null(Complete(1, 5, 3));
    }
}
