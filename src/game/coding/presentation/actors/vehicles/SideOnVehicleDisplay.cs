using System.Numerics;

namespace Zorvane;

/// <summary>Displays a vehicle seen from the side. The flag "Move" stays set from its first move until it stops.</summary>
public sealed class SideOnVehicleDisplay : AbstractRideDisplay
{
    protected override void HandleOnCharacterMove(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        Set(ActorState.Move, true);
        base.HandleOnCharacterMove(target, spacesToMoveThrough, callback);
    }

    protected override void HandleOnCharacterBoost(Vector3 target, int spacesToMoveThrough, Action? callback)
    {
        if (IsInAnotherRow(target))
            Set(ActorState.Move, true);
        base.HandleOnCharacterBoost(target, spacesToMoveThrough, callback);
    }

    protected override void HandleActorCelebrate()
    {
        StopMoveAnimation();
        base.HandleActorCelebrate();
    }

    protected override void HideForTeleport(Vector3 target)
    {
        base.HideForTeleport(target);
        Object.Position = target;
    }
}
