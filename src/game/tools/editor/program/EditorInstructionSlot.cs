/*
 * Sends both its starting value and the popup's choice through SetInstruction, so that the name
 * and the icon are up to date before listeners are told.
 */
using Zorvane.Instructions;
using Zorvane.UI;

namespace Zorvane.LevelEditor;

/// <summary>A button that shows one instruction as its icon, and opens the selection popup to change it.</summary>
public sealed class EditorInstructionSlot : LattixUGUIButton
{
    public const string DEFAULT = InstructionManifest.DefaultInstruction;

    public string Instruction = DEFAULT;

    public Signal OnInstructionChanged { get; } = new();

    public override void Setup(AbstractView view)
    {
        base.Setup(view);
        // Draws a name that was assigned before Setup, and raises the change event even though
        // nothing was picked.
        SetInstruction(Instruction);
    }

    public void SetInstruction(string name)
    {
        Instruction = name == "" ? DEFAULT : name;
        Icon.Sprite = InstructionArt.Sprite(Instruction);
        OnInstructionChanged.Raise();
    }

    protected override void ButtonPressed()
    {
        base.ButtonPressed();
        Services.View.RequestOverlay<InstructionsSelectionPopup>().OnItemSelected = SetInstruction;
    }
}
