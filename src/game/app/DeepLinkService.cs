namespace Tarnwick;

/// <summary>Opens what a link from outside names.</summary>
public sealed class DeepLinkService : AbstractService
{
    public override void Setup() { }
}
