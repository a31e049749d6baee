namespace Zorvane;

/// <summary>Registers the shop, and the dated popup that leads to it.</summary>
static class ShopModule
{
    public static void Register(World world)
    {
        world.AddScene<ShopView>(TWScene.Shop, ShopView.Scene);
        world.AddView<ShopInfoPanelOverlay>(ShopInfoPanelOverlay.Template);
        world.AddView<ShopRetryPopup>(ShopRetryPopup.Template);
        world.AddView<ShopUpdatePopup>(ShopUpdatePopup.Template);
        world.AddView<ShopView>(ShopView.Template);
        world.AddView<SignPostingShopPopup>(SignPostingShopPopup.Template);
    }
}
