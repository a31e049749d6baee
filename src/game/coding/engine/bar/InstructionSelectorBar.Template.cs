using System.Numerics;

namespace Zorvane.UI;

partial class InstructionSelectorBar
{
    /// <summary>Builds the palette: a row aligned with the bar's right end that grows to the left.</summary>
    /// <param name="tile">The draggable tile that all items share.</param>
    internal static SceneObject Template(DraggableInstruction tile)
    {
        var item = InstructionBarItem.Template();
        return new SceneObject("InstructionSelector")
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
            new InstructionSelectorBar { DraggableInstruction = tile, _templateButton = item },
            item,
        };
    }
}
