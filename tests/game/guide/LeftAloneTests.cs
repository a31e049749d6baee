using static Zorvane.Tests.MenuPlayer;

namespace Zorvane.Tests;

/// <summary>Leaves a screen alone for three minutes, and listens to the guide.</summary>
public sealed class LeftAloneTests
{
    [Theory]
    [InlineData("title")]
    [InlineData("new player")]
    [InlineData("players")]
    [InlineData("age")]
    [InlineData("hub")]
    [InlineData("adventures")]
    [InlineData("levels")]
    [InlineData("first level")]
    [InlineData("orchard")]
    [InlineData("first track")]
    [InlineData("own track")]
    [InlineData("show room")]
    [InlineData("race")]
    public void The_guide_never_repeats_himself_and_explains_everything_once(string place)
    {
        var (screen, game) = Open(place);
        using var _ = screen;
        var said = new List<string>();
        Services.Sound.VOChannel.OnAudioStarted.Add(said.Add);
        var (frames, speaking) = (180 * game.World.Time.FrameRate, 0);
        for (var frame = 0; frame < frames; frame++)
        {
            game.Frames(1);
            speaking += Services.Sound.VoiceIsPlaying ? 1 : 0;
        }

        Assert.NotEmpty(said);
        Assert.InRange(speaking, 0, frames / 4);
        Assert.DoesNotContain(said.Zip(said.Skip(1)), static pair => pair.First == pair.Second);
        // The lines of an explanation follow one another.
        var lists = said.ConvertAll(VoiceLines.ListOf);
        var explained = lists.Where((list, i) => IsExplanation(list) && (i == 0 || lists[i - 1] != list)).ToList();
        Assert.Equal(explained.Distinct(), explained);
    }

    static bool IsExplanation(string list) =>
        list.StartsWith("Tutorial", StringComparison.Ordinal) || list == "ClickStickHelp";

    static (IDisposable Screen, GameWorld Game) Open(string place)
    {
        switch (place)
        {
            case "first level":
                var level = new GameScreen(1, Difficulty.Easy);
                return (level, level.Game);
            case "orchard":
                level = new GameScreen("OrchardPack/Level2.json", Difficulty.Easy);
                return (level, level.Game);
            case "first track":
                var designer = new DesignerPlayer("RacingTutorialPack/Level1", Difficulty.Easy);
                return (designer, designer.Game);
            case "own track":
                designer = new DesignerPlayer("1", Difficulty.Easy);
                return (designer, designer.Game);
            case "race":
                var race = new RaceScreen("RacingTutorialPack/Level3");
                return (race, race.Player.Game);
        }
        var player = new MenuPlayer(
            place switch
            {
                "title" => TWScene.MainApp,
                "show room" => TWScene.VehicleSelector,
                _ => TWScene.GameMenu,
            },
            prepare: _ =>
            {
                if (place is "title" or "new player")
                    return;
                AddPlayer(0, "avatar-cat", place == "age" ? null : Difficulty.Easy);
                GameService.FileManager.LoadSaveData();
                if (place == "hub")
                    Progress.LoadCarvollSelect = true;
                if (place == "adventures")
                    Progress.LoadPackSelect = true;
                if (place == "levels")
                    (Progress.SelectedPack, Progress.LoadLevelSelect) = (ZVData.TUTORIAL_PACK_NAME, true);
                if (place == "show room")
                    Assert.Null(new Racing.RaceChoice($"{ZVRacingData.TUTORIAL_PACK}/Level6").Select());
            }
        );
        if (place == "age")
        {
            player.Tap("Profile0");
            player.UntilShown<DifficultySelectView>();
        }
        return (player, player.Game);
    }
}
