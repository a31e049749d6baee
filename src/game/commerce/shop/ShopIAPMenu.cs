using Tarnwick.IAPs;

namespace Zorvane;

public sealed class ShopIAPMenuData : BaseScrollMenuData;

/// <summary>An item of the catalogue in the shop's carousel. Its <c>ItemName</c> is the item's id.</summary>
public sealed class ShopIAPMenuItemData : BaseScrollMenuDataItem
{
    public required VelmoIAP iapData { get; init; }
    public bool owned { get; set; }

    /// <summary>The icon, once it has loaded.</summary>
    public Texture? IconTexture { get; set; }

    public static ShopIAPMenuItemData Of(VelmoIAP item) =>
        new()
        {
            ItemName = item.storeId,
            LocalisedName = item.name,
            iapData = item,
            owned = item.IsOwned,
        };
}

/// <summary>The shop's carousel.</summary>
public sealed class ShopIAPMenu : BaseScrollMenu
{
    /// <summary>Removes the items that have left the data, and updates the badges of the others. Adds none.</summary>
    public override void UpdateItemList()
    {
        base.UpdateItemList();
        var latest = DataToLoad!.DataItems.Cast<ShopIAPMenuItemData>().ToList();
        // The data is left with the shown entries, so that an entry's index is that of its item.
        DataToLoad.DataItems.Clear();
        for (var i = 0; i < Count; i++)
        {
            var item = (ShopPackMenuItem)GetItem(i);
            var shown = (ShopIAPMenuItemData)item.GetData()!;
            item.owned = shown.owned = latest.First(entry => entry.ItemName == shown.ItemName).owned;
            DataToLoad.DataItems.Add(shown);
        }
    }
}
