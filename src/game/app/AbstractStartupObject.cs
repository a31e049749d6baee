namespace Tarnwick;

/// <summary>A start-up task that must complete before the first view opens.</summary>
public abstract class AbstractStartupObject : Component
{
    BaseAppController? _controller;

    public virtual void Setup(BaseAppController controller) => _controller = controller;

    /// <summary>Reports to the controller that this start-up task is complete.</summary>
    public virtual void SetupComplete() => _controller?.StartupObjectComplete(this);
}
