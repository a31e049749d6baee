namespace Tarnwick;

/// <summary>Banners and popups that lead to the shop.</summary>
public sealed class ShopSignPostingManager : AbstractService
{
    public override void Setup() { }
}
