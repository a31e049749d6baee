namespace Zorvane.Tests;

public sealed class LevelOrderTests
{
    [Theory]
    [InlineData("unwritable", "can't be written", "error_code_generic", "RetryButton", "OrchardPack/Level1.json")]
    [InlineData("offline", "NetworkError", "error_code_1", "CloseButton", "TutorialPack/Level1.json")]
    public void A_pack_that_cannot_be_delivered_shows_the_download_error(
        string fault,
        string cause,
        string message,
        string button,
        string next
    )
    {
        using var screen = new GameScreen(
            2,
            prepare: screen =>
            {
                if (fault == "unwritable")
                    screen.World.Files.Write("delivered", "A file in place of the folder."u8);
                else
                    screen.World.Singleton<AssetPacks>().KilobytesASecond = 0;
            }
        );
        GameScreen.Progress.SelectedPack = "OrchardPack";
        GameScreen.Progress.SelectedLevel = "Level1.json";
        Services.Scene.MoveToScene(TWScene.LevelSelect, immediateLoad: false, manuallyHideLoadingOverlay: false);
        screen.UntilUncovered();
        Assert.True(GameScreen.IsShowing<DownloadErrorOverlay>());
        var popup = Services.View.GetOverlay<DownloadErrorOverlay>()!.Object;
        Assert.Equal(Services.CMS.GetText(message), popup.Require<Text>("UICanvas/SafeArea/Panel/ErrorMsg").Value);
        var error = screen.Game.TakeError();
        Assert.Contains("\"orchard\"", error);
        Assert.Contains(cause, error);

        screen.World.Files.Delete("delivered");
        screen.World.Singleton<AssetPacks>().KilobytesASecond = int.MaxValue;
        screen.Tap(button);
        screen.UntilUncovered();
        Assert.Equal(next, GameScreen.Level);
        Assert.NotEmpty(screen.Engine.Actors);
    }
}
