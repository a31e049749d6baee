/*
 * Offers two rows of difficulties, has the user confirm the copy, and then passes the chosen
 * indexes to OnClone and closes. An index is used directly as a Difficulty value, which holds only
 * while the choices stand in the order of the enum and its values run from 0 without gaps.
 */
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

/// <summary>Asks which difficulty to copy over which.</summary>
public sealed class CloneDifficultyLevelPopup : BaseEditorPopup
{
    [Authored]
    ToggleGroup _from = null!;

    [Authored]
    ToggleGroup _to = null!;

    /// <summary>Called after confirmation with the source and the target, as <see cref="Difficulty"/> values.</summary>
    [NotAuthored]
    public Action<int, int>? OnClone { get; set; }

    public override void OnShowComplete()
    {
        base.OnShowComplete();
        CloseAfter("Close");
        AddButtonPressedHandler("OK", Confirm);
    }

    void Confirm() =>
        ConfirmAndClose(
            $"All sections of {(Difficulty)_to.Index} will be replaced by those of {(Difficulty)_from.Index}.",
            () => OnClone?.Invoke(_from.Index, _to.Index)
        );

    internal static SceneObject Template()
    {
        var view = new CloneDifficultyLevelPopup();
        return Dialog(
            view,
            Window("Copy a difficulty", 460, 216)
                .With(
                    Label("From", At(20, 58, 70, 36)),
                    Row("From", 58, Difficulty.Easy).Bind(out view._from),
                    Label("To", At(20, 104, 70, 36)),
                    Row("To", 104, Difficulty.Medium).Bind(out view._to)
                )
                .With(Footer(("Close", "Cancel"), ("OK", "Copy")))
        );

        // Places each choice by its enum value, 118 units apart: value 2 starts at 236 and ends at
        // 350, the full width of the row. The callers preselect different difficulties, so the
        // popup doesn't open with source and target the same.
        static SceneObject Row(string name, float y, Difficulty first) =>
            new SceneObject(name) { At(90, y, 350, 36), new ToggleGroup() }.WithAll(
                Enum.GetValues<Difficulty>()
                    .Select(each => Choice($"{each}", At(118 * (int)each, 0, 114, 36), $"{each}", each == first))
            );
    }
}
