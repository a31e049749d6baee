/*
 * Builds the overlay's scene objects under the names by which the class later finds them: Setup
 * looks up the backdrop and the panel, OnShowStart the trail, and OnShowComplete the buttons.
 */
namespace Zorvane;

partial class StageCompleteOverlay
{
    /// <summary>The backdrop of both results, which lightens the level instead of darkening it.</summary>
    internal static readonly Color Veil = Color.Hex("#FFF6E3").WithAlpha(0.25f);

    internal static SceneObject Template()
    {
        // The backdrop is a button because OnShowComplete ties "Overlay" to HandleContinuePressed,
        // so that pressing it has the same effect as ContinueButton.
        var overlay = PopupTemplate.Create(
            "Canvas",
            new StageCompleteOverlay(),
            PopupTemplate.Panel(
                "Panel",
                290,
                248,
                PopupTemplate.Title("Title", UiRect.Box(0, 94, 250, 34), Strings.game_complete_title),
                SectionTrail.Template(y: 38),
                Widgets.Button(ReplayButton, UiRect.Box(-58, -54, 62, 62), "replay"),
                Widgets.Button(ContinueButton, UiRect.Box(40, -50, 92, 92), "next", color: "leaf", shape: "dome")
            ),
            backdropIsButton: true
        );
        overlay.Require<Image>("Canvas/Overlay").Color = Veil;
        return overlay;
    }
}
