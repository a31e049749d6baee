using System.Numerics;
using Zorvane.Instructions;

namespace Zorvane.UI;

// Where tiles may go: those dropped, those chosen by a tap and placed by another one, and those moved within the bar.
public sealed partial class InstructionBar
{
    /// <summary>Nearer than this, a tile reaches a slot.</summary>
    public const float MAX_PLACEABLE_DISTANCE = 40;

    /// <summary>Nearer than this to the slots' height, the start or end of a loop counts as dropped into the loop.</summary>
    const float LoopBandHeight = 20;

    string _selectedInstruction = "";
    InstructionSlot? _targeted;

    /// <summary>At the easiest difficulty only the right tile fits. Whoever plays a bonus level needs no such help.</summary>
    static bool IsEasy => GameService.Data.ZVData is { SelectedDifficulty: Difficulty.Easy, IsEasterEggLevel: false };

    internal static bool IsLoop(string instruction) =>
        instruction is InstructionManifest.LoopStartInstruction or InstructionManifest.LoopEndInstruction;

    /// <summary>The instruction that a tap on the palette has chosen.</summary>
    public void SetSelectedInstruction(string selectedInstruction)
    {
        _selectedInstruction = selectedInstruction;
        if (selectedInstruction == "")
            StopSelectionPulses();
    }

    /// <summary>The slot that a tile from the palette would fall into from here.</summary>
    public InstructionSlot? FindSlotForDrop(Vector3 place, InstructionBarItem item) =>
        FindSlot(place, item, isDropped: true) ?? FindLoopSlot(place, item);

    /// <summary>The same for a tile that was taken out of a slot: it belongs where the solution has it.</summary>
    public InstructionSlot? FindSlotForMove(InstructionSlot source)
    {
        foreach (var slot in _slots)
            if (
                slot.ContainsPosition(source.GetDraggingPosition())
                && slot.IsAvailable
                && IsSolution(slot, source.GetInstructionNameUsedBeforeDrag(), source.Repetitions)
            )
                return slot;
        return null;
    }

    /// <summary>Has this slot, and no other, say that it would take the tile in the child's hand.</summary>
    public void Target(InstructionSlot? slot)
    {
        if (slot == _targeted)
            return;
        _targeted?.IsTargeted = false;
        _targeted = slot;
        if (slot is null)
            return;
        slot.IsTargeted = true;
        Services.Sound.SFXChannel.Play(Sounds.UI_Tick);
    }

    /// <summary>The child lets go of a tile from the palette.</summary>
    /// <param name="draggableInstruction">Is told what became of it.</param>
    /// <param name="item">What it was taken from. It may have gone with its section.</param>
    public void HandleItemDropped(DraggableInstruction draggableInstruction, InstructionBarItem? item)
    {
        World.Log.Info($"Dropping item on slot {item}");
        var place = draggableInstruction.Object.Position;
        if (item.Exists() && FindSlotForDrop(place, item) is { } target)
        {
            Place(target, item.GetInstruction(), draggableInstruction.RepetitionNumber);
            draggableInstruction.SuccessfulDrop(target);
            HandleSlotChanged();
        }
        else
        {
            draggableInstruction.UnsuccessfulDrop();
            OnIncorrectInstructionPlaced.Raise();
        }
        EndPlacement();
    }

    /// <summary>A tap somewhere in the world, after one that has chosen a tile of the palette.</summary>
    public void HandleSlotClicked(Vector3 position, InstructionBarItem item)
    {
        if (_selectedInstruction == "")
            return;
        if (FindSlot(position, item, isDropped: false) is { } target)
        {
            Place(target, item.GetInstruction(), item.RepetitionNumber);
            Services.Sound.SFXChannel.Play(Sounds.UI_Drop);
            StopPulsingAvailableInstructions();
            HandleSlotChanged();
        }
        else
            Services.Sound.SFXChannel.Play(Sounds.UI_Drop_Error);
        EndPlacement();
    }

    /// <summary>The child lets go of a tile that it has taken out of a slot.</summary>
    void HandleSlotDropped(InstructionSlot source)
    {
        World.Log.Info("SLOT DROPPED");
        OnInstructionRemoved.Raise(_slots.IndexOf(source));
        var target = FindSlotForMove(source);
        if (target is not null)
            Place(target, source.GetInstructionNameUsedBeforeDrag(), source.Repetitions);
        Services.Sound.SFXChannel.Play(target is null ? Sounds.UI_Drop_Error : Sounds.UI_Drop);
        // The tile of the palette that was chosen before isn't meant any more.
        _selectedInstruction = "";
        UpdateLoopHighlight();
    }

    void Place(InstructionSlot slot, string instruction, int repetitions)
    {
        slot.SetInstruction(instruction, repetitions, noisy: true);
        slot.Bounce();
        OnInstructionPlaced.Raise(_slots.IndexOf(slot));
    }

    void EndPlacement()
    {
        foreach (var slot in _slots)
            slot.UpdateSlots();
        _selectedInstruction = "";
        if (AreAllSlotsFull())
            OnAllSlotsFilled.Raise();
    }

    /// <summary>The nearest slot in reach that takes the tile; of two as near, the left one.</summary>
    InstructionSlot? FindSlot(Vector3 place, InstructionBarItem item, bool isDropped)
    {
        var (nearest, reach) = ((InstructionSlot?)null, MAX_PLACEABLE_DISTANCE);
        foreach (var slot in _slots)
        {
            var distance = Distance(slot, place).Length();
            if (distance < reach && Accepts(slot, item.GetInstruction(), item.RepetitionNumber, isDropped))
                (nearest, reach) = (slot, distance);
        }
        return nearest;
    }

    /// <summary>The start or end of a loop finds its slot from anywhere between the two.</summary>
    InstructionSlot? FindLoopSlot(Vector3 place, InstructionBarItem item)
    {
        var start = _slots.FindLast(IsLoopStart);
        var end = _slots.FindLast(IsLoopEnd);
        if (start is null || end is null)
            return null;
        var fromStart = Distance(start, place);
        if (fromStart.X < 0 || Distance(end, place).X > 0 || MathF.Abs(fromStart.Y) >= LoopBandHeight)
            return null;
        var slot = item.GetInstruction() == InstructionManifest.LoopStartInstruction ? start : end;
        return slot.IsAvailable && IsSolution(slot, item.GetInstruction(), item.RepetitionNumber) ? slot : null;
    }

    static Vector2 Distance(InstructionSlot slot, Vector3 place)
    {
        var distance = place - slot.Object.Position;
        return new Vector2(distance.X, distance.Y);
    }

    static bool Accepts(InstructionSlot slot, string instruction, int repetitions, bool isDropped)
    {
        if (!slot.IsAvailable)
            return false;
        if (IsSolution(slot, instruction, repetitions))
            return true;
        var takesOthers = !slot.OnlyAcceptHelpInstruction && !(isDropped && IsEasy);
        return takesOthers && slot.GetHelpInstructionCountForSlot() == 1 && !IsLoop(instruction) && repetitions == 0;
    }

    /// <summary>But for the easiest difficulty, a loop's end is right with any number of passes.</summary>
    static bool IsSolution(InstructionSlot slot, string instruction, int repetitions) =>
        slot.GetHelpInstructionForSlot() == instruction
        && (!IsEasy || slot.GetHelpInstructionCountForSlot() == Math.Max(1, repetitions));
}
