using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// A palette of tiles, as <see cref="InstructionBarFingers"/> sees it: the game's or the level editor's. A palette that
/// is only dragged from can leave out the members with a default.
/// </summary>
public interface IInstructionPalette
{
    /// <summary>The tile that follows the finger.</summary>
    DraggableInstruction DraggableInstruction { get; }

    /// <summary>The item selected by a tap and waiting for a second tap on a slot, or null.</summary>
    InstructionBarItem? SelectedItem => null;

    /// <summary>Called when an item's tile is released after a drag.</summary>
    void OnSlotDropped(InstructionBarItem item);

    /// <summary>Called when an item's tile is released where it was picked up.</summary>
    void OnSlotClicked(InstructionBarItem item) => DraggableInstruction.UnSetClicked();

    /// <summary>Called for a tap at a world position while an item is selected.</summary>
    void OnSlotClickedOn(Vector3 pos, InstructionBarItem item) { }

    void ClearSelectedInstruction() { }

    /// <summary>Called when a tile has been dragged off the bar and released at a world position.</summary>
    void ReturnTile(string instruction, int reps, Vector3 from) { }

    /// <summary>Called when an empty slot or an inactive button is tapped.</summary>
    void HopItems() { }
}
