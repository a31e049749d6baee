namespace Zorvane;

partial class DownloadProgressOverlay
{
    internal static SceneObject Template()
    {
        var bar = UiRect.Fill(2);
        return PopupTemplate.Make(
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
                    new Image { Sprite = Widgets.Piece("wide-grape-lip"), CatchesPointers = false },
                    new Slider { Bar = bar, Interactable = false },
                    new SceneObject("Bar")
                    {
                        bar,
                        new Image { Sprite = Widgets.Piece("wide-sun"), CatchesPointers = false },
                    },
                },
                Widgets.Button("CloseButton", UiRect.Box(156, 80, 45, 45), "close")
            )
        );
    }
}
