/*
 * Tests three controls that work beside or on top of a scrolling list: an item dragged in the
 * world, a tool button that can be dragged out, and a picture carousel. The constructor provides a
 * canvas with its own camera, and list objects come from ScrollingListTests.List. Drag and
 * MoveFinger play gestures with finger 0 in canvas units, which Point converts to screen points.
 * Callbacks append to _events, so a test can check both what happened and in which order.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class DragControlsTests : IDisposable
{
    readonly GameWorld _game = new();
    readonly Camera _camera = new();
    readonly SceneObject _canvas;
    readonly List<string> _events = [];

    public DragControlsTests()
    {
        _game.World.Add(new SceneObject("Camera", at: new Vector3(0, 0, -1000), tag: "UICamera") { _camera });
        _canvas = _game.World.Add(
            new SceneObject("Canvas")
            {
                UiRect.Fill(),
                new Canvas { Camera = _camera },
            }
        );
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_item_is_dragged_within_its_limits_and_returns_its_unit_over_the_list()
    {
        var list = new ScrollingList();
        _canvas.Add(ScrollingListTests.List(list));
        var data = new ScrollingListItem { MaxAmount = 1 };
        list.AddItemToList(data);
        var item = new DragAndDropItem
        {
            Camera = _camera,
            ScrollingList = list,
            Data = data,
            DefaultLayer = 1,
            LayerToUseWhenDragging = 6,
            OnDragging = { () => _events.Add("dragging") },
            OnDragComplete = { () => _events.Add("dropped") },
            OnReturned = { () => _events.Add("returned") },
        };
        _game.World.Add(new SceneObject("Item", at: new Vector3(0, 100, 0)) { new BoxCollider(), item });
        item.SetBounds(new Rect(-10, 90, 20, 20));
        // With x locked, the first drag changes just the height. The finger grabs one unit above
        // the item's centre and keeps that offset, so ending at 141 puts the item at 140.
        item.LockAxis(Vector3.Zero, lockX: true, lockY: false);
        _game.Seconds(0.3);

        // The layer settings act as bit masks while Layer is an index. The mask 6 has bits 1 and 2
        // set and results in layer 2, its highest bit; the mask 1 gives layer 0 again after the
        // drop.
        Drag(new(0, 101), new(50, 141), () => Assert.Equal(2, item.Object.Layer));
        TestWorld.AssertNear(new Vector3(0, 140, 0), item.Object.Position, 0.01f);
        Assert.Equal(0, item.Object.Layer);
        // The second drag ends over the list at the centre. That reports "returned" in place of
        // "dropped", gives the unit back to the data and destroys the item.
        Drag(new(0, 140), new(0, 0));
        Assert.Equal(["dragging", "dropped", "dragging", "returned"], _events);
        Assert.Equal((1, false), (data.AmountInCarousel, item.Exists()));
    }

    [Fact]
    public void A_drag_out_button_is_released_by_a_drop_a_target_tap_or_a_drop_onto_it()
    {
        var button = new DragOutTapButton { ButtonReleased = { _ => _events.Add("released") } };
        var image = new AtlasedImage { DelayRegisteringAtlas = true };
        var place = new Vector2(0, -140);
        _canvas.Add(
            new SceneObject("Tool")
            {
                UiRect.Box(place.X, place.Y, 40, 40),
                new TouchArea(),
                new Button(),
                button,
                new SceneObject("Button") { UiRect.Fill(), image },
            }
        );
        _game.Seconds(0.3);
        // Plays one drag and counts the releases it caused. Clearing first keeps earlier drags out
        // of the count.
        int Releases(Vector2 from, Vector2 to, Action? midway = null)
        {
            _events.Clear();
            Drag(from, to, midway);
            return _events.Count;
        }

        // Nothing may happen before ToggleEnabled, even though the gesture is the same as in the
        // next case.
        Assert.Equal(0, Releases(place, new(30, 50)));
        button.ToggleEnabled(canDrag: true, enabled: true, getDrops: true);
        Assert.Equal(1, Releases(place, new(30, 50), () => Assert.Equal(50, button.Object.Position.Y, 0.01f)));
        // After the drop the button has to be back at its own place, because the cases below press
        // it there again.
        Assert.Equal(place, button.Object.Rect!.AnchoredPosition);
        // This drag starts away from the button and ends on it, which counts as a release because
        // getDrops is on.
        Assert.Equal(1, Releases(new(100, 100), place));
        // The finger leaves and comes back before letting go, so the button is dropped on its own
        // place and nothing is released.
        Assert.Equal(0, Releases(place, new(0, 50), () => MoveFinger(place)));
        // These two cases belong together: a tap on the button releases nothing yet, but it arms
        // the button, and the following tap elsewhere is the target that releases it.
        Assert.Equal(0, Releases(place, place));
        Assert.Equal(1, Releases(new(100, 100), new(100, 100)));
    }

    [Fact]
    public void A_carousel_slides_up_with_its_latest_pictures_and_highlights_the_selected_one()
    {
        // Pictures share one atlas and one bundle, and the data sets the name of the image to
        // show.
        static SceneObject Picture(string name) =>
            new(name)
            {
                UiRect.Box(0, 0, 40, 40),
                new AtlasedImage { AtlasName = "showcase", AssetBundleName = "showcase" },
            };
        static ScrollingCarouselData Pictures(params string[] names) =>
            new() { Items = [.. names.Select(name => new ScrollingCarouselDataItem { ImageName = name })] };
        var template = new ScrollingCarouselItem();
        var carousel = new ScrollingCarousel();
        var entry = new SceneObject("Entry")
        {
            UiRect.Box(0, 0, 50, 50),
            template,
            Picture("Shadow").Bind(out AtlasedImage shadow),
            Picture("Highlight").Bind(out AtlasedImage highlight),
            Picture("Picture").Bind(out template.Picture),
        };
        (template.DropShadow, template.Highlight) = (shadow, highlight);
        _canvas.Add(ScrollingListTests.List(carousel, entry));
        // Data is set twice before the carousel is shown. The second set replaces the first, so a
        // single entry with "star" must remain. Until Show runs, the carousel waits 300 units
        // below its anchor.
        carousel.SetData(Pictures("key", "crate"));
        carousel.SetData(Pictures("star"));
        Assert.Equal(-300, carousel.Object.Rect!.AnchoredPosition.Y);

        carousel.Show(0.5f, () => _events.Add("shown"));
        _game.Seconds(0.5);
        var shown = Assert.Single(carousel.Object.GetAllInChildren<ScrollingCarouselItem>());
        Assert.Equal(("star", "shown"), (shown.Picture.Sprite!.Name, Assert.Single(_events)));
        Assert.Equal((true, false), (shown.DropShadow!.Enabled, shown.Highlight!.Enabled));
        // Selecting the entry swaps its two decorations: the shadow goes off as the highlight
        // comes on.
        _game.Tap(0, 0);
        Assert.Equal((false, true), (shown.DropShadow.Enabled, shown.Highlight.Enabled));
    }

    Vector2 Point(Vector2 units) => _game.World.Display.Size / 2 + units * Display.PointsPerUnit;

    void MoveFinger(Vector2 to)
    {
        _game.World.Input.Move(0, Point(to));
        _game.Frames(2);
    }

    /// <summary>
    /// Releases wherever the pointer is at that moment, not at the given end. A midway action may
    /// therefore move the finger on and so decide where the drag ends.
    /// </summary>
    void Drag(Vector2 from, Vector2 to, Action? midway = null)
    {
        _game.World.Input.Press(0, Point(from));
        _game.Frames(2);
        MoveFinger(to);
        midway?.Invoke();
        _game.World.Input.Release(0, _game.World.Input.Pointer(0).Position);
        _game.Frames(2);
    }
}
