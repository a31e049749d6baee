/*
 * Lays out the toolbar for arranging scenery, with its tools, depth slider, camera and screen
 * previews and colour picker. The slider and the picker are stored in the panel's fields, while
 * buttons are found by name; EditorView handles "ExitBackgroundButton", for example.
 */
using System.Numerics;
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class BackgroundEditorCanvas
{
    /// <summary>
    /// The depth slider runs this far to either side of 0.
    /// </summary>
    const float MaxDepth = 300;

    /// <summary>
    /// Both rectangles are centred 34 below the top edge, half their height of 68, so they touch
    /// it. The strip is twice as wide as the canvas to cover wider screens, while the controls stay
    /// within the canvas's width. The picker starts hidden at 72, just below the toolbar and in
    /// line with its button at 126.
    /// </summary>
    internal static SceneObject Template(BackgroundEditorCanvas panel) =>
        EditorCanvas(ViewLayers.Screen, "BackgroundEditorCanvas")
            .With(panel)
            .With(
                Strip("Toolbar", UiRect.At(new Vector2(0.5f, 1), 0, -34, 2 * CanvasSize.X, 68), Slate),
                new SceneObject("SafeArea") { UiRect.At(new Vector2(0.5f, 1), 0, -34, CanvasSize.X, 68) }.With(
                    Caption("Scenery", 12),
                    Tool("AddItem", 12, 110, "Add item…"),
                    Tool("OpenColorPicker", 126, 110, "Light colour"),
                    Caption("Depth", 260),
                    SliderBar("ZSlider", At(252, 26, 200, 36), -MaxDepth, MaxDepth)
                        .Bind(out panel._backgroundZPositionSlider),
                    Caption("Camera", 472),
                    Tool("ZoomToFullScreen", 472, 96, "Placing"),
                    Tool("PreviewSideOn", 572, 96, "Running"),
                    Tool("ZoomToCollision", 672, 96, "Close-up"),
                    Caption("Screen", 792),
                    Tool("PreviewAsIphoneX", 792, 90, "Phone"),
                    Tool("PreviewAsIpad", 886, 90, "Tablet"),
                    Tool("HelpButton", 1054, 90, "Keys"),
                    TextButton("ExitBackgroundButton", At(1148, 26, 120, 36), "Done", Leaf),
                    ColorPicker.Template(126, 72).Hidden().Bind(out panel._colorPicker)
                )
            );

    static SceneObject Caption(string text, float x) => Heading(text, At(x + 2, 4, 120, 22), Mist, size: 13);

    /// <summary>
    /// A top of 26 and a height of 36 end at 62, inside the 68 high toolbar and below the captions.
    /// </summary>
    static SceneObject Tool(string name, float x, float width, string text) =>
        TextButton(name, At(x, 26, width, 36), text);
}
