namespace Zorvane;

partial class StageCompleteOverlay
{
    internal static SceneObject Template() =>
        PopupTemplate.Create(
            "Canvas",
            new StageCompleteOverlay(),
            PopupTemplate.Panel(
                "Panel",
                236,
                136,
                Widgets.Button(ReplayButton, UiRect.Box(-58, -1, 62, 62), "replay"),
                Widgets.Button(ContinueButton, UiRect.Box(40, 3, 92, 92), "next", color: "leaf", shape: "dome"),
                PopupTemplate.Image("Tick", UiRect.Box(-96, 60, 58, 58), "icon-tick")
            ),
            backdropIsButton: true
        );
}
