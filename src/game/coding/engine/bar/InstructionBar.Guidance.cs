namespace Zorvane.UI;

// What the engine's states ask of the slots around the child's work.
public sealed partial class InstructionBar
{
    public void EnableInteraction() { }

    public void DisableInteraction() { }

    /// <summary>All slots take tiles; this one shows that it wants one.</summary>
    public void EnableInteractionOnAllSlotsWhileHighlightingSlot(int slot) { }

    public void OnlyAcceptCorrectInstruction(int slot) { }

    public void OnlyAcceptCorrectInstructionOnAllSlots() { }

    public void ShowHighlightBarForSlot(int slot) { }

    public void HideHighlightBar() { }

    /// <summary>Lights the slot's column, or those of the loop that it is in.</summary>
    public void ShowGridHighlightForSlots(int slot) { }

    /// <summary>Marks the slot that is being played; a negative number changes nothing.</summary>
    public void HighlightSlot(int index, bool animated) { }

    public void UnHighlightSlots(bool animated) { }

    public void PulseAvailableInstructions() { }

    public void PulseInstruction(int id) { }

    public void PulseMissingInstructionSlot() { }

    public void StopPulsingAvailableInstructions() { }

    public void StopAnimations() { }

    public void SlotFailed(int index) { }

    /// <summary>The last slot up to here that isn't as the solution has it.</summary>
    public int FindPriorSlotThatDoesNotMatchHelp(int endIndex) => endIndex;

    public bool DidFailOnSlot() => false;

    /// <summary>The slot to help with next, if any needs help.</summary>
    public bool GetNextSlotAndHelpInstruction(
        out string slotHelpInstruction,
        out SceneObject? slotToPlaceOn,
        out int slotID
    )
    {
        (slotHelpInstruction, slotToPlaceOn, slotID) = ("", null, -1);
        return false;
    }

    /// <summary>Wrong tiles fly back into the palette.</summary>
    /// <returns>Seconds to wait.</returns>
    public float PutBackFailedItems(InstructionSelectorBar bar) => 0;

    /// <inheritdoc cref="PutBackFailedItems"/>
    public float PutBackAllItems(InstructionSelectorBar bar) => 0;

    public void AnimateLoopHighlightResize(float time) { }
}
