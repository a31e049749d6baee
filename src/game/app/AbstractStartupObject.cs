namespace Tarnwick;

/// <summary>Something that must be ready before the first screen opens.</summary>
public abstract class AbstractStartupObject : Component
{
    BaseAppController? _controller;

    public virtual void Setup(BaseAppController controller) => _controller = controller;

    /// <summary>Tells the controller that the game need not wait for this any longer.</summary>
    public virtual void SetupComplete() => _controller?.StartupObjectComplete(this);
}
