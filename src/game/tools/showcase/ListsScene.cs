/*
 * Builds a stage with two horizontal lists of the same pictures and a button that can be pulled
 * out. Build creates the three list and button components first, so that the layout helpers, the
 * callbacks and the local functions all work on the same instances. Fill adds the pictures after
 * the stage has started. When a carousel picture is dropped, Drop turns it into an object in the
 * scene that keeps its data and a link to the carousel, which is what lets it go back.
 */
using System.Numerics;

namespace Zorvane.Showcase;

/// <summary>
/// Shows a scrollable menu, and a carousel whose pictures can be pulled out, dropped in the scene and dragged back. The
/// button in the corner can be dragged out too.
/// </summary>
static class ListsScene
{
    /// <summary>
    /// Sprite names in the showcase art, also used as menu ids and as the image names of the
    /// carousel.
    /// </summary>
    static readonly string[] _pictures = ["star", "key", "crate", "present", "padlock", "seed", "stone", "flower"];
    static readonly Vector2 _left = new(0, 0.5f);

    public static IEnumerable<SceneObject> Build(ShowcaseArt art)
    {
        var status = ShowcaseScenes.Caption("Tap above, or pull a picture out below", 0, 30);
        var (menu, carousel, tool) = (new ScrollableMenu(), new ScrollingCarousel(), new DragOutTapButton());
        var stage = ShowcaseScenes.Stage("#B0EAFF", status, Menu(menu), Carousel(carousel), Tool(tool));
        var camera = stage.Require<Camera>();
        // The id is the picture's name, set in Fill, so a tap shows for example "Tapped star".
        menu.OnReleaseCallback.Add(item => status.Require<Text>().Value = $"Tapped {item.id}");
        tool.ButtonReleased.Add(_ => status.Require<Text>().Value = "Used the button");
        carousel.ItemDropped.Add(Drop);
        // Puts off the filling until the stage starts, when the components are part of a running
        // scene.
        stage.Add(new WhenStarted { Action = Fill });
        // The extra camera stands where the stage does and can be found by its tag, but is
        // disabled and draws nothing.
        return
        [
            .. GameScenes.Start(),
            stage,
            new SceneObject("UICamera", tag: "UICamera", at: stage.Position) { new Camera { Enabled = false } },
        ];

        void Fill()
        {
            // Repeats the eight names to get 16 entries. At 54 each with gaps of 6 they take 954
            // units, more than either list can show, so there is something to scroll.
            string[] names = [.. _pictures, .. _pictures];
            foreach (var name in names)
                menu.AddItem(
                    new SceneObject(name)
                    {
                        UiRect.Box(0, 0, 54, 54),
                        new Image { Sprite = art[name], KeepAspect = true },
                        new ScrollableMenuItem { id = name },
                    }.Require<ScrollableMenuItem>()
                );
            // Comes after the loop, because the holder's size depends on the items in it.
            menu.DoResizeContentHolder();
            carousel.SetData(
                new ScrollingCarouselData
                {
                    Items =
                    [
                        .. names.Select(name => new ScrollingCarouselDataItem
                        {
                            ImageName = name,
                            CarouselItemWidthModifier = 1,
                        }),
                    ],
                }
            );
            // Must follow SetData, which supplies the entries to show.
            carousel.Show(0.5f);
            tool.ToggleEnabled(canDrag: true, enabled: true, getDrops: false);
        }

        void Drop(ScrollingListItem item, Vector3 screenPoint, int index)
        {
            // Replaces the Z of the drop point, so that the world position is taken at a fixed
            // depth of 1000 from the camera.
            var position = camera.ScreenToWorld(screenPoint with { Z = 1000 });
            // A picture let go over the carousel hasn't left it, so no copy is put in the scene.
            if (carousel.WorldPointInCarousel(position))
                return;
            // The cast relies on Fill, which gives the carousel no other kind of item. Data is the
            // very item that was pulled out, not a new one.
            World.Current.Add(
                new SceneObject("Dropped", at: position)
                {
                    new SpriteRenderer { Sprite = art[((ScrollingCarouselDataItem)item).ImageName] },
                    new BoxCollider { Size = new Vector3(54) },
                    new DragAndDropItem
                    {
                        Camera = camera,
                        ScrollingList = carousel,
                        Data = item,
                    },
                }
            );
        }
    }

    static SceneObject Menu(ScrollableMenu menu)
    {
        var content = Row();
        // One TWBounds serves both as a component of the Menu object and as the menu's reference.
        // The four empty children mark an area 440 wide and 60 high, centred at height 95.
        menu.Bounds = new TWBounds();
        return new SceneObject("Menu")
        {
            UiRect.Box(0, 0, 0, 0),
            menu.Bounds,
            new SceneObject("Left", at: new Vector3(-220, 95, 0)),
            new SceneObject("Right", at: new Vector3(220, 95, 0)),
            new SceneObject("Top", at: new Vector3(0, 125, 0)),
            new SceneObject("Bottom", at: new Vector3(0, 65, 0)),
            new SceneObject("Scroll")
            {
                UiRect.Box(0, 0, 0, 0),
                new TouchArea(),
                new ScrollView { Content = content.Rect, Vertical = false },
                menu,
                new SceneObject("Viewport") { UiRect.Fill(), new Mask(), content },
            },
        };
    }

    static SceneObject Carousel(ScrollingCarousel carousel)
    {
        // The template for the carousel's entries. It lies in the content row, and its pictures
        // are handed to it further down.
        var entry = new ScrollingCarouselItem();
        var content = Row();
        // Lets the row grow with its entries; the menu's row has no fitter and is sized by
        // DoResizeContentHolder.
        content.Add(new ContentFitter { Width = true });
        content.Add(
            new SceneObject("Entry")
            {
                UiRect.Box(0, 0, 54, 54),
                entry,
                Picture("Shadow", new Vector2(3, -3), Widgets.Ink.WithAlpha(0.3f)).Bind(out AtlasedImage shadow),
                Picture("Highlight", Vector2.Zero, Color.Hex("#FFEB94")).Bind(out AtlasedImage highlight),
                Picture("Picture", Vector2.Zero, Color.White).Bind(out entry.Picture),
            }
        );
        (entry.DropShadow, entry.Highlight) = (shadow, highlight);
        (carousel.Content, carousel.TemplateItem, carousel.Vertical) = (content.Rect, entry, false);
        (carousel.ItemSize, carousel.ItemWidth, carousel.PickDistanceSquared) = (54, 54, 40 * 40);
        (carousel.AllowDragAndDrop, carousel.UseAutoPadding, carousel.ClickToCenter) = (true, false, false);
        // The panel begins at x -192, clear of the tool, which ends at -213. The margin of 15
        // leaves a viewport of 414 by 62, high enough for the row's 60.
        return new SceneObject("Carousel")
        {
            UiRect.Box(30, -140, 444, 92),
            new Image { Sprite = Widgets.GetSprite("panel") },
            carousel,
            new SceneObject("Viewport") { UiRect.Fill(15), new Mask(), content },
        };
    }

    static SceneObject Tool(DragOutTapButton tool)
    {
        tool.SelectedSprite = "star";
        return new SceneObject("Tool")
        {
            UiRect.Box(-240, -140, 54, 54),
            new TouchArea(),
            new Button(),
            tool,
            Picture("Button", Vector2.Zero, Color.White, "hand"),
        };
    }

    /// <summary>
    /// Makes the content strip used by both lists. It starts with no width and gets it from its
    /// entries.
    /// </summary>
    static SceneObject Row()
    {
        var rect = UiRect.At(_left, 0, 0, 0, 60);
        // With anchor and pivot both in the middle of the left edge, the strip grows to the right
        // and its first entry stays in place.
        rect.Pivot = _left;
        return new SceneObject("Content")
        {
            rect,
            new HorizontalLayout { Spacing = 6, Vertical = VerticalAlign.Middle },
        };
    }

    /// <summary>
    /// The pictures are loaded by atlas and sprite name. NativeSize is off so that the 50 by 50 box
    /// holds whatever the sprite's own size. The default star is what the carousel's template
    /// starts with.
    /// </summary>
    static SceneObject Picture(string name, Vector2 at, Color color, string sprite = "star") =>
        new(name)
        {
            UiRect.Box(at.X, at.Y, 50, 50),
            new AtlasedImage
            {
                AtlasName = "showcase",
                AssetBundleName = "showcase",
                SpriteName = sprite,
                Color = color,
                NativeSize = false,
                KeepAspect = true,
            },
        };
}
