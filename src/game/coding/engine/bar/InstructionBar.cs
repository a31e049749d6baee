using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.UI;

/// <summary>
/// The child's program: a slot for each column of the grid. It alone decides where a tile may go, and tells the engine
/// what has changed.
/// </summary>
public sealed partial class InstructionBar : Component
{
    public int Collumns = 10;

    readonly List<InstructionSlot> _slots = [];

    public Signal OnInstructionChanged { get; } = new();

    /// <summary>A tile lies in this slot now.</summary>
    public InstructionBarSlotPlaced OnInstructionPlaced { get; } = new();

    /// <summary>A tile was taken out of this slot.</summary>
    public InstructionBarSlotPlaced OnInstructionRemoved { get; } = new();

    public Signal OnAllSlotsFilled { get; } = new();
    public Signal OnIncorrectInstructionPlaced { get; } = new();

    /// <summary>Makes the slots, all of them empty and open.</summary>
    public void Setup(InstructionBGManager bGManager)
    {
        var template = Object.Find("InstructionBarItemTemplate")!;
        template.Active = Object.Find("LoopHighlighter")!.Active = false;
        for (var i = 0; i < Collumns; i++)
        {
            var copy = template.Copy(Object, $"Slot{i}");
            copy.Rect!.AnchoredPosition += new Vector2(i * SlotSize, 0);
            copy.Active = true;
            copy.Find("ConnectingBar")!.Active = i < Collumns - 1;
            var slot = copy.Get<InstructionSlot>()!;
            slot.OnInstructionChanged.Add(HandleSlotChanged);
            slot.OnInstructionDropped.Add(HandleSlotDropped);
            slot.OnLoopEnded.Add(UpdateLoopHighlight);
            slot.OnLoopReset.Add(UpdateLoopHighlight);
            slot.Setup(InstructionManifest.DefaultInstruction, bGManager);
            _slots.Add(slot);
        }
    }

    void HandleSlotChanged()
    {
        OnInstructionChanged.Raise();
        UpdateLoopHighlight();
    }

    /// <summary>Gives each slot its solution, and opens it to the child or shows the solution in it.</summary>
    public void SetActiveStates(List<bool> states, List<string> helpInstructions, List<int> helpInstructionsCount)
    {
        for (var i = 0; i < _slots.Count; i++)
        {
            // A damaged level may have fewer records than columns. The remaining slots get a closed Forward, as the
            // slots after the exit do.
            var (instruction, count, isOpen) =
                i < states.Count
                    ? (helpInstructions[i], helpInstructionsCount[i], states[i])
                    : (InstructionManifest.ForwardInstruction, 1, false);
            _slots[i].SetSlotHelpInstruction(instruction, count);
            _slots[i].SetSlotActive(isOpen);
        }
    }

    /// <summary>Empties all slots without telling anybody.</summary>
    public void Clear() => _slots.ForEach(static slot => slot.ClearInstructions());

    /// <summary>Puts the solution into every open slot.</summary>
    public void AutoFillSlotsWithHelp()
    {
        foreach (var slot in _slots)
            if (slot.SlotActive)
                FillWithHelp(slot);
    }

    static void FillWithHelp(InstructionSlot slot) =>
        slot.SetInstruction(slot.GetHelpInstructionForSlot(), slot.GetHelpInstructionCountForSlot(), noisy: true);

    /// <summary>The same, with tiles that fly in from the palette one after the other.</summary>
    public void AutoFillSlotsWithHelpAnimated(InstructionSelectorBar bar, Action callback) => Fill(0, bar, callback);

    /// <summary>From a slot on, until the program is full.</summary>
    void Fill(int from, InstructionSelectorBar bar, Action callback)
    {
        var next = AreAllSlotsFull() ? -1 : _slots.FindIndex(from, static slot => slot.SlotActive);
        if (next < 0)
        {
            callback();
            return;
        }
        var slot = _slots[next];
        bar.AnimateDraggableInstruction(
            slot.GetHelpInstructionForSlot(),
            slot.GetHelpInstructionCountForSlot(),
            slot.Object.Position,
            () =>
            {
                FillWithHelp(slot);
                Fill(next + 1, bar, callback);
            }
        );
    }

    /// <summary>The program, closed slots included.</summary>
    public List<InstructionData> GetAllInstructions() => _slots.ConvertAll(static slot => slot.GetInstruction());

    /// <summary>The solution.</summary>
    public List<string> GetAllHelpInstructions() => _slots.ConvertAll(static slot => slot.GetHelpInstructionForSlot());

    public InstructionData GetInstructionForSlot(int slotID) => _slots[slotID].GetInstruction();

    public string GetHelpInstructionForSlot(int slotID) => _slots[slotID].GetHelpInstructionForSlot();

    public int GetHelpInstructionCountForSlot(int slotID) => _slots[slotID].GetHelpInstructionCountForSlot();

    public bool IsInstructionInSlot(int slotID, string instructionName) =>
        _slots[slotID].IsInstructionInSlot(instructionName);

    /// <summary>Open, and without a tile.</summary>
    public bool IsSlotEmpty(int slotID) => IsEmpty(_slots[slotID]);

    static bool IsEmpty(InstructionSlot slot) => slot.SlotActive && !slot.HasPlacedInstruction();

    public bool AreAllSlotsFull() => !_slots.Exists(IsEmpty);

    public SceneObject GetSlot(int slotID) => _slots[slotID].Object;
}

/// <summary>Carries the number of a slot.</summary>
public sealed class InstructionBarSlotPlaced : Signal<int>;
