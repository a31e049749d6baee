using System.Numerics;

namespace Lattix;

/// <summary>
/// A button in world space. Its children "_up", "_down" and the optional "_inactive" show its states; pointers hit the
/// colliders in the first two.
/// </summary>
public class LattixButton : AbstractButton
{
    /// <summary>A pointer that moves this many points along either axis doesn't click the button.</summary>
    const float ClickTolerance = 20;

    /// <summary>
    /// Methods without parameters that a press calls, each on the first active component of its class.
    /// </summary>
    public List<(Type Class, string Method)> selectedMethods = [];

    SceneObject? _upObj;
    SceneObject? _downObj;
    SceneObject? _inactiveObj;
    Collider? _upCollider;
    Collider? _downCollider;
    InputTracker? _holding;

    public override void Setup(AbstractView view)
    {
        _upObj = Object.Find("_up");
        _downObj = Object.Find("_down");
        _inactiveObj = Object.Find("_inactive");
        _upCollider = _upObj?.GetInChildren<Collider>(includeInactive: true);
        _downCollider = _downObj?.GetInChildren<Collider>(includeInactive: true);
        var description = $"button {Name} on view {view.Name}";
        if (_upObj is null)
            World.Log.Error($"Lattix -- Button: MISSING THE UP BUTTON STATE ON {Name} ON VIEW {view.Name}");
        if (_downObj is null)
            World.Log.Error($"Lattix -- Button: MISSING THE DOWN BUTTON STATE ON {Name} ON VIEW {view.Name}");
        if (_upCollider is null)
            World.Log.Error($"Lattix -- Button: No collider found on the up state of {description}");
        if (_downCollider is null)
            World.Log.Error($"Lattix -- Button: No collider found on the down state of {description}");
        ChangeState(ButtonState.Up);
        base.Setup(view);
    }

    protected override void Cleanup()
    {
        base.Cleanup();
        (_upObj, _downObj, _inactiveObj) = (null, null, null);
        (_upCollider, _downCollider) = (null, null);
    }

    public override void ChangeState(ButtonState state)
    {
        Show(_upObj, state == ButtonState.Up);
        Show(_downObj, state == ButtonState.Down);
        Show(_inactiveObj, state == ButtonState.Inactive);
    }

    static void Show(SceneObject? stateObject, bool visible)
    {
        if (stateObject.Exists())
            stateObject.Active = visible;
    }

    public override void ToggleEnabledInput(bool enabled)
    {
        foreach (var collider in new[] { _upCollider, _downCollider })
            if (collider.Exists())
                collider.Enabled = enabled;
        if (enabled)
            ChangeState(ButtonState.Up);
    }

    protected override void ButtonPressed()
    {
        base.ButtonPressed();
        foreach (var (type, method) in selectedMethods)
            if (World.FindAll<Component>().Find(type.IsInstanceOfType) is { } component)
                type.GetMethod(method, Type.EmptyTypes)?.Invoke(component, null);
    }

    bool IsTouchedBy(InputTracker tracker) => tracker.Hits(_upCollider?.Object) || tracker.Hits(_downCollider?.Object);

    protected override void HandleEventPressed(InputTracker tracker)
    {
        if (_holding is not null || !IsTouchedBy(tracker))
            return;
        _holding = tracker;
        ButtonDown();
        ChangeState(ButtonState.Down);
    }

    /// <summary>A press swaps the visible state and its collider, so a release over either collider counts.</summary>
    protected override void HandleEventReleased(InputTracker tracker)
    {
        if (tracker != _holding)
            return;
        _holding = null;
        var distance = Vector3.Abs(tracker.Position - tracker.StartPosition);
        if (IsTouchedBy(tracker) && distance.X < ClickTolerance && distance.Y < ClickTolerance)
            ButtonPressed();
        if (_downObj is { Active: true })
            ChangeState(ButtonState.Up);
    }
}
