using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Instructions;
using Zorvane.UI;

namespace Zorvane.LevelEditor;

/// <summary>The bar on which a section's solution is written. Any slot takes any tile, whether open or closed.</summary>
public sealed partial class EditorInstructionBar : Component, IInstructionBar
{
    /// <summary>The number of slots, which is the grid's number of columns.</summary>
    public int Collumns = 10;

    [Authored]
    SceneObject _templateButton = null!;

    readonly List<InstructionSlot> _slots = [];
    InstructionBGManager _bgManager = null!;
    InstructionSlot? _targeted;
    bool _isLoading;

    /// <summary>Raised when a slot's tile has changed, or a slot was opened or closed.</summary>
    public Signal OnInstructionChanged { get; } = new();

    /// <summary>Creates the slots, all empty and open. Call it again after changing <see cref="Collumns"/>.</summary>
    public void Setup(InstructionBGManager bGManager)
    {
        _bgManager = bGManager;
        _templateButton.Active = false;
        _slots.ForEach(static slot => slot.Object.Destroy());
        _slots.Clear();
        for (var i = 0; i < Collumns; i++)
            AddSlot(i);
    }

    void AddSlot(int index)
    {
        var copy = _templateButton.Copy(Object, $"Slot{index}");
        copy.Rect!.AnchoredPosition += new Vector2(index * InstructionBar.SlotSize, 0);
        copy.Active = true;

        var slot = copy.Require<InstructionSlot>();
        slot.ShowConnectingBar(index < Collumns - 1);
        slot.Setup(InstructionManifest.DefaultInstruction, _bgManager);
        slot.OnInstructionChanged.Add(HandleSlotChanged);
        slot.OnInstructionDropped.Add(HandleSlotDropped);
        _slots.Add(slot);
    }

    void HandleSlotChanged()
    {
        if (!_isLoading)
            OnInstructionChanged.Raise();
    }

    public List<InstructionData> GetAllInstructions() => _slots.ConvertAll(static slot => slot.GetInstruction());

    /// <summary>Shows a program, and then raises the change event once. Slots without a record are emptied.</summary>
    public void Load(List<InstructionData>? instructions)
    {
        _isLoading = true;
        foreach (var (index, slot) in _slots.Index())
        {
            var record = instructions?.ElementAtOrDefault(index);
            slot.ClearInstructions();
            if (record?.Instruction is { } name)
                slot.SetInstruction(name, record.Count, noisy: false);
            slot.SetSlotActive(record?.Enabled ?? true);
        }
        _isLoading = false;
        OnInstructionChanged.Raise();
    }

    public InstructionSlot? FindSlotForDrop(Vector3 position, InstructionBarItem item) => SlotAt(position);

    public InstructionSlot? FindSlotForMove(InstructionSlot source) => SlotAt(source.GetDraggingPosition());

    InstructionSlot? SlotAt(Vector3 position) => _slots.Find(slot => slot.ContainsPosition(position));

    public void SetDropTarget(InstructionSlot? slot)
    {
        if (slot == _targeted)
            return;
        _targeted.OrNull()?.IsTargeted = false;
        _targeted = slot;
        slot?.IsTargeted = true;
    }

    /// <summary>Puts a released palette tile into the slot under it, or sends it back.</summary>
    public void HandleItemDropped(DraggableInstruction tile, InstructionBarItem item)
    {
        if (SlotAt(tile.Object.Position) is not { } target)
        {
            tile.UnsuccessfulDrop();
            return;
        }
        target.SetInstruction(item.GetInstruction(), 1, noisy: true);
        tile.SuccessfulDrop(target);
    }

    /// <summary>Moves a tile to another slot or drops it. Of a loop end only one pass goes; the others stay.</summary>
    void HandleSlotDropped(InstructionSlot source)
    {
        var (name, target) = (source.GetInstructionNameUsedBeforeDrag(), FindSlotForMove(source));
        source.SetInstruction(name, source.Repetitions - 1, noisy: true);
        target?.SetInstruction(name, 1, noisy: true);
    }

    /// <summary>Empties the slots that hold the tile of a deleted palette item.</summary>
    public void HandleItemDeleted(InstructionBarItem item) =>
        _slots.ForEach(slot => slot.ClearInstruction(item.GetInstruction()));
}
