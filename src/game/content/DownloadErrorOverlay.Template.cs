/*
 * Lays out the download error popup, whose object names must match the view's code: Setup requires
 * "Panel/ErrorMsg" below the safe area, and OnShowComplete binds "RetryButton" and "CloseButton".
 */
namespace Zorvane;

partial class DownloadErrorOverlay
{
    /// <summary>
    /// The generic message stays on screen when OnShowStart gets no data or a code without a text.
    /// </summary>
    internal static SceneObject Template() =>
        PopupTemplate.Create(
            new DownloadErrorOverlay(),
            PopupTemplate.Panel(
                "Panel",
                440,
                290,
                // The image explains the error to children who can't read yet.
                PopupTemplate.Image("Picture", UiRect.Box(0, 86, 180, 90), "unplugged"),
                PopupTemplate.Message("ErrorMsg", UiRect.Box(0, 4, 380, 76), Strings.error_code_generic),
                Widgets.Button(
                    "RetryButton",
                    UiRect.Box(0, -86, 200, 64),
                    "replay",
                    color: "leaf",
                    key: Strings.download_cta_button
                ),
                Widgets.Button("CloseButton", UiRect.Box(216, 141, 48, 48), "close", color: "coral")
            ),
            backdropIsButton: true
        );
}
