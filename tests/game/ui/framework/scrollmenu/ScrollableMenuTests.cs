/*
 * Drives a horizontal scroll menu with simulated presses, item changes and thumbnail loads, and
 * checks what it reports. The constructor builds a canvas with a frame, four edge markers and the
 * menu itself, and hooks the menu's callbacks so that each writes a word into one shared event
 * list. Tests add items through Fill, act on the menu, then compare the list, joined by spaces,
 * with an expected string. Taking the events also empties the list, so a second comparison sees
 * only what came later.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class ScrollableMenuTests : IDisposable
{
    readonly CanvasWorld _world = new();
    readonly ScrollableMenu _menu = new() { Bounds = new TWBounds() };

    public ScrollableMenuTests()
    {
        var content = new SceneObject("Content")
        {
            UiRect.At(new Vector2(0, 0.5f), 0, 0, 0, 0),
            new HorizontalLayout { Spacing = 10, Padding = new Padding(4, 6, 0, 0) },
        };
        _world.Canvas.Add(
            new SceneObject("Frame")
            {
                UiRect.Box(0, 0, 0, 0),
                _menu.Bounds!,
                new SceneObject("Left", at: new Vector3(-200, 0, 0)),
                new SceneObject("Right", at: new Vector3(200, 0, 0)),
                new SceneObject("Top", at: new Vector3(0, 50, 0)),
                new SceneObject("Bottom", at: new Vector3(0, -50, 0)),
                new SceneObject("Menu")
                {
                    UiRect.Box(0, 0, 0, 0),
                    new TouchArea(),
                    new ScrollView { Content = content.Rect, Vertical = false },
                    _menu,
                    content,
                },
            }
        );
        _menu.OnPressCallback.Add(item => Events.Add($"press-{item.id}"));
        _menu.OnReleaseCallback.Add(item => Events.Add($"tap-{item.id}"));
        _menu.OnItemThumbsLoaded.Add(() => Events.Add("loaded"));
        _menu.OnItemRemovedCallback.Add(left => Events.Add($"left-{left}"));
        _world.Test.Frames(1);
    }

    List<string> Events => _world.Test.Events;

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The press may stray 8 units but not 12, and 15 frames are short enough while 36 are not. The
    /// fourth case strays 22 and returns to 0 before the release, so the farthest point counts and
    /// not just the end point. Without bounds even a one-frame press is no tap.
    /// </summary>
    [Theory]
    [InlineData(8, 8, 15, true, "press-b tap-b")]
    [InlineData(12, 12, 15, true, "press-b")]
    [InlineData(0, 0, 36, true, "press-b")]
    [InlineData(22, 0, 15, true, "press-b")]
    [InlineData(0, 0, 1, false, "press-b")]
    public void Only_a_short_and_steady_press_inside_the_bounds_is_a_tap(
        float wanders,
        float ends,
        int frames,
        bool hasBounds,
        string events
    )
    {
        Fill("a", "b");
        if (!hasBounds)
            _menu.Bounds = null;
        // The position is read after Fill, once the layout has had frames to place the item.
        var x = _menu.GetItemAt(1)!.Object.Position.X;
        _world.Press(x);
        _world.World.Input.Move(0, _world.Point(x, wanders));
        _world.Test.Frames(frames);
        _world.Release(x, ends);
        Assert.Equal(events, _world.Test.TakeEvents());
    }

    [Fact]
    public void The_menu_takes_its_bounds_and_the_content_fits_the_active_items()
    {
        (_menu.ContentAlignment, _menu.ScaleContentsToFit) = (ScrollableMenu.Alignment.End, true);
        Fill("a");
        // The size comes from the markers: -200 to 200 gives 400 and -50 to 50 gives 100.
        Assert.Equal((400, 100, 0.5f), (_menu.Width, _menu.Height, _menu.ContentHolder.Pivot.X));
        Fill("b", "c");
        _menu.GetItemAt(0)!.Object.Active = false;
        _menu.DoResizeContentHolder();
        _world.Test.Frames(1);
        // The inactive item is left out: two items of 50, a spacing of 10 for each and padding of
        // 4 + 6 give 130. The scale of 2 stretches the height of 50 to the frame's 100.
        Assert.Equal((new Vector2(130, 50), 1), (_menu.ContentHolder.Size, _menu.ContentHolder.Pivot.X));
        Assert.Equal(new Vector3(2, 2, 1), _menu.ContentHolder.Object.LocalScale);
    }

    [Fact]
    public void Thumbnails_load_one_after_the_other_and_removals_count_down()
    {
        Fill("a", "b", "c");
        _menu.LoadThumbs(-1);
        _menu.LoadThumbs(1, 1);
        _menu.LoadThumbs(5);
        // Each call ends with its own "loaded". Index 5 is past the last item and yields the last
        // two, b and c.
        Assert.Equal("a b c loaded b loaded b c loaded", _world.Test.TakeEvents());
        _menu.RemoveItem(_menu.GetItemAt(1)!);
        _menu.RemoveAllItems();
        _menu.LoadThumbs(-1);
        // Removing b leaves 2, then removing all counts 1, 0 and reports 0 once more at the end.
        // Loading an empty menu still reports "loaded".
        Assert.Equal("left-2 left-1 left-0 left-0 loaded", _world.Test.TakeEvents());
    }

    void Fill(params string[] ids)
    {
        foreach (var id in ids)
        {
            var item = new Thumbnail(Events) { id = id };
            _ = new SceneObject(id) { UiRect.Box(0, 0, 50, 50), item };
            _menu.AddItem(item);
            // Raised by hand, because these items have no real image that could report its size.
            item.OnSizeAvaliable.Raise(item);
        }
        _world.Test.Frames(40);
    }

    sealed class Thumbnail(List<string> events) : ScrollableMenuItem
    {
        public override void LoadImage()
        {
            events.Add(id);
            // Completes at once, so a whole chain of loads runs inside LoadThumbs and the test
            // needs no frames before it checks the order.
            ImageLoaded();
        }
    }
}
