using System.Numerics;
using static Lattix.AbstractButton.ButtonActionType;

namespace Zorvane.Tests;

/// <summary>Buttons on a view of the running game.</summary>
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

    void Tap(double seconds = 0.1)
    {
        _game.World.Input.Press(0, _game.World.Display.Size / 2);
        _game.Seconds(seconds);
        _game.World.Input.Release(0, _game.World.Display.Size / 2);
        _game.Seconds(0.5);
    }

    [Fact]
    public void A_touch_sounds_once_and_a_long_one_still_leads_where_the_button_is_told_to_lead()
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
    public void Told_so_in_its_template_it_opens_an_overlay_or_closes_it()
    {
        var button = Widgets.Button("Go", UiRect.Box(0, 0, 60, 60), "next");
        var go = button.Require<LattixUGUIButton>();
        (go.targetView, go.buttonActionType, go.openAsScreen) = (typeof(PopupA), Open, false);
        Add<ScreenA>(button);
        var screen = Services.View.RequestView<ScreenA>()!;
        Tap();
        Assert.True(Services.View.IsOverlayShowing<PopupA>());
        screen.GetButtonForName("Go")!.buttonActionType = Close;
        Tap();
        Assert.False(Services.View.IsOverlayShowing<PopupA>());
    }

    [Fact]
    public void A_sign_follows_whether_the_game_can_be_heard()
    {
        var picture = new Image();
        _game.World.Add(new SceneObject("Sign") { new UiRect(), picture, new AudioButtonState() });
        _game.Frames(1);
        Assert.Equal("icon-sound-on", picture.Sprite!.Name);
        Services.State.ToggleMuteAudio();
        Assert.Equal("icon-sound-off", picture.Sprite.Name);
        Services.State.ToggleMuteAudio();
        Assert.Equal("icon-sound-on", picture.Sprite.Name);
    }
}
