using System.Numerics;

namespace Zorvane.UI;

/// <summary>
/// The palette: one item for each instruction that the child can take. All of them share the tile in its hand, and the
/// program bar decides what becomes of that.
/// </summary>
public sealed partial class InstructionSelectorBar : Component
{
    const float FlightTime = 0.5f;

    /// <summary>Set by the engine.</summary>
    public InstructionBar InstructionBar = null!;

    public DraggableInstruction DraggableInstruction = null!;

    readonly List<InstructionBarItem> _items = [];
    SceneObject _templateButton = null!;
    InstructionBGManager _bgManager = null!;

    /// <summary>The item that a tap has chosen, for another tap to say where it goes.</summary>
    public InstructionBarItem? SelectedItem { get; private set; }

    public InstructionSelectorEvent OnInstructionAdded { get; } = new();
    public InstructionSelectorEvent OnInstructionSelected { get; } = new();
    public Signal AmountOfItemsChanged { get; } = new();

    public int TotalAmountOfItems => _items.Count;

    public void Setup(InstructionBGManager bGManager)
    {
        _bgManager = bGManager;
        _templateButton = Object.Find("ButtonTemplate")!;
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

    /// <summary>For ends of loops, of which there is one for each count.</summary>
    public void AddInstructionWithMetaData(string instruction, int repetitionCount)
    {
        if (!_items.Exists(item => item.GetInstruction() == instruction && item.RepetitionNumber == repetitionCount))
            Add(instruction, repetitionCount);
    }

    void Add(string instruction, int repetitionCount)
    {
        var copy = _templateButton.Copy(Object, instruction);
        copy.Active = true;
        var item = copy.Get<InstructionBarItem>()!;
        item.Setup(instruction, repetitionCount, _bgManager);
        _items.Add(item);
        OnInstructionAdded.Raise(instruction);
        AmountOfItemsChanged.Raise();
    }

    /// <summary>Their names in the order of the items; the end of a loop comes once for each count.</summary>
    public List<string> GetAllAvailableInstructions() => _items.ConvertAll(static item => item.GetInstruction());

    /// <summary>Where tiles of this kind come from in the world; the origin when there is no such item.</summary>
    public Vector3 GetPositionForInstruction(string instruction) =>
        _items.Find(item => item.GetInstruction() == instruction)?.Object.Position ?? default;

    /// <summary>An item is pressed: its tile is in the child's hand.</summary>
    public void OnSlotDraggingStarted(InstructionBarItem item) => DraggableInstruction.SetInstruction(item, _bgManager);

    /// <summary>A tile that no slot wants any more flies to its item from a place in the world.</summary>
    public void TakeBack(string instruction, int reps, Vector3 from)
    {
        if (FindItem(instruction, Math.Max(1, reps)) is { } item)
            DraggableInstruction.ReturnFrom(from, item, _bgManager);
    }

    /// <summary>The child has tapped an empty slot: the tiles say that they are what goes there.</summary>
    public void Beckon()
    {
        Services.Sound.SFXChannel.Play(Sounds.UI_Tick);
        foreach (var (place, item) in _items.Index())
            item.Hop(delay: 0.06f * place);
    }

    InstructionBarItem? FindItem(string instruction, int reps) =>
        _items.FindLast(item => item.GetInstruction() == instruction && Math.Max(1, item.RepetitionNumber) == reps);

    /// <summary>The child has let go of the tile.</summary>
    public void OnSlotDropped(InstructionBarItem item)
    {
        ClearSelectedInstruction();
        InstructionBar.HandleItemDropped(DraggableInstruction, item);
    }

    /// <summary>A tap on an item chooses it; another one takes that back.</summary>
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

    /// <summary>A tap elsewhere in the world, while an item is chosen. Placed or not, it is no longer chosen then.</summary>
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

    /// <param name="visuallyActive">They also look as if they could be taken.</param>
    public void EnableInteraction(bool visuallyActive)
    {
        foreach (var item in _items)
        {
            item.InteractionEnabled = true;
            item.IsVisuallyActive |= visuallyActive;
        }
    }

    /// <summary>None can be taken, nor stays chosen.</summary>
    /// <param name="visuallyActive">They go on looking as if they could be taken.</param>
    public void DisableInteraction(bool visuallyActive)
    {
        ClearSelectedInstruction();
        foreach (var item in _items)
        {
            item.InteractionEnabled = false;
            item.IsVisuallyActive &= visuallyActive;
        }
    }

    /// <summary>A tile flies from its item to a place in the world and drops there, as if the child had done it.</summary>
    /// <param name="slotInstruction">The last item of this kind with that number is taken.</param>
    /// <param name="reps">1 for all but the ends of loops.</param>
    /// <param name="target">A slot's place.</param>
    /// <param name="callback">Comes some time after the drop, and also when there is no such item.</param>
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

/// <summary>Carries the name of an instruction.</summary>
public sealed class InstructionSelectorEvent : Signal<string>;
