using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.UI;

/// <summary>
/// The bar that holds the player's program, with one slot for each grid column. It alone decides where a tile may be
/// placed, and raises events when the program changes.
/// </summary>
public sealed partial class InstructionBar : Component, IInstructionBar
{
    public int Collumns = 10;

    [Authored]
    SceneObject _slotTemplate = null!;

    [Authored]
    SceneObject _bandTemplate = null!;

    readonly List<InstructionSlot> _slots = [];

    /// <summary>The gap between neighbouring slots, in UI units. Without one, each slot is under its grid column.</summary>
    [NotAuthored]
    public float Spacing
    {
        get;
        set
        {
            if (value == field)
                return;
            foreach (var (i, slot) in _slots.Index())
            {
                slot.Object.Rect!.AnchoredPosition += new Vector2((i - (Collumns - 1) / 2f) * (value - field), 0);
                slot.StretchConnectingBar(value);
            }
            field = value;
        }
    }

    public Signal OnInstructionChanged { get; } = new();

    /// <summary>Raised with the slot's index when the player places a tile.</summary>
    public InstructionBarSlotPlaced OnInstructionPlaced { get; } = new();

    /// <summary>Raised with the slot's index when the player releases a tile dragged out of that slot.</summary>
    public InstructionBarSlotPlaced OnInstructionRemoved { get; } = new();

    public Signal OnAllSlotsFilled { get; } = new();
    public Signal OnIncorrectInstructionPlaced { get; } = new();

    /// <summary>Creates the slots, all empty and open.</summary>
    public void Setup(InstructionBGManager bGManager)
    {
        _slotTemplate.Active = _bandTemplate.Active = false;
        for (var i = 0; i < Collumns; i++)
        {
            var copy = _slotTemplate.Copy(Object, $"Slot{i}");
            copy.Rect!.AnchoredPosition += new Vector2(i * SlotSize, 0);
            copy.Active = true;
            var slot = copy.Require<InstructionSlot>();
            slot.ShowConnectingBar(i < Collumns - 1);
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

    /// <summary>
    /// Sets each slot's solution and whether it is open to the player. Closed slots show their solution.
    /// </summary>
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

    /// <summary>Empties all slots without raising <see cref="OnInstructionChanged"/>.</summary>
    public void Clear() => _slots.ForEach(static slot => slot.ClearInstructions());

    /// <summary>Fills the slots from records. Slots beyond the records become empty and open.</summary>
    public void Load(IReadOnlyList<InstructionData> instructions)
    {
        foreach (var (index, slot) in _slots.Index())
        {
            var record = instructions.ElementAtOrDefault(index);
            slot.SetInstruction(
                record?.Instruction ?? InstructionManifest.DefaultInstruction,
                record?.Count ?? 1,
                noisy: true
            );
            slot.SetSlotActive(record?.Enabled ?? true);
        }
    }

    /// <summary>Puts the solution into every open slot.</summary>
    public void AutoFillSlotsWithHelp()
    {
        foreach (var slot in _slots)
            if (slot.SlotActive)
                FillWithHelp(slot);
    }

    static void FillWithHelp(InstructionSlot slot) =>
        slot.SetInstruction(slot.GetHelpInstructionForSlot(), slot.GetHelpInstructionCountForSlot(), noisy: true);

    /// <summary>
    /// Fills the open slots with the solution by flying tiles in from the palette, one after the other.
    /// </summary>
    public void AutoFillSlotsWithHelpAnimated(InstructionSelectorBar bar, Action callback) => Fill(0, bar, callback);

    /// <summary>
    /// Animates the solution into each open slot from an index on, and calls back when none is empty.
    /// </summary>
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

    /// <summary>Returns the current program: one entry for each slot, closed slots included.</summary>
    public List<InstructionData> GetAllInstructions() => _slots.ConvertAll(static slot => slot.GetInstruction());

    /// <summary>Returns the name of each slot's solution instruction.</summary>
    public List<string> GetAllHelpInstructions() => _slots.ConvertAll(static slot => slot.GetHelpInstructionForSlot());

    public InstructionData GetInstructionForSlot(int slotID) => _slots[slotID].GetInstruction();

    public string GetHelpInstructionForSlot(int slotID) => _slots[slotID].GetHelpInstructionForSlot();

    public int GetHelpInstructionCountForSlot(int slotID) => _slots[slotID].GetHelpInstructionCountForSlot();

    public bool IsInstructionInSlot(int slotID, string instructionName) =>
        _slots[slotID].IsInstructionInSlot(instructionName);

    /// <summary>Returns true if the slot is open and holds no tile.</summary>
    public bool IsSlotEmpty(int slotID) => IsEmpty(_slots[slotID]);

    static bool IsEmpty(InstructionSlot slot) => slot.SlotActive && !slot.HasPlacedInstruction();

    public bool AreAllSlotsFull() => !_slots.Exists(IsEmpty);

    public SceneObject GetSlot(int slotID) => _slots[slotID].Object;
}

/// <summary>An event whose argument is a slot's index.</summary>
public sealed class InstructionBarSlotPlaced : Signal<int>;
