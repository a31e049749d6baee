using System.Numerics;
using Zorvane.Instructions;

namespace Zorvane.UI;

// Placement rules for tiles that are dropped, placed by two taps, or moved from slot to slot.
public sealed partial class InstructionBar
{
    /// <summary>A tile must be closer than this to a slot's centre to be placed in it, in UI units.</summary>
    public const float MAX_PLACEABLE_DISTANCE = 40;

    /// <summary>
    /// A loop start or end counts as dropped inside the loop if its vertical distance from the slots is less than this.
    /// </summary>
    const float LoopBandHeight = 20;

    string _selectedInstruction = "";
    InstructionSlot? _targeted;

    /// <summary>True if only the solution's tile may be dropped in a slot: on Easy, except in bonus levels.</summary>
    static bool IsEasy => GameService.Data.ZVData is { PlayedDifficulty: Difficulty.Easy, IsEasterEggLevel: false };

    internal static bool IsLoop(string instruction) =>
        instruction is InstructionManifest.LoopStartInstruction or InstructionManifest.LoopEndInstruction;

    /// <summary>Sets the instruction that was selected by tapping the palette; "" ends the selection.</summary>
    public void SetSelectedInstruction(string selectedInstruction)
    {
        _selectedInstruction = selectedInstruction;
        if (selectedInstruction == "")
            StopSelectionPulses();
    }

    /// <summary>Returns the slot that would accept a palette tile dropped at a world position, or null.</summary>
    public InstructionSlot? FindSlotForDrop(Vector3 position, InstructionBarItem item) =>
        FindSlot(position, item, isDropped: true) ?? FindLoopSlot(position, item);

    /// <summary>
    /// Returns the slot under a tile dragged out of <paramref name="source"/>, if that slot's solution is this tile;
    /// otherwise null.
    /// </summary>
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

    /// <summary>
    /// Marks the slot that would accept the dragged tile, and unmarks the previous one. Null marks none.
    /// </summary>
    public void SetDropTarget(InstructionSlot? slot)
    {
        if (slot == _targeted)
            return;
        _targeted?.IsTargeted = false;
        _targeted = slot;
        if (slot is null)
            return;
        slot.IsTargeted = true;
        Services.Sound.SFXChannel.Play(Sounds.UI_Tick, volume: 0.4f);
    }

    /// <summary>Places or refuses a palette tile that the player has released.</summary>
    /// <param name="draggableInstruction">The dragged tile, which plays the matching animation.</param>
    /// <param name="item">The tile's palette item. It may have been destroyed by a change of section.</param>
    public void HandleItemDropped(DraggableInstruction draggableInstruction, InstructionBarItem? item)
    {
        World.Log.Info($"Dropping item on slot {item}");
        var position = draggableInstruction.Object.Position;
        if (item.Exists() && FindSlotForDrop(position, item) is { } target)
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

    /// <summary>Places the selected palette tile in the slot near a tapped world position, if one accepts it.</summary>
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

    /// <summary>Moves or discards a tile that the player has dragged out of a slot and released.</summary>
    void HandleSlotDropped(InstructionSlot source)
    {
        World.Log.Info("SLOT DROPPED");
        OnInstructionRemoved.Raise(_slots.IndexOf(source));
        var target = FindSlotForMove(source);
        if (target is not null)
            Place(target, source.GetInstructionNameUsedBeforeDrag(), source.Repetitions);
        Services.Sound.SFXChannel.Play(target is null ? Sounds.UI_Drop_Error : Sounds.UI_Drop);
        // Moving a tile cancels any earlier palette selection.
        _selectedInstruction = "";
        UpdateLoopHighlight();
    }

    /// <summary>Empties the slots that hold the tile of a deleted palette item.</summary>
    public void HandleItemDeleted(InstructionBarItem item) =>
        _slots.ForEach(slot => slot.ClearInstruction(item.GetInstruction()));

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

    /// <summary>Returns the nearest slot in reach that accepts the tile, or null. The left slot wins a tie.</summary>
    InstructionSlot? FindSlot(Vector3 position, InstructionBarItem item, bool isDropped)
    {
        var (nearest, reach) = ((InstructionSlot?)null, MAX_PLACEABLE_DISTANCE);
        foreach (var slot in _slots)
        {
            var distance = Distance(slot, position).Length();
            if (distance < reach && Accepts(slot, item.GetInstruction(), item.RepetitionNumber, isDropped))
                (nearest, reach) = (slot, distance);
        }
        return nearest;
    }

    /// <summary>
    /// Returns the slot for a loop start or end that is dropped anywhere inside the last loop, or null.
    /// </summary>
    InstructionSlot? FindLoopSlot(Vector3 position, InstructionBarItem item)
    {
        var start = _slots.FindLast(IsLoopStart);
        var end = _slots.FindLast(IsLoopEnd);
        if (start is null || end is null)
            return null;
        var fromStart = Distance(start, position);
        if (fromStart.X < 0 || Distance(end, position).X > 0 || MathF.Abs(fromStart.Y) >= LoopBandHeight)
            return null;
        var slot = item.GetInstruction() == InstructionManifest.LoopStartInstruction ? start : end;
        return slot.IsAvailable && IsSolution(slot, item.GetInstruction(), item.RepetitionNumber) ? slot : null;
    }

    static Vector2 Distance(InstructionSlot slot, Vector3 position)
    {
        var distance = position - slot.Object.Position;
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

    /// <summary>Returns true if a tile is the slot's solution. A loop end's count has to match only on Easy.</summary>
    static bool IsSolution(InstructionSlot slot, string instruction, int repetitions) =>
        slot.GetHelpInstructionForSlot() == instruction
        && (!IsEasy || slot.GetHelpInstructionCountForSlot() == Math.Max(1, repetitions));
}
