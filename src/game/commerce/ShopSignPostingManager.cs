namespace Tarnwick;

/// <summary>The service for banners and popups that lead to the shop. It shows none yet.</summary>
public sealed class ShopSignPostingManager : AbstractService
{
    public override void Setup() { }
}
