namespace Zorvane;

partial class StageCompleteOverlay
{
    internal static SceneObject Template()
    {
        var overlay = PopupTemplate.Create(
            "Canvas",
            new StageCompleteOverlay(),
            PopupTemplate.Panel(
                "Panel",
                290,
                214,
                SectionTrail.Template(y: 50),
                Widgets.Button(ReplayButton, UiRect.Box(-58, -40, 62, 62), "replay"),
                Widgets.Button(ContinueButton, UiRect.Box(40, -36, 92, 92), "next", color: "leaf", shape: "dome")
            ),
            backdropIsButton: true
        );
        // The level goes on, so it is veiled in light rather than darkened.
        overlay.Require<Image>("Canvas/Overlay").Color = Color.Hex("#FFF6E3").WithAlpha(0.25f);
        return overlay;
    }
}
