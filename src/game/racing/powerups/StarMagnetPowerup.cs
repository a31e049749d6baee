namespace Zorvane.Racing;

/// <summary>Widens the car's reach for stars and objectives, for the rest of the race.</summary>
public sealed class StarMagnetPowerup : BasePowerup
{
    /// <summary>The multiplier of the pick-up radius.</summary>
    public float Modifier;

    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        vehicle.IncreaseCollectableArea(Modifier);
        base.Activate(vehicle);
    }
}
