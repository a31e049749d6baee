/*
 * Slows the hit car by TimeScale on top of the base tint, and schedules the return to normal.
 */
namespace Zorvane.Racing;

/// <summary>Slows down time for the car alone.</summary>
public sealed class GoSlowRayObstacle : BaseRayObstacle
{
    public float BlendTime = 1;
    public float TimeScale = 0.33f;

    protected override void AffectVehicle(BaseRacingGameVehicle vehicle, float time)
    {
        base.AffectVehicle(vehicle, time);
        vehicle.SetTimeScale(TimeScale, BlendTime);
        // The blend back begins at the end of the effect, so full speed returns BlendTime seconds
        // later.
        CallLater(() => vehicle.SetTimeScale(1, BlendTime), time);
    }
}
