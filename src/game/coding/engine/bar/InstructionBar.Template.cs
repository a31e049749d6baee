using System.Numerics;

namespace Zorvane.UI;

partial class InstructionBar
{
    /// <summary>Distance between slot centres in UI units, equal to the on-screen width of a grid column.</summary>
    internal const float SlotSize = 54;

    /// <summary>
    /// Builds the bar and the palette, at the paths that every scene with a level uses:
    /// "InstructionBar/UICanvas/InstructionBar" and "InstructionBar/UICanvas/HideableBar/InstructionSelector".
    /// </summary>
    public static SceneObject Template()
    {
        var tile = DraggableInstruction.Template();
        var (slots, palette) = (Slots(), InstructionSelectorBar.Template(tile.Require<DraggableInstruction>()));
        var canvas = Widgets.Canvas("UICanvas");
        canvas.Add(
            new InstructionBarFingers
            {
                Bar = slots.Require<InstructionBar>(),
                Palette = palette.Require<InstructionSelectorBar>(),
            }
        );
        canvas.Add(slots);
        canvas.Add(HideableBar(palette));
        canvas.Add(tile);
        return new SceneObject("InstructionBar") { canvas };
    }

    /// <summary>Builds the drawer under the bar that holds the palette, with room for a button on its right.</summary>
    static SceneObject HideableBar(SceneObject palette)
    {
        var drawer = UiRect.Box(336, 1, 0, 70);
        drawer.Pivot = new Vector2(1, 0.5f);
        var ornaments = new SceneObject("Ornaments");
        for (var place = 0; place < InstructionBGResizer.MinTiles; place++)
        {
            var fern = InstructionArt.CreateRenderer("drawer_fern", InstructionArt.DrawerOrder);
            fern.FlipX = place % 2 == 1;
            ornaments.Add(InstructionArt.CreatePart("Fern", fern, 243 - place * SlotSize));
        }
        return new SceneObject("HideableBar")
        {
            UiRect.Box(0, -155, 540, SlotSize),
            new InstructionBGResizer
            {
                Drawer = drawer,
                Offset = 74,
                Ornaments = [.. ornaments.Children],
                Palette = palette.Require<InstructionSelectorBar>(),
            },
            new SceneObject("Drawer") { drawer, InstructionArt.CreateImage("drawer", InstructionArt.DrawerOrder) },
            ornaments,
            palette,
        };
    }

    static SceneObject Slots()
    {
        var slot = InstructionSlot.Template();
        var band = new SceneObject("LoopHighlighter", active: false)
        {
            new UiRect
            {
                Pivot = new Vector2(0, 0.5f),
                AnchoredPosition = new Vector2(22, 0),
                SizeDelta = new Vector2(0, SlotSize + 6),
            },
            InstructionArt.CreateImage("band", InstructionArt.BandOrder),
            new CanvasGroup(),
        };
        var plank = UiRect.Fill();
        (plank.AnchoredPosition, plank.SizeDelta) = (new Vector2(1.5f, -2.5f), new Vector2(23, 15));
        return new SceneObject("InstructionBar")
        {
            UiRect.Box(0, -97, 540, SlotSize),
            new InstructionBar { _slotTemplate = slot, _bandTemplate = band },
            new SceneObject("Plank") { plank, InstructionArt.CreateImage("plank", 0) },
            slot,
            band,
        };
    }
}
