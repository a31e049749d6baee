namespace Zorvane.UI;

// Guidance that the engine's states control: which slots accept tiles, highlights, pulses, and returning tiles.
public sealed partial class InstructionBar
{
    /// <summary>Seconds between the departures of tiles that fly back to the palette.</summary>
    const float TimeBetweenFlights = 0.2f;

    /// <summary>
    /// The slots that pulse only because a palette tile is selected. Other hints outlast the selection.
    /// </summary>
    readonly List<InstructionSlot> _pulsedBySelection = [];

    /// <summary>Enables all slots. Only the slots of a loop's start and end are restricted to their solution.</summary>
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

    /// <summary>Enables all slots and shows the highlight bar on the given slot.</summary>
    public void EnableInteractionOnAllSlotsWhileHighlightingSlot(int slot)
    {
        DisableInteraction();
        foreach (var each in _slots)
            each.InteractionEnabled = true;
        ShowHighlightBarForSlot(slot);
    }

    /// <summary>Lets only one slot take tiles, and marks it.</summary>
    public void EnableInteractionOnSlot(int slot)
    {
        DisableInteraction();
        _slots[slot].InteractionEnabled = true;
        ShowHighlightBarForSlot(slot);
    }

    public void OnlyAcceptCorrectInstruction(int slot) => _slots[slot].OnlyAcceptHelpInstruction = true;

    public void OnlyAcceptCorrectInstructionOnAllSlots() =>
        _slots.ForEach(static slot => slot.OnlyAcceptHelpInstruction = true);

    /// <summary>Shows a slot's highlight bar. For a loop end, shows that of the previous slot instead.</summary>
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

    /// <summary>Highlights the grid column of a slot, or all columns of the loop body that contains the slot.</summary>
    public void ShowGridHighlightForSlots(int slot)
    {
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
            ShowGridHighlightForSlot(i);
    }

    /// <summary>Highlights the grid column of a slot, except in a bonus level, which gives no such help.</summary>
    public void ShowGridHighlightForSlot(int slot)
    {
        if (!GameService.Data.ZVData.IsEasterEggLevel)
            _slots[slot].ShowGridHighlightBar();
    }

    /// <summary>Highlights the slot that is being played and no other. A negative index is ignored.</summary>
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

    /// <summary>Prepares for a run: stops all pulses, and keeps tiles that haven't yet started flying back.</summary>
    public void StopAnimations()
    {
        foreach (var slot in _slots)
        {
            slot.StopHintPulse();
            slot.StopErrorPulse();
            slot.CancelPutBack();
        }
    }

    /// <summary>Marks the slot on which a run failed. A right tile in a loop passes the blame to a wrong count.</summary>
    public void SlotFailed(int index)
    {
        World.Log.Info($"Failed on slot {index}");
        foreach (var (start, end) in Loops())
            if (
                end.HoldsWrongCount
                && _slots[index].HoldsSolution
                && _slots.IndexOf(start) < index
                && index < _slots.IndexOf(end)
            )
                index = _slots.IndexOf(end);
        _slots[index].AnimateSlotFailed();
    }

    /// <summary>
    /// Returns the index of the last slot up to <paramref name="endIndex"/> that differs from the solution, or
    /// <paramref name="endIndex"/> if none does.
    /// </summary>
    public int FindPriorSlotThatDoesNotMatchHelp(int endIndex)
    {
        var wrong = _slots.FindLastIndex(endIndex, static slot => !slot.HoldsSolution);
        return wrong < 0 ? endIndex : wrong;
    }

    public bool DidFailOnSlot() => _slots.Exists(static slot => slot.FailedOnInstruction);

    /// <summary>
    /// Finds the slot to give a hint for: a wrong slot on which a run failed, else the first wrong or empty slot.
    /// Returns false if no slot needs correcting.
    /// </summary>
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

    /// <summary>Flies the wrong tiles back to the palette, one after the other.</summary>
    /// <returns>Seconds that the caller should wait.</returns>
    public float PutBackFailedItems(InstructionSelectorBar bar)
    {
        var count = PutBack(bar, static slot => slot.DoesPlacedInstructionMatchHelpInstruction());
        return TimeBetweenFlights * count * (count - 1) / 2;
    }

    /// <summary>Flies all tiles that the player has placed back to the palette.</summary>
    /// <returns>Seconds that the caller should wait.</returns>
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
