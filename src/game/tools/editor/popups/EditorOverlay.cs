namespace Zorvane.LevelEditor;

/// <summary>Base class of the editor's overlays, whose templates are built from <see cref="EditorKit"/>.</summary>
public abstract class EditorOverlay : AbstractView
{
    public override BackKeyRule BackKey => BackKeyRule.Closes;

    public override void Setup(ViewManagerBase manager)
    {
        base.Setup(manager);
        EditorKit.RestoreParts(Object);
    }

    public void Close() => RequestOverlayClose(GetType());

    /// <summary>Makes a button run an action and then close the overlay.</summary>
    protected void CloseAfter(string button, Action? action = null) =>
        AddButtonPressedHandler(
            button,
            () =>
            {
                if (IsHiding)
                    return;
                action?.Invoke();
                Close();
            }
        );
}
