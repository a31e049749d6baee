using Zorvane.Core.Data;
using Zorvane.Instructions;

namespace Zorvane.UI;

/// <summary>
/// One slot of the program: the tile that lies in it, and the one that the level wants there. What comes in is for the
/// bar to decide.
/// </summary>
public sealed partial class InstructionSlot : VelmoBehaviour
{
    /// <summary>None while its tile is in the child's hand or on its way to the palette.</summary>
    IInstruction? _instruction;
    string _slotHelpInstruction = "";
    int _slotHelpInstructionCount;

    public Signal OnInstructionChanged { get; } = new();

    /// <summary>The loop that ends here has run for the last time.</summary>
    public Signal OnLoopEnded { get; } = new();

    /// <summary>The loop that ends here has all its passes again.</summary>
    public Signal OnLoopReset { get; } = new();

    /// <summary>It is for the child to fill. A closed one shows the solution.</summary>
    public bool SlotActive { get; private set; } = true;

    [NotAuthored]
    public bool InteractionEnabled { get; set; } = true;

    /// <summary>The child can put tiles here and take them away.</summary>
    public bool IsAvailable => SlotActive && InteractionEnabled;

    [NotAuthored]
    public bool OnlyAcceptHelpInstruction { get; set; }

    /// <summary>The number on its tile: how often a loop that ends here runs.</summary>
    public int Repetitions { get; private set; }

    public void Setup(string defaultInstruction, InstructionBGManager bGManager)
    {
        SetupLooks(bGManager);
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
        if (!value && _slotHelpInstruction != "")
            SetInstruction(_slotHelpInstruction, _slotHelpInstructionCount, noisy: false);
        else
            ShowContent();
        OnInstructionChanged.Raise();
    }

    /// <summary>Puts a new tile in the place of what was here. An unknown name leaves the slot empty.</summary>
    /// <param name="noisy">Tells the bar.</param>
    public void SetInstruction(string instructionName, int count, bool noisy)
    {
        BringTileHome();
        RemoveInstruction();
        if (InstructionManifest.Attach(instructionName, Object) is not { } instruction)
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

    /// <summary>Empties it without telling anybody.</summary>
    public void ClearInstructions() => SetInstruction(InstructionManifest.DefaultInstruction, 1, noisy: false);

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

    /// <summary>The loop that ends here has no passes left. A ghost only tries it out.</summary>
    public bool IsLoopOver => _instruction is LoopEndInstruction { GhostMode: false } loop && !loop.LoopsAvailable();

    /// <summary>What lies here, as a part of the program. The passes of a loop are known to its tile.</summary>
    public InstructionData GetInstruction() =>
        new()
        {
            Instruction = GetInstructionName(),
            InstructionInterface = _instruction,
            Count = 1,
            Enabled = SlotActive,
        };

    public string GetInstructionName() => _instruction?.Name() ?? InstructionManifest.DefaultInstruction;

    public bool HasPlacedInstruction() => GetInstructionName() != InstructionManifest.DefaultInstruction;

    public bool IsInstructionInSlot(string instructionName) => _instruction?.Name() == instructionName;

    /// <summary>The solution.</summary>
    public string GetHelpInstructionForSlot() => _slotHelpInstruction;

    public int GetHelpInstructionCountForSlot() => _slotHelpInstructionCount;

    /// <summary>
    /// True when it does not match, so that the slot needs correcting. Where the level wants nothing, anything is right.
    /// </summary>
    public bool DoesPlacedInstructionMatchHelpInstruction() =>
        _instruction is not null
        && _slotHelpInstruction is not ("" or InstructionManifest.DefaultInstruction)
        && !HoldsSolution;

    /// <summary>It holds the very tile that the level wants here, with the same number.</summary>
    public bool HoldsSolution =>
        GetInstructionName() == _slotHelpInstruction && Math.Max(1, Repetitions) == _slotHelpInstructionCount;
}
