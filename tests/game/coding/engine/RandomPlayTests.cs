namespace Zorvane.Tests;

[Trait("Trial", "Long")]
public sealed class RandomPlayTests
{
    /// <summary>Seconds of random input in each level.</summary>
    const int Seconds = 60;

    [Theory]
    [InlineData(Difficulty.Easy)]
    [InlineData(Difficulty.Medium)]
    [InlineData(Difficulty.Hard)]
    public void AfterRandomInputTheLevelCanBeFinishedAndNoStarIsLost(Difficulty difficulty)
    {
        using var game = new GameWorld(device: new Device { Locale = "en_GB", KilobytesASecond = int.MaxValue });
        game.World.Log.Verbose = false;
        var random = new Random(1);
        var progress = GameService.Data.ZVData;
        progress.SetDifficulty(difficulty, track: false, manual: false);
        foreach (var id in GameService.FileManager.InstalledPacks)
        {
            if (GameService.FileManager.GetPackDataManifest(id) is not { IsRacingPack: false } pack)
                continue;
            foreach (var bundle in pack.AssetBundles)
            {
                game.World.Singleton<AssetPacks>().Retrieve(bundle);
                game.Until(() => GameService.Resources.AssetBundleExists(bundle));
            }
            foreach (var level in pack.Pack.Concat(pack.EasterEggLevels))
            {
                progress.SelectLevel(pack.PackName, level);
                // The first Medium level has stricter guidance.
                progress.AmountOfMediumLevelsPlayed = random.Next(2);
                var child = new RandomPlayer(game, random);
                child.PressAnything(Seconds);
                Assert.True(child.Finish(), $"{pack.PackName}/{level} can't be finished");
                Assert.Equal(child.Stars.Collected, child.Stars.Counted);
                child.PressAnything(2);
                child.Leave();
            }
        }
    }
}
