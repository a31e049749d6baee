namespace Tarnwick;

/// <summary>
/// Base class of services: components that <see cref="Services"/> creates at start-up and that last for the whole run.
/// </summary>
public abstract class AbstractService : Component
{
    /// <summary>Called once, right after the service is created. Only services created earlier are available.</summary>
    public abstract void Setup();
}
