using Zorvane.Instructions;
using Zorvane.UI;

namespace Zorvane.LevelEditor;

/// <summary>Picks one of the instructions that the hero can perform and that aren't in the palette yet.</summary>
public sealed class InstructionsSelectionPopup : BaseEditorPopup
{
    [Authored]
    EntryList _list = null!;

    List<string> _usedInstructions = [];
    Type? _currentActor;

    [NotAuthored]
    public Action<string>? OnItemSelected { get; set; }

    public void SetUsedInstructions(List<string> names) => _usedInstructions = names;

    /// <summary>Sets the hero's class. Without one, only the instructions that need no ability are offered.</summary>
    public void SetSelectedActor(Type? actor) => _currentActor = actor;

    public override void OnShowStart(SObject? data)
    {
        base.OnShowStart(data);
        var holder = new SceneObject();
        foreach (var name in InstructionManifest.AllInstructions.Except(_usedInstructions))
        {
            // The default instruction stands for an empty slot, and is no tile.
            if (name == InstructionManifest.DefaultInstruction)
                continue;
            if (InstructionManifest.Attach(name, holder)!.CheckIfImplementedByActor(_currentActor ?? typeof(object)))
                PictureSelectOverlay
                    .AddButton(_list, name, InstructionArt.Sprite(name), HandleButtonSelected)
                    .SetName(name[..^nameof(Instruction).Length]);
        }
        CloseAfter("Close");
    }

    void HandleButtonSelected(ItemCategoryButton button)
    {
        OnItemSelected?.Invoke(button.Name);
        Close();
    }

    internal static SceneObject Template()
    {
        var view = new InstructionsSelectionPopup();
        return EditorKit.Dialog(
            view,
            PictureSelectOverlay.ButtonWindow("Add a tile", columns: 6, rows: 2.5f, out view._list)
        );
    }
}
