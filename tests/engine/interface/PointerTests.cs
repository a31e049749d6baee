/*
 * Checks which object a pointer's events go to and in what order they come. The tests put
 * listeners on the Stage's elements, move pointers frame by frame and compare the words written
 * into the shared Test.Events. Reading Events also empties it, so a read covers what came since
 * the last one, and a discarded read drops the events of the set-up. Hit tests and the state of
 * World.Interface.Pointer are checked directly.
 */
using System.Numerics;

namespace Engine.Tests.Interfaces;

public sealed class PointerTests : IDisposable
{
    readonly Stage _stage = new();

    public void Dispose() => _stage.Dispose();

    World World => _stage.World;

    string Events => _stage.Test.TakeEvents();

    /// <summary>
    /// The listeners made here and below share one list, which keeps the order across objects and
    /// kinds.
    /// </summary>
    PressListener Presses() => new() { Events = _stage.Test.Events };

    DragListener Drags() => new() { Events = _stage.Test.Events };

    HoverListener Hovers() => new() { Events = _stage.Test.Events };

    [Fact]
    public void A_release_tells_up_then_click_then_the_drag_s_end()
    {
        _stage.Add("box", 0, 0, 100, 100, Presses(), Drags(), Hovers());

        _stage.Move(0, 0);
        _stage.Press(0, 0);
        Assert.Equal("box.enter box.down box.ready", Events);
        // The move begins the drag; the three frames after it, without movement, add nothing.
        _stage.Move(10, 0);
        _stage.Test.Frames(3);
        Assert.Equal("box.begin box.drag", Events);
        // The release comes at a new place, so a last drag is told before up, click and end. The
        // click survives the drag because the dragged object is the pressed one.
        _stage.Release(20, 0);
        Assert.Equal("box.drag box.up box.click box.end", Events);
        _stage.Move(80, 0);
        Assert.Equal("box.exit", Events);
    }

    [Theory]
    [InlineData(3, 0, "box.up box.click")]
    [InlineData(2, 2, "box.up box.click")]
    [InlineData(60, 0, "box.up")]
    [InlineData(2000, 0, "box.up")]
    public void A_click_needs_the_release_on_the_pressed_object(float x, float y, string expected)
    {
        _stage.Add("box", 0, 0, 100, 100, Presses());
        _stage.Press(0, 0);
        _ = Events;
        _stage.Release(x, y);
        Assert.Equal(expected, Events);
    }

    [Theory]
    [InlineData(6, 6, "box.ready")]
    [InlineData(6, 7, "box.ready box.begin box.drag")]
    [InlineData(20, 20, "box.ready")]
    public void A_drag_begins_beyond_the_threshold(int threshold, int way, string expected)
    {
        World.Interface.DragThreshold = threshold;
        _stage.Add("box", 0, 0, 100, 100, Drags());
        _stage.Press(0, 0);
        // The way is added in display points, after the conversion in Point. The threshold has to
        // be exceeded: with 6, a way of 6 begins nothing and 7 does.
        World.Input.Move(0, _stage.Point(0, 0) + new Vector2(0, way));
        _stage.Test.Frames(1);
        Assert.Equal(expected, Events);
    }

    [Fact]
    public void Dragging_a_list_by_one_of_its_buttons_presses_none()
    {
        var list = _stage.Add("list", 0, 0, 200, 100, Drags());
        list.Add(new SceneObject("button") { UiRect.Box(0, 0, 50, 50), new Image(), Presses() });

        _stage.Press(0, 0);
        Assert.Same(World.Interface.Pointer(0).Pressed, list.Find("button"));
        _stage.Move(10, 0);
        // The drag goes to the list and not to the pressed button, so the button hears its up
        // before the drag begins, and returning to it for the release makes no click.
        Assert.False(World.Interface.Pointer(0).MayClick);
        Assert.Same(list, World.Interface.Pointer(0).Dragged);
        _stage.Move(0, 0);
        _stage.Release(0, 0);
        Assert.Equal("button.down list.ready button.up list.begin list.drag list.drag list.end", Events);
    }

    [Fact]
    public void Each_event_goes_to_the_nearest_object_that_takes_it()
    {
        var outer = _stage.Add("outer", 0, 0, 200, 200, Presses(), Hovers());
        var middle = new SceneObject("middle") { UiRect.Box(0, 0, 100, 100), Hovers() };
        outer.Add(middle);
        middle.Add(new SceneObject("inner") { UiRect.Box(0, 0, 50, 50), new Image() });

        // The inner object has no listener. Going up from it, middle is the first that takes
        // hovering and outer the first that takes presses.
        _stage.Click(0, 0);
        Assert.Equal("middle.enter outer.down outer.up outer.click", Events);
        middle.Get<HoverListener>()!.Enabled = false;
        _stage.Move(0, 1);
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
    public void What_is_drawn_on_top_is_touched(Top top)
    {
        var low = _stage.Add("low", 0, 0, 100, 100);
        var high = _stage.Add("high", 0, 0, 100, 100);
        // Puts low after high, so the tree's order alone would favour low and the rule under test
        // has to outweigh it.
        if (top != Top.LaterInTree)
            low.Place = 1;
        if (top == Top.HigherSortingOrder)
            high.Get<Image>()!.SortingOrder = 1;
        if (top is Top.HigherCanvas or Top.LaterCamera)
        {
            var camera = top == Top.HigherCanvas ? _stage.Camera : World.Create("Second").Add<Camera>();
            camera.Order = 1;
            var canvas = new SceneObject("Over")
            {
                new UiRect(),
                new Canvas { Camera = camera, Order = 1 },
            };
            World.Add(canvas);
            // Puts the new canvas first among the world's objects, so that it cannot win by its
            // place.
            canvas.Place = 0;
            high.SetParent(canvas);
        }
        Assert.Same(high, World.Interface.HitTest(_stage.Point(0, 0))?.Object);
    }

    [Fact]
    public void Pointers_pass_through_what_does_not_catch_them()
    {
        var back = _stage.Add("back", 0, 0, 300, 300);
        var front = _stage.Add("front", 0, 0, 100, 100);
        var inner = new SceneObject("inner") { UiRect.Box(50, 0, 100, 100), new Image() };
        front.Add(inner);
        SceneObject? At(float x) => World.Interface.HitTest(_stage.Point(x, 0))?.Object;
        // front reaches from -50 to 50 and its child inner from 0 to 100, so 90 hits inner outside
        // its parent, 120 only back, which ends at 150, and 160 nothing.
        Assert.Equal([front, inner, inner, back, null], new[] { At(-40), At(10), At(90), At(120), At(160) });

        front.Add(new Mask());
        // The mask cuts inner off at front's edge, 50.
        Assert.Same(inner, At(40));
        Assert.Same(back, At(90));

        front.Get<Mask>()!.Enabled = false;
        front.Get<Image>()!.CatchesPointers = false;
        // CatchesPointers counts for front's own image, so inner is still hit; the group added
        // next lets pointers through the whole branch.
        Assert.Equal([back, inner], new[] { At(-40), At(90) });

        front.Add(new CanvasGroup { BlocksPointers = false });
        Assert.Same(back, At(90));
        front.Active = false;
        back.Active = false;
        Assert.Null(At(0));
    }

    public enum Loss
    {
        Hidden,
        Destroyed,
        DestroyedAtOnce,
        SwitchedOff,
    }

    [Theory]
    [InlineData(Loss.Hidden)]
    [InlineData(Loss.Destroyed)]
    [InlineData(Loss.DestroyedAtOnce)]
    [InlineData(Loss.SwitchedOff)]
    public void What_goes_while_it_is_held_hears_no_more(Loss loss)
    {
        var box = _stage.Add("box", 0, 0, 100, 100, Presses(), Drags());
        _stage.Press(0, 0);
        _stage.Move(10, 0);
        _ = Events;
        switch (loss)
        {
            case Loss.Hidden:
                box.Active = false;
                break;
            case Loss.SwitchedOff:
                box.Get<PressListener>()!.Enabled = box.Get<DragListener>()!.Enabled = false;
                break;
            default:
                box.Destroy(loss == Loss.DestroyedAtOnce);
                // Gives a destruction that is not at once the frame to take place.
                _stage.Test.Frames(1);
                break;
        }
        _stage.Move(0, 0);
        // Shown again before the release: the hold is lost for good, not just suspended.
        if (loss == Loss.Hidden)
            box.Active = true;
        _stage.Release(0, 0);
        // Not even up or end is told. The click on next then shows that the pointer can be used
        // again.
        Assert.Equal("", Events);

        _stage.Add("next", 0, 0, 100, 100, Presses());
        _stage.Click(0, 0);
        Assert.Equal("next.down next.up next.click", Events);
    }

    [Fact]
    public void A_button_may_destroy_itself_in_its_click()
    {
        var button = new Button();
        var box = _stage.Add("box", 0, 0, 100, 100, button, Presses(), Drags());
        button.Clicked.Add(() => box.Destroy(atOnce: true));
        _stage.Press(0, 0);
        _stage.Move(10, 0);
        _ = Events;
        _stage.Release(10, 0);
        // The button's handler removes the box in the middle of the click, so neither the
        // listener's click nor the end of the drag is told.
        Assert.Equal("box.up", Events);
        Assert.Null(World.Interface.Pointer(0).Dragged);
    }

    [Fact]
    public void A_handler_that_fails_is_logged_and_the_others_go_on()
    {
        var first = Presses();
        first.During["click"] = _ => throw new InvalidOperationException("broken");
        _stage.Add("box", 0, 0, 100, 100, first, Presses());
        _stage.Click(0, 0);
        Assert.Contains("broken", _stage.Test.TakeError());
        // Note writes the word before it runs the failing action, so both clicks are listed.
        Assert.EndsWith("box.click box.click", Events);
    }

    [Fact]
    public void Each_finger_has_its_own_object()
    {
        _stage.Add("left", -100, 0, 100, 100, Presses());
        _stage.Add("right", 100, 0, 100, 100, Presses(), Drags());
        _stage.Press(-100, 0);
        _stage.Press(100, 0, pointer: 9);
        _stage.Move(110, 0, pointer: 9);
        _ = Events;

        // Cancelling ends press and drag without a click, and this pointer's later release tells
        // nothing. Pointer 0 keeps its press.
        World.Interface.Pointer(9).Cancel();
        Assert.Equal("right.up right.end", Events);
        _stage.Release(100, 0, pointer: 9);
        _stage.Release(-100, 0);
        Assert.Equal("left.up left.click", Events);
    }

    [Fact]
    public void Without_multi_touch_only_the_first_finger_counts()
    {
        World.Input.MultiTouch = false;
        _stage.Add("left", -100, 0, 100, 100, Presses());
        _stage.Add("right", 100, 0, 100, 100, Presses());
        _stage.Press(-100, 0);
        _stage.Press(100, 0, pointer: 1);
        _stage.Release(100, 0, pointer: 1);
        _stage.Release(-100, 0);
        Assert.Equal("left.down left.up left.click", Events);
        // The first finger is up by now, so pointer 1 counts.
        _stage.Press(100, 0, pointer: 1);
        Assert.Equal("right.down", Events);
    }
}
