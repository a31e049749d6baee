using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>Lists the gestures and keys of the background mode.</summary>
public sealed class BackgroundEditorHelpPopup : BaseEditorPopup
{
    static readonly (string Gesture, string Effect)[] _help =
    [
        ("Drag", "Move a piece of scenery"),
        ("Drag + X or Y", "Move it only sideways, or only up and down"),
        ("Drag + Z", "Move it nearer or farther"),
        ("Drag + S", "Snap it to the centre of a cell"),
        ("Drag + R, E or T", "Turn it about the x, y or z axis"),
        ("Drag + Left Ctrl", "Move the whole background; with Left Shift, slowly"),
        ("Right click + C", "Copy a piece of scenery"),
        ("Right click + D", "Delete it"),
    ];

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        CloseAfter("Close");
    }

    internal static SceneObject Template()
    {
        var window = Window("Arranging scenery", 640, 126 + 32 * _help.Length).With(Footer(("Close", "Close")));
        foreach (var (row, (gesture, effect)) in _help.Index())
            window.With(
                Heading(gesture, At(20, 58 + 32 * row, 170, 32), Hollow, size: 15),
                Label(effect, At(190, 56 + 32 * row, 430, 32))
            );
        return Dialog(new BackgroundEditorHelpPopup(), window);
    }
}
