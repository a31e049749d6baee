using Zorvane.Core.Data;

namespace Zorvane.UI;

/// <summary>
/// The child's program: a slot for each column of the grid. It alone decides where a tile may go, and tells the engine
/// what has changed.
/// </summary>
public sealed partial class InstructionBar : Component
{
    /// <summary>Nearer than this, a tile reaches a slot.</summary>
    public const float MAX_PLACEABLE_DISTANCE = 40;

    public int Collumns = 10;

    readonly List<InstructionSlot> _slots = [];

    public Signal OnInstructionChanged { get; } = new();

    /// <summary>A tile of the palette lies in this slot now.</summary>
    public InstructionBarSlotPlaced OnInstructionPlaced { get; } = new();

    /// <summary>A tile was taken out of this slot.</summary>
    public InstructionBarSlotPlaced OnInstructionRemoved { get; } = new();

    public Signal OnAllSlotsFilled { get; } = new();
    public Signal OnIncorrectInstructionPlaced { get; } = new();

    /// <summary>Makes the slots, all of them empty and open.</summary>
    public void Setup() { }

    /// <summary>Gives each slot its solution, and opens it to the child or shows the solution in it.</summary>
    public void SetActiveStates(List<bool> states, List<string> helpInstructions, List<int> helpInstructionsCount) { }

    /// <summary>The instruction that a tap on the palette has chosen.</summary>
    public void SetSelectedInstruction(string selectedInstruction) { }

    /// <summary>Empties all slots without telling anybody.</summary>
    public void Clear() { }

    /// <summary>Puts the solution into every open slot.</summary>
    public void AutoFillSlotsWithHelp() { }

    /// <summary>The same, with tiles that fly in from the palette one after the other.</summary>
    public void AutoFillSlotsWithHelpAnimated(InstructionSelectorBar bar, Action callback) { }

    /// <summary>The program, closed slots included.</summary>
    public List<InstructionData> GetAllInstructions() => _slots.ConvertAll(slot => slot.GetInstruction());

    /// <summary>The solution.</summary>
    public List<string> GetAllHelpInstructions() => _slots.ConvertAll(slot => slot.GetHelpInstructionForSlot());

    public InstructionData GetInstructionForSlot(int slotID) => _slots[slotID].GetInstruction();

    public string GetHelpInstructionForSlot(int slotID) => _slots[slotID].GetHelpInstructionForSlot();

    public int GetHelpInstructionCountForSlot(int slotID) => 0;

    public bool IsInstructionInSlot(int slotID, string instructionName) => false;

    /// <summary>Open, and without a tile.</summary>
    public bool IsSlotEmpty(int slotID) => true;

    public bool AreAllSlotsFull() => false;

    public SceneObject GetSlot(int slotID) => _slots[slotID].Object;
}

/// <summary>Carries the number of a slot.</summary>
public sealed class InstructionBarSlotPlaced : Signal<int>;
