using System.Numerics;

namespace Zorvane.UI;

/// <summary>A row of slots, as <see cref="InstructionBarFingers"/> sees it: the game's or the level editor's.</summary>
public interface IInstructionBar
{
    /// <summary>Returns the slot that would accept a palette tile dropped at a world position, or null.</summary>
    InstructionSlot? FindSlotForDrop(Vector3 position, InstructionBarItem item);

    /// <summary>Returns the slot that would accept the tile dragged out of <paramref name="source"/>, or null.</summary>
    InstructionSlot? FindSlotForMove(InstructionSlot source);

    /// <summary>Marks the slot that would accept the dragged tile, and unmarks the previous one.</summary>
    void SetDropTarget(InstructionSlot? slot);
}
