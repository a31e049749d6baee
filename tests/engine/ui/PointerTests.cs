/*
 * Checks which object each pointer event reaches and in what order, from hit testing through
 * hovering, pressing and dragging to the release. Listeners on the test objects write
 * "object.event" into one shared list, so the order across objects and handlers can be compared.
 * Positions count from the middle of the canvas. Each pointer keeps its own pressed and dragged
 * object, which tests read through World.Ui.Pointer.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class PointerTests : IDisposable
{
    readonly UiFixture _ui = new();

    public void Dispose() => _ui.Dispose();

    World World => _ui.World;

    /// <summary>
    /// Reading this also empties the list, so `_ = Events` discards what came before the part under
    /// test.
    /// </summary>
    string Events => _ui.Test.TakeEvents();

    PressListener Presses() => new() { Events = _ui.Test.Events };

    DragListener Drags() => new() { Events = _ui.Test.Events };

    HoverListener Hovers() => new() { Events = _ui.Test.Events };

    [Fact]
    public void A_release_sends_up_then_click_then_end_drag()
    {
        _ui.Add("box", 0, 0, 100, 100, Presses(), Drags(), Hovers());

        _ui.Move(0, 0);
        _ui.Press(0, 0);
        Assert.Equal("box.enter box.down box.ready", Events);
        _ui.Move(10, 0);
        // Frames without movement add no further drag event.
        _ui.Test.Frames(3);
        Assert.Equal("box.begin box.drag", Events);
        _ui.Release(20, 0);
        Assert.Equal("box.drag box.up box.click box.end", Events);
        _ui.Move(80, 0);
        Assert.Equal("box.exit", Events);
    }

    /// <summary>
    /// The box reaches to 50, so 3 is still on it while 60 is beside it and 2000 far away. The
    /// pressed object gets its "up" in any case; only the click depends on where the release
    /// happens.
    /// </summary>
    [Theory]
    [InlineData(3, 0, "box.up box.click")]
    [InlineData(2, 2, "box.up box.click")]
    [InlineData(60, 0, "box.up")]
    [InlineData(2000, 0, "box.up")]
    public void A_click_needs_the_release_on_the_pressed_object(float x, float y, string expected)
    {
        _ui.Add("box", 0, 0, 100, 100, Presses());
        _ui.Press(0, 0);
        _ = Events;
        _ui.Release(x, y);
        Assert.Equal(expected, Events);
    }

    [Theory]
    [InlineData(6, 6, "box.ready")]
    [InlineData(6, 7, "box.ready box.begin box.drag")]
    [InlineData(20, 20, "box.ready")]
    public void A_drag_begins_beyond_the_threshold(int threshold, int distance, string expected)
    {
        World.Ui.DragThreshold = threshold;
        _ui.Add("box", 0, 0, 100, 100, Drags());
        _ui.Press(0, 0);
        // Moves by screen pixels, past the fixture's conversion, because the threshold is compared
        // in pixels. It has to be exceeded: with 6, a distance of 6 is not enough and 7 is.
        World.Input.Move(0, _ui.Point(0, 0) + new Vector2(0, distance));
        _ui.Test.Frames(1);
        Assert.Equal(expected, Events);
    }

    [Fact]
    public void Dragging_a_list_by_one_of_its_buttons_presses_none()
    {
        var list = _ui.Add("list", 0, 0, 200, 100, Drags());
        list.Add(new SceneObject("button") { UiRect.Box(0, 0, 50, 50), new Image(), Presses() });

        // The button has no drag handler and the list no press handler, so one press gives "down"
        // to the button and "ready" to the list.
        _ui.Press(0, 0);
        Assert.Same(World.Ui.Pointer(0).Pressed, list.Find("button"));
        _ui.Move(10, 0);
        Assert.False(World.Ui.Pointer(0).MayClick);
        Assert.Same(list, World.Ui.Pointer(0).Dragged);
        // Back on the button before the release. The button already got its "up" when the drag
        // began, so no click may follow even here.
        _ui.Move(0, 0);
        _ui.Release(0, 0);
        Assert.Equal("button.down list.ready button.up list.begin list.drag list.drag list.end", Events);
    }

    [Fact]
    public void Each_event_goes_to_the_nearest_object_with_a_handler()
    {
        var outer = _ui.Add("outer", 0, 0, 200, 200, Presses(), Hovers());
        var middle = new SceneObject("middle") { UiRect.Box(0, 0, 100, 100), Hovers() };
        outer.Add(middle);
        middle.Add(new SceneObject("inner") { UiRect.Box(0, 0, 50, 50), new Image() });

        // The inner image is hit but handles nothing. Hovering goes to the middle object, whereas
        // pressing passes it and goes on to the outer one.
        _ui.Click(0, 0);
        Assert.Equal("middle.enter outer.down outer.up outer.click", Events);
        // A disabled handler is skipped like a missing one. It gets no "exit" either, and the next
        // move enters the outer object.
        middle.Require<HoverListener>().Enabled = false;
        _ui.Move(0, 1);
        Assert.Equal("outer.enter", Events);
    }

    public enum Top
    {
        LaterInTree,
        HigherSortingOrder,
        HigherCanvas,
        LaterCamera,
    }

    [Theory]
    [InlineData(Top.LaterInTree)]
    [InlineData(Top.HigherSortingOrder)]
    [InlineData(Top.HigherCanvas)]
    [InlineData(Top.LaterCamera)]
    public void The_hit_test_finds_the_element_that_is_drawn_on_top(Top top)
    {
        var low = _ui.Add("low", 0, 0, 100, 100);
        var high = _ui.Add("high", 0, 0, 100, 100);
        // Puts the low element later in the tree, so that tree order speaks against the expected
        // result and only the rule under test can bring the other on top.
        if (top != Top.LaterInTree)
            low.SiblingIndex = 1;
        if (top == Top.HigherSortingOrder)
            high.Require<Image>().SortingOrder = 1;
        if (top is Top.HigherCanvas or Top.LaterCamera)
        {
            // Both cases use a second canvas of order 1; they differ in whether it shares the
            // fixture's camera or has one of its own.
            var camera = top == Top.HigherCanvas ? _ui.Camera : World.Create("Second").Add<Camera>();
            camera.Order = 1;
            var canvas = new SceneObject("Over")
            {
                new UiRect(),
                new Canvas { Camera = camera, Order = 1 },
            };
            World.Add(canvas);
            // First among the roots, so the canvas can't win by its place in the tree.
            canvas.SiblingIndex = 0;
            high.SetParent(canvas);
        }
        Assert.Same(high, World.Ui.HitTest(_ui.Point(0, 0))?.Object);
    }

    [Fact]
    public void Pointers_pass_through_masked_and_non_blocking_elements()
    {
        var back = _ui.Add("back", 0, 0, 300, 300);
        var front = _ui.Add("front", 0, 0, 100, 100);
        var inner = new SceneObject("inner") { UiRect.Box(50, 0, 100, 100), new Image() };
        front.Add(inner);
        SceneObject? At(float x) => World.Ui.HitTest(_ui.Point(x, 0))?.Object;
        // The front spans -50 to 50, the inner element 0 to 100 and the back -150 to 150. The
        // child wins where it overlaps its parent, and 160 is beyond them all.
        Assert.Equal([front, inner, inner, back, null], new[] { At(-40), At(10), At(90), At(120), At(160) });

        // Cuts the inner element off at the front's edge, 50, so 90 falls through to the back
        // while 40 still hits it.
        front.Add(new Mask());
        Assert.Same(inner, At(40));
        Assert.Same(back, At(90));

        front.Require<Mask>().Enabled = false;
        // A non-blocking image lets pointers through itself but not through its children, unlike
        // the canvas group below, which covers the children too.
        front.Require<Image>().BlocksPointers = false;
        Assert.Equal([back, inner], new[] { At(-40), At(90) });

        front.Add(new CanvasGroup { BlocksPointers = false });
        Assert.Same(back, At(90));
        front.Active = false;
        back.Active = false;
        Assert.Null(At(0));
    }

    public enum Loss
    {
        Deactivated,
        Destroyed,
        DestroyedAtOnce,
        Disabled,
    }

    [Theory]
    [InlineData(Loss.Deactivated)]
    [InlineData(Loss.Destroyed)]
    [InlineData(Loss.DestroyedAtOnce)]
    [InlineData(Loss.Disabled)]
    public void A_pressed_object_gets_no_more_events_once_it_is_destroyed_or_disabled(Loss loss)
    {
        var box = _ui.Add("box", 0, 0, 100, 100, Presses(), Drags());
        _ui.Press(0, 0);
        _ui.Move(10, 0);
        _ = Events;
        switch (loss)
        {
            case Loss.Deactivated:
                box.Active = false;
                break;
            case Loss.Disabled:
                box.Require<PressListener>().Enabled = box.Require<DragListener>().Enabled = false;
                break;
            default:
                // Both kinds of destruction are followed by a frame, as the deferred one is not
                // carried out within the call.
                box.Destroy(loss == Loss.DestroyedAtOnce);
                _ui.Test.Frames(1);
                break;
        }
        _ui.Move(0, 0);
        // Being active again before the release must not revive the press that the deactivation
        // ended.
        if (loss == Loss.Deactivated)
            box.Active = true;
        _ui.Release(0, 0);
        Assert.Equal("", Events);

        // A new object in the same place shows that the pointer isn't stuck with the lost one.
        _ui.Add("next", 0, 0, 100, 100, Presses());
        _ui.Click(0, 0);
        Assert.Equal("next.down next.up next.click", Events);
    }

    [Fact]
    public void A_button_may_destroy_itself_in_its_click()
    {
        var button = new Button();
        var box = _ui.Add("box", 0, 0, 100, 100, button, Presses(), Drags());
        // The button comes before the listeners on the box, so their "click" and "end" would
        // follow the destruction and must not be sent; "up" has already gone out.
        button.Clicked.Add(() => box.Destroy(immediately: true));
        _ui.Press(0, 0);
        _ui.Move(10, 0);
        _ = Events;
        _ui.Release(10, 0);
        Assert.Equal("box.up", Events);
        Assert.Null(World.Ui.Pointer(0).Dragged);
    }

    [Fact]
    public void A_handler_that_throws_is_logged_and_the_others_still_run()
    {
        var first = Presses();
        // The listener notes the event before this action runs, so two clicks in the list mean
        // that the second listener was reached after the failure.
        first.During["click"] = _ => throw new InvalidOperationException("broken");
        _ui.Add("box", 0, 0, 100, 100, first, Presses());
        _ui.Click(0, 0);
        Assert.Contains("broken", _ui.Test.TakeError());
        Assert.EndsWith("box.click box.click", Events);
    }

    [Fact]
    public void Pointers_are_tracked_independently()
    {
        _ui.Add("left", -100, 0, 100, 100, Presses());
        _ui.Add("right", 100, 0, 100, 100, Presses(), Drags());
        _ui.Press(-100, 0);
        _ui.Press(100, 0, pointer: 9);
        _ui.Move(110, 0, pointer: 9);
        _ = Events;

        // Cancelling ends press and drag with "up" and "end" but no click. The later release of
        // this pointer sends nothing, and the press of pointer 0 goes on untouched.
        World.Ui.Pointer(9).Cancel();
        Assert.Equal("right.up right.end", Events);
        _ui.Release(100, 0, pointer: 9);
        _ui.Release(-100, 0);
        Assert.Equal("left.up left.click", Events);
    }

    [Theory]
    [InlineData(6, 0)]
    [InlineData(1, 2)]
    public void Taps_wait_neither_for_other_fingers_nor_for_a_held_key(int fingers, int repeatsPerFrame)
    {
        _ui.Add("box", 0, 0, 100, 100, Presses());
        for (var frame = 0; frame < 40; frame++)
        {
            for (var i = 0; i < repeatsPerFrame; i++)
                World.Input.Repeat(Key.Space);
            // A round of taps comes in every fourth of 40 frames, so there are 10 rounds. Press
            // and release fall into the same frame, and taps held back behind other fingers or key
            // repeats would be missing from the count.
            for (var finger = 0; finger < fingers && frame % 4 == 0; finger++)
            {
                World.Input.Press(finger, _ui.Point(0, 0));
                World.Input.Release(finger, _ui.Point(0, 0));
            }
            _ui.Test.Frames(1);
        }
        Assert.Equal(10 * fingers, Events.Split(' ').Count(static name => name == "box.click"));
    }

    [Fact]
    public void Without_multi_touch_only_the_first_pointer_counts()
    {
        World.Input.MultiTouch = false;
        _ui.Add("left", -100, 0, 100, 100, Presses());
        _ui.Add("right", 100, 0, 100, 100, Presses());
        _ui.Press(-100, 0);
        // Ignored with its release, because pointer 0 is still down. Once that is released,
        // pointer 1 counts as the first and can press.
        _ui.Press(100, 0, pointer: 1);
        _ui.Release(100, 0, pointer: 1);
        _ui.Release(-100, 0);
        Assert.Equal("left.down left.up left.click", Events);
        _ui.Press(100, 0, pointer: 1);
        Assert.Equal("right.down", Events);
    }
}
