namespace Zorvane.UI;

/// <summary>Resizes the drawer behind the palette to fit the palette's tiles.</summary>
public sealed class InstructionBGResizer : Component
{
    internal const int MinTiles = 3;

    /// <summary>The drawer's rectangle, which grows to the left.</summary>
    public UiRect Drawer = null!;

    /// <summary>Width added to the total width of the tiles, in UI units.</summary>
    public float Offset;

    public InstructionSelectorBar Palette = null!;

    /// <summary>One ornament for each place of the narrowest drawer, from the right. It shows while the place is free.</summary>
    public List<SceneObject> Ornaments = [];

    protected override void OnCreated()
    {
        Palette.AmountOfItemsChanged.Add(Resize);
        Resize();
    }

    void Resize()
    {
        var tiles = Palette.TotalAmountOfItems;
        Drawer.Size = Drawer.Size with { X = Math.Max(tiles, MinTiles) * InstructionBar.SlotSize + Offset };
        for (var i = 0; i < Ornaments.Count; i++)
            Ornaments[i].Active = i >= tiles;
    }
}
