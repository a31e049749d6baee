/*
 * Drives a FlowController with simulated presses: a test adds rows to the Flow list, Press works a
 * button of an open view, and the assertions read the screen and overlays that the manager then
 * holds. The constructor registers the views, opens ScreenA and discards the events of doing so,
 * so each test starts there with an empty table. AddRow serves the Go button of ScreenA; the
 * BackButton of ScreenB needs no row, since the way back follows from how the screen was reached.
 */
using System.Numerics;

namespace Zorvane.Tests;

/// <summary>Tests navigation from a table, and the transitions and modal popups that it uses.</summary>
public sealed class FlowTests : IDisposable
{
    readonly ViewsWorld _test = new();
    /// <summary>
    /// The list must exist from the start, because the tests append to it without a null check.
    /// </summary>
    readonly FlowController _flow = new() { Flow = [] };

    public FlowTests()
    {
        _test.World.Add(GameScenes.Cameras());
        _test.World.Add(new SceneObject { _flow });
        _test.Add<ScreenA>(() => new SceneObject { new ScreenA(), Button<AutoFlowButton>("Go") });
        _test.Add<ScreenB>(() => new SceneObject { new ScreenB(), Button<AutoFlowButton>("BackButton") });
        _test.Add<Question>(() =>
            new SceneObject
            {
                new Question(),
                Button<LattixUGUIButton>("ButtonOK"),
                Button<LattixUGUIButton>("ButtonDismiss"),
            }
        );
        _test.Frames(1);
        _test.Manager.RequestView<ScreenA>();
        _test.TakeEvents();
    }

    public void Dispose() => _test.Dispose();

    [Theory]
    [InlineData(nameof(BasicWipeTransition))]
    [InlineData(nameof(DoorsTransition))]
    [InlineData(nameof(FadeTransition))]
    public void The_screen_changes_only_while_a_transition_covers_it_also_on_the_way_back(string transition)
    {
        AddRow(new FlowOption { ExitPoint = nameof(ScreenB), TransitionType = transition });
        var coveredAtChange = new List<bool>();
        // The cover is measured at the moment a view opens, when the screens change. The final
        // list has exactly two entries, so the transition's own overlay must not raise this event.
        _test.Manager.ViewOpened.Add(_ => coveredAtChange.Add(CoveredCorners() == 4));

        foreach (var (button, screen) in new[] { ("Go", typeof(ScreenB)), ("BackButton", typeof(ScreenA)) })
        {
            Press(_test.Manager.CurrentScreen!, button);
            // Press has already run two frames, and still no corner is covered: the transition
            // starts from open and does not jump to closed.
            Assert.Equal(0, CoveredCorners());
            _test.Seconds(1.2);
            Assert.IsType(screen, _test.Manager.CurrentScreen);
            // The screen has changed by 1.2 seconds, but the transition needs more time to uncover
            // it and close its own overlay.
            _test.Seconds(1);
            Assert.Empty(_test.Manager.OpenOverlays);
        }
        Assert.Equal([true, true], coveredAtChange);
    }

    [Theory]
    [InlineData("setup")]
    [InlineData("start")]
    [InlineData("end")]
    public void A_screen_that_throws_does_not_leave_the_transition_closed(string step)
    {
        // The screen throws in the given step, and the same word is expected in the reported
        // error.
        _test.Add<FailingScreen>(() => new() { new FailingScreen { FailsIn = step } });
        AddRow(new FlowOption { ExitPoint = nameof(ScreenB) });
        _test.Manager.CurrentScreen!.TransitionTo<FailingScreen, FadeTransition>();
        _test.Seconds(3);
        Assert.Contains(step, _test.Game.TakeError());
        Assert.Empty(_test.Manager.OpenOverlays);
        // After a failed setup ScreenA is still the current screen, so its Go button can be used.
        // For the later steps the test asks the manager for ScreenB directly, without relying on
        // the buttons of the current screen.
        if (step == "setup")
            Press(_test.Manager.CurrentScreen!, "Go");
        else
            _test.Manager.RequestView<ScreenB>();
        _test.Seconds(1);
        Assert.IsType<ScreenB>(_test.Manager.CurrentScreen);
    }

    [Fact]
    public void A_transition_to_the_open_screen_ends_and_gives_the_input_back()
    {
        AddRow(new FlowOption { ExitPoint = nameof(ScreenB) });
        // ScreenA is already open, so there is no new screen to wait for, and the transition must
        // still run to its end. The press on Go afterwards shows that the buttons work again; its
        // row names no transition, so the two frames in Press are enough.
        _test.Manager.CurrentScreen!.TransitionTo<ScreenA, FadeTransition>();
        _test.Seconds(2.2);
        Assert.Empty(_test.Manager.OpenOverlays);
        Press(_test.Manager.CurrentScreen!, "Go");
        Assert.IsType<ScreenB>(_test.Manager.CurrentScreen);
    }

    [Fact]
    public void Overlay_rows_run_last_first_and_the_way_back_reopens_what_was_open()
    {
        AddRow(new FlowOption { ExitPoint = nameof(ScreenB) });
        AddRow(new FlowOption { ExitPoint = nameof(PopupA), OpenAsType = ViewType.Overlay });
        AddRow(new FlowOption { ExitPoint = nameof(PopupB), OpenAsType = ViewType.Overlay });
        // ScreenC is opened by hand before the press, so it belongs to what was open on ScreenA,
        // unlike the two popups that the rows open.
        _test.Manager.RequestOverlay<ScreenC>();
        Press(_test.Manager.CurrentScreen!, "Go");
        // All three rows match the same press. The last row's PopupB opens before PopupA, and
        // ScreenC stays open in front of them in the list.
        Assert.Equal(["ScreenC", "PopupB", "PopupA"], _test.Manager.OpenOverlays.Select(view => view.Name));

        // Closing all overlays first means that a ScreenC found after the way back was opened
        // again and did not simply remain.
        _test.Manager.RequestOverlayForceCloseAll([]);
        Press(_test.Manager.CurrentScreen!, "BackButton");
        Assert.IsType<ScreenA>(_test.Manager.CurrentScreen);
        Assert.IsType<ScreenC>(Assert.Single(_test.Manager.OpenOverlays));
    }

    /// <summary>
    /// OK runs the first option and goes to ScreenB. Dismiss runs the second, which opens PopupA
    /// over ScreenA. With an empty NoText, dismiss does nothing and the question stays open.
    /// </summary>
    [Theory]
    [InlineData("ButtonOK", "No", nameof(ScreenB), "")]
    [InlineData("ButtonDismiss", "No", nameof(ScreenA), nameof(PopupA))]
    [InlineData("ButtonDismiss", "", nameof(ScreenA), nameof(Question))]
    public void A_question_runs_the_option_of_its_answer(string button, string noText, string screen, string overlays)
    {
        var row = AddRow(
            new FlowOption
            {
                OpenAsType = ViewType.Overlay,
                PopupType = nameof(Question),
                ExitPoint = nameof(ScreenB),
            }
        );
        // The options are matched by position: 0 for yes and 1 for no. The row's own ExitPoint is
        // not followed on a dismissal, as ScreenA then stays open.
        row.PopupOptions = new FlowPopupOption
        {
            BodyText = "Sure?",
            YesText = "Yes",
            NoText = noText,
            Options =
            [
                new() { ExitPoint = nameof(ScreenB) },
                new() { ExitPoint = nameof(PopupA), OpenAsType = ViewType.Overlay },
            ],
        };
        Press(_test.Manager.CurrentScreen!, "Go");
        var question = (Question)Assert.Single(_test.Manager.OpenOverlays);
        Assert.Equal("Sure?", question.Body);
        Press(question, button);
        Assert.Equal(screen, _test.Manager.CurrentScreen!.Name);
        Assert.Equal(overlays, string.Join(' ', _test.Manager.OpenOverlays.Select(view => view.Name)));
    }

    [Fact]
    public void A_press_that_leads_nowhere_is_an_error_and_moves_nothing()
    {
        // The table is empty here, so no row matches Go.
        Press(_test.Manager.CurrentScreen!, "Go");
        Assert.Contains("Button has no destination", _test.Game.TakeError());
        // ScreenB comes straight from the manager and not through a row. Its BackButton then
        // reports an error and leaves the screen as it is.
        Press(_test.Manager.RequestView<ScreenB>()!, "BackButton");
        Assert.Contains("bailing out", _test.Game.TakeError());
        Assert.IsType<ScreenB>(_test.Manager.CurrentScreen);
    }

    [Fact]
    public void A_group_completes_its_buttons_which_all_take_the_row_of_its_name()
    {
        // The popup already contains a Slot2 while the group asks for three buttons, so the group
        // must keep that one and create only Slot1 and Slot3.
        _test.Add<PopupA>(() =>
            new SceneObject
            {
                new PopupA(),
                new SceneObject("Slots")
                {
                    new AutoFlowButtonGroup { ButtonTemplate = Button<LattixUGUIButton>("Slot"), AmountOfButtons = 3 },
                    Button<LattixUGUIButton>("Slot2"),
                },
            }
        );
        // AddRow would set ScreenA and Go. This row needs the popup as its entry point and the
        // name of the group's object, not of a single button.
        _flow.Flow!.Add(
            new FlowItem
            {
                EntryPoint = nameof(PopupA),
                ButtonName = "Slots",
                Options = new() { OpenOrCloseView = ViewOpenType.Close },
            }
        );
        var popup = _test.Manager.RequestOverlay<PopupA>();
        _test.Frames(3);
        var group = popup.Object.Require<AutoFlowButtonGroup>("Slots");
        // The existing Slot2 comes first among the children, so their order does not follow the
        // numbers.
        Assert.Equal(["Slot2", "Slot1", "Slot3"], group.Object.Children.Select(child => child.Name));

        string? pressed = null;
        group.RegisterForButtonPressedCallbacks(button => pressed = button.Name);
        // Slot3 has no row of its own. It takes the one for Slots, which closes the popup, and the
        // group's callback still learns which button was pressed.
        Press(popup, "Slot3");
        Assert.Equal(("Slot3", 0), (pressed, _test.Manager.OpenOverlays.Count));
    }

    [Fact]
    public void A_model_hears_the_view_of_its_name_until_that_closes()
    {
        // The model is tied to PopupA by its class name alone; nothing here connects the two.
        var model = new PopupAModel();
        _test.World.Add(new SceneObject { model });
        var (popup, other) = (_test.Manager.RequestOverlay<PopupA>(), _test.Manager.RequestOverlay<PopupB>());
        popup.DispatchEventToModel(new SObject());
        other.DispatchEventToModel(new SObject());
        _test.Manager.RequestOverlayClose<PopupA>();
        popup.DispatchEventToModel(new SObject());
        // Of three events only the first arrives: the second comes from another view, and the
        // third after PopupA has closed.
        Assert.Equal([popup], model.Senders);
    }

    [Fact]
    public void A_skin_shows_before_its_controller_hides_in_its_place_and_stays()
    {
        var skin = new Skin { inTransition = ViewsWorld.HalfASecond, outTransition = ViewsWorld.HalfASecond };
        _test.World.Add(new SceneObject { skin });
        _test.Add<Skinned>();
        var view = _test.Manager.RequestView<Skinned>()!;
        // The skin takes half a second to show, so at 0.4 the controller is still being set up,
        // and at 0.6 it is done. Hiding is checked at the same two points.
        _test.Seconds(0.4);
        Assert.True(view.IsSettingUp);
        _test.Seconds(0.2);
        _test.Manager.RequestView<ScreenC>();
        _test.Seconds(0.4);
        // ScreenC has been requested, but the old view stays current until the skin has finished
        // hiding.
        Assert.Same(view, _test.Manager.CurrentScreen);
        _test.Seconds(0.2);
        Assert.IsType<ScreenC>(_test.Manager.CurrentScreen);
        // The controller is destroyed with the change of screen, while the skin stays in the world
        // and can be used again.
        Assert.Equal((false, true), (view.Exists(), skin.Exists()));
    }

    FlowItem AddRow(FlowOption option)
    {
        _flow.Flow!.Add(
            new FlowItem
            {
                EntryPoint = nameof(ScreenA),
                ButtonName = "Go",
                Options = option,
            }
        );
        // Returns the stored row, so that a caller can still add PopupOptions to it before the
        // press.
        return _flow.Flow[^1];
    }

    static SceneObject Button<T>(string name)
        where T : LattixUGUIButton, new() => new(name) { UiRect.Box(0, 0, 50, 50), new Button(), new T() };

    /// <summary>
    /// Calls the handlers directly, without a hit test, so it works on a covered button too. Single
    /// throws if the view has no button of that name or more than one. The two frames give the flow
    /// time to act before the caller asserts.
    /// </summary>
    void Press(AbstractView view, string name)
    {
        var button = view.Object.GetAllInChildren<LattixUGUIButton>().Single(button => button.Name == name);
        var pointer = _test.World.Ui.Pointer(0);
        button.OnPointerDown(pointer);
        button.OnPointerUp(pointer);
        button.Object.Require<Button>().OnPointerClick(pointer);
        _test.Frames(2);
    }

    /// <summary>
    /// Samples points at 10% and 90% of each side of the display. A corner counts only if the
    /// element hit there is practically opaque, so 4 means fully covered, and a half-faded overlay
    /// or no hit at all counts as 0.
    /// </summary>
    int CoveredCorners()
    {
        var size = _test.World.Display.Size;
        Vector2[] corners = [new(0.1f, 0.1f), new(0.9f, 0.1f), new(0.1f, 0.9f), new(0.9f, 0.9f)];
        return corners.Count(corner => _test.World.Ui.HitTest(corner * size) is { EffectiveColor.A: > 0.99f });
    }

    sealed class Question : AbstractModalPopup
    {
        public string Body { get; private set; } = "";

        /// <summary>
        /// Keeps the text that the popup base class passes in, so that a test can compare it with
        /// the row's BodyText.
        /// </summary>
        protected override void SetBodyText(string bodyText) => Body = bodyText;
    }

    sealed class PopupAModel : AbstractModel
    {
        public List<AbstractView> Senders { get; } = [];

        public override void HandleViewEvent(AbstractView sender, SObject data) => Senders.Add(sender);
    }

    sealed class Skin : AbstractSkinnableView;

    sealed class Skinned : SkinnedViewController
    {
        /// <summary>
        /// Takes the skin that is already in the world, so a test must add one before it requests
        /// this view.
        /// </summary>
        protected override void OpenSkinnedView() => BrandedView = World.Require<Skin>();
    }
}
