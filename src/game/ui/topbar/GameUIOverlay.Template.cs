/*
 * Builds the top bar's canvas with two corner button rows and a title banner. Setup and SetupTitle
 * find these objects by name and path, so a rename here must be made there too.
 */
using System.Numerics;

namespace Zorvane;

partial class GameUIOverlay
{
    internal static SceneObject Template()
    {
        var headerRect = UiRect.At(new Vector2(0.5f, 1), 0, -4, 400, 52);
        headerRect.Pivot = new Vector2(0.5f, 1);
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.TopBar);
        canvas.Add(
            new SceneObject("SafeArea")
            {
                UiRect.Fill(),
                new CanvasSafeArea(),
                ButtonRow("LeftButtons", side: 0, "Back"),
                ButtonRow("RightButtons", side: 1, "Parents", "Settings", "Pause"),
                Widgets.Header("Header", headerRect),
            }
        );
        return new SceneObject { new GameUIOverlay(), canvas };
    }

    /// <summary>
    /// Builds a row of buttons in the top left (side 0) or top right (side 1) corner. Hidden buttons leave no gap.
    /// </summary>
    static SceneObject ButtonRow(string name, float side, params string[] buttons)
    {
        // The pivot equals the anchor, so for side 1 the row's right edge stays at the corner when
        // its width changes from 0.
        var rect = UiRect.At(new Vector2(side, 1), 0, 0, 0, 60);
        rect.Pivot = rect.AnchorMin;
        var row = new SceneObject(name)
        {
            rect,
            new HorizontalLayout(),
            new ContentFitter { Width = true },
        };
        // "Back" gives an object named "BackButton", which Setup requires, and passes "back" as
        // the last argument.
        foreach (var button in buttons)
            row.Add(Widgets.Button(button + "Button", UiRect.Box(0, 0, 45, 45), button.ToLowerInvariant()));
        return row;
    }
}
