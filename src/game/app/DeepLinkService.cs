namespace Tarnwick;

/// <summary>The service for links that open the game from outside. It handles none yet.</summary>
public sealed class DeepLinkService : AbstractService
{
    public override void Setup() { }
}
