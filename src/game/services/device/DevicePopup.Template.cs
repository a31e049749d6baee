namespace Zorvane;

partial class DevicePopup
{
    internal static SceneObject Template() =>
        PopupTemplate.Make(
            new DevicePopup(),
            new SceneObject("Panel")
            {
                UiRect.Box(0, 0, 400, 230),
                new CanvasGroup(),
                new Image { Sprite = Widgets.Piece("panel") },
                Label("Title", 76, 34, 22),
                Label("Message", 14, 84, 17),
                Widgets.Button("YesButton", UiRect.Box(82, -62, 140, 54), text: "Yes", color: "leaf"),
                Widgets.Button("NoButton", UiRect.Box(-82, -62, 140, 54), text: "No"),
            }
        );

    static SceneObject Label(string name, float y, float height, float size) =>
        new(name)
        {
            UiRect.Box(0, y, 340, height),
            new Text
            {
                Size = size,
                SmallestSize = 11,
                Color = Color.Hex("#2B1E4A"),
            },
        };
}
