/*
 * Builds the help popup around a picture and a row of dots that the view also keeps in its fields.
 * The row starts empty, because PlaySteps adds a dot for each clip of the script.
 */
namespace Zorvane;

partial class HelpPopup
{
    internal static SceneObject Template()
    {
        var view = new HelpPopup
        {
            _helpSprite = new RawImage(),
            _dots = new SceneObject("Dots")
            {
                UiRect.Box(0, -126, 300, 24),
                new HorizontalLayout { Spacing = 6, Horizontal = HorizontalAlign.Center },
            },
        };
        return PopupTemplate.Create(
            view,
            PopupTemplate.Panel(
                "Panel",
                492,
                324,
                new SceneObject("HelpImage") { UiRect.Box(0, 16, 440, 247.5f), view._helpSprite },
                view._dots,
                MenuParts.CloseButton()
            ),
            backdropIsButton: true
        );
    }
}
