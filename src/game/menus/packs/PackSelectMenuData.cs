namespace Zorvane;

public sealed class PackSelectMenuData : BaseScrollMenuData;

/// <summary>An entry of the pack carousel: a pack, the track builder or the shop.</summary>
public sealed class PackSelectDataItem : BaseScrollMenuDataItem
{
    /// <summary>The pack's icon, from when it has loaded until the tile takes it over.</summary>
    public Texture? IconTexture { get; set; }

    /// <summary>True while the pack can't be played because the tutorial isn't done.</summary>
    public bool Locked { get; set; }

    public bool IsShop { get; set; }

    public bool IsTrackBuilder { get; set; }

    /// <summary>The pack that must be on the device before this entry can be used; empty for a pack.</summary>
    public string RequiresPackBeforeAvailable { get; set; } = "";

    /// <summary>True if the pack has gained levels that the player hasn't seen.</summary>
    public bool HasNewLevels { get; set; }
}
