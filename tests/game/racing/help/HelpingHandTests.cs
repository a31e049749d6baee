using System.Numerics;

namespace Zorvane.Tests;

public sealed class HelpingHandTests : IDisposable
{
    static readonly Vector3 _left = new(400, 200, 1);
    static readonly Vector3 _right = new(900, 200, 1);

    readonly GameWorld _game = new();
    readonly Camera _camera;

    public HelpingHandTests() => _camera = _game.World.Add(GameScenes.Cameras()).Require<Camera>("UICamera");

    public void Dispose() => _game.Dispose();

    static bool IsOpen => Services.View.GetOverlay<SimpleHelpOverlay>() is not null;

    SceneObject Open(HelpActionData gesture)
    {
        var data = new SObject();
        data.AddObject(SimpleHelpOverlay.Help, gesture);
        var overlay = Services.View.RequestOverlay(typeof(SimpleHelpOverlay), data);
        var hand = overlay.Object.Require("Canvas/SimpleHelpDisplay");
        _game.Frames(2);
        return hand;
    }

    [Theory]
    [InlineData(SimpleHelpAction.Tap, false, 0, "", 400, 400, 1.32)]
    [InlineData(SimpleHelpAction.Drag, false, 0, "RightArrow", 400, 900, 1.82)]
    [InlineData(SimpleHelpAction.Swipe, true, 1, "LeftArrow", 900, 400, 3.64)]
    [InlineData(SimpleHelpAction.Idle, false, 2, "FullArrows", 650, 650, 8.46)]
    public void A_gesture_plays_with_its_arrow_and_the_overlay_closes_after_its_repeats(
        SimpleHelpAction action,
        bool leftwards,
        int repeats,
        string arrow,
        float from,
        float to,
        double seconds
    )
    {
        var hand = Open(new(action, leftwards ? _right : _left, leftwards ? _left : _right, 0.5f, repeats));
        _game.Seconds(0.6);
        Assert.Equal(from, FingerX(), 0.5);
        Assert.Equal(
            arrow,
            string.Concat(hand.Children.Where(part => part.Get<CanvasGroup>()?.Alpha > 0).Select(part => part.Name))
        );
        Assert.Null(_game.World.Ui.HitTest(new Vector2(from, 200)));
        SoftwareRenderer.SaveIfRequested(_game.World, $"hand-{action}", 0.5f);
        _game.Seconds(seconds - 0.7);
        Assert.Equal(to, FingerX(), 0.5);
        _game.Seconds(0.25);
        Assert.False(IsOpen);

        float FingerX() => _camera.WorldToScreen(hand.Require("Holder").Position).X;
    }

    [Fact]
    public void Without_a_gesture_it_closes_at_once_and_says_nothing()
    {
        Open(new(SimpleHelpAction.None) { VO = ["Oops_1"] });
        _game.Frames(5);
        Assert.False(IsOpen || VoiceOver.IsBusy);
    }

    [Theory]
    [InlineData(false, "Affirmatives_1 Affirmatives_3 done")]
    [InlineData(true, "Affirmatives_1 Affirmatives_3")]
    public void Queued_lines_play_to_the_end_but_only_an_open_overlay_calls_back(bool closes, string expected)
    {
        var heard = new List<string>();
        Services.Sound.VOChannel.OnAudioStarted.Add(heard.Add);
        Open(
            new(SimpleHelpAction.Drag, _left, _right, time: 9)
            {
                VO = ["Affirmatives_1", "Affirmatives_3"],
                QueueVO = true,
                OnVOComplete = () => heard.Add("done"),
            }
        );
        if (closes)
            Services.View.RequestOverlayClose(typeof(SimpleHelpOverlay));
        _game.Seconds(6);
        Assert.Equal(expected, string.Join(" ", heard));
    }

    [Fact]
    public void A_random_line_does_not_interrupt_another()
    {
        VoiceOver.Say("Oops_1");
        Open(new(SimpleHelpAction.Tap, _left) { VO = ["Affirmatives_1"] });
        _game.Seconds(0.5);
        Assert.True(Services.Sound.VOChannel.IsPlaying("Oops_1"));
    }

    [Theory]
    [InlineData(typeof(PauseOverlay))]
    [InlineData(typeof(HelpPopup))]
    public void A_popup_covers_the_hand_so_that_it_seems_to_point_at_none_of_its_buttons(Type popup)
    {
        var hand = Open(new(SimpleHelpAction.Idle, _left, _right, 0.5f, 2)).GetInParents<Canvas>()!;
        var cover = Services.View.RequestOverlay(popup).Object.GetInChildren<Canvas>()!;
        Assert.True(cover.Order > hand.Order);
    }
}
