/*
 * Reads two section numbers, has the user confirm the copy, and only then hands them to OnClone
 * and closes. The copying itself is left to whoever set OnClone.
 */
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>Asks which section's background to copy over which.</summary>
public sealed class CloneBackgroundPopup : BaseEditorPopup
{
    public TextField CloneFrom = null!;
    public TextField CloneTo = null!;

    /// <summary>Called after confirmation with the source and the target, as section numbers counted from 1.</summary>
    [NotAuthored]
    public Action<int, int>? OnClone { get; set; }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        CloseAfter("Close");
        // The popup stays open beneath the question, so after a refusal the numbers are still
        // there to correct.
        AddButtonPressedHandler("OK", Confirm);
    }

    void Confirm()
    {
        // Both fields must parse, and an empty one does not. Only the form is tested: whether the
        // sections exist is not checked here, so OnClone gets the numbers just as typed, counted
        // from 1.
        if (int.TryParse(CloneFrom.Value, out var from) && int.TryParse(CloneTo.Value, out var to))
            ConfirmAndClose(
                $"The background of section {to} will be replaced by that of section {from}.",
                () => OnClone?.Invoke(from, to)
            );
        else
            EditorNotification.Error("Enter the numbers of two sections");
    }

    internal static SceneObject Template()
    {
        var view = new CloneBackgroundPopup();
        return Dialog(
            view,
            Window("Copy a background", 460, 176)
                .With(
                    Label("From section", At(20, 60, 120, 36)),
                    Field("CloneFrom", At(140, 60, 80, 36), TextFilter.Integer).Bind(out view.CloneFrom),
                    Label("to section", At(260, 60, 100, 36)),
                    Field("CloneTo", At(360, 60, 80, 36), TextFilter.Integer).Bind(out view.CloneTo)
                )
                .With(Footer(("Close", "Cancel"), ("OK", "Copy")))
        );
    }
}
