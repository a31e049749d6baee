namespace Zorvane;

partial class DownloadProgressOverlay
{
    internal static SceneObject Template()
    {
        var bar = UiRect.Fill(4);
        return PopupTemplate.Make(
            new DownloadProgressOverlay(),
            new SceneObject("Popup")
            {
                UiRect.Box(0, 0, 320, 170),
                new Image { Sprite = Widgets.Piece("panel") },
                LoadingSpinner.Template(0, 26),
                new SceneObject("Progress")
                {
                    UiRect.Box(0, -36, 240, 22),
                    new Image { Color = Color.Hex("#605BA2"), CatchesPointers = false },
                    new Slider { Bar = bar, Interactable = false },
                    new SceneObject("Bar")
                    {
                        bar,
                        new Image { Color = Color.Hex("#FFC93C"), CatchesPointers = false },
                    },
                },
                Widgets.Button("CloseButton", UiRect.Box(156, 80, 45, 45), "close"),
            }
        );
    }
}
