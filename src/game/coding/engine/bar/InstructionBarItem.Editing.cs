namespace Zorvane.UI;

// Level editor: an item whose template has the children "Visible" and "DeleteButton" can be hidden and deleted.
public sealed partial class InstructionBarItem
{
    /// <summary>Raised just before the item destroys itself.</summary>
    public InstructionBarItemEvent OnItemDeleted { get; } = new();

    public InstructionBarItemEvent OnItemMadeAvailable { get; } = new();

    public InstructionBarItemEvent OnItemMadeUnavailable { get; } = new();

    /// <param name="isVisible">True if the player gets this tile; a hidden one is only kept in the level.</param>
    public void SetupForEditor(string instruction, bool isVisible, InstructionBGManager bGManager)
    {
        Setup(instruction, repetitionNumber: 0, bGManager);
        var toggle = Object.Require<Toggle>("Visible");
        toggle.SetSilently(IsVisuallyActive = isVisible);
        toggle.Changed.Add(HandleVisibilityChanged);
        Object.Require<Button>("DeleteButton").Clicked.Add(Delete);
    }

    void HandleVisibilityChanged(bool isVisible)
    {
        IsVisuallyActive = isVisible;
        (isVisible ? OnItemMadeAvailable : OnItemMadeUnavailable).Raise(this);
    }

    void Delete()
    {
        OnItemDeleted.Raise(this);
        Object.Destroy();
    }
}
