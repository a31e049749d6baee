/*
 * Builds the pause popup's panel with its buttons, whose names are the keys by which PauseOverlay
 * and SoundOptionsPopup attach their handlers. The large play button is named "CloseButton", since
 * closing the popup is what resumes the game.
 */
namespace Zorvane;

partial class PauseOverlay
{
    internal static SceneObject Template()
    {
        var panel = PopupTemplate.Panel(
            "Panel",
            400,
            290,
            Widgets.Button("CloseButton", UiRect.Box(0, 70, 104, 104), "play", color: "leaf", shape: "dome"),
            ButtonRow(
                -25,
                Widgets.Button("HomeButton", UiRect.Box(0, 0, 64, 64), "home"),
                MuteButton("MuteSFX"),
                MuteButton("MuteMusic"),
                Widgets.Button("HelpButton", UiRect.Box(0, 0, 64, 64), "help")
            ),
            MenuParts.PrivacyButton(UiRect.Box(0, -96, 170, 46)),
            MenuParts.Sprigs()
        );
        // Replaces the panel's own picture with the sprite that SettingsOverlay also uses in its
        // game layout.
        panel.Require<Image>().Sprite = MenuArt.GetSprite(PausePanelSprite, "popups");
        return PopupTemplate.Create(new PauseOverlay(), panel, backdropIsButton: true);
    }
}
