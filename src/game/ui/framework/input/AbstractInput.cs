using System.Numerics;

namespace Lattix;

/// <summary>
/// Something on a view that answers fingers. The view sets it up before it shows, and switches it on and off.
/// </summary>
public abstract class AbstractInput : Component
{
    protected InputManager? _inputManager;
    protected AbstractView? _view;

    /// <summary>What fingers have to touch, for things that aren't on a canvas.</summary>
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

    /// <summary>The game's own one, or, where a view is looked at without the game, one that all its inputs share.</summary>
    InputManager FindManager()
    {
        if ((Services.Input ?? World.Find<InputManager>()) is { } manager)
            return manager;
        var made = World.Create(nameof(InputManager));
        made.Keep();
        return made.Add<InputManager>();
    }

    protected override void OnDestroyed()
    {
        Kill();
        Cleanup();
    }

    /// <summary>Hears nothing more.</summary>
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
