namespace Zorvane.UI;

partial class InstructionSlot
{
    /// <summary>It has the place of the first slot.</summary>
    internal static SceneObject Template() =>
        new("InstructionBarItemTemplate", active: false)
        {
            UiRect.Box(-243, 0, InstructionBar.SlotSize, InstructionBar.SlotSize),
            new InstructionSlot(),
            new SceneObject("Instruction") { UiRect.Box(0, 0, InstructionBar.SlotSize, InstructionBar.SlotSize) },
        };
}
