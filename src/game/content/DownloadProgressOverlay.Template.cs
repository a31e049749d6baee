/*
 * Lays out the download progress popup. Setup requires the slider at
 * "UICanvas/SafeArea/Popup/Progress" and OnShowComplete binds "CloseButton", so renaming these
 * objects breaks the view.
 */
namespace Zorvane;

partial class DownloadProgressOverlay
{
    internal static SceneObject Template()
    {
        // The slider's Fill and the "Bar" object must share this one instance; with two separate
        // rectangles, the slider would drive one that belongs to no object.
        var bar = UiRect.Fill(2);
        return PopupTemplate.Create(
            "UICanvas",
            new DownloadProgressOverlay(),
            PopupTemplate.Panel(
                "Popup",
                320,
                200,
                PopupTemplate.Title("Title", UiRect.Box(0, 64, 270, 34), Strings.Content_pop_up),
                LoadingSpinner.Template(0, 12),
                new SceneObject("Progress")
                {
                    UiRect.Box(0, -50, 240, 26),
                    new Image { Sprite = Widgets.GetSprite("wide-grape-lip"), BlocksPointers = false },
                    new Slider { Fill = bar, Interactable = false },
                    new SceneObject("Bar")
                    {
                        bar,
                        new Image { Sprite = Widgets.GetSprite("wide-sun"), BlocksPointers = false },
                    },
                },
                Widgets.Button("CloseButton", UiRect.Box(156, 95, 48, 48), "close", color: "coral")
            )
        );
    }
}
