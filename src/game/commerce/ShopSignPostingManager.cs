namespace Tarnwick;

/// <summary>The service for banners and popups that lead to the shop. It shows none yet.</summary>
public sealed class ShopSignPostingManager : AbstractService
{
    public override void Setup() { }

    /// <summary>Returns the offer that may be shown now, or null.</summary>
    public ShopInAppPopupData? GetNextPopupToShow() => null;

    public void PopupViewed(ShopInAppPopupData popup) { }
}

/// <summary>A dated offer of the shop.</summary>
public sealed class ShopInAppPopupData
{
    public string storeId = "";
}
