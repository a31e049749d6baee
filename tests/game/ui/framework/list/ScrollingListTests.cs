/*
 * Exercises ScrollingList: scrolling by call, arrow, drag and fling, its pool of entries, clicks,
 * and pulling units out and putting them back. Fill builds a list on the CanvasWorld's canvas,
 * stores it in _list, logs its callbacks and waits for the layout. Tests then move the list by
 * calls or through Tap, Move and the CanvasWorld's Press and Release. Events returns the log as
 * one string and clears it, so each check sees what happened since the one before. Positions are
 * in units from the screen centre, and slot n lies 50 * n units from slot 0.
 */
using System.Numerics;

namespace Zorvane.Tests;

/// <summary>Plays a list of seven slots, each 50 units long, at the centre of the screen.</summary>
public sealed class ScrollingListTests : IDisposable
{
    readonly CanvasWorld _world = new();
    readonly List<string> _events = [];
    /// <summary>
    /// Stays null until Fill or a test creates the list, so the helpers that use it must come after
    /// that.
    /// </summary>
    ScrollingList _list = null!;

    public void Dispose() => _world.Dispose();

    /// <summary>Builds a list's objects around it. The view has a frame of 10 units.</summary>
    internal static SceneObject List(ScrollingList list, SceneObject? entry = null)
    {
        entry ??= new SceneObject("Entry") { UiRect.Box(0, 0, 50, 50), new ScrollingListEntry() };
        var start = list.Horizontal ? new Vector2(0, 0.5f) : new Vector2(0.5f, 1);
        var content = new SceneObject("Content")
        {
            UiRect.At(start, 0, 0, 50, 50),
            list.Horizontal ? new HorizontalLayout() : new VerticalLayout(),
            new ContentFitter { Width = list.Horizontal, Height = !list.Horizontal },
            entry,
        };
        // Anchor and pivot share the leading edge, left or top, so the content grows towards the
        // far end as entries are added and its start stays in place.
        content.Rect!.Pivot = start;
        (list.Content, list.TemplateItem, list.Vertical) = (
            content.Rect,
            entry.Require<ScrollingListEntry>(),
            !list.Horizontal
        );
        list.ItemSize = list.ItemWidth = 50;
        return new SceneObject("List")
        {
            list.Horizontal ? UiRect.Box(0, 0, 370, 70) : UiRect.Box(0, 0, 70, 370),
            new TouchArea(),
            list,
            new SceneObject("Viewport") { UiRect.Fill(10), content },
        };
    }

    /// <summary>
    /// The targets mix short steps, long jumps and both directions, so that entries are reused in
    /// many ways. Visible entries are compared with their data on each frame, not just at rest,
    /// since a wrong reuse could show up while moving.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_small_pool_always_shows_the_right_items_in_view(bool horizontal)
    {
        var items = Fill(20, horizontal: horizontal);
        _list.CanRemoveUnseenItems = true;
        foreach (var index in new[] { 3, 5, 4, 16, 10, 11, 10, 0 })
        {
            _list.ScrollTo(index, 0.2f);
            for (var frame = 0; frame < 15; frame++)
            {
                Frames(1);
                foreach (var i in Enumerable.Range(0, 20).Where(_list.ItemAtIndexVisible))
                    Assert.True(_list.GetScrollObject(i) is { Visible: true } entry && entry.Data == items[i]);
            }
            // Without auto padding the first page has item 3 in its middle, so scrolling to index
            // 0 still reports 3. At the other end 16 is the limit, with items 17 to 19 beyond it.
            Assert.Equal(Math.Max(3, index), _list.GetCurrentIndex());
        }
        Assert.Equal(_list.MAX_ITEMS + 1, _list.Content!.Object.GetAllInChildren<ScrollingListEntry>().Count);
        // A list at rest must not allocate memory in its frames.
        Assert.Equal(0, Allocations.Measure(() => Frames(30)));
    }

    /// <summary>
    /// Each digit is an entry's width in slots. The centre stops 3 slots before the last one.
    /// Twenty single slots give index 16. In the second row the total is 24 slots, so the centre is
    /// slot 20, counted from 0; the wide items start at slot 16, which puts slot 20 in item 18. In
    /// the third, the one entry of 9 slots covers the centre.
    /// </summary>
    [Theory]
    [InlineData("11111111111111111111", 16)]
    [InlineData("11111111111111112222", 18)]
    [InlineData("90000000000000000000", 0)]
    public void Scrolling_to_the_end_leaves_half_a_page_beyond_the_centre(string widths, int centred)
    {
        Fill(widths.Length, autoPadding: true, width: i => widths[i] - '0');
        // Index 99 is past the end and must be limited to the last reachable position. While the
        // movement runs, CanScroll is false.
        _list.ScrollTo(99, 0.3f);
        Assert.False(_list.CanScroll);
        Frames(20);
        Assert.True(_list.CanScroll);
        Assert.Equal(centred, _list.GetCurrentIndex());
        Assert.False(_list.CanScrollForward());
    }

    [Fact]
    public void The_arrows_scroll_by_pages()
    {
        Fill(20);
        List<int> stops = [];
        foreach (var scroll in new[] { _list.ScrollNext, _list.ScrollNext, _list.ScrollPrevious, _list.ScrollPrevious })
        {
            scroll();
            Frames(35);
            stops.Add(_list.GetCurrentIndex());
        }
        // A page is 7 slots: 3 + 7 = 10, then 17 is limited to 16, then 16 - 7 = 9, and finally 2
        // is limited to 3.
        Assert.Equal([10, 16, 9, 3], stops);
    }

    /// <summary>
    /// The view has 7 slots. "2222" and "111113" each need 8 and scroll, although they have fewer
    /// than 7 entries, while "11112" needs 6 and stays put.
    /// </summary>
    [Theory]
    [InlineData("2222", true)]
    [InlineData("111113", true)]
    [InlineData("11112", false)]
    public void A_few_wide_entries_scroll_if_they_need_more_slots_than_there_are(string widths, bool scrolls)
    {
        Fill(widths.Length, width: i => widths[i] - '0');
        // Entries are created at the template's width of 50, so their rectangles are widened to
        // match the data. ResetList then makes the list lay itself out again with the new widths.
        foreach (var (i, width) in widths.Index())
            _list.GetItemAtIndex(i)!.Rect!.SizeDelta = new((width - '0') * 50, 50);
        _list.ResetList();
        Frames(6);
        var start = _list.GetItemAtIndex(0)!.Position.X;
        _list.ScrollNext();
        Frames(35);
        Assert.Equal(scrolls, _list.GetItemAtIndex(0)!.Position.X < start - 20);
        _list.ScrollPrevious();
        Frames(35);
        Assert.Equal(start, _list.GetItemAtIndex(0)!.Position.X, 0.01f);
    }

    [Fact]
    public void Entries_that_fit_are_centred_and_an_empty_list_ignores_requests()
    {
        Fill(3);
        // Three entries of 50 units take 150 of the 350, so they sit around the centre instead of
        // at the left edge.
        Assert.Equal([-50, 0, 50], Enumerable.Range(0, 3).Select(i => _list.GetItemAtIndex(i)!.Position.X));
        _list.RemoveAll();
        // These calls must do nothing on an empty list. An index of -1 stands for no current item.
        _list.JumpToEnd();
        _list.ScrollNext();
        _list.RemoveItemFromList(0);
        Assert.Equal((-1, false), (_list.GetCurrentIndex(), _list.CanScrollForward()));
    }

    [Fact]
    public void Its_data_is_added_once_and_an_early_jump_is_made_when_the_layout_has_settled()
    {
        var data = new ScrollingListData { Items = [.. Enumerable.Range(0, 20).Select(_ => Item(1))] };
        _world.Canvas.Add(List(_list = new ScrollingList { Data = data }));
        _list.ListSetupComplete.Add(() => _events.Add("settled"));
        // The jump is requested before any frame has run, when the layout is not ready yet. It has
        // to be remembered and carried out later, and completion is reported once.
        _list.JumpToItem(19);
        Frames(30);
        Assert.Equal((20, 19, "settled"), (_list.ItemCount, _list.GetCurrentIndex(), Events()));

        _list.RemoveItemFromList(19);
        Frames(30);
        // Nineteen items remain, so the last one that can be centred with three beyond it is 18 -
        // 3 = 15. The list must move back there by itself.
        Assert.Equal(15, _list.GetCurrentIndex());
        Assert.Equal(8, _list.Content!.Object.GetAllInChildren<ScrollingListEntry>().Count);
    }

    [Fact]
    public void A_hidden_list_can_be_refilled_and_slides_in_again()
    {
        Fill(20);
        // The refill happens in the callback, once the old entries are out of sight. The lone new
        // entry fits without scrolling, so alwaysAnimate asks for the movement that brings it in.
        _list.HideAll(() =>
        {
            _list.RemoveAll();
            _list.AddItemToList(Item(1));
            _list.ScrollTo(0, 0.2f, alwaysAnimate: true);
        });
        Frames(14);
        Assert.False(_list.ItemAtIndexVisible(0));
        Frames(20);
        Assert.Equal((0, true), (_list.GetItemAtIndex(0)!.Position.X, _list.CanScroll));
    }

    [Fact]
    public void A_click_centres_then_selects_then_deselects()
    {
        var items = Fill(20, autoPadding: true);
        // With auto padding item 0 starts at the centre, so x = 100 is item 2. Tapping an entry
        // off the centre scrolls to it and logs no click.
        Tap(100);
        Frames(20);
        Assert.Equal((2, ""), (_list.GetCurrentIndex(), Events()));
        Tap(0);
        Assert.Equal(("clicked 2", items[2]), (Events(), _list.GetSelectedListItem()));
        Tap(0);
        Assert.False(_list.CanClickStickItem());

        Tap(0);
        // The item starts with 2 units and each call takes one. After the first, one is left and
        // the item can still be used; after the second none is left, so the next tap neither
        // selects nor logs a click.
        _list.ClickedStickedSelected();
        Assert.True(_list.CanClickStickItem());
        _list.ClickedStickedSelected();
        // Called for its clearing alone, so the last check sees just the final tap.
        Events();
        Tap(0);
        Assert.Equal((0, false, ""), (items[2].AmountInCarousel, _list.CanClickStickItem(), Events()));
    }

    [Theory]
    [InlineData(0.135f)]
    [InlineData(0.5f)]
    public void A_fling_comes_to_rest_on_an_entry_without_clicking(float deceleration)
    {
        Fill(40, autoPadding: true);
        _list.DecelerationRate = deceleration;
        _world.Press(100);
        // Seven moves take the finger from 90 to 12, where it is released. That is 88 units from
        // the press, less than two slots, so an index above 3 can be reached only by coasting on.
        for (var x = 90; x > 0; x -= 13)
            Move(x, 0);
        _world.Release(12);
        Frames(70);
        Assert.True(_list.GetCurrentIndex() > 3);
        Assert.Equal(0, _list.GetItemAtIndex(_list.GetCurrentIndex())!.Position.X, 0.01f);
        Assert.Equal("", Events());
    }

    /// <summary>
    /// Pulling out needs enough movement across the list's direction: for a horizontal list 10 by 4
    /// scrolls while 10 by 5 pulls. The row with 3 entries has nothing to scroll, so even a
    /// straight sideways drag pulls.
    /// </summary>
    [Theory]
    [InlineData(true, 20, 10, 4, false)]
    [InlineData(true, 20, 10, 5, true)]
    [InlineData(true, 3, 10, 0, true)]
    [InlineData(false, 20, 5, 10, false)]
    [InlineData(false, 20, 10, 10, true)]
    public void The_direction_of_a_drag_decides_between_scrolling_and_pulling_out(
        bool horizontal,
        int count,
        float dx,
        float dy,
        bool pulls
    )
    {
        Fill(count, horizontal: horizontal);
        _world.Press();
        Move(dx, dy);
        Assert.Equal(pulls, _list.IsDraggingItem());
    }

    /// <summary>
    /// The first move starts a scroll and the second leaves the list, whose frame reaches 35 units
    /// from its middle. At 40 it goes on scrolling, at 60 it pulls. The entry taken is item 2,
    /// where the finger went down, and the list then returns to index 0.
    /// </summary>
    [Theory]
    [InlineData(40, false)]
    [InlineData(60, true)]
    public void A_scroll_that_goes_on_far_beside_the_list_pulls_out_the_pressed_entry(float y, bool pulls)
    {
        var item = Fill(20, autoPadding: true)[2];
        _world.Press(100);
        Move(70, 5);
        Move(-60, y);
        Assert.Equal(pulls ? item : null, _list.GetSelectedListItem());
        _world.Release(-60, y);
        Frames(60);
        Assert.Equal((pulls ? "out 2, dropped 2" : "", pulls), (Events(), _list.GetCurrentIndex() == 0));
    }

    /// <summary>
    /// Finger 2 scrolls while finger 0 holds an entry, pulled from the list or brought from the
    /// scene. When the scroller also moves far beside the list, it must not pull out a second
    /// entry.
    /// </summary>
    [Theory]
    [InlineData(false, "out 0, dropped 0")]
    [InlineData(true, "out 5, dropped 5")]
    public void A_finger_that_scrolls_takes_nothing_out_of_another_hand(bool isFromScene, string events)
    {
        const int Scroller = 2;
        var items = Fill(20, autoPadding: true);
        var input = _world.World.Input;
        input.MultiTouch = true;
        _world.Press(100, pointer: Scroller);
        input.Move(Scroller, _world.Point(70, 5));
        Frames(1);
        _world.Press(0, isFromScene ? 150 : 0);
        if (isFromScene)
            _list.StartDragExternally(items[5]);
        Move(0, 120);
        input.Move(Scroller, _world.Point(60, 120));
        Frames(1);
        _world.Release(0, 120);
        _world.Release(60, 120, Scroller);
        Frames(60);
        Assert.Equal((events, 0), (Events(), _list.GetCurrentIndex()));
        // Twenty items with 2 units make 40. A unit pulled from the list and dropped outside
        // leaves 39, while one from the scene was not taken from the list's stock.
        Assert.Equal(isFromScene ? 40 : 39, items.Sum(item => item.AmountInCarousel));
    }

    /// <summary>
    /// Pairs each ending with the units left in the item. It starts with 1 and the pull takes it,
    /// so 1 means the unit came back and 0 that it is gone.
    /// </summary>
    public static TheoryData<string, int> Endings =>
        new()
        {
            { "elsewhere", 0 },
            { "over the list", 1 },
            { "pause", 1 },
            { "resize", 1 },
            { "hidden list", 0 },
            { "refused elsewhere", 1 },
            { "refused over the list", 1 },
        };

    [Theory]
    [MemberData(nameof(Endings))]
    public void A_pulled_out_entry_follows_the_finger_and_every_ending_drops_it_once(string ending, int left)
    {
        var item = Fill(20, autoPadding: true)[2];
        item.AmountInCarousel = 1;
        // Refuses each drop from inside the drop callback, so the list has to take the unit back
        // while it is still handling the drop.
        if (ending.StartsWith("refused", StringComparison.Ordinal))
            _list.ItemDropped.Add((dropped, _, _) => _list.PutBack(dropped, showErrorAnimation: true));
        _world.Press(100);
        Move(90, 120);
        Assert.Equal(
            (new Vector2(90, 120), 0),
            (Vector2.Round(_list.GetDraggingItemPosition().AsVector2()), item.AmountInCarousel)
        );

        if (ending == "pause")
            _world.World.Time.Scale = 0;
        else if (ending == "resize")
            _world.World.Display.Resize(1024, 768);
        else if (ending == "hidden list")
            _list.HideAll(null);
        Frames(1);
        // Pause and resize also release outside the list, at y = 120, yet the unit is back in the
        // end. The interruption must therefore have ended the drag before this release, which may
        // not cause a second drop.
        _world.Release(100, ending.EndsWith("over the list", StringComparison.Ordinal) ? 0 : 120);
        Frames(10);
        // A refused unit still counts as dragged 10 frames after the release, while its way back
        // is animated. Sixty frames after it, this state has to be over in all cases.
        Assert.Equal(ending.StartsWith("refused", StringComparison.Ordinal), _list.IsDraggingItem());
        Frames(50);
        Assert.Equal(("out 2, dropped 2", left, false), (Events(), item.AmountInCarousel, _list.IsDraggingItem()));
        Assert.Null(_list.GetSelectedListItem());
    }

    [Fact]
    public void A_unit_from_the_scene_returns_only_to_its_own_entry()
    {
        var items = Fill(3);
        items.ForEach(item => item.AmountInCarousel = 0);
        // The first item belongs to the list and gets its unit back. The second has equal values
        // but is another object, so no amount may rise for it; its events carry index 0.
        foreach (var brought in new[] { items[2], Item(1) })
        {
            _world.Press(0, 150);
            _list.StartDragExternally(brought);
            Move(0, 0);
            _world.Release();
            Frames(10);
        }
        Assert.Equal([0, 0, 1], items.Select(item => item.AmountInCarousel));
        Assert.Equal("out 2, dropped 2, out 0, dropped 0", Events());

        // No finger is down now, so the drag has to end within the call, with both events logged
        // before it returns.
        _list.StartDragExternally(1);
        Assert.Equal("out 1, dropped 1", Events());
    }

    static ScrollingListItem Item(float width) =>
        new()
        {
            AmountInCarousel = 2,
            MaxAmount = 2,
            CarouselItemWidthModifier = width,
        };

    /// <summary>
    /// Callbacks are attached before items are added. The 6 frames at the end let the layout
    /// settle, so positions and indexes can be read right after the call. Without a width function
    /// each item takes one slot.
    /// </summary>
    List<ScrollingListItem> Fill(
        int count,
        bool horizontal = true,
        bool autoPadding = false,
        Func<int, int>? width = null
    )
    {
        _list = new ScrollingList
        {
            Horizontal = horizontal,
            UseAutoPadding = autoPadding,
            AllowDragAndDrop = true,
        };
        _world.Canvas.Add(List(_list));
        _list.ItemClicked.Add((_, index) => _events.Add($"clicked {index}"));
        _list.ItemDraggedOut.Add((_, index) => _events.Add($"out {index}"));
        _list.ItemDropped.Add((_, _, index) => _events.Add($"dropped {index}"));
        for (var i = 0; i < count; i++)
            _list.AddItemToList(Item(width?.Invoke(i) ?? 1));
        Frames(6);
        return _list.GetScrollingListItems();
    }

    /// <summary>
    /// Reading empties the log, so a second call in a row returns an empty string.
    /// </summary>
    string Events()
    {
        var events = string.Join(", ", _events);
        _events.Clear();
        return events;
    }

    void Frames(int count) => _world.Test.Frames(count);

    /// <summary>
    /// Moves finger 0 alone and runs one frame, so each call is a separate step of the gesture.
    /// Tests with a second finger move that one through the input directly.
    /// </summary>
    void Move(float x, float y)
    {
        _world.World.Input.Move(0, _world.Point(x, y));
        Frames(1);
    }

    void Tap(float x)
    {
        _world.Press(x);
        _world.Release(x);
    }
}
