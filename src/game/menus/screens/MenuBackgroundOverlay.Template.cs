namespace Zorvane;

partial class MenuBackgroundOverlay
{
    /// <summary>A panel is wider and higher than any window, so it is cropped and never scaled.</summary>
    const float PanelWidth = 900;
    const float PanelHeight = 510;

    internal static SceneObject Template()
    {
        var canvas = Widgets.Canvas("UICanvas", ViewLayers.Backdrop);
        var rays = Layer("Effect", "menu-rays", UiRect.Box(0, -40, 860, 860));
        rays.Require<Image>().Material = MenuArt.CreateMaterial("sunrise");
        canvas.Add(rays);
        canvas.Add(
            new SceneObject("Background")
            {
                UiRect.Box(0, 0, 0, 0),
                Layer("Left", "menu-panel-0", UiRect.Box(0, 0, PanelWidth, PanelHeight)),
                Layer("Right", "menu-panel-1", UiRect.Box(PanelWidth, 0, PanelWidth, PanelHeight)),
            }
        );
        return new SceneObject { new MenuBackgroundOverlay(), canvas };
    }

    static SceneObject Layer(string name, string sprite, UiRect rect) =>
        new(name)
        {
            rect,
            new Image { Sprite = MenuArt.GetSprite(sprite, Atlas), BlocksPointers = false },
        };
}
