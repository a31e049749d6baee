/*
 * Runs buttons inside real views and checks what a tap, a long press or a press from code leads
 * to: handlers, sounds and opened or closed views. The constructor sets up a camera, registers
 * templates for the views to be opened and records the sounds that start. A test then registers
 * ScreenA with its own button through Add, requests the view from Services.View, and presses the
 * button with Tap or from code.
 */
using static Lattix.AbstractButton.ButtonActionType;

namespace Zorvane.Tests;

/// <summary>Tests buttons on a view, with the game's services running.</summary>
public sealed class ViewButtonTests : IDisposable
{
    readonly GameWorld _game = new();
    readonly List<string> _sounds = [];

    public ViewButtonTests()
    {
        _game.World.Add(new SceneObject("GameCamera") { new SceneObject("UICamera") { new Camera() } });
        Add<ScreenB>();
        Add<PopupA>();
        Services.Sound.UIChannel.OnAudioStarted.Add(_sounds.Add);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Registers a template under the type's name, from which the view service can build the view.
    /// The factory puts the very objects passed in on the canvas, not copies, so a button must be
    /// configured as the test wants it and should serve a single view instance.
    /// </summary>
    void Add<T>(params SceneObject[] parts)
        where T : AbstractView, new() =>
        _game.World.Templates.Add(
            GameViews.Folder,
            typeof(T).Name,
            () =>
            {
                var canvas = Widgets.Canvas("UICanvas");
                foreach (var part in parts)
                    canvas.Add(part);
                return new SceneObject { new T(), canvas };
            }
        );

    /// <summary>
    /// Presses the screen centre, where the tests place their 60-unit button. The half second after
    /// the release gives views time to open or close before a test looks at them.
    /// </summary>
    void Tap(double seconds = 0.1)
    {
        _game.World.Input.Press(0, _game.World.Display.Size / 2);
        _game.Seconds(seconds);
        _game.World.Input.Release(0, _game.World.Display.Size / 2);
        _game.Seconds(0.5);
    }

    /// <summary>
    /// Holding for 0.6 seconds instead of the usual 0.1 makes this a long press. The handler count
    /// must stay 0 while one click sound is heard and the target view still opens.
    /// </summary>
    [Fact]
    public void A_long_press_clicks_once_and_skips_the_handlers_but_still_opens_the_target_view()
    {
        var button = Widgets.Button("Go", UiRect.Box(0, 0, 60, 60), "next");
        button.Require<LattixUGUIButton>().targetView = typeof(ScreenB);
        button.Require<LattixUGUIButton>().buttonActionType = Open;
        Add<ScreenA>(button);
        var presses = 0;
        Services.View.RequestView<ScreenA>()!.AddButtonPressedHandler("Go", () => presses++);
        Tap(0.6);
        Assert.Equal((0, "Click"), (presses, string.Join(' ', _sounds)));
        Assert.True(Services.View.IsViewShowing<ScreenB>());
    }

    [Fact]
    public void A_button_opens_or_closes_the_overlay_named_in_its_template()
    {
        var button = Widgets.Button("Go", UiRect.Box(0, 0, 60, 60), "next");
        var go = button.Require<LattixUGUIButton>();
        (go.targetView, go.buttonActionType, go.openAsScreen) = (typeof(PopupA), Open, false);
        Add<ScreenA>(button);
        var screen = Services.View.RequestView<ScreenA>()!;
        Tap();
        Assert.True(Services.View.IsOverlayShowing<PopupA>());
        // The action is changed on the live button, so the second tap reads the new value and
        // closes the overlay that the first one opened.
        screen.GetButtonForName("Go")!.buttonActionType = Close;
        Tap();
        Assert.False(Services.View.IsOverlayShowing<PopupA>());
    }

    /// <summary>
    /// One frame lets the component choose its first sprite. The later checks run without a frame,
    /// so the icon must change during the toggle call itself.
    /// </summary>
    [Fact]
    public void The_audio_icon_follows_the_mute_state()
    {
        var image = new Image();
        _game.World.Add(new SceneObject("Sign") { new UiRect(), image, new AudioButtonState() });
        _game.Frames(1);
        Assert.Equal("icon-sound-on", image.Sprite!.Name);
        Services.State.ToggleMuteAudio();
        Assert.Equal("icon-sound-off", image.Sprite.Name);
        Services.State.ToggleMuteAudio();
        Assert.Equal("icon-sound-on", image.Sprite.Name);
    }

    [Fact]
    public void Code_can_press_a_button_and_give_it_a_view_to_open()
    {
        Add<ScreenA>(Widgets.Button("Go", UiRect.Box(0, 0, 60, 60), "next"));
        var go = Services.View.RequestView<ScreenA>()!.RequireButton("Go");
        var presses = 0;
        go.AddButtonPressedHandlerNoButton(() => presses++);
        _game.Seconds(1);
        // The handler and the pressed state must both take effect within this call. The state then
        // has to end by itself within 0.4 seconds, as no release is sent.
        go.AutoPressButton();
        Assert.Equal((1, ControlState.Pressed), (presses, go.Button.State));
        _game.Seconds(0.4);
        Assert.NotEqual(ControlState.Pressed, go.Button.State);

        go.buttonActionType = Open;
        go.OpenViewOnPressed<ScreenB>();
        Tap();
        Assert.True(Services.View.IsViewShowing<ScreenB>());
    }
}
