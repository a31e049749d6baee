using System.Numerics;
using Zorvane.UI;
using static Zorvane.LevelEditor.EditorKit;

namespace Zorvane.LevelEditor;

partial class EditorInstructionBar
{
    /// <summary>The size of one of the game's UI units, and of a world unit, on an editor canvas.</summary>
    internal const float TileScale = 5f / 3;

    /// <summary>
    /// Builds the bar and the palette. Their canvas has the game's units, in which tiles are drawn and dragged.
    /// </summary>
    /// <param name="gridCenter">The distance of the grid's centre from the left edge of an editor canvas.</param>
    internal static SceneObject Template(float gridCenter)
    {
        var canvas = Widgets.Canvas("InstructionBar", ViewLayers.Screen + 1);
        canvas.Require<Canvas>().ReferenceSize = CanvasSize / TileScale;

        var x = (gridCenter - CanvasSize.X / 2) / TileScale;
        var slot = InstructionSlot.Template();
        slot.Add(Unscaled(CheckBox("Toggle", UiRect.Box(1, -35, 72, 22), "open", isOn: true)));
        var bar = new EditorInstructionBar { _templateButton = slot };
        var tile = DraggableInstruction.Template().Hidden();
        var palette = EditorInstructionSelector.Template(UiRect.Box(x, -167, 540, InstructionBar.SlotSize), bar, tile);
        return canvas
            .With(new InstructionBarFingers { Bar = bar, Palette = palette.Require<EditorInstructionSelector>() })
            .With(
                new SceneObject("Slots") { UiRect.Box(x, -91, 540, InstructionBar.SlotSize), bar, slot },
                palette,
                tile
            );
    }

    /// <summary>Scales a widget so that it has its usual size on the bar's canvas.</summary>
    internal static SceneObject Unscaled(SceneObject widget)
    {
        widget.LocalScale = new Vector3(1 / TileScale);
        return widget;
    }
}
