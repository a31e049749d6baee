using static Zorvane.Tests.MenuPlayer;

namespace Zorvane.Tests;

public sealed class PlainOverlayTests
{
    [Fact]
    public void The_loading_overlay_closes_also_while_it_fades_in()
    {
        using var game = new GameWorld();
        game.AddCamera();
        var overlay = Services.View.RequestOverlay<LoadingOverlay>();
        var cover = overlay.Object.GetInChildren<CanvasGroup>()!;
        game.Frames(5);
        Assert.InRange(cover.Alpha, 0.01f, 0.9f);
        overlay.AutoClose();
        game.Seconds(0.25);
        Assert.True(overlay.Exists());
        game.Seconds(0.1);
        Assert.False(overlay.Exists());
    }

    [Theory]
    [InlineData("PauseButton", "PauseOverlay", true)]
    [InlineData("ParentsAreaButton", "ParentsGate", true)]
    [InlineData("MenuButton", "AreYouSurePopup", false)]
    public void The_button_bar_opens_its_popups(string button, string popup, bool pauses)
    {
        using var player = new MenuPlayer(TWScene.LevelSelect);
        Services.View.RequestOverlayForceClose<GameUIOverlay>();
        var bar = Services.View.RequestOverlay<UIOverlay>();
        player.Game.Frames(3);
        var parents = bar.RequireButton("ParentsAreaButton").Object.Position;
        bar.SetOnlyMute();
        Assert.Equal((false, parents), (bar.CanShowPause(), player.Button("MusicButton")!.Object.Position));
        player.Press("MusicButton");
        Assert.True(Services.Save.GetActiveProfile().Muted);

        bar.SetButtonsEnabled(pause: true, back: true, help: true, parents: true, music: true, menu: true);
        player.Press(button);
        Assert.Equal(($"LevelSelectView {popup}", pauses), (Showing, Services.State.IsPaused()));
    }
}
