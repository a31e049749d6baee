namespace Tarnwick;

/// <summary>The developers' console; it comes with the tools.</summary>
public sealed class Server : AbstractService
{
    public override void Setup() { }
}
