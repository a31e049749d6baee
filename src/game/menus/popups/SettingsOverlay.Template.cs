/*
 * Builds the settings popup with all the buttons it may need; SettingsOverlay then hides those
 * that don't apply. Bind stores the button row and the panel's image in the view, because
 * UseGameLayout changes both.
 */
using System.Numerics;

namespace Zorvane;

partial class SettingsOverlay
{
    internal static SceneObject Template()
    {
        var view = new SettingsOverlay();
        var difficulty = Widgets.Button("Difficulty", UiRect.Box(0, 0, 76, 76), "difficulty");
        // The caption hangs just below the button: 51 down, less half the button (38) and half the
        // caption (10), leaves a gap of 3.
        var caption = PopupTemplate.Title("Caption", UiRect.Box(0, -51, 110, 20), Strings.difficulty_title);
        (caption.Require<Text>().Size, caption.Require<Text>().MinSize) = (15, 10);
        // As a child of the button, the caption disappears with it when the difficulty can't be
        // changed.
        difficulty.Add(caption);
        // The notification button starts with an empty text, which UpdateNotificationLabel fills
        // once the popup is shown.
        var panel = PopupTemplate.Panel(
            "Panel",
            420,
            230,
            MenuParts.PanelHeader(Strings.settings_title, 260),
            ButtonRow(
                    32,
                    Widgets.Button("HomeButton", UiRect.Box(0, 0, 64, 64), "home"),
                    MuteButton("MuteSFX", 76),
                    MuteButton("MuteMusic", 76),
                    difficulty
                )
                .Bind(out view._buttonRow),
            new SceneObject("Links")
            {
                UiRect.Box(0, -65, 370, 60),
                new HorizontalLayout { Spacing = 8, Horizontal = HorizontalAlign.Center },
                MenuParts.PrivacyButton(UiRect.Box(0, 0, 176, 46)),
                Widgets.Button("KidsSafeButton", UiRect.Box(0, 0, 176, 46), "tick", key: Strings.kids_safe_text),
            },
            MenuParts.Sprigs(),
            Widgets.Button("PullNotificationButton", UiRect.Box(0, -116, 250, 46), text: ""),
            Widgets.Button("CloseButton", UiRect.At(new Vector2(0.8f, 1), 74, -10, 48, 48), "close", color: "coral")
        );
        return PopupTemplate.Create(view, panel.Bind(out view._panelBG), backdropIsButton: true);
    }
}
