/*
 * Puts a question over the current view and runs an action if the user agrees. Ask requests the
 * popup and then sets its text and action; the button handlers read the actions when pressed, so
 * setting them after the request is in time.
 */
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>Asks before something is replaced or thrown away.</summary>
public sealed class EditorAreYouSurePopup : BaseEditorPopup
{
    [Authored]
    Text _question = null!;

    [NotAuthored]
    public Action? OnOkPressed { get; set; }

    [NotAuthored]
    public Action? OnClosePressed { get; set; }

    public override BackKeyRule BackKey => BackKeyRule.ClosesFirst;

    public static void Ask(string question, Action onOk)
    {
        var popup = Services.View.RequestOverlay<EditorAreYouSurePopup>();
        (popup._question.Value, popup.OnOkPressed) = (question, onOk);
    }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        CloseAfter("OK", () => OnOkPressed?.Invoke());
        // Ask leaves OnClosePressed unset, in which case this button only closes the popup.
        CloseAfter("Close", () => OnClosePressed?.Invoke());
    }

    internal static SceneObject Template()
    {
        var view = new EditorAreYouSurePopup();
        return Dialog(
            view,
            Window("Are you sure?", 440, 184)
                .With(Label("", At(20, 50, 400, 70)).Bind(out view._question))
                .With(Footer(("Close", "Cancel"), ("OK", "OK")))
        );
    }
}
