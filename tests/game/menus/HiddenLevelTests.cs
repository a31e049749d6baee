using static Zorvane.Tests.MenuPlayer;
using static Zorvane.Tests.MenuPlayerCarousels;

namespace Zorvane.Tests;

public sealed class HiddenLevelTests : IDisposable
{
    const string Tutorial = ZVData.TUTORIAL_PACK_NAME;

    readonly string _data = Directory.CreateTempSubdirectory("zorvane-").FullName;

    public void Dispose() => Directory.Delete(_data, recursive: true);

    static LevelSelectScrollMenuData KeyTile => Entries<LevelSelectScrollMenuData>()[^1];

    [Fact]
    public void The_key_is_won_in_a_level_opens_the_hidden_one_and_is_still_golden_after_a_restart()
    {
        using (var player = new MenuPlayer(TWScene.LevelSelect, data: _data, prepare: PlayUpToTheKey))
        {
            var screen = new GameScreen(player.Game);
            screen.Until(() => Carousel.GetSelected() is not null);
            Assert.Equal(LevelSelectScrollMenuData.LockDefinition.Locked, KeyTile.LockState);
            var stone = Carousel.GetItem(Carousel.Count - 1).Object.Require("Stone");
            Assert.NotEqual(stone.Require<Image>("Tile").Color, stone.Require<Image>("Key").Color);
            Solve(player, screen, "Level7.json");
            player.Until(() => Services.View.IsOverlayShowing<EasterEggUnlockedPopup>());
            player.Until(() => !Services.View.IsOverlayShowing<EasterEggUnlockedPopup>());
            Assert.Contains("LevelSelectUnlockEasterEgg", player.Said);
            Assert.False(KeyTile.Completed);
            Solve(player, screen, "EasterEgg");
            Assert.False(Services.View.IsOverlayShowing<EasterEggUnlockedPopup>());
        }

        using var restarted = new MenuPlayer(TWScene.LevelSelect, data: _data);
        restarted.UntilCarouselRests();
        Assert.Equal((true, LevelSelectScrollMenuData.LockDefinition.Unlocked), (KeyTile.Completed, KeyTile.LockState));
        Assert.Equal([2, 2, 2, 2, 2, 2, 3, 0, 0], Entries<LevelSelectScrollMenuData>().Select(tile => tile.Stars));
    }

    static void PlayUpToTheKey(MenuPlayer player)
    {
        AddPlayer(0, "avatar-owl", Difficulty.Hard);
        Complete(Tutorial, levels: 6);
        GameService.DownloadManager.StartDownloadingPacks();
    }

    /// <summary>Opens a level from the list, solves it, and returns to the list.</summary>
    static void Solve(MenuPlayer player, GameScreen screen, string tile)
    {
        player.Choose(tile);
        screen.UntilUncovered();
        screen.SolveLevel();
        screen.Tap("ContinueButton");
        player.UntilShown<LevelSelectView>();
    }
}
