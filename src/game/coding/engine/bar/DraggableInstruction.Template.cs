/*
 * Builds the draggable tile by adding drag behaviour to a plain instruction tile.
 */
namespace Zorvane.UI;

partial class DraggableInstruction
{
    internal static SceneObject Template()
    {
        var tile = InstructionTile.Template("DraggableInstruction");
        // Stays hidden until Show or SetParent activates it.
        tile.Active = false;
        tile.Add(new DraggableInstruction());
        return tile;
    }
}
