/*
 * Builds the scene tree of the manifest dialog and binds its controls to the fields that the rest
 * of the class reads and writes. The names given to the buttons and to the row's parts are lookup
 * keys: OnShowComplete finds "AddPack", "RemovePack", "LoadPack" and "SavePack" by them, and
 * Select finds "Selected". Renaming one here means renaming it there.
 */
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class EditorAppManifestCreatorOverlay
{
    internal static SceneObject Template()
    {
        var view = new EditorAppManifestCreatorOverlay();
        // The model for the list's rows. Its label is empty because AddRow writes the pack's name
        // into each row, and the "Selected" picture is switched on by Select for the chosen row.
        var row = RowButton("Item", At(0, 0, 268, 32))
            .With(Picture("Selected", UiRect.Fill(), "plain", Sun), Label("", Inset(10, 0, 4, 2)));
        // Made before the window so that it can be locked and tinted. The name comes from the
        // pack's file and is the key that ties entry, row and selection together, so it is shown
        // but not edited.
        var name = Field("packName", At(470, 84, 390, 34)).Bind(out view._packName);
        (view._packName.Interactable, name.Require<Image>().Color) = (false, Sand);
        return Dialog(
            view,
            Window("Application manifest", 880, 470)
                .With(
                    Heading("Packs", At(20, 56, 280, 26), Hollow),
                    ScrollList("Levels", At(20, 84, 280, 268), row).Bind(out view._list),
                    TextButton("AddPack", At(20, 358, 138, 36), "Add pack…", Paper),
                    TextButton("RemovePack", At(162, 358, 138, 36), "Remove", Paper),
                    Heading("Selected pack", At(324, 56, 280, 26), Hollow),
                    Label("Name", At(324, 84, 146, 34)),
                    name,
                    Label("Pack address", At(324, 126, 146, 34)),
                    Field("packURL", At(470, 126, 390, 34)).Bind(out view._packURL),
                    Label("Bundle address", At(324, 168, 146, 34)),
                    Field("assetBundlesURL", At(470, 168, 390, 34)).Bind(out view._assetBundleURL),
                    Label("Needs version", At(324, 210, 146, 34)),
                    Label("", At(478, 210, 200, 34), name: "requiredVersion").Bind(out view._availabilityText),
                    CheckBox("available", At(470, 252, 200, 34), "Available").Bind(out view._availableToggle),
                    Heading("Manifest", At(324, 330, 280, 26), Hollow),
                    Label("Version", At(324, 358, 146, 34)),
                    Field("VersionText", At(470, 358, 110, 34), TextFilter.Decimal).Bind(out view._versionText)
                )
                .With(Footer(("LoadPack", "Load…"), ("Cancel", "Cancel"), ("SavePack", "Save…")))
        );
    }
}
