/*
 * Reverses the car's steering on top of the base tint, and schedules the switch back after the
 * same time.
 */
namespace Zorvane.Racing;

/// <summary>Swaps left and right.</summary>
public sealed class OppositeRayObstacle : BaseRayObstacle
{
    protected override void AffectVehicle(BaseRacingGameVehicle vehicle, float time)
    {
        base.AffectVehicle(vehicle, time);
        vehicle.ReverseSteering(true);
        CallLater(() => vehicle.ReverseSteering(false), time);
    }
}
