namespace Zorvane;

partial class PauseOverlay
{
    internal static SceneObject Template() =>
        PopupTemplate.Create(
            "Canvas",
            new PauseOverlay(),
            PopupTemplate.Panel(
                "Panel",
                380,
                240,
                Widgets.Button("CloseButton", UiRect.Box(0, 46, 104, 104), "play", color: "leaf", shape: "dome"),
                new SceneObject("Buttons")
                {
                    UiRect.Box(0, -56, 340, 64),
                    new HorizontalLayout { Spacing = 18, Horizontal = HorizontalAlign.Center },
                    Widgets.Button("HomeButton", UiRect.Box(0, 0, 64, 64), "home"),
                    Widgets.Button("MuteSFX", UiRect.Box(0, 0, 64, 64), "sound-on"),
                    Widgets.Button("MuteMusic", UiRect.Box(0, 0, 64, 64), "music-on"),
                    Widgets.Button("HelpButton", UiRect.Box(0, 0, 64, 64), "help"),
                }
            ),
            backdropIsButton: true
        );
}
