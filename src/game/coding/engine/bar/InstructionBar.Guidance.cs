namespace Zorvane.UI;

// What the engine's states ask of the slots around the child's work.
public sealed partial class InstructionBar
{
    /// <summary>Seconds between two tiles that fly back.</summary>
    const float TimeBetweenFlights = 0.2f;

    /// <summary>The slots that pulse only because a palette tile is selected. Other hints outlast the selection.</summary>
    readonly List<InstructionSlot> _pulsedBySelection = [];

    /// <summary>All slots take tiles; only those of loops insist on the right one.</summary>
    public void EnableInteraction()
    {
        foreach (var slot in _slots)
        {
            slot.InteractionEnabled = true;
            slot.OnlyAcceptHelpInstruction = IsLoop(slot.GetHelpInstructionForSlot());
        }
    }

    public void DisableInteraction()
    {
        HideHighlightBar();
        foreach (var slot in _slots)
            slot.InteractionEnabled = slot.OnlyAcceptHelpInstruction = false;
    }

    /// <summary>All slots take tiles; this one shows that it wants one.</summary>
    public void EnableInteractionOnAllSlotsWhileHighlightingSlot(int slot)
    {
        DisableInteraction();
        foreach (var each in _slots)
            each.InteractionEnabled = true;
        ShowHighlightBarForSlot(slot);
    }

    public void OnlyAcceptCorrectInstruction(int slot) => _slots[slot].OnlyAcceptHelpInstruction = true;

    public void OnlyAcceptCorrectInstructionOnAllSlots() =>
        _slots.ForEach(static slot => slot.OnlyAcceptHelpInstruction = true);

    /// <summary>For the end of a loop, that of the slot before it.</summary>
    public void ShowHighlightBarForSlot(int slot) =>
        _slots[slot > 0 && IsLoopEnd(_slots[slot]) ? slot - 1 : slot].ShowHighlightBar();

    public void HideHighlightBar()
    {
        foreach (var slot in _slots)
        {
            slot.HideHighlightBar();
            slot.HideGridHighlightBar();
        }
    }

    /// <summary>Lights the slot's column, or those that the loop around it repeats.</summary>
    public void ShowGridHighlightForSlots(int slot)
    {
        // In a bonus level the child is on its own.
        if (GameService.Data.ZVData.IsEasterEggLevel)
            return;
        var (first, last) = (slot, slot);
        foreach (var loop in Loops())
        {
            var (start, end) = (_slots.IndexOf(loop.Start), _slots.IndexOf(loop.End));
            if (start < slot && slot < end)
                (first, last) = (start + 1, end - 1);
            else if (slot == end)
                first = last = slot - 1;
        }
        for (var i = first; i <= last; i++)
            _slots[i].ShowGridHighlightBar();
    }

    /// <summary>Marks the slot that is being played; a negative number changes nothing.</summary>
    public void HighlightSlot(int index, bool animated)
    {
        if (index < 0)
            return;
        foreach (var slot in _slots)
            if (slot != _slots[index])
                slot.UnHighlightSlot(animated);
        _slots[index].HighlightSlot(animated);
    }

    public void UnHighlightSlots(bool animated)
    {
        foreach (var slot in _slots)
            slot.UnHighlightSlot(animated);
    }

    /// <summary>Pulses every open slot until the palette's selection ends.</summary>
    public void PulseAvailableInstructions()
    {
        foreach (var slot in _slots)
        {
            if (!slot.SlotActive || slot.Pulse == SlotPulse.Hint)
                continue;
            slot.StartHintPulse();
            _pulsedBySelection.Add(slot);
        }
    }

    void StopSelectionPulses()
    {
        _pulsedBySelection.ForEach(static slot => slot.StopHintPulse());
        _pulsedBySelection.Clear();
    }

    public void PulseInstruction(int id) => _slots[id].StartHintPulse();

    public void PulseMissingInstructionSlot()
    {
        if (GetNextSlotAndHelpInstruction(out _, out _, out var slot))
            PulseInstruction(slot);
    }

    public void StopPulsingAvailableInstructions()
    {
        foreach (var slot in _slots)
            if (slot.SlotActive && slot.HasPlacedInstruction())
                slot.StopHintPulse();
    }

    /// <summary>A run begins: no slot calls for a tile, and tiles that still wait for their flight take part.</summary>
    public void StopAnimations()
    {
        foreach (var slot in _slots)
        {
            slot.StopHintPulse();
            slot.StopErrorPulse();
            slot.CancelPutBack();
        }
    }

    public void SlotFailed(int index)
    {
        World.Log.Info($"Failed on slot {index}");
        _slots[index].AnimateSlotFailed();
    }

    /// <summary>The last slot up to here that isn't as the solution has it; this one when all are.</summary>
    public int FindPriorSlotThatDoesNotMatchHelp(int endIndex)
    {
        var wrong = _slots.FindLastIndex(endIndex, static slot => !slot.HoldsSolution);
        return wrong < 0 ? endIndex : wrong;
    }

    public bool DidFailOnSlot() => _slots.Exists(static slot => slot.FailedOnInstruction);

    /// <summary>The slot to help with next, if any needs help: the one that failed, else the first wrong one.</summary>
    public bool GetNextSlotAndHelpInstruction(
        out string slotHelpInstruction,
        out SceneObject? slotToPlaceOn,
        out int slotID
    )
    {
        slotID = _slots.FindIndex(static slot =>
            slot.FailedOnInstruction && slot.DoesPlacedInstructionMatchHelpInstruction()
        );
        if (slotID < 0)
            slotID = _slots.FindIndex(static slot => slot.DoesPlacedInstructionMatchHelpInstruction());
        var slot = slotID < 0 ? null : _slots[slotID];
        (slotHelpInstruction, slotToPlaceOn) = (slot?.GetHelpInstructionForSlot() ?? "", slot?.Object);
        return slot is not null;
    }

    /// <summary>Wrong tiles fly back into the palette, one after the other.</summary>
    /// <returns>Seconds to wait.</returns>
    public float PutBackFailedItems(InstructionSelectorBar bar)
    {
        var count = PutBack(bar, static slot => slot.DoesPlacedInstructionMatchHelpInstruction());
        return TimeBetweenFlights * count * (count - 1) / 2;
    }

    /// <summary>All tiles that the child has placed fly back into the palette.</summary>
    /// <returns>Seconds to wait.</returns>
    public float PutBackAllItems(InstructionSelectorBar bar)
    {
        var count = PutBack(bar, static _ => true);
        return TimeBetweenFlights * count * (count + 1) / 2;
    }

    int PutBack(InstructionSelectorBar bar, Predicate<InstructionSlot> which)
    {
        var count = 0;
        foreach (var slot in _slots)
            if (slot.SlotActive && slot.HasPlacedInstruction() && which(slot))
                slot.PutBack(bar, TimeBetweenFlights * count++);
        EnableInteraction();
        return count;
    }
}
