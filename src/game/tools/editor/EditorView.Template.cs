/*
 * Builds the editor's scene in code: its cameras, toolbar, side bar, program panel, menu and
 * background mode. Template creates the view first and passes it to the builders, which store the
 * controls they make in its fields. The names given to the buttons are the keys under which the
 * rest of the view attaches handlers, so the two must agree. Positions are in canvas units and
 * derive from a few shared constants, which also place the main camera's picture beside the side
 * bar.
 */
using System.Numerics;
using Zorvane.Core;
using Zorvane.UI;
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class EditorView
{
    /// <summary>
    /// Shared by the side bar, the menu, the program panel, the grid's centre and the camera's
    /// viewport, so that they move together.
    /// </summary>
    const float SideBarWidth = 200;
    /// <summary>
    /// The side bar and the menu begin at this height and fill the rest of the canvas.
    /// </summary>
    const float ToolbarHeight = 84;

    /// <summary>The top of the panel under the grid, which holds the program and the palette.</summary>
    const float ProgramTop = 463;

    /// <summary>Builds the scene's cameras. The main one shows the grid beside the side bar, at the bar's scale.</summary>
    internal static SceneObject Cameras()
    {
        var cameras = GameScenes.Cameras();
        var main = cameras.Require<Camera>();
        // TileScale is taken as canvas units per world unit, so this is half the canvas height in
        // world units.
        var halfHeight = CanvasSize.Y / EditorInstructionBar.TileScale / 2;
        // Standing this far back puts the plane at depth 0 exactly at the distance that the field
        // of view is worked out for.
        cameras.LocalPosition = new Vector3(0, 0, -CodingScene.Distance);
        main.Orthographic = false;
        // Half the angle has the tangent halfHeight / Distance, so the full canvas height fits at
        // that distance. For example, a half height of 5 at distance 10 gives 2 × 26.57, or about
        // 53.1 degrees.
        main.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(halfHeight / CodingScene.Distance));
        // The viewport is a fraction of the screen. Only its left edge moves, to the side bar's
        // right edge; the full height is kept, as the field of view above requires.
        main.Viewport = Rect.FromMinMax(new Vector2(SideBarWidth / CanvasSize.X, 0), Vector2.One);
        return cameras.With(new SceneObject("Light") { new SceneLight() });
    }

    internal static SceneObject Template()
    {
        // The view has to exist before the panels, because the builders below write into its
        // fields.
        var view = new EditorView { _gridManager = new GridManager(), _bgManager = new InstructionBGManager() };
        // The middle of the space to the right of the side bar: on a canvas 1280 wide it would be
        // (200 + 1280) / 2 = 740.
        var program = EditorInstructionBar.Template(gridCenter: (SideBarWidth + CanvasSize.X) / 2);
        program.Require("Slots").Bind(out view._instructionBar);
        program.Require("InstructionSelector").Bind(out view._instructionSelector);
        // SetEditState switches these off in background mode. A new panel that belongs only to
        // level editing has to be in this list, or it stays visible over the scenery.
        view._levelPanels =
        [
            EditorCanvas(ViewLayers.Screen).With(ProgramPanel(), SideBar(view), TopToolbar(view), Menu(view)),
            program,
        ];
        return new SceneObject
        {
            view,
            view._bgManager,
            new SceneObject("Grid") { view._gridManager },
            BackgroundMode(view),
            EditorCanvas(ViewLayers.Notification, "NotificationCanvas").With(EditorNotification.Template()),
        }.WithAll(view._levelPanels);
    }

    /// <summary>Builds the background mode's toolbar, and its camera with the game's three viewpoints.</summary>
    static SceneObject BackgroundMode(EditorView view)
    {
        // The canvas and the view share the same three virtual cameras under different names:
        // SideOnCamera is the view's LevelCamera, and FullScreenCamera is its EditorCamera.
        // LoadCameraSettings changes them through the view, and the canvas sees the result.
        var panel = view.BackgroundEditorCanvas = new BackgroundEditorCanvas
        {
            BGEditorCamera = new Camera
            {
                Orthographic = false,
                Order = 1,
                Background = Color.Hex("#74CEF8"),
            },
            PlayerCamera = view.PlayerCamera = new VirtualCamera(),
            SideOnCamera = view.LevelCamera = new VirtualCamera(),
            FullScreenCamera = view.EditorCamera = new VirtualCamera(),
        };
        // The mode's own camera carries a director that blends between viewpoints in 0.3 seconds.
        // The player's viewpoint starts at the close distance, the other two at the normal one.
        return new SceneObject("BackgroundMode")
        {
            new SceneObject("BGEditorCamera", tag: "BGEditingCamera")
            {
                panel.BGEditorCamera,
                new CameraDirector { DefaultBlend = new CameraBlend { Seconds = 0.3f } },
            },
            CodingScene.VirtualCameraObject("PlayerCamera", view.PlayerCamera, CodingScene.CloseDistance),
            CodingScene.VirtualCameraObject("LevelCamera", view.LevelCamera, CodingScene.Distance),
            CodingScene.VirtualCameraObject("EditorCamera", view.EditorCamera, CodingScene.Distance),
            BackgroundEditorCanvas.Template(panel),
        };
    }

    static SceneObject TopToolbar(EditorView view)
    {
        // Each button is 72 wide and begins 76 after the one before, so index 3 sits at 290 + 228
        // = 518. The list is built once because it is used twice, for the view's buttons and for
        // the toolbar's children; a lazy query would create separate objects for each.
        var tools = _tools
            .Select(
                (tool, index) =>
                    ItemCategoryButton.Template(tool.Button, At(290 + 76 * index, 6, 72, 72), tool.Label, tool.Icon)
            )
            .ToList();
        // The order of _tools is kept, since SetUpTools and HandleButtonSelected match a button to
        // its tool by position.
        view._buttons = tools.ConvertAll(static tool => tool.Require<ItemCategoryButton>());
        // The view choices must stay in the order side, top, distant: ChangeView uses the chosen
        // position as an index.
        return Strip("TopToolbar", At(0, 0, CanvasSize.X, ToolbarHeight), Slate)
            .WithAll(tools)
            .With(
                IconButton("MenuButton", At(12, 18, 48, 48), "menu"),
                Heading(UnnamedLevel, At(72, 16, 206, 28), Cream, size: 18, name: "LevelName")
                    .Bind(out view._levelNameText),
                Label("", At(72, 42, 206, 24), Mist, size: 15, name: "Pack").Bind(out view._chosenPackText),
                ItemCategoryButton
                    .Template("ChosenCharacter", At(846, 6, 72, 72), "Hero")
                    .Bind(out view._chosenCharacter),
                Heading("View", At(946, 10, 200, 24), Mist, size: 13),
                new SceneObject("Camera Select") { At(944, 36, 240, 36), new ToggleGroup() }
                    .With(
                        Choice("SideOn", At(0, 0, 76, 36), "Side", isOn: true),
                        Choice("TopDown", At(78, 0, 76, 36), "Top"),
                        Choice("TopDownDistant", At(156, 0, 76, 36), "Distant")
                    )
                    .Bind(out view._viewToggles),
                IconButton("PlayButton", At(1198, 6, 72, 72), "play", Leaf)
            );
    }

    /// <summary>
    /// The toggle group sits on the strip itself and takes in the difficulty choices, whose order
    /// gives the number passed to ChangeDifficulty. The section text is empty and the slider runs
    /// from 0 to 0 until UpdateSectionControls fills them from the grid.
    /// </summary>
    static SceneObject SideBar(EditorView view) =>
        Strip("SideBar", At(0, ToolbarHeight, SideBarWidth, CanvasSize.Y - ToolbarHeight), Slate)
            .With(new ToggleGroup())
            .Bind(out view._difficultyToggles)
            .With(
                SideHeading("Difficulty", 6),
                Choice("Easy", At(12, 30, 52, 34), "Easy", isOn: true),
                Choice("Medium", At(65, 30, 70, 34), "Medium"),
                Choice("Hard", At(136, 30, 52, 34), "Hard"),
                SideButton("CloneButton", 68, "Copy difficulty…"),
                SideHeading("", 122).Bind(out view._sectionText),
                SliderBar("SectionBar", At(12, 146, 176, 36), 0, 0).Bind(out view._sectionSlider),
                IconButton("AddSection", At(12, 186, 86, 34), "plus"),
                IconButton("RemoveSection", At(102, 186, 86, 34), "minus"),
                SideHeading("Background", 240),
                SideButton("BackgroundButton", 264, "Choose…"),
                SideButton("EditBackgroundButton", 302, "Arrange scenery"),
                SideButton("CloneBackgroundButton", 340, "Copy background…"),
                SideHeading("Level", 394),
                Label("", At(14, 418, 174, 46), Cream, size: 15, name: "EnemyName").Bind(out view._enemyName),
                SideButton("SelectLevelCompleteEnemyButton", 466, "Choose enemy…"),
                Label("", At(14, 512, 174, 46), Cream, size: 15, name: "LevelFailedVFX").Bind(out view._levelFailedVFX),
                SideButton("SelectLevelFailVFX", 560, "Choose effect…")
            );

    static SceneObject SideHeading(string text, float y) => Heading(text, At(14, y, 174, 24), Mist, size: 13);

    /// <summary>
    /// Starting at 12 with a width of 176 leaves the same margin of 12 on both sides of the 200
    /// wide bar.
    /// </summary>
    static SceneObject SideButton(string name, float y, string text) => TextButton(name, At(12, y, 176, 34), text);

    /// <summary>Builds what lies behind the program bar and the palette.</summary>
    static SceneObject ProgramPanel()
    {
        // Positions inside the panel count from its own corner, so the drawer that begins 120 down
        // loses both ProgramTop and 120 from its height to end at the canvas's bottom edge.
        var width = CanvasSize.X - SideBarWidth;
        return Strip(
                "ProgramPanel",
                At(SideBarWidth, ProgramTop, width, CanvasSize.Y - ProgramTop),
                Color.Hex("#E0B882")
            )
            .With(
                Heading("Solution", At(14, 32, 72, 24), Widgets.Ink, size: 13),
                Strip("Drawer", At(0, 120, width, CanvasSize.Y - ProgramTop - 120), Hollow),
                Heading("Palette", At(14, 128, 72, 24), Cream, size: 13)
            );
    }

    /// <summary>
    /// Each name here needs a matching AddMenuItem call in OnShowComplete, which gives the button
    /// its action.
    /// </summary>
    static SceneObject Menu(EditorView view)
    {
        (string Name, string Label)[] items =
        [
            ("Save", "Save level…"),
            ("Load", "Load level…"),
            ("Reset", "New level"),
            ("GridSettings", "Grid settings…"),
            ("CreatePack", "Create pack…"),
            ("CreateAppManifest", "App manifest…"),
        ];
        // The menu starts one full width left of the canvas, out of sight, until SlideOutMenu
        // moves it in. The whole-number division index / 3 adds a gap of 16 after the third
        // button: index 2 sits at 104, index 3 at 12 + 138 + 16 = 166.
        return Strip(
                "SettingsMenu",
                At(-SideBarWidth, ToolbarHeight, SideBarWidth, CanvasSize.Y - ToolbarHeight),
                Hollow
            )
            .With(new SlideOutMenu())
            .Bind(out view._settingsMenu)
            .WithAll(
                items.Select(
                    (item, index) =>
                        TextButton(item.Name, At(12, 12 + 46 * index + index / 3 * 16, 176, 40), item.Label)
                )
            );
    }
}
