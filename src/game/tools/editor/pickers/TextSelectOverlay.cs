/*
 * Runs a picker over the names that a subclass returns for the requested bundle. OnShowStart makes
 * a row for each name and marks the first, a press moves the mark, and "OK" raises OnItemSelected
 * with the marked row's name. The bundle is read under the same key that PictureSelectOverlay.Data
 * writes.
 */
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>Base class of the pickers that list names, and report the marked one on "OK".</summary>
public abstract class TextSelectOverlay : EditorOverlay
{
    [Authored]
    EntryList _list = null!;

    [Authored]
    SceneObject _emptyNote = null!;

    SceneObject? _selected;

    public Signal<string> OnItemSelected { get; } = new();

    protected abstract IEnumerable<string> Entries(string bundle);

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        foreach (var name in Entries(data?.GetString(PictureSelectOverlay.AssetBundle) ?? ""))
        {
            var entry = _list.Add(name);
            entry.Require<Text>("Text").Value = name;
            entry.Require<LattixUGUIButton>().AddButtonPressedHandler(button => Mark(button.Object));
        }
        // Marking the first row gives "OK" an answer without a press. For an empty list this
        // passes null, which brings up the note below and makes Report raise nothing.
        Mark(_list.Entries.FirstOrDefault());
        _emptyNote.Active = _selected is null;
    }

    void Mark(SceneObject? selected)
    {
        _selected = selected;
        // Rewrites all rows, so the previous mark disappears: the chosen row's picture gets half
        // opacity and the others get none.
        foreach (var entry in _list.Entries)
            entry.Require<Image>("Image").Color = Sun.WithAlpha(entry == selected ? 0.5f : 0);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        CloseAfter("OK", Report);
        CloseAfter("Cancel");
    }

    void Report()
    {
        if (_selected is not null)
            OnItemSelected.Raise(_selected.Name);
    }

    protected static SceneObject Template(TextSelectOverlay view, string title)
    {
        // The mark's picture is named "Image" because Mark looks it up by that name.
        var model = RowButton("DefaultButton", At(0, 0, 368, 34))
            .With(Picture("Image", UiRect.Fill(), "plain"), Label("", Inset(10, 0, 10, 2)));
        return Dialog(
            view,
            Window(title, 420, 380)
                .With(
                    ScrollList("Scroll View", At(20, 56, 380, 258), model).Bind(out view._list),
                    Label("This pack has none.", At(36, 64, 340, 34), Hollow).Bind(out view._emptyNote)
                )
                .With(Footer(("Cancel", "Cancel"), ("OK", "OK")))
        );
    }
}
