using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// The palette: one item for each instruction that the player can use. All items share one draggable tile, and the bar
/// decides whether it is placed.
/// </summary>
public sealed partial class InstructionSelectorBar : Component, IInstructionPalette
{
    const float FlightTime = 0.5f;

    /// <summary>The bar that tiles are placed in. Set by the engine.</summary>
    public InstructionBar InstructionBar = null!;

    public DraggableInstruction DraggableInstruction { get; set; } = null!;

    [Authored]
    SceneObject _templateButton = null!;

    readonly List<InstructionBarItem> _items = [];
    InstructionBGManager _bgManager = null!;

    /// <summary>The item selected by a tap and waiting for a second tap on a slot, or null.</summary>
    public InstructionBarItem? SelectedItem { get; private set; }

    public InstructionSelectorEvent OnInstructionAdded { get; } = new();
    public InstructionSelectorEvent OnInstructionSelected { get; } = new();
    public Signal AmountOfItemsChanged { get; } = new();

    public int TotalAmountOfItems => _items.Count;

    public void Setup(InstructionBGManager bGManager)
    {
        _bgManager = bGManager;
        _templateButton.Active = false;
        DraggableInstruction.Hide();
    }

    public void ClearInstructions()
    {
        ClearSelectedInstruction();
        _items.ForEach(static item => item.Object.Destroy());
        _items.Clear();
    }

    public void AddInstruction(string instruction)
    {
        if (!GetAllAvailableInstructions().Contains(instruction))
            Add(instruction, 0);
    }

    /// <summary>
    /// Adds an item with a repetition count unless it exists. Loop ends have one item for each count.
    /// </summary>
    public void AddInstructionWithMetaData(string instruction, int repetitionCount)
    {
        if (!_items.Exists(item => item.GetInstruction() == instruction && item.RepetitionNumber == repetitionCount))
            Add(instruction, repetitionCount);
    }

    /// <summary>Replaces the items by one for each name, duplicates included, and raises no events.</summary>
    public void Load(IEnumerable<string> instructions)
    {
        ClearInstructions();
        foreach (var instruction in instructions)
            CreateItem(instruction, 0);
    }

    void Add(string instruction, int repetitionCount)
    {
        CreateItem(instruction, repetitionCount);
        OnInstructionAdded.Raise(instruction);
        AmountOfItemsChanged.Raise();
    }

    void CreateItem(string instruction, int repetitionCount)
    {
        var copy = _templateButton.Copy(Object, instruction);
        copy.Active = true;
        var item = copy.Require<InstructionBarItem>();
        item.Setup(instruction, repetitionCount, _bgManager);
        item.OnStartDragItem.Add(OnSlotDraggingStarted);
        _items.Add(item);
    }

    /// <summary>Returns the items' instruction names in order. A loop end appears once for each count.</summary>
    public List<string> GetAllAvailableInstructions() => _items.ConvertAll(static item => item.GetInstruction());

    /// <summary>Returns the world position of an instruction's first item, or the origin if it has none.</summary>
    public Vector3 GetPositionForInstruction(string instruction) =>
        _items.Find(item => item.GetInstruction() == instruction)?.Object.Position ?? default;

    /// <summary>Starts dragging a tile from the item that was pressed.</summary>
    public void OnSlotDraggingStarted(InstructionBarItem item) => DraggableInstruction.SetInstruction(item, _bgManager);

    /// <summary>Flies a tile that was removed from the program from a world position to its palette item.</summary>
    public void ReturnTile(string instruction, int reps, Vector3 from)
    {
        if (FindItem(instruction, Math.Max(1, reps)) is { } item)
            DraggableInstruction.ReturnFrom(from, item, _bgManager);
    }

    /// <summary>Makes the items hop in turn, to show what the player can use. Does nothing while they are disabled.</summary>
    public void HopItems()
    {
        if (!_items.Exists(static item => item.InteractionEnabled))
            return;
        Services.Sound.SFXChannel.Play(Sounds.UI_Tick);
        foreach (var (index, item) in _items.Index())
            item.Hop(delay: 0.06f * index);
    }

    /// <summary>Returns the item with this name and loop count, or null. Other tiles count as 1.</summary>
    public InstructionBarItem? FindItem(string instruction, int reps) =>
        _items.FindLast(item => item.GetInstruction() == instruction && Math.Max(1, item.RepetitionNumber) == reps);

    /// <summary>Ends the selection and hands the released tile to the bar, which places or refuses it.</summary>
    public void OnSlotDropped(InstructionBarItem item)
    {
        ClearSelectedInstruction();
        InstructionBar.HandleItemDropped(DraggableInstruction, item);
    }

    /// <summary>Selects a tapped item, or deselects it if it was already selected.</summary>
    public void OnSlotClicked(InstructionBarItem item)
    {
        if (SelectedItem == item)
        {
            ClearSelectedInstruction();
            return;
        }
        SelectedItem = item;
        DraggableInstruction.SetClicked();
        OnInstructionSelected.Raise(item.GetInstruction());
    }

    /// <summary>
    /// Tries to place the selected item at a tapped world position, and ends the selection either way.
    /// </summary>
    public void OnSlotClickedOn(Vector3 pos, InstructionBarItem item)
    {
        InstructionBar.HandleSlotClicked(pos, item);
        ClearSelectedInstruction();
    }

    public void ClearSelectedInstruction()
    {
        if (SelectedItem is null)
            return;
        SelectedItem = null;
        InstructionBar.SetSelectedInstruction("");
        DraggableInstruction.UnSetClicked();
    }

    /// <summary>Lets the player pick up tiles.</summary>
    /// <param name="visuallyActive">True also undims the tiles; false leaves their look unchanged.</param>
    public void EnableInteraction(bool visuallyActive)
    {
        foreach (var item in _items)
        {
            item.InteractionEnabled = true;
            item.IsVisuallyActive |= visuallyActive;
        }
    }

    /// <summary>Stops the player from picking up tiles, and ends the selection.</summary>
    /// <param name="visuallyActive">False also dims the tiles; true leaves their look unchanged.</param>
    public void DisableInteraction(bool visuallyActive)
    {
        ClearSelectedInstruction();
        foreach (var item in _items)
        {
            item.InteractionEnabled = false;
            item.IsVisuallyActive &= visuallyActive;
        }
    }

    /// <summary>Flies a tile from its item to a slot and drops it there, as if the player had dragged it.</summary>
    /// <param name="slotInstruction">The instruction's name. The last item with this name and count is used.</param>
    /// <param name="reps">The loop count for a loop end; 1 for all other tiles.</param>
    /// <param name="target">The slot's world position.</param>
    /// <param name="callback">Called 0.2 to 0.5 seconds after the drop, even if there is no such item.</param>
    public void AnimateDraggableInstruction(string slotInstruction, int reps, Vector3 target, Action callback)
    {
        if (FindItem(slotInstruction, reps) is { } item)
        {
            OnSlotDraggingStarted(item);
            DraggableInstruction.Object.MoveTo(
                target,
                new Motion(FlightTime, Ease.InOutQuad)
                {
                    Done = () => InstructionBar.HandleItemDropped(DraggableInstruction, item),
                }
            );
        }
        CallLater(callback, FlightTime + 0.2 + 0.3 * World.Random.NextDouble());
    }
}

/// <summary>An event whose argument is an instruction's name.</summary>
public sealed class InstructionSelectorEvent : Signal<string>;
