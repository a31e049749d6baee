using System.Numerics;

namespace Zorvane;

partial class GameUIOverlay
{
    internal static SceneObject Template()
    {
        var headerRect = UiRect.At(new Vector2(0.5f, 1), 0, 1, 360, 50);
        headerRect.Pivot = new Vector2(0.5f, 1);
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.TopBar);
        canvas.Add(
            new SceneObject("SafeArea")
            {
                UiRect.Fill(),
                new CanvasSafeArea(),
                Corner("LeftButtons", side: 0, "Back"),
                Corner("RightButtons", side: 1, "Parents", "Settings", "Pause"),
                Widgets.Header("Header", headerRect),
            }
        );
        return new SceneObject { new GameUIOverlay(), canvas };
    }

    /// <summary>Those of its buttons that show stand in a row from an upper corner.</summary>
    static SceneObject Corner(string name, float side, params string[] buttons)
    {
        var place = UiRect.At(new Vector2(side, 1), 0, 0, 0, 60);
        place.Pivot = place.AnchorMin;
        var corner = new SceneObject(name)
        {
            place,
            new HorizontalLayout(),
            new ContentFitter { Width = true },
        };
        foreach (var button in buttons)
            corner.Add(Widgets.Button(button + "Button", UiRect.Box(0, 0, 45, 45), button.ToLowerInvariant()));
        return corner;
    }
}
