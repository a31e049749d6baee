using System.Numerics;

namespace Zorvane;

/// <summary>Base class for a hero in a vehicle: its engine sound loops, and its animator is told how it steers.</summary>
public abstract class AbstractRideDisplay : AbstractVehicleActorDisplay
{
    /// <summary>Animator number: the world units that the vehicle has risen since the previous frame.</summary>
    public const string SteerAmount = nameof(SteerAmount);

    /// <summary>Replaces <see cref="AbstractCharacterDisplay.GhostRimAmount"/>.</summary>
    public float VehicleGhostRimAmount = 0.9f;

    Vector3 _prevPosition;

    protected override void OnCreated()
    {
        base.OnCreated();
        GhostRimAmount = VehicleGhostRimAmount;
        _prevPosition = Object.Position;
    }

    public override void UpdateLoop()
    {
        _anim?.Set(SteerAmount, Object.Position.Y - _prevPosition.Y);
        _prevPosition = Object.Position;
    }

    protected override void HandleReset()
    {
        _prevPosition = Object.Position;
        base.HandleReset();
    }

    protected override void HandleOnCharacterMove(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        if (IsInAnotherRow(target))
            Trigger(ActorState.Move);
        base.HandleOnCharacterMove(target, spacesToMoveThrough, callback);
        FadeInMoveSound(volume: 1, loop: true);
    }

    protected override void HandleOnCharacterBoost(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        if (IsInAnotherRow(target))
            Trigger(ActorState.Move);
        base.HandleOnCharacterBoost(target, spacesToMoveThrough, callback);
    }

    protected override void HandleCharacterSuccess() => StopMoveAnimation();
}
