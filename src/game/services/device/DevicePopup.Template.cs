/*
 * Builds the popup's object tree in code, a panel with a column of texts above a row of buttons,
 * and ties four of its widgets to the fields that Ask fills in and OnShowComplete listens to.
 */
namespace Zorvane;

partial class DevicePopup
{
    internal static SceneObject Template()
    {
        // Created before the tree because each Bind writes a widget into a field of this instance.
        var view = new DevicePopup();
        // Arguments are evaluated first, so the four fields are set before Create runs. The "Yes"
        // and "No" labels last only until Ask replaces them. Both buttons and their gap take 170 +
        // 16 + 170 = 356 of the row's 380 units, so wider buttons need a wider row.
        return PopupTemplate.Create(
            view,
            PopupTemplate.Panel(
                "Panel",
                440,
                270,
                new SceneObject("Words")
                {
                    UiRect.Box(0, 38, 380, 150),
                    new VerticalLayout
                    {
                        SetsHeights = true,
                        Spacing = 10,
                        Vertical = VerticalAlign.Middle,
                    },
                    PopupTemplate.Title("Title", UiRect.Box(0, 0, 380, 32)).Bind(out view._title),
                    PopupTemplate.Message("Message", UiRect.Box(0, 0, 380, 110)).Bind(out view._message),
                },
                new SceneObject("Buttons")
                {
                    UiRect.Box(0, -78, 380, 60),
                    new HorizontalLayout { Spacing = 16, Horizontal = HorizontalAlign.Center },
                    Widgets.Button("NoButton", UiRect.Box(0, 0, 170, 60), text: "No").Bind(out view._noButton),
                    Widgets
                        .Button("YesButton", UiRect.Box(0, 0, 170, 60), text: "Yes", color: "leaf")
                        .Bind(out view._yesButton),
                }
            )
        );
    }
}
