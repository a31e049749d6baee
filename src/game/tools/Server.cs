namespace Tarnwick;

/// <summary>Placeholder for the developer console's service. It does nothing yet.</summary>
public sealed class Server : AbstractService
{
    public override void Setup() { }
}
