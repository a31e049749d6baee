using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class FileBrowserOverlay
{
    internal static SceneObject Template()
    {
        var view = new FileBrowserOverlay();
        var row = RowButton("Entry", At(0, 0, 668, 26))
            .With(
                Picture("Selected", UiRect.Fill(), "plain", Sun).Hidden(),
                Picture("Icon", At(6, 2, 22, 22), "file"),
                Label("", Inset(38, 0, 4, 2))
            );
        var window = Window("", 720, 560)
            .With(
                IconButton("Up", At(20, 54, 40, 36), "up", Paper),
                TextButton("Home", At(64, 54, 76, 36), "Home", Paper),
                Label("", At(152, 52, 548, 38), Hollow, size: 15, name: "Folder").Bind(out view._folderText),
                ScrollList("Entries", At(20, 96, 680, 350), row).Bind(out view._list),
                Label("Name", At(20, 456, 60, 36)),
                Field("FileName", At(80, 456, 620, 36)).Bind(out view._nameInput),
                Label("", At(20, 508, 400, 36), Color.Hex("#D63D64"), name: "Problem").Bind(out view._problemText)
            )
            .With(Footer(("Cancel", "Cancel"), ("OK", "OK")));
        window.Require("Title").Bind(out view._title);
        return Dialog(view, window);
    }
}
