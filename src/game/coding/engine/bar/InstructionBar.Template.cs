using System.Numerics;

namespace Zorvane.UI;

partial class InstructionBar
{
    /// <summary>From slot to slot, as from column to column of the grid above.</summary>
    internal const float SlotSize = 54;

    /// <summary>
    /// The program and below it the palette, as every scene with levels has them: "InstructionBar/UICanvas/InstructionBar"
    /// and "InstructionBar/UICanvas/HideableBar/InstructionSelector".
    /// </summary>
    public static SceneObject Template()
    {
        var tile = DraggableInstruction.Template();
        var canvas = Widgets.Canvas("UICanvas");
        canvas.Add(Slots());
        canvas.Add(
            new SceneObject("HideableBar")
            {
                UiRect.Box(0, -155, 540, SlotSize),
                InstructionSelectorBar.Template(tile.Get<DraggableInstruction>()!),
            }
        );
        canvas.Add(tile);
        return new SceneObject("InstructionBar") { canvas };
    }

    static SceneObject Slots() =>
        new("InstructionBar")
        {
            UiRect.Box(0, -97, 540, SlotSize),
            new InstructionBar(),
            InstructionSlot.Template(),
            new SceneObject("LoopHighlighter", active: false)
            {
                new UiRect
                {
                    Pivot = new Vector2(0, 0.5f),
                    AnchoredPosition = new Vector2(22, 0),
                    SizeDelta = new Vector2(0, SlotSize),
                },
                new CanvasGroup(),
            },
        };
}
