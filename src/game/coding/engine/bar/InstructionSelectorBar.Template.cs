using System.Numerics;

namespace Zorvane.UI;

partial class InstructionSelectorBar
{
    /// <summary>A row that grows from the right end of the program to the left.</summary>
    /// <param name="tile">The one that the child drags.</param>
    internal static SceneObject Template(DraggableInstruction tile) =>
        new("InstructionSelector")
        {
            new UiRect
            {
                AnchorMin = new Vector2(1, 0.5f),
                AnchorMax = new Vector2(1, 0.5f),
                Pivot = new Vector2(1, 0.5f),
                SizeDelta = new Vector2(0, InstructionBar.SlotSize),
            },
            new HorizontalLayout(),
            new ContentFitter { Width = true },
            new InstructionSelectorBar { DraggableInstruction = tile },
            InstructionBarItem.Template(),
        };
}
