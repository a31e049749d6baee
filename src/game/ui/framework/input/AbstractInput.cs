using System.Numerics;

namespace Lattix;

/// <summary>Something on a view that answers fingers; the view sets it up and switches it on and off.</summary>
public abstract class AbstractInput : Component
{
    protected AbstractView? _view;

    public virtual void Setup(AbstractView view) => _view = view;

    public virtual void ToggleEnabledInput(bool enabled) { }

    protected virtual void HandleEventClicked(InputTracker tracker) { }

    protected virtual void HandleEventPressed(InputTracker tracker) { }

    protected virtual void HandleEventReleased(InputTracker tracker) { }

    protected virtual void HandleEventDragged(InputTracker tracker) { }

    protected virtual void HandleEventDraggedDelta(Vector3 delta) { }
}
