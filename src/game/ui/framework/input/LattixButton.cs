using System.Numerics;

namespace Lattix;

/// <summary>
/// A button that stands in the world. Its children "_up", "_down" and, where it can be inactive, "_inactive" are its
/// looks; what fingers touch are the colliders in the first two.
/// </summary>
public class LattixButton : AbstractButton
{
    /// <summary>Points in each direction; who moves as far didn't mean the button.</summary>
    const float ClickTolerance = 20;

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
        _upCollider = _upObj?.GetBelow<Collider>(inactiveToo: true);
        _downCollider = _downObj?.GetBelow<Collider>(inactiveToo: true);
        var place = $"button {Name} on view {view.Name}";
        if (_upObj is null)
            World.Log.Error($"Lattix -- Button: MISSING THE UP BUTTON STATE ON {Name} ON VIEW {view.Name}");
        if (_downObj is null)
            World.Log.Error($"Lattix -- Button: MISSING THE DOWN BUTTON STATE ON {Name} ON VIEW {view.Name}");
        if (_upCollider is null)
            World.Log.Error($"Lattix -- Button: No collider found on the up state of {place}");
        if (_downCollider is null)
            World.Log.Error($"Lattix -- Button: No collider found on the down state of {place}");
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

    static void Show(SceneObject? look, bool on)
    {
        if (look.Exists())
            look.Active = on;
    }

    public override void ToggleEnabledInput(bool enabled)
    {
        foreach (var collider in new[] { _upCollider, _downCollider })
            if (collider.Exists())
                collider.Enabled = enabled;
        if (enabled)
            ChangeState(ButtonState.Up);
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

    /// <summary>A press changes the look, and with it the collider: the finger may well leave another one than it came to.</summary>
    protected override void HandleEventReleased(InputTracker tracker)
    {
        if (tracker != _holding)
            return;
        _holding = null;
        var way = Vector3.Abs(tracker.Position - tracker.StartPosition);
        if (IsTouchedBy(tracker) && way.X < ClickTolerance && way.Y < ClickTolerance)
            ButtonPressed();
        if (_downObj is { Active: true })
            ChangeState(ButtonState.Up);
    }
}
