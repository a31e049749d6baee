using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class CreatePackOverlay
{
    internal static SceneObject Template()
    {
        var view = new CreatePackOverlay();
        var level = new SceneObject("Item") { At(0, 0, 548, 34) }.With(
            Label("", At(6, 0, 250, 32)),
            Picture("EasterEggIcon", At(262, 1, 32, 32), "plain"),
            CheckBox("Required", At(304, 0, 116, 34), "Required", isOn: true),
            TextButton("DateSelectButton", At(426, 1, 122, 32), NoDate)
        );
        var easterEggs = new SceneObject("EasterEggLevel") { At(604, 272, 316, 230) }.With(
            Heading("Easter egg levels: one for each egg", At(0, 0, 316, 26), Hollow),
            ScrollList("List", At(0, 28, 316, 156), Label("", At(6, 0, 290, 28), name: "Item"))
                .Bind(out view._easterEggList),
            TextButton("AddEasterEgg", At(0, 190, 156, 36), "Add level…", Paper),
            TextButton("RemoveEasterEgg", At(160, 190, 156, 36), "Remove last", Paper)
        );
        return Dialog(
            view,
            Window("Create a pack", 940, 572)
                .With(
                    Heading("Levels, in playing order", At(20, 56, 400, 26), Hollow),
                    Heading("Expires", At(456, 56, 120, 26), Hollow),
                    ScrollList("Levels", At(20, 84, 560, 372), level).Bind(out view._levelList),
                    TextButton("AddPack", At(20, 462, 156, 36), "Add level…", Paper),
                    TextButton("RemovePack", At(180, 462, 156, 36), "Remove last", Paper),
                    Heading("Pack", At(604, 56, 316, 26), Hollow),
                    Label("Name", At(604, 84, 110, 34)),
                    Field("PackTitleText", At(714, 84, 206, 34)).Bind(out view._titleInput),
                    Label("Tracking ID", At(604, 126, 110, 34)),
                    Field("PackTrackingID", At(714, 126, 110, 34), TextFilter.Integer).Bind(out view._trackingInput),
                    Label("Version", At(604, 168, 110, 34)),
                    Field("VersionNumber", At(714, 168, 110, 34), TextFilter.Decimal).Bind(out view._versionInput),
                    CheckBox("NewLevels", At(604, 212, 316, 34), "Mark added levels as new")
                        .Bind(out view._newLevelsToggle),
                    easterEggs.Hidden().Bind(out view._easterEggListHolder)
                )
                .With(Footer(("Cancel", "Cancel"), ("SavePack", "Save…")))
        );
    }
}
