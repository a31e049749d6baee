namespace Zorvane.UI;

partial class DraggableInstruction
{
    internal static SceneObject Template() =>
        new("DraggableInstruction")
        {
            UiRect.Box(0, 0, InstructionBar.SlotSize, InstructionBar.SlotSize),
            new DraggableInstruction(),
        };
}
