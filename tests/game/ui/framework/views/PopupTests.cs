namespace Zorvane.Tests;

public sealed class PopupTests : IDisposable
{
    readonly ViewsWorld _test = new();

    public PopupTests()
    {
        _test.Add<JumpingPopup>(() => Popup("UICanvas", new JumpingPopup()));
        _test.Add<SettlingPopup>(() => Popup("Canvas", new SettlingPopup()));
    }

    public void Dispose() => _test.Dispose();

    public sealed class JumpingPopup : BaseZVPopup;

    public sealed class SettlingPopup : BaseHalvernPopup;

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
                        new Knob(),
                        new SceneObject("Star") { new SpriteRenderer { Color = new Color(1, 1, 1, 0.5f) } },
                        new SceneObject("Late") { new SpriteRenderer { Color = new Color(1, 1, 1, 0.7f) } },
                    },
                },
            },
        };

    /// <summary>How much of backdrop and panel shows, and the panel's size.</summary>
    static (float, float, float) Look(AbstractView popup, string canvas)
    {
        var panel = popup.Object.Require(canvas + "/SafeArea/Panel");
        var backdrop = popup.Object.Require<CanvasGroup>(canvas + "/Overlay").Alpha;
        return (backdrop, panel.Require<CanvasGroup>().Alpha, panel.LocalScale.X);
    }

    [Fact]
    public void One_on_game_time_waits_for_a_paused_game_to_go_on()
    {
        Services.State.PauseGame(true);
        var popup = _test.Manager.RequestOverlay<JumpingPopup>();
        _test.Seconds(2);
        Assert.Equal((0, 0, 0), Look(popup, "UICanvas"));
        Services.State.PauseGame(false);
        _test.Seconds(0.3);
        Assert.Equal((1, 1), Look(popup, "UICanvas") is var (backdrop, panel, _) ? (backdrop, panel) : default);
        Assert.True(popup.IsSettingUp);
        _test.Seconds(0.2);
        Assert.False(popup.IsSettingUp);

        var closed = 0;
        popup.ViewClosedEvent.Add(_ => closed++);
        _test.Manager.RequestOverlayClose<JumpingPopup>();
        _test.Seconds(0.18);
        Assert.Equal(0, closed);
        _test.Seconds(0.05);
        Assert.Equal((1, false), (closed, popup.Exists()));
    }

    [Fact]
    public void Closed_on_its_way_in_it_never_stands()
    {
        var popup = _test.Manager.RequestOverlay<JumpingPopup>();
        _test.Seconds(0.45);
        _test.Manager.RequestOverlayClose<JumpingPopup>();
        _test.Seconds(0.15);
        Assert.True(popup.Exists() && popup.IsSettingUp);
        _test.Seconds(0.1);
        Assert.False(popup.Exists());
    }

    [Fact]
    public void One_on_real_time_comes_and_goes_in_a_paused_game()
    {
        Services.State.PauseGame(true);
        var popup = _test.Manager.RequestOverlay<SettlingPopup>();
        var panel = popup.Object.Require("Canvas/SafeArea/Panel");
        var (star, late) = (panel.Require("Star"), panel.Require("Late"));
        Assert.Equal((0, 0, 1.2f), Look(popup, "Canvas"));
        _test.Frames(2);
        Assert.True(panel.Require<Knob>().IsOn);
        // One that was not there at first.
        var added = panel.Add<SpriteRenderer>();
        added.Color = new Color(1, 1, 1, 0.3f);
        late.Destroy();
        _test.Seconds(0.2);
        Assert.Equal((1, 1, 1), Look(popup, "Canvas"));
        Assert.Equal(0.5f, star.Require<SpriteRenderer>().Color.A);
        Assert.Equal(0.3f, added.Color.A);

        _test.Manager.RequestOverlayClose<SettlingPopup>();
        _test.Seconds(0.08);
        Assert.True(popup.Exists());
        _test.Seconds(0.05);
        Assert.False(popup.Exists());
    }
}
