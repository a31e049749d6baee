using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.UI;

/// <summary>
/// One slot of the program. Holds the placed tile and the solution's instruction (the "help instruction"). The bar
/// decides which tiles it accepts.
/// </summary>
public sealed partial class InstructionSlot : VelmoBehaviour, IControl
{
    /// <summary>The placed instruction; null while its tile is being dragged or flying back to the palette.</summary>
    IInstruction? _instruction;
    string _slotHelpInstruction = "";
    int _slotHelpInstructionCount;

    /// <summary>Opens and closes the slot. Only the level editor's slots have it, as their child "Toggle".</summary>
    Toggle? _onOffToggle;

    bool IsEditorSlot => _onOffToggle is not null;

    public Signal OnInstructionChanged { get; } = new();

    /// <summary>Raised when the loop that ends in this slot has finished its last pass.</summary>
    public Signal OnLoopEnded { get; } = new();

    /// <summary>Raised when the loop that ends in this slot is reset to its full count.</summary>
    public Signal OnLoopReset { get; } = new();

    /// <summary>True if the slot is open for the player to fill. A closed slot shows its solution.</summary>
    public bool SlotActive { get; private set; } = true;

    [NotAuthored]
    public bool InteractionEnabled { get; set; } = true;

    /// <summary>True if the player can currently place a tile in the slot or remove one.</summary>
    public bool IsAvailable => SlotActive && InteractionEnabled || IsEditorSlot;

    [NotAuthored]
    public bool OnlyAcceptHelpInstruction { get; set; }

    /// <summary>The count on the slot's tile: for a loop end, how many times the loop runs.</summary>
    public int Repetitions { get; private set; }

    public void Setup(string defaultInstruction, InstructionBGManager bGManager)
    {
        _bgManager = bGManager;
        _onOffToggle = Object.Find("Toggle")?.Get<Toggle>();
        _onOffToggle?.Changed.Add(SetSlotActive);
        SetInstruction(defaultInstruction, 1, noisy: true);
    }

    public void SetSlotHelpInstruction(string instruction, int count)
    {
        (_slotHelpInstruction, _slotHelpInstructionCount) = (instruction, count);
        if (InstructionBar.IsLoop(instruction))
            OnlyAcceptHelpInstruction = true;
    }

    public void SetSlotActive(bool value)
    {
        SlotActive = value;
        _onOffToggle?.SetSilently(value);
        if (!value && _slotHelpInstruction != "")
            SetInstruction(_slotHelpInstruction, _slotHelpInstructionCount, noisy: false);
        else
            ShowContent();
        OnInstructionChanged.Raise();
    }

    /// <summary>
    /// Replaces the slot's instruction. An unknown name leaves the slot empty. In the level editor so does a count of
    /// 0, and a loop end adds its count to that of a loop end in the slot.
    /// </summary>
    /// <param name="noisy">Whether to raise <see cref="OnInstructionChanged"/>.</param>
    public void SetInstruction(string instructionName, int count, bool noisy)
    {
        if (IsEditorSlot && _instruction is LoopEndInstruction && IsInstructionInSlot(instructionName))
            count += Repetitions;
        ReturnTileToSocket();
        RemoveInstruction();
        if (IsEditorSlot && count < 1 || InstructionManifest.Attach(instructionName, Object) is not { } instruction)
        {
            SetInstruction(InstructionManifest.DefaultInstruction, 1, noisy);
            return;
        }
        _instruction = instruction;
        Repetitions = count;
        if (instruction is LoopEndInstruction loop)
        {
            loop.Loops = count;
            loop.InstructionExecuted.Add(HandleLoopExecuted);
            loop.InstructionReset.Add(HandleLoopReset);
        }
        instruction.Reset();
        FailedOnInstruction = false;
        if (HasPlacedInstruction())
            StopErrorPulse();
        ShowContent();
        if (noisy)
            OnInstructionChanged.Raise();
    }

    /// <summary>Empties the slot without raising <see cref="OnInstructionChanged"/>.</summary>
    public void ClearInstructions() => SetInstruction(InstructionManifest.DefaultInstruction, 1, noisy: false);

    /// <summary>Empties the slot if it holds this instruction.</summary>
    public void ClearInstruction(string instructionName)
    {
        if (IsInstructionInSlot(instructionName))
            SetInstruction(InstructionManifest.DefaultInstruction, 1, noisy: true);
    }

    void RemoveInstruction()
    {
        (_instruction as Component)?.Destroy();
        _instruction = null;
    }

    void HandleLoopExecuted(IInstruction instruction, bool animate)
    {
        ShowLoopExecuted(((LoopEndInstruction)instruction).LoopsRemaining());
        if (IsLoopOver)
            OnLoopEnded.Raise();
    }

    void HandleLoopReset(IInstruction instruction, bool animate)
    {
        LoopReset();
        OnLoopReset.Raise();
    }

    /// <summary>
    /// True if the slot holds a loop end with no passes left. Always false while a ghost plays the loop.
    /// </summary>
    public bool IsLoopOver => _instruction is LoopEndInstruction { GhostMode: false } loop && !loop.LoopsAvailable();

    /// <summary>
    /// Returns the slot's entry in the program. In play its count is always 1: a loop's count is in the
    /// <see cref="LoopEndInstruction"/>.
    /// </summary>
    public InstructionData GetInstruction() =>
        new()
        {
            Instruction = GetInstructionName(),
            InstructionInterface = _instruction,
            Count = IsEditorSlot ? Repetitions : 1,
            Enabled = SlotActive,
        };

    public string GetInstructionName() => _instruction?.Name() ?? InstructionManifest.DefaultInstruction;

    public bool HasPlacedInstruction() => GetInstructionName() != InstructionManifest.DefaultInstruction;

    public bool IsInstructionInSlot(string instructionName) => _instruction?.Name() == instructionName;

    /// <summary>Returns the name of the slot's solution instruction.</summary>
    public string GetHelpInstructionForSlot() => _slotHelpInstruction;

    public int GetHelpInstructionCountForSlot() => _slotHelpInstructionCount;

    /// <summary>
    /// Despite its name, returns true if the slot's content does NOT match the solution. Returns false if the slot has
    /// no solution or its tile is lifted out.
    /// </summary>
    public bool DoesPlacedInstructionMatchHelpInstruction() =>
        _instruction is not null
        && _slotHelpInstruction is not ("" or InstructionManifest.DefaultInstruction)
        && !HoldsSolution;

    /// <summary>True if the slot holds the solution's instruction with the solution's count.</summary>
    public bool HoldsSolution =>
        GetInstructionName() == _slotHelpInstruction && Math.Max(1, Repetitions) == _slotHelpInstructionCount;

    /// <summary>True if the slot holds a loop end whose count differs from the solution's.</summary>
    public bool HoldsWrongCount => GetInstructionName() == InstructionManifest.LoopEndInstruction && !HoldsSolution;
}
