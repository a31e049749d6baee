using static Lattix.AbstractView.ShowingTypes;

namespace Zorvane.Tests;

public sealed class ScreenTests : IDisposable
{
    readonly ViewsWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void Without_transitions_a_screen_replaces_another_within_the_request()
    {
        var first = (ScreenA)_test.Manager.RequestView<ScreenA>()!;
        first.ViewClosedEvent.Add(view => ViewsWorld.Record(view, "has closed"));
        _test.TakeEvents();
        first.SendDataToView<ScreenB>(new SObject());

        var second = (ScreenB)first.RequestView<ScreenB>()!;
        Assert.Equal(
            "ScreenA hiding, ScreenB showing, ScreenB shown, ScreenB opened, ScreenA has closed, ScreenA closed",
            _test.TakeEvents()
        );
        Assert.Equal((second, "ScreenA"), (_test.Manager.CurrentScreen, _test.Manager.GetLastView()));
        Assert.NotNull(second.Data);
        Assert.Null(first.RequestView<ScreenC>());
        _test.Frames(1);
        Assert.Equal(["ScreenB"], _test.World.Find("Views")!.Children.Select(view => view.Name));
    }

    [Theory]
    [InlineData(
        WaitForPreviousHideTransition,
        "ScreenA hiding, ScreenA closed",
        "ScreenB showing, ScreenB shown, ScreenB opened"
    )]
    [InlineData(ShowImmediately, "ScreenA hiding, ScreenA closed, ScreenB showing, ScreenB shown, ScreenB opened", "")]
    public void The_next_screen_waits_for_the_previous_to_close_or_shows_immediately(
        AbstractView.ShowingTypes how,
        string atOnce,
        string later
    )
    {
        _test.Add<ScreenA>(() => new SceneObject { new ScreenA { outTransition = ViewsWorld.HalfASecond } });
        _test.Add<ScreenB>(() => new SceneObject { new ScreenB { showingType = how } });
        var first = _test.Manager.RequestView<ScreenA>()!;
        _test.TakeEvents();

        // Transition clips keep playing while the game is paused.
        Services.State.PauseGame(true);
        _test.Manager.RequestView<ScreenB>();
        Assert.Equal(atOnce, _test.TakeEvents());
        _test.Seconds(0.45);
        Assert.True(first.Exists());
        _test.Seconds(0.1);
        Assert.False(first.Exists());
        Assert.Equal(later, _test.TakeEvents());
        Assert.True(_test.Manager.IsViewShowing<ScreenB>());
    }

    [Fact]
    public void No_other_screen_opens_while_a_screen_is_still_showing()
    {
        _test.Add<ScreenB>(() => new SceneObject { new ScreenB { inTransition = ViewsWorld.HalfASecond } });
        _test.Manager.RequestView<ScreenA>();
        Assert.Null(_test.Manager.RequestView<ScreenA>());
        _test.Manager.RequestView<ScreenB>();
        Assert.Null(_test.Manager.RequestView<ScreenC>());
        _test.Seconds(0.55);
        Assert.NotNull(_test.Manager.RequestView<ScreenC>());
    }

    [Fact]
    public void A_reopened_screen_is_a_new_instance()
    {
        var first = _test.Manager.RequestView<ScreenA>();
        _test.Manager.RequestView<ScreenB>();
        var again = _test.Manager.RequestView<ScreenA>();
        Assert.NotEqual(first, again);
        _test.Frames(2);
        Assert.True(again.Exists() && again.Object.ActiveInTree);

        var anew = _test.Manager.RequestForceReopenView<ScreenA>();
        Assert.NotEqual(again, anew);
        Assert.Equal(anew, _test.Manager.CurrentScreen);
    }

    [Fact]
    public void A_missing_template_or_a_failed_set_up_leaves_the_current_screen_open()
    {
        var open = _test.Manager.RequestView<ScreenA>();
        _test.Add<BrokenScreen>();
        Assert.Throws<InvalidOperationException>(() => _test.Manager.RequestView<UnknownScreen>());
        Assert.Throws<InvalidDataException>(() => _test.Manager.RequestView<BrokenScreen>());
        _test.Frames(1);
        Assert.Equal(["ScreenA"], _test.World.Find("Views")!.Children.Select(view => view.Name));
        Assert.Equal(open, _test.Manager.CurrentScreen);
    }

    sealed class UnknownScreen : AbstractView;

    public sealed class BrokenScreen : AbstractView
    {
        public override void Setup(ViewManagerBase manager) => throw new InvalidDataException();
    }

    [Fact]
    public void Duplicate_button_names_are_numbered_and_an_input_that_throws_does_not_affect_others()
    {
        _test.Add<ScreenA>(() =>
            new SceneObject
            {
                new ScreenA(),
                new SceneObject("Play") { new TestButton() },
                new SceneObject("Play2") { new TestButton() },
                new SceneObject("Play") { new TestButton() },
                new SceneObject("Bad", active: false) { new BadInput() },
                new SceneObject("TestInput", active: false) { new TestInput() },
            }
        );
        var view = _test.Manager.RequestView<ScreenA>()!;
        Assert.Equal(["Play", "Play2", "Play3"], view.Object.Children.Take(3).Select(button => button.Name));
        Assert.Equal(view.Object.Children[2], view.GetButtonForName("Play3")!.Object);
        Assert.Contains(
            _test.Game.Log,
            line => line.Contains("More than one button has the name: Play on the view: ScreenA")
        );

        view.AddButtonPressedHandler("Stop", () => { });
        Assert.Contains("\"Stop\"", _test.Game.Errors[^1]);
        view.DisableAllInputs();
        Assert.False(view.Object.Require<TestInput>("TestInput").IsOn);
        _test.Game.Errors.Clear();
    }

    sealed class TestButton : AbstractButton;

    sealed class BadInput : AbstractInput
    {
        public override void ToggleEnabledInput(bool enabled) => throw new InvalidOperationException("bad");
    }
}
