/*
 * Builds the profile screen's tree: a row of slot buttons and a picture carousel, each in its own
 * section, with the view and its voice player on the root, where the player looks the view up.
 */
namespace Zorvane;

partial class ProfileSelectView
{
    internal static SceneObject Template()
    {
        var view = new ProfileSelectView { _buttons = [] };
        var houses = new SceneObject("Houses")
        {
            UiRect.Box(0, -40, 620, 200),
            new HorizontalLayout { Spacing = 24, Horizontal = HorizontalAlign.Center },
        };
        for (var slot = 0; slot < TW_Globals.NUM_PROFILES; slot++)
        {
            houses.Add(ProfileCreationButton.Template(slot).Bind(out ProfileCreationButton button));
            // List order is slot order, which SetupButtons relies on when it pairs buttons with
            // ids.
            view._buttons.Add(button);
        }
        var canvas = MenuArt.ScreenCanvas(
            Section("ProfileSelect", houses).Bind(out view._profileSelect),
            Section("ProfileCreate", ProfileCreationMenu.Template("Pictures").Bind(out view._profileCreateMenu))
                .Bind(out view._profileCreate)
        );
        return new SceneObject { view, new ProfileSelectVOPlayer(), canvas };
    }

    /// <summary>
    /// Slide requires both the UiRect and the CanvasGroup.
    /// </summary>
    static SceneObject Section(string name, SceneObject content) =>
        new(name) { UiRect.Fill(), new CanvasGroup(), content };
}
