using Zorvane.Core;
using Zorvane.Racing;

namespace Zorvane.Tests;

public class DifficultyTests
{
    static ZVData Progress => GameService.Data.ZVData;

    static string Proposal => Progress.RequestChangeDifficulty ? $"{Progress.DifficultyToChangeTo}" : "none";

    [Theory]
    [InlineData(Difficulty.Medium, "OrchardPack", 8, 100, 0, "Easy")]
    [InlineData(Difficulty.Medium, "OrchardPack", 8, 80, 0, "Easy")]
    [InlineData(Difficulty.Medium, "OrchardPack", 8, 79, 0, "none")]
    [InlineData(Difficulty.Medium, "OrchardPack", 8, 20, 3, "Easy")]
    [InlineData(Difficulty.Medium, "OrchardPack", 8, 31, 0, "none")]
    [InlineData(Difficulty.Medium, "OrchardPack", 8, 30, 0, "Hard")]
    [InlineData(Difficulty.Easy, "OrchardPack", 8, 100, 0, "none")]
    [InlineData(Difficulty.Hard, "OrchardPack", 8, 10, 0, "none")]
    // A proposal follows only a pack's ninth level, or any tutorial level but the first.
    [InlineData(Difficulty.Medium, "OrchardPack", 7, 100, 0, "none")]
    [InlineData(Difficulty.Medium, "TutorialPack", 3, 100, 0, "Easy")]
    [InlineData(Difficulty.Medium, "TutorialPack", 0, 100, 0, "none")]
    public void ThreeLevelScoresDecideTheProposedDifficulty(
        Difficulty difficulty,
        string pack,
        int level,
        int seconds,
        int failures,
        string proposal
    )
    {
        using var game = new GameWorld();
        Progress.SetDifficulty(difficulty, track: false, manual: false);
        Progress.SelectLevel(pack, GameService.FileManager.GetPackDataManifest(pack)!.Pack[level]);
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal("none", Proposal);
            Play(game, seconds, failures);
        }
        Assert.Equal(proposal, Proposal);
    }

    [Fact]
    public void AnEngineThatWasRemovedIsNotScored()
    {
        using var game = new GameWorld();
        Progress.SetDifficulty(Difficulty.Medium, track: false, manual: false);
        Progress.SelectLevel("OrchardPack", "Level9.json");
        var (level, track) = (new GameEngine(), new TrackDesignerEngine { Grid = new TrackDesignerGridManager() });
        track.Grid.UsableTiles.Add(new SerializedUsableRacingTile());
        game.World.Add(new SceneObject { level });
        GameService.DifficultyManager.SetupEngine(level);
        GameService.DifficultyManager.SetupRacingEngine(track);
        GameService.DifficultyManager.RemoveRacingEngine();
        level.Object.Destroy();
        game.Frames(1);
        for (var i = 0; i < 3; i++)
        {
            level.EventLevelLoaded.Raise();
            level.GameComplete.Raise();
            track.OnEnterVerificationSuccededState.Raise();
        }
        Assert.Equal("none", Proposal);
    }

    /// <summary>
    /// Simulates a level with the given thinking time and failures. The time of the runs must not count.
    /// </summary>
    static void Play(GameWorld game, int seconds, int failures)
    {
        var engine = new GameEngine();
        game.World.Add(new SceneObject { engine });
        GameService.DifficultyManager.SetupEngine(engine);
        Wait(game, 5);
        engine.EventLevelLoaded.Raise();
        Wait(game, seconds);
        engine.LevelStarted.Raise();
        for (var i = 0; i < failures; i++)
        {
            engine.EventLevelFailed.Raise();
            Wait(game, 5);
            engine.LevelStopped.Raise();
            engine.LevelStarted.Raise();
        }
        Wait(game, 5);
        engine.GameComplete.Raise();
    }

    /// <summary>Advances the game time by whole seconds.</summary>
    static void Wait(GameWorld game, int seconds)
    {
        game.World.Time.FrameRate = 1;
        game.Frames(seconds);
    }

    [Theory]
    [InlineData(20, 0, 4, "Hard")]
    [InlineData(100, 12, 4, "Easy")]
    [InlineData(100, 4, 4, "none")]
    [InlineData(100, 0, 0, "none")]
    public void ThreeTrackScoresDecideTheProposedDifficulty(int seconds, int failures, int tiles, string proposal)
    {
        using var game = new GameWorld();
        Progress.SetDifficulty(Difficulty.Medium, track: false, manual: false);
        for (var i = 0; i < 3; i++)
        {
            Assert.Equal("none", Proposal);
            var engine = new TrackDesignerEngine { Grid = new TrackDesignerGridManager() };
            engine.Grid.UsableTiles.AddRange(new SerializedUsableRacingTile[tiles]);
            GameService.DifficultyManager.SetupRacingEngine(engine);
            Wait(game, seconds);
            for (var j = 0; j < failures; j++)
                engine.OnEnterVerificationFailedState.Raise();
            engine.OnEnterVerificationSuccededState.Raise();
        }
        Assert.Equal(proposal, Proposal);
    }
}
