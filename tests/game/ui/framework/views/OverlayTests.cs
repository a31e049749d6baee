/*
 * Checks the life of overlays: opening, early and forced closing, input blocking, data passing,
 * lookup and the back key. Each test registers or reuses popup classes in a ViewsWorld, requests
 * them from the manager or a screen, and steps frames. The popups record their stages as events,
 * so a test can compare the exact order. A request creates the object at once, but its showing
 * stages run two frames later, which is why many tests step two frames before they look.
 */
namespace Zorvane.Tests;

public sealed class OverlayTests : IDisposable
{
    readonly ViewsWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void An_overlay_opens_once_per_class_at_the_end_of_the_next_frame()
    {
        var popup = _test.Manager.RequestOverlay<PopupA>();
        Assert.Same(popup, _test.Manager.RequestOverlay<PopupA>(new SObject()));
        Assert.Contains("OVERLAY ALREADY SHOWING:: PopupA", _test.Game.Log);
        Assert.True(popup.Object.ActiveInTree);
        _test.Frames(1);
        // The object is already active but no stage has run yet; all three opening stages come
        // together in the second frame.
        Assert.Equal("", _test.TakeEvents());
        _test.Frames(1);
        Assert.Equal("PopupA showing, PopupA shown, PopupA opened", _test.TakeEvents());
        // The second request's data is dropped, because that request only returned the popup that
        // was already there.
        Assert.Null(popup.Data);

        popup.RequestOverlayClose<PopupA>();
        _test.Manager.RequestOverlayClose<PopupA>();
        // The popup has no out transition, so it closes inside the first request. The second
        // request finds nothing and adds no event.
        Assert.Equal("PopupA hiding, PopupA closed", _test.TakeEvents());
        Assert.False(_test.Manager.IsOverlayShowing<PopupA>());
    }

    [Fact]
    public void An_overlay_force_closed_before_showing_never_shows_and_does_not_affect_the_next_of_its_class()
    {
        _test.Manager.RequestOverlay<PopupA>();
        _test.Manager.RequestOverlayForceClose<PopupA>();
        _test.Frames(1);
        var second = _test.Manager.RequestOverlay<PopupA>();
        _test.Frames(1);
        // Only the first popup's closing is logged. Its pending show must not be carried over to
        // the second, which has had just one frame and shows in the next.
        Assert.Equal("PopupA closed", _test.TakeEvents());
        _test.Frames(1);
        Assert.True(second.IsShowing);
    }

    /// <summary>
    /// With 0 or 1 frames the close comes before the popup has shown, with 2 after it. The manager
    /// stops counting it as showing at once, yet all five stages still run in order.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void An_overlay_gets_its_data_once_before_it_hides_however_early_it_is_closed(int frames)
    {
        var data = new SObject();
        var popup = _test.Manager.RequestOverlay<PopupA>(data);
        _test.Frames(frames);
        _test.Manager.RequestOverlayClose<PopupA>();
        Assert.False(_test.Manager.IsOverlayShowing<PopupA>());
        _test.Frames(3);
        Assert.Same(data, popup.Data);
        Assert.Equal("PopupA showing, PopupA shown, PopupA opened, PopupA hiding, PopupA closed", _test.TakeEvents());
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.5)]
    public void A_forced_close_during_a_transition_closes_the_overlay_once(double after)
    {
        _test.Add<PopupA>(() =>
            new SceneObject
            {
                new PopupA { inTransition = ViewsWorld.HalfASecond, outTransition = ViewsWorld.HalfASecond },
            }
        );
        var closed = 0;
        _test.Manager.RequestOverlay<PopupA>().ViewClosedEvent.Add(_ => closed++);
        _test.Seconds(after);
        _test.Manager.RequestOverlayClose<PopupA>();
        _test.Seconds(0.2);
        // The ordinary close is still waiting for a transition here, so the forced close
        // interrupts it.
        Assert.Equal(0, closed);
        _test.Manager.RequestOverlayForceClose<PopupA>();
        // One second outlasts the half-second transitions, so a leftover of the ordinary close
        // would raise the count to 2.
        _test.Seconds(1);
        Assert.Equal(1, closed);
        Assert.EndsWith("PopupA hiding, PopupA closed", _test.TakeEvents());
    }

    [Fact]
    public void The_screen_is_blocked_until_the_last_blocking_overlay_closes()
    {
        _test.Add<ScreenA>(() =>
            new SceneObject
            {
                new ScreenA { inTransition = ViewsWorld.HalfASecond },
                new TestInput(),
            }
        );
        _test.Add<PopupA>(() => new SceneObject { new PopupA(), new TestInput() });
        _test.Add<PopupB>(() => new SceneObject { new PopupB(), new TestInput() });
        var screen = _test.Manager.RequestView<ScreenA>()!;
        var a = screen.RequestOverlay<PopupA>(disableInputsOnScreen: true);
        // Outlasts the screen's half-second opening. Finishing its set-up must not switch on the
        // input that the popup blocks.
        _test.Seconds(0.6);
        Assert.Equal((false, false), (screen.IsSettingUp, IsOn(screen)));
        var b = screen.RequestOverlay<PopupB>(disableInputsOnScreen: true);
        _test.Frames(2);
        Assert.Equal((false, false, true), (IsOn(screen), IsOn(a), IsOn(b)));
        b.RequestOverlayClose<PopupB>();
        // Closing b gives input back to a only, because a itself still blocks the screen.
        Assert.Equal((false, true), (IsOn(screen), IsOn(a)));
        a.RequestOverlayClose<PopupA>();
        Assert.True(IsOn(screen));

        static bool IsOn(AbstractView view) => view.Object.Require<TestInput>().IsOn;
    }

    [Fact]
    public void Data_sent_to_an_overlay_is_used_by_one_request_only()
    {
        var data = new SObject();
        var screen = _test.Manager.RequestView<ScreenA>()!;
        screen.SendDataToView<PopupA>(data);
        var first = screen.RequestOverlay<PopupA>(disableInputsOnScreen: true);
        _test.Frames(2);
        screen.RequestOverlayClose<PopupA>();
        var second = screen.RequestOverlay<PopupA>();
        _test.Frames(2);
        Assert.Equal((data, null), (first.Data, second.Data));
        // The request writes its blocking flag into the caller's own data object, so that object
        // is changed by being sent.
        Assert.True(data.GetBool("Lattix:DisableInputsOnOverlay"));
    }

    [Fact]
    public void Without_a_screen_a_blocking_overlay_blocks_the_other_overlays()
    {
        _test.Add<PopupA>(() => new SceneObject { new PopupA(), new TestInput() });
        var a = _test.Manager.RequestOverlay<PopupA>();
        _test.Frames(2);
        // No screen is open in this test, so the block falls on the popup that is already showing.
        _test.Manager.RequestOverlay<PopupB>(null, disableInputs: true);
        Assert.False(a.Object.Require<TestInput>().IsOn);
    }

    [Fact]
    public void An_overlay_is_found_by_its_class_or_its_direct_base_class()
    {
        var popup = _test.Manager.RequestOverlay<PopupA>();
        Assert.Same(popup, _test.Manager.GetOverlay<RecordingView>());
        // AbstractView lies further up than the direct base class, so it finds nothing.
        Assert.Null(_test.Manager.GetOverlay<AbstractView>());
        Assert.Same(popup, _test.Manager.GetTopOverlay());
    }

    public sealed class Question : AbstractView
    {
        public override BackKeyRule BackKey => BackKeyRule.ClosesFirst;
    }

    public sealed class FileList : AbstractView
    {
        public override BackKeyRule BackKey => BackKeyRule.ClosesFirst;
    }

    [Fact]
    public void The_back_key_closes_only_the_newest_of_the_overlays_that_close_first()
    {
        _test.Add<Question>();
        _test.Add<FileList>();
        // The newest must not take the place of one that has closed.
        _test.Manager.RequestOverlay<PopupA>();
        _test.Manager.RequestOverlay<FileList>();
        _test.Manager.RequestOverlayForceClose<PopupA>();
        _test.Manager.RequestOverlay<Question>();
        _test.Frames(2);
        Assert.IsType<Question>(_test.Manager.TopPopup);
        foreach (var remaining in (string[])["FileList", ""])
        {
            // Each round is a full press and release, and each press may close one overlay: first
            // the Question, then the FileList.
            _test.World.Input.Press(Key.Escape);
            _test.Frames(1);
            _test.World.Input.Release(Key.Escape);
            _test.Frames(2);
            Assert.Equal(remaining, string.Join(" ", _test.Manager.OpenOverlays.Select(view => view.Name)));
        }
    }
}
