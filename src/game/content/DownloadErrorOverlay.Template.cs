namespace Zorvane;

partial class DownloadErrorOverlay
{
    internal static SceneObject Template() =>
        PopupTemplate.Make(
            new DownloadErrorOverlay(),
            new SceneObject("Panel")
            {
                UiRect.Box(0, 0, 400, 220),
                new CanvasGroup(),
                new Image { Sprite = Widgets.Piece("panel") },
                new SceneObject("ErrorMsg")
                {
                    UiRect.Box(0, 38, 330, 96),
                    new Text
                    {
                        Size = 19,
                        SmallestSize = 12,
                        Color = Color.Hex("#2B1E4A"),
                    },
                },
                Widgets.Button("RetryButton", UiRect.Box(0, -52, 64, 64), "replay", color: "leaf"),
                Widgets.Button("CloseButton", UiRect.Box(196, 106, 45, 45), "close"),
            },
            new Button(),
            new LattixUGUIButton()
        );
}
