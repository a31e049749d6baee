using System.Xml.Linq;

namespace Zorvane.Tests;

public class GameDataTests
{
    const string Pack = "Meadow";

    public sealed class Settings
    {
        public string? Name;
        public int Lives;
        public float Volume;
        public Difficulty Difficulty;
        public List<string>? Colours;
    }

    [Theory]
    [InlineData("<a><Name>x</Name><Lives>3</Lives></a><b><Volume>0.5</Volume></b>", " 0 0.5 Easy ")]
    [InlineData("<a><Name> x </Name><Name>y</Name><Missing>z</Missing><name>w</name></a>", "y 0 0 Easy ")]
    [InlineData("<a><Difficulty>hARD</Difficulty><Colours>red, blue</Colours></a>", " 0 0 Hard red| blue")]
    [InlineData("<a><Lives>3</Lives></a>\n<!-- The end -->", " 0 0 Easy ")]
    public void The_last_settings_group_is_used(string groups, string expected)
    {
        var found = new List<Settings>();
        GameData.LoadFromXML(XDocument.Parse($"<x><game>{groups}</game></x>").Descendants("game"), found);
        var last = found[^1];
        var colours = string.Join('|', last.Colours ?? []);
        Assert.Equal(
            expected,
            FormattableString.Invariant($"{last.Name} {last.Lives} {last.Volume} {last.Difficulty} {colours}")
        );
    }

    [Fact]
    public void The_shipped_configuration_is_loaded()
    {
        using var game = new GameWorld();
        Assert.Equal(("QN-TVE", 1), (GameService.Data.Config.AnalyticsAppId, GameService.Data.Config.SFXVolume));
    }

    [Fact]
    public void Resetting_clears_only_the_coding_progress()
    {
        using var game = new GameWorld();
        var data = GameService.Data;
        Services.Save.GetActiveProfile().ProfileImage = "picture";
        data.ZVData.AddSelectedPackAndLevelIfNotFound(Pack, ["a", "b"]);
        data.ZVData.SetDifficulty(Difficulty.Hard, true, true);
        data.ZVData.SaveLevelCompleted(Pack, "a", 3, 1, 0);
        Services.Save.GetActiveProfile().RacingDifficultySaveData!.RecentlyCompletedTutorial = true;

        data.ResetData();
        data.SetActiveProfile();
        var profile = Services.Save.GetActiveProfile();
        Assert.Equal(
            ("picture", Difficulty.Hard, true, true),
            (
                profile.ProfileImage,
                data.ZVData.SelectedDifficulty,
                data.ZVData.HasSetDifficulty,
                profile.RacingDifficultySaveData!.RecentlyCompletedTutorial
            )
        );
        Assert.Empty(data.ZVData.GetLevelSaveDataForPack(Pack));
        // The shipped packs are playable straight after the reset.
        Assert.NotNull(data.ZVData.GetPackSaveData(ZVData.TUTORIAL_PACK_NAME));
    }

    [Fact]
    public void Stars_that_a_change_of_difficulty_hides_are_mentioned_once()
    {
        using var game = new GameWorld();
        var progress = GameService.Data.ZVData;
        progress.SetDifficulty(Difficulty.Easy, track: false, manual: false);
        progress.AddSelectedPackAndLevelIfNotFound(Pack, ["a", "b"]);
        progress.SaveLevelCompleted(Pack, "a", stars: 2, emblems: 0, easterEggs: 0);
        Assert.False(progress.TakeHiddenStars(Pack));

        progress.SetDifficulty(Difficulty.Medium, track: false, manual: true);
        Assert.False(progress.TakeHiddenStars(ZVData.TUTORIAL_PACK_NAME));
        Assert.True(progress.TakeHiddenStars(Pack));
        Assert.False(progress.TakeHiddenStars(Pack));

        progress.SetDifficulty(Difficulty.Easy, track: false, manual: true);
        Assert.False(progress.TakeHiddenStars(Pack));
    }

    [Fact]
    public void The_version_before_an_update_is_remembered_for_one_run()
    {
        using var folder = new TemporaryFolder();
        Assert.Equal(("1.2", "1.2"), Start("1.2"));
        Assert.Equal(("1.2", "1.2"), Start("1.5"));
        Assert.Equal(("1.2", "1.5"), Start("1.5"));

        (string First, string? Previous) Start(string version)
        {
            using var game = new GameWorld(folder.Path, new Device { AppVersion = version });
            GameService.Data.SetActiveProfile();
            var progress = GameService.Data.ZVData;
            return (progress.GetVersionNumberFirstInstalledWith(), progress.PreviousVersionNumber);
        }
    }
}
