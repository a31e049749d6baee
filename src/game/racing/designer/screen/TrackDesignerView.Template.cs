using System.Numerics;

namespace Zorvane.Racing;

partial class TrackDesignerView
{
    const float SlotSize = 62;

    [Authored]
    CanvasGroup _playButtonGroup = null!;

    [Authored]
    SceneObject _sandBoxUI = null!;

    [Authored]
    SceneObject _resetUI = null!;

    /// <summary>Builds the scene's cameras. The main one shows the grid at the same size in the UI on any screen.</summary>
    internal static SceneObject Cameras()
    {
        var cameras = GameScenes.Cameras();
        cameras.Require<Camera>().HalfHeight = 2;
        return cameras.With(new CameraAspectRatioMatcher());
    }

    internal static SceneObject Template()
    {
        var view = new TrackDesignerView();
        var play = Widgets.Button("PlayButton", UiRect.Box(304, 2, 60, 60), "play", color: "leaf", shape: "dome");
        var canvas = Widgets.Canvas("UICanvas");
        canvas.Add(
            new SceneObject("SafeArea") { UiRect.Fill(), new CanvasSafeArea(), Tabs().Bind(out view._sandBoxUI) }
        );
        canvas.Add(Bin().Bind(out view._resetUI));
        // Last, so that a held piece lies over everything else.
        canvas.Add(
            new SceneObject("HideableBar")
            {
                UiRect.At(new Vector2(0.5f, 0), 0, 38, 0, 0),
                DesignerArt.Image("Wood", UiRect.Box(0, 0, 530, 82), "wood", blocksPointers: true),
                DesignerArt.Image("Hollow", UiRect.Box(0, 3, VisibleSlots * SlotSize + 6, 64), "hollow"),
                play.With(new CanvasGroup()).Bind(out view._playButtonGroup),
                Widgets.Button("PreviousButton", UiRect.Box(-240, 3, 34, 34), "back"),
                Widgets.Button("NextButton", UiRect.Box(240, 3, 34, 34), "next"),
                Carousel(),
            }
        );
        return new SceneObject
        {
            view,
            new TrackDesignerTutorial(),
            new TrackDesignerVOPlayer(),
            new SceneObject("InstructionBar") { canvas },
        };
    }

    static SceneObject Carousel()
    {
        var start = new Vector2(0, 0.5f);
        var entry = TrackDesignerScrollingListEntry.Template();
        var content = new SceneObject("Content")
        {
            UiRect.At(start, 0, 0, SlotSize, SlotSize),
            new HorizontalLayout(),
            new ContentFitter { Width = true },
            new CanvasGroup(),
            entry,
        };
        content.Rect!.Pivot = start;
        return new SceneObject("ItemCarousel")
        {
            UiRect.Box(0, 3, VisibleSlots * SlotSize, 80),
            new TouchArea(),
            new ScrollingList
            {
                Content = content.Rect,
                TemplateItem = entry.Require<ScrollingListEntry>(),
                Vertical = false,
                ItemSize = SlotSize,
                ItemWidth = SlotSize,
                AllowDragAndDrop = true,
                UseAutoPadding = false,
                ClickToCenter = false,
            },
            new SceneObject("Viewport") { UiRect.Fill(), new Mask(), content },
        };
    }

    static SceneObject Tabs() =>
        new("SandboxLeft")
        {
            UiRect.At(Vector2.Zero, 30, 154, 0, 0),
            DesignerArt.Image("Wood", UiRect.Box(-27, -2, 120, 128), "wood", blocksPointers: true),
            Tab("TracksButton", 28, "track_tab_selected_btn"),
            Tab("SceneryButton", -28, "scenery_tab_btn"),
        };

    static SceneObject Tab(string name, float y, string sprite)
    {
        var icon = DesignerArt.Image("Icon", UiRect.Box(0, 0, 54, 54), sprite);
        return MenuParts.PictureButton(
            name,
            UiRect.Box(0, y, 60, 56),
            new LattixUGUIButton { Icon = icon.Require<Image>() },
            icon,
            PopupTemplate.Image("Highlight", UiRect.Box(17, 18, 24, 24), "star")
        );
    }

    static SceneObject Bin() =>
        new("SandboxReset")
        {
            UiRect.At(Vector2.Zero, 36, 22, 0, 0),
            DesignerArt.Image("Wood", UiRect.Box(0, -16, 58, 80), "wood"),
            MenuParts.PictureButton(
                "ResetButton",
                UiRect.Box(0, 0, 60, 60),
                new LattixUGUIButton(),
                PopupTemplate.Image("Icon", UiRect.Box(0, -2, 38, 38), "icon-bin")
            ),
        };
}
