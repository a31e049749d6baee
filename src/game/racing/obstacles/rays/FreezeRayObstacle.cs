namespace Zorvane.Racing;

/// <summary>Puts the car in a block of ice, in which it follows the road and can't be steered.</summary>
public sealed class FreezeRayObstacle : BaseRayObstacle
{
    public required VehicleFollowVFX IceBlock;

    protected override void AffectVehicle(BaseRacingGameVehicle vehicle, float time)
    {
        IceBlock.Activate(vehicle, time);
        base.AffectVehicle(vehicle, time);
        vehicle.LockSteering(true);
        CallLater(() => vehicle.LockSteering(false), time);
    }
}
