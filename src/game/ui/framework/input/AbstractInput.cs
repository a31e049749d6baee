using System.Numerics;

namespace Lattix;

/// <summary>
/// Base class of a view's components that respond to pointers. The view sets them up before it shows, and enables and
/// disables them.
/// </summary>
public abstract class AbstractInput : Component
{
    protected InputManager? _inputManager;
    protected AbstractView? _view;

    /// <summary>The collider that pointers must hit, for inputs that are not on a canvas.</summary>
    protected Collider? _collider;

    public virtual void Setup(AbstractView view)
    {
        _view = view;
        _inputManager = FindManager();
        _inputManager.EventPressed.Add(HandleEventPressed);
        _inputManager.EventReleased.Add(HandleEventReleased);
        _inputManager.EventDragged.Add(HandleEventDragged);
        _inputManager.EventClicked.Add(HandleEventClicked);
        _inputManager.EventDraggedDelta.Add(HandleEventDraggedDelta);
    }

    /// <summary>
    /// Returns the game's input manager. If the view runs without the game's services, creates one that all inputs
    /// share.
    /// </summary>
    InputManager FindManager()
    {
        if ((Services.Input ?? World.Find<InputManager>()) is { } manager)
            return manager;
        var managerObject = World.Create(nameof(InputManager));
        managerObject.KeepAcrossScenes();
        return managerObject.Add<InputManager>();
    }

    protected override void OnDestroyed()
    {
        Kill();
        Cleanup();
    }

    /// <summary>Unsubscribes from all events of the input manager.</summary>
    public virtual void Kill()
    {
        if (_inputManager is null)
            return;
        _inputManager.EventPressed.Remove(HandleEventPressed);
        _inputManager.EventReleased.Remove(HandleEventReleased);
        _inputManager.EventDragged.Remove(HandleEventDragged);
        _inputManager.EventClicked.Remove(HandleEventClicked);
        _inputManager.EventDraggedDelta.Remove(HandleEventDraggedDelta);
    }

    protected virtual void Cleanup() => (_inputManager, _view, _collider) = (null, null, null);

    public virtual void ToggleEnabledInput(bool enabled)
    {
        if (_collider.Exists())
            _collider.Enabled = enabled;
    }

    protected virtual void HandleEventClicked(InputTracker tracker) { }

    protected virtual void HandleEventPressed(InputTracker tracker) { }

    protected virtual void HandleEventReleased(InputTracker tracker) { }

    protected virtual void HandleEventDragged(InputTracker tracker) { }

    protected virtual void HandleEventDraggedDelta(Vector3 delta) { }
}
