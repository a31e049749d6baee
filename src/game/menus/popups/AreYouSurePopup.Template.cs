/*
 * Builds the object tree of the yes-or-no popup and fills the view's authored fields through Bind
 * while the parts are made. The message gets its text here and is later only shown or hidden,
 * while OnShowStart chooses the title. OnShowComplete finds the buttons by the names "NoButton"
 * and "YesButton", so these must stay the same in both places.
 */
namespace Zorvane;

partial class AreYouSurePopup
{
    internal static SceneObject Template()
    {
        var view = new AreYouSurePopup();
        var panel = PopupTemplate.Panel(
            "Panel",
            420,
            250,
            MenuParts.Group(
                "ProfileIcon",
                0,
                122,
                PopupTemplate.Image("Icon", UiRect.Box(0, 0, 124, 124), "icon-home").Bind(out view._profileIcon)
            ),
            new SceneObject("Canvas")
            {
                UiRect.Box(0, 16, 340, 88),
                new VerticalLayout { Vertical = VerticalAlign.Middle, Horizontal = HorizontalAlign.Center },
                PopupTemplate.Title("Title", UiRect.Box(0, 0, 340, 34)).Bind(out view._title),
                PopupTemplate
                    .Message("Message", UiRect.Box(0, 0, 320, 52), Strings.profileCopy_DeleteProfilePopup_Confirm)
                    .Bind(out view._message),
            },
            MenuParts.Sprigs(),
            Widgets.Button("NoButton", UiRect.Box(-58, -70, 70, 70), "close", color: "coral"),
            Widgets.Button("YesButton", UiRect.Box(58, -70, 70, 70), "tick", color: "leaf")
        );
        // The icon's centre is 122 up on a panel with a half height of 125, so it sticks out at
        // the top; the lower position makes room for it.
        panel.Require<UiRect>().AnchoredPosition = new(0, -24);
        return PopupTemplate.Create("Canvas", view, panel);
    }
}
