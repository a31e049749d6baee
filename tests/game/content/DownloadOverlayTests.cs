/*
 * Opens the download overlays through the view service and works them as a player would, with
 * taps, the back key and passing time. Actions handed over in an SObject, or set on the overlay,
 * write to local variables that the test then compares. Time must run between the steps, because
 * overlays need some of it to open and to be destroyed after closing.
 */
namespace Zorvane.Tests;

public sealed class DownloadOverlayTests : IDisposable
{
    readonly GameWorld _game = new();

    public DownloadOverlayTests() => _game.AddCamera();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("404", 0, -86, "error_code_404", "retry")]
    [InlineData("1", 216, 141, "error_code_1", "cancel")]
    [InlineData("418", -300, 150, "error_code_generic", "cancel")]
    [InlineData("418", 0, 40, "error_code_generic", "")]
    public void The_error_popup_shows_the_codes_text_and_runs_the_chosen_action_once(
        string code,
        float x,
        float y,
        string text,
        string chosen
    )
    {
        // Codes 404 and 1 have texts of their own, while 418 falls back to the generic one. The
        // last row taps a point that chooses nothing, so the popup must stay open.
        var done = new List<string>();
        var data = new SObject();
        data.AddString("ErrorMsg", code);
        data.AddAction("RetryDownload", () => done.Add("retry"));
        data.AddAction("Cancel", () => done.Add("cancel"));
        var popup = Services.View.RequestOverlay<DownloadErrorOverlay>(data);
        _game.Seconds(0.7);
        Assert.Equal(Services.CMS.GetText(text), popup.Object.Require<Text>("UICanvas/SafeArea/Panel/ErrorMsg").Value);
        _game.Tap(x, y);
        // The second tap hits the popup while it is closing; running the action again would give
        // "retry retry".
        _game.Tap(x, y);
        Assert.Equal(chosen, string.Join(" ", done));
        _game.Seconds(0.3);
        Assert.Equal(chosen != "", popup.IsDestroyed);
    }

    /// <summary>
    /// The key is pressed before the first frame, shortly after the request and once the popup has
    /// been open for a while.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(10)]
    [InlineData(60)]
    public void The_back_key_cancels_the_error_popup(int framesAfterRequest)
    {
        var done = new List<string>();
        var data = new SObject();
        data.AddAction("RetryDownload", () => done.Add("retry"));
        data.AddAction("Cancel", () => done.Add("cancel"));
        // With another overlay underneath, the key must reach the popup on top. No ErrorMsg is
        // passed, so the popup also has to open without a code.
        Services.View.RequestOverlay<GameUIOverlay>();
        var popup = Services.View.RequestOverlay<DownloadErrorOverlay>(data);
        _game.Frames(framesAfterRequest);
        _game.World.Input.Press(Key.Escape);
        _game.Seconds(0.3);
        Assert.Equal(["cancel"], done);
        Assert.True(popup.IsDestroyed);
    }

    [Fact]
    public void Closing_the_progress_overlay_aborts_the_download_before_its_callback()
    {
        GameService.DownloadManager.AddItemToPackDownloadQueue(
            new DownloadItem(DownloadType.ZIP, "x.zip", "OrchardPack")
        );
        var overlay = Services.View.RequestOverlay<DownloadProgressOverlay>();
        bool? wasStopped = null;
        // The queue is read inside the callback, so this is true only if the file was removed
        // before the callback ran. It stays null, which also fails the test, if the callback never
        // runs.
        overlay.OnUserClosed = () =>
            wasStopped = !GameService.DownloadManager.DoesPackDownloadQueueContainItem("x.zip");
        _game.Seconds(0.1);
        _game.Tap(156, 80);
        Assert.True(wasStopped);
        Assert.True(overlay.IsDestroyed);
    }

    [Fact]
    public void The_spinner_turns_clockwise_while_the_game_runs()
    {
        var overlay = Services.View.RequestOverlay<CheckingForUpdatesOverlay>();
        var spinner = overlay.Object.Require("UICanvas/SafeArea/Spinner");
        _game.Seconds(0.5);
        var before = spinner.LocalAngles.Z;
        _game.Seconds(0.5);
        // Clockwise means a falling angle, at 100 degrees a second. Adding 360 before the
        // remainder handles the wrap: from 20 to 330 gives 20 - 330 + 360 = 50, while a turn the
        // other way would give 310.
        Assert.Equal(50, (before - spinner.LocalAngles.Z + 360) % 360, 0.5f);
        Services.State.PauseGame(true);
        before = spinner.LocalAngles.Z;
        _game.Seconds(0.5);
        Assert.Equal(before, spinner.LocalAngles.Z);
    }
}
