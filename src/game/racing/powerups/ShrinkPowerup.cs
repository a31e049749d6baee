namespace Zorvane.Racing;

/// <summary>Makes the car small for a while.</summary>
public sealed class ShrinkPowerup : BasePowerup
{
    public float EndScale;

    /// <summary>The seconds in which the car shrinks or grows.</summary>
    public float Time;

    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        _vehicle = vehicle;
        vehicle.ShrinkTo(EndScale, Time);
        base.Activate(vehicle);
    }

    public override void PowerupFinished()
    {
        _vehicle?.ShrinkTo(1, Time);
        base.PowerupFinished();
    }
}
