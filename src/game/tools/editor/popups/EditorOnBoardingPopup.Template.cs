/*
 * Builds the three windows of the editor's start: the choice between new and load, the form for a
 * new level, and the note shown while pictures are fetched. All three start hidden, so one must be
 * activated through its bound panel field before anything is seen.
 */
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class EditorOnBoardingPopup
{
    internal static SceneObject Template()
    {
        var view = new EditorOnBoardingPopup();
        // The button that reads "Start" is named "Close", and handlers must ask for that name.
        // Five hero columns make a table 5 * 100 + 8 = 508 wide, which with 20 on each side gives
        // the window's 548.
        return Dialog(
            view,
            Window("New level", 548, 428)
                .With(
                    Label("Pack", At(20, 58, 70, 36)),
                    DropDownBox("Dropdown", At(90, 58, 260, 36), visibleRows: 5).Bind(out view.Dropdown),
                    Label("Hero", At(20, 100, 200, 30)),
                    PictureSelectOverlay.ButtonList(130, columns: 5, rows: 2).Bind(out view._heroes)
                )
                .With(Footer(("Close", "Start")))
                .Hidden()
                .Bind(out view._newPanel),
            Window("Level editor", 440, 180, "StartPanel")
                .With(
                    Label("Make a new coding level, or go on with one.", At(20, 50, 400, 34)),
                    TextButton("New", At(20, 100, 194, 60), "New level", Leaf),
                    TextButton("Load", At(226, 100, 194, 60), "Load a level…", Paper)
                )
                .Hidden()
                .Bind(out view._startPanel),
            Window("Level editor", 440, 110, "Hiding")
                .With(Label("Fetching the packs' pictures…", At(20, 50, 400, 34)))
                .Hidden()
                .Bind(out view._hidingPanel)
        );
    }
}
