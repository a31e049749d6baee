namespace Zorvane.Tests;

public sealed class OverlayTests : IDisposable
{
    readonly ViewsWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void One_of_a_class_opens_at_the_end_of_the_next_frame()
    {
        var popup = _test.Manager.RequestOverlay<PopupA>();
        Assert.Same(popup, _test.Manager.RequestOverlay<PopupA>(new SObject()));
        Assert.Contains("OVERLAY ALREADY SHOWING:: PopupA", _test.Game.Log);
        Assert.True(popup.Object.ActiveInTree);
        _test.Frames(1);
        Assert.Equal("", _test.TakeEvents());
        _test.Frames(1);
        Assert.Equal("PopupA comes, PopupA stands, PopupA opened", _test.TakeEvents());
        Assert.Null(popup.Data);

        popup.RequestOverlayClose<PopupA>();
        _test.Manager.RequestOverlayClose<PopupA>();
        Assert.Equal("PopupA goes, PopupA closed", _test.TakeEvents());
        Assert.False(_test.Manager.IsOverlayShowing<PopupA>());
    }

    [Fact]
    public void Closed_before_it_opened_it_never_does_and_another_of_its_class_is_not_mistaken_for_it()
    {
        _test.Manager.RequestOverlay<PopupA>();
        _test.Manager.RequestOverlayForceClose<PopupA>();
        _test.Frames(1);
        var second = _test.Manager.RequestOverlay<PopupA>();
        _test.Frames(1);
        Assert.Equal("PopupA closed", _test.TakeEvents());
        _test.Frames(1);
        Assert.True(second.IsShowing);
    }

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
        Assert.Equal("PopupA comes, PopupA stands, PopupA opened, PopupA goes, PopupA closed", _test.TakeEvents());
    }

    [Theory]
    [InlineData(0.2)]
    [InlineData(0.5)]
    public void Closed_by_force_on_its_way_in_or_out_it_closes_once(double after)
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
        Assert.Equal(0, closed);
        _test.Manager.RequestOverlayForceClose<PopupA>();
        _test.Seconds(1);
        Assert.Equal(1, closed);
        Assert.EndsWith("PopupA goes, PopupA closed", _test.TakeEvents());
    }

    [Fact]
    public void What_lies_below_an_overlay_that_wants_it_so_takes_no_input_until_the_last_such_overlay_closes()
    {
        _test.Add<ScreenA>(() =>
            new SceneObject
            {
                new ScreenA { inTransition = ViewsWorld.HalfASecond },
                new Knob(),
            }
        );
        _test.Add<PopupA>(() => new SceneObject { new PopupA(), new Knob() });
        _test.Add<PopupB>(() => new SceneObject { new PopupB(), new Knob() });
        var screen = _test.Manager.RequestView<ScreenA>()!;
        var a = screen.RequestOverlay<PopupA>(disableInputsOnScreen: true);
        _test.Seconds(0.6);
        Assert.Equal((false, false), (screen.IsSettingUp, IsOn(screen)));
        var b = screen.RequestOverlay<PopupB>(disableInputsOnScreen: true);
        _test.Frames(2);
        Assert.Equal((false, false, true), (IsOn(screen), IsOn(a), IsOn(b)));
        b.RequestOverlayClose<PopupB>();
        Assert.Equal((false, true), (IsOn(screen), IsOn(a)));
        a.RequestOverlayClose<PopupA>();
        Assert.True(IsOn(screen));

        static bool IsOn(AbstractView view) => view.Object.Require<Knob>().IsOn;
    }

    [Fact]
    public void Data_laid_aside_for_an_overlay_goes_with_one_request()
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
        Assert.True(data.GetBool("Lattix:DisableInputsOnOverlay"));
    }

    [Fact]
    public void Without_a_screen_only_the_overlays_below_are_blocked()
    {
        _test.Add<PopupA>(() => new SceneObject { new PopupA(), new Knob() });
        var a = _test.Manager.RequestOverlay<PopupA>();
        _test.Frames(2);
        _test.Manager.RequestOverlay<PopupB>(null, disableInputs: true);
        Assert.False(a.Object.Require<Knob>().IsOn);
    }

    [Fact]
    public void An_overlay_is_found_by_its_class_or_the_one_directly_above()
    {
        var popup = _test.Manager.RequestOverlay<PopupA>();
        Assert.Same(popup, _test.Manager.GetOverlay<NotedView>());
        Assert.Null(_test.Manager.GetOverlay<AbstractView>());
        Assert.Same(popup, _test.Manager.GetTopOverlay());
    }
}
