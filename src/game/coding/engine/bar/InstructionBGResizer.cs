namespace Zorvane.UI;

/// <summary>Keeps the drawer as wide as the palette that lies in it, beside this object's child "InstructionSelector".</summary>
public sealed class InstructionBGResizer : Component
{
    const int FewestTiles = 3;

    /// <summary>Grows to the left.</summary>
    public UiRect Drawer = null!;

    /// <summary>How much wider than its tiles it is.</summary>
    public float Offset;

    InstructionSelectorBar _palette = null!;

    protected override void OnCreated()
    {
        _palette = Object.Find("InstructionSelector")!.Get<InstructionSelectorBar>()!;
        _palette.AmountOfItemsChanged.Add(Resize);
        Resize();
    }

    void Resize() =>
        Drawer.Size = Drawer.Size with
        {
            X = Math.Max(_palette.TotalAmountOfItems, FewestTiles) * InstructionBar.SlotSize + Offset,
        };
}
