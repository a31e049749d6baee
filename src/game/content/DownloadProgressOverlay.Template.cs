namespace Zorvane;

partial class DownloadProgressOverlay
{
    internal static SceneObject Template()
    {
        var bar = UiRect.Fill(2);
        return PopupTemplate.Create(
            "UICanvas",
            new DownloadProgressOverlay(),
            PopupTemplate.Panel(
                "Popup",
                320,
                170,
                LoadingSpinner.Template(0, 26),
                new SceneObject("Progress")
                {
                    UiRect.Box(0, -36, 240, 26),
                    new Image { Sprite = Widgets.GetSprite("wide-grape-lip"), BlocksPointers = false },
                    new Slider { Fill = bar, Interactable = false },
                    new SceneObject("Bar")
                    {
                        bar,
                        new Image { Sprite = Widgets.GetSprite("wide-sun"), BlocksPointers = false },
                    },
                },
                Widgets.Button("CloseButton", UiRect.Box(156, 80, 45, 45), "close")
            )
        );
    }
}
