namespace Zorvane.UI;

/// <summary>Resizes the drawer behind the palette to fit the palette's tiles.</summary>
public sealed class InstructionBGResizer : Component
{
    const int MinTiles = 3;

    /// <summary>The drawer's rectangle, which grows to the left.</summary>
    public UiRect Drawer = null!;

    /// <summary>Width added to the total width of the tiles, in UI units.</summary>
    public float Offset;

    public InstructionSelectorBar Palette = null!;

    protected override void OnCreated()
    {
        Palette.AmountOfItemsChanged.Add(Resize);
        Resize();
    }

    void Resize() =>
        Drawer.Size = Drawer.Size with
        {
            X = Math.Max(Palette.TotalAmountOfItems, MinTiles) * InstructionBar.SlotSize + Offset,
        };
}
