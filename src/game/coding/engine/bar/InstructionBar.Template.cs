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
        var (slots, palette) = (Slots(), InstructionSelectorBar.Template(tile.Get<DraggableInstruction>()!));
        var canvas = Widgets.Canvas("UICanvas");
        canvas.Add(
            new InstructionBarFingers
            {
                Bar = slots.Get<InstructionBar>()!,
                Palette = palette.Get<InstructionSelectorBar>()!,
            }
        );
        canvas.Add(slots);
        canvas.Add(HideableBar(palette));
        canvas.Add(tile);
        return new SceneObject("InstructionBar") { canvas };
    }

    /// <summary>The drawer comes out from under the plank, and has room for a button at the right of the palette.</summary>
    static SceneObject HideableBar(SceneObject palette)
    {
        var drawer = UiRect.Box(336, 1, 0, 70);
        drawer.Pivot = new Vector2(1, 0.5f);
        return new SceneObject("HideableBar")
        {
            UiRect.Box(0, -155, 540, SlotSize),
            new InstructionBGResizer { Drawer = drawer, Offset = 74 },
            new SceneObject("Drawer") { drawer, InstructionArt.Stretched("drawer", InstructionArt.Drawer) },
            palette,
        };
    }

    static SceneObject Slots() =>
        new("InstructionBar")
        {
            UiRect.Box(0, -97, 540, SlotSize),
            new InstructionBar(),
            new SceneObject("Plank") { UiRect.Box(1.5f, -2.5f, 563, 69), InstructionArt.Stretched("plank", 0) },
            InstructionSlot.Template(),
            new SceneObject("LoopHighlighter", active: false)
            {
                new UiRect
                {
                    Pivot = new Vector2(0, 0.5f),
                    AnchoredPosition = new Vector2(22, 0),
                    SizeDelta = new Vector2(0, SlotSize + 6),
                },
                InstructionArt.Stretched("band", InstructionArt.Band),
                new CanvasGroup(),
            },
        };
}
