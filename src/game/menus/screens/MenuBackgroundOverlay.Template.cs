using System.Numerics;

namespace Zorvane;

partial class MenuBackgroundOverlay
{
    /// <summary>A panel is wider than any window and reaches below it, so it is cropped and never scaled.</summary>
    const float PanelWidth = 912;

    internal static SceneObject Template() =>
        new() { new MenuBackgroundOverlay(), Scenery("UICanvas", "menu-panel-0", "menu-panel-1") };

    /// <summary>Builds a canvas with one panel of the backdrop in full sunshine, for a screen of another scene.</summary>
    internal static SceneObject StillScenery(string name, string panel)
    {
        var canvas = Scenery(name, panel, panel);
        canvas.Require<Image>("Effect").Material!.Set(Height, 1);
        return canvas;
    }

    static SceneObject Scenery(string name, string leftPanel, string rightPanel)
    {
        var rays = Layer("Effect", "menu-rays", UiRect.Box(0, -40, 860, 860));
        rays.Require<Image>().Material = MenuArt.CreateMaterial("sunrise");
        rays.Add(new Turning { DegreesPerSecond = -1.2f });
        SceneObject[] layers =
        [
            Layer("Sky", "menu-sky", UiRect.Box(0, 0, PanelWidth, 510)),
            rays,
            MenuParts.Group(
                "Drifting",
                0,
                0,
                Drifter("menu-cloud", -205, 112, scale: 0.9f, speed: 3),
                Drifter("menu-cloud", 215, 128, scale: 1, speed: 3.4f),
                Drifter("menu-cloud", -420, 62, scale: 0.6f, speed: 2),
                Drifter("menu-cloud", 10, 215, scale: 0.8f, speed: 2.6f),
                Drifter("menu-cloud", 400, 190, scale: 0.65f, speed: 2.2f),
                Drifter("menu-balloon-coral", 300, 84, scale: 0.9f, speed: -2),
                Drifter("menu-balloon-grape", -282, 92, scale: 0.55f, speed: -1.2f)
            ),
            // The panels overlap by a unit, so that no seam shows between them.
            MenuParts.Group(
                "Background",
                0,
                0,
                Layer("Left", leftPanel, UiRect.Box(0, -75, PanelWidth + 2, 360)),
                Layer("Right", rightPanel, UiRect.Box(PanelWidth, -75, PanelWidth + 2, 360))
            ),
            CornerLeaves(side: 0),
            CornerLeaves(side: 1),
        ];
        var canvas = Widgets.Canvas(name, ViewLayers.Backdrop);
        foreach (var layer in layers)
            canvas.Add(layer);
        return canvas;
    }

    static SceneObject Layer(string name, string sprite, UiRect rect) =>
        new(name)
        {
            rect,
            new Image { Sprite = MenuArt.GetSprite(sprite, Atlas), BlocksPointers = false },
        };

    static SceneObject Drifter(string sprite, float x, float y, float scale, float speed)
    {
        var picture = MenuArt.Picture(sprite, MenuArt.GetSprite(sprite, Atlas), x, y, scale);
        picture.Add(new Drifting { Speed = speed, Range = PanelWidth / 2 + 60 });
        picture.Add(new Floating { Height = 4, Seconds = 9 * scale });
        return picture;
    }

    /// <summary>Builds the dark leaves in the window's bottom left (side 0) or bottom right (side 1) corner.</summary>
    static SceneObject CornerLeaves(int side)
    {
        var leaves = MenuArt.Picture("Leaves", MenuArt.GetSprite("menu-leaves", Atlas), 0, -6, 0.9f);
        leaves.Add(new Floating { Height = 1.5f, Seconds = 4 + side });
        var corner = new SceneObject("Corner") { UiRect.At(new Vector2(side, 0), 0, 0, 0, 0), leaves };
        corner.LocalScale = new Vector3(1 - 2 * side, 1, 1);
        return corner;
    }
}
