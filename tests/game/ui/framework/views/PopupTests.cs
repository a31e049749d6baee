/*
 * Checks the fades, scaling and timing of two popup bases, one that runs on game time and one that
 * runs on real time. The constructor registers both with the same object tree under differently
 * named canvases. Tests request a popup, step the clock and read its look through fixed paths in
 * that tree. Timings are checked from both sides: still there just before the expected end, gone
 * just after.
 */
namespace Zorvane.Tests;

public sealed class PopupTests : IDisposable
{
    readonly ViewsWorld _test = new();

    public PopupTests()
    {
        _test.Add<GameTimePopup>(() => Popup("UICanvas", new GameTimePopup()));
        _test.Add<RealTimePopup>(() => Popup("Canvas", new RealTimePopup()));
    }

    public void Dispose() => _test.Dispose();

    public sealed class GameTimePopup : BaseZVPopup;

    public sealed class RealTimePopup : BaseHalvernPopup;

    /// <summary>
    /// Look finds the backdrop and the panel by these names, so a renamed object here breaks it.
    /// The two sprites have alphas below 1 to show whether a fade gives them back their own value.
    /// </summary>
    static SceneObject Popup(string canvas, AbstractView view) =>
        new()
        {
            view,
            new SceneObject(canvas)
            {
                new SceneObject("Overlay") { new CanvasGroup() },
                new SceneObject("SafeArea")
                {
                    new SceneObject("Panel")
                    {
                        new CanvasGroup(),
                        new TestInput(),
                        new SceneObject("Star") { new SpriteRenderer { Color = new Color(1, 1, 1, 0.5f) } },
                        new SceneObject("Late") { new SpriteRenderer { Color = new Color(1, 1, 1, 0.7f) } },
                    },
                },
            },
        };

    /// <summary>Returns the backdrop's alpha, the panel's alpha and the panel's scale.</summary>
    static (float, float, float) Look(AbstractView popup, string canvas)
    {
        var panel = popup.Object.Require(canvas + "/SafeArea/Panel");
        var backdrop = popup.Object.Require<CanvasGroup>(canvas + "/Overlay").Alpha;
        return (backdrop, panel.Require<CanvasGroup>().Alpha, panel.LocalScale.X);
    }

    [Fact]
    public void A_popup_requested_while_its_class_is_hiding_replaces_the_hiding_one()
    {
        var first = _test.Manager.RequestOverlay<RealTimePopup>();
        _test.Seconds(0.5);
        _test.Manager.RequestOverlayClose<RealTimePopup>();
        _test.Frames(1);
        // The first popup is still hiding, so this must create a new one and not return the old
        // one.
        var second = _test.Manager.RequestOverlay<RealTimePopup>();
        _test.Seconds(0.5);
        Assert.Equal((false, true), (first.Exists(), second.IsShowing));
        Assert.Equal((1, 1, 1), Look(second, "Canvas"));
    }

    [Fact]
    public void A_game_time_popup_waits_until_the_game_resumes()
    {
        Services.State.PauseGame(true);
        var popup = _test.Manager.RequestOverlay<GameTimePopup>();
        _test.Seconds(2);
        // Two seconds pass in the paused game and the popup has not left its starting look.
        Assert.Equal((0, 0, 0), Look(popup, "UICanvas"));
        Services.State.PauseGame(false);
        _test.Seconds(0.3);
        // The scale is left out here: both alphas have reached 1 after 0.3 seconds, but set-up
        // goes on and ends before 0.5.
        Assert.Equal((1, 1), Look(popup, "UICanvas") is var (backdrop, panel, _) ? (backdrop, panel) : default);
        Assert.True(popup.IsSettingUp);
        _test.Seconds(0.2);
        Assert.False(popup.IsSettingUp);

        var closed = 0;
        popup.ViewClosedEvent.Add(_ => closed++);
        _test.Manager.RequestOverlayClose<GameTimePopup>();
        _test.Seconds(0.18);
        Assert.Equal(0, closed);
        _test.Seconds(0.05);
        Assert.Equal((1, false), (closed, popup.Exists()));
    }

    [Fact]
    public void A_popup_closed_while_showing_never_completes_its_show()
    {
        var popup = _test.Manager.RequestOverlay<GameTimePopup>();
        _test.Seconds(0.45);
        _test.Manager.RequestOverlayClose<GameTimePopup>();
        _test.Seconds(0.15);
        // The close came at 0.45 seconds, before set-up was complete, and the flag stays set while
        // the popup hides. It is gone between 0.15 and 0.25 seconds after the close.
        Assert.True(popup.Exists() && popup.IsSettingUp);
        _test.Seconds(0.1);
        Assert.False(popup.Exists());
    }

    [Fact]
    public void A_real_time_popup_opens_and_closes_in_a_paused_game()
    {
        Services.State.PauseGame(true);
        var popup = _test.Manager.RequestOverlay<RealTimePopup>();
        var panel = popup.Object.Require("Canvas/SafeArea/Panel");
        var (star, late) = (panel.Require("Star"), panel.Require("Late"));
        // This panel starts larger than its final size and shrinks from 1.2 to 1, where the
        // game-time popup grows from 0.
        Assert.Equal((0, 0, 1.2f), Look(popup, "Canvas"));
        _test.Frames(2);
        Assert.True(panel.Require<TestInput>().IsOn);
        // A sprite that did not exist at set-up.
        var added = panel.Add<SpriteRenderer>();
        added.Color = new Color(1, 1, 1, 0.3f);
        // Destroyed in the middle of the fade, which has to carry on for the remaining sprites.
        late.Destroy();
        _test.Seconds(0.2);
        Assert.Equal((1, 1, 1), Look(popup, "Canvas"));
        // The fade ends at the sprite's own alpha of 0.5, not at 1, and leaves the sprite added
        // later at 0.3.
        Assert.Equal(0.5f, star.Require<SpriteRenderer>().Color.A);
        Assert.Equal(0.3f, added.Color.A);

        _test.Manager.RequestOverlayClose<RealTimePopup>();
        _test.Seconds(0.08);
        Assert.True(popup.Exists());
        _test.Seconds(0.05);
        Assert.False(popup.Exists());
    }
}
