namespace Zorvane.Racing;

/// <summary>A stretch of road that boosts a car for as long as the car is on it. It never switches off.</summary>
public sealed class SpeedBoostArea : TrackPowerup
{
    /// <summary>The speed multiplier inside the area.</summary>
    public float SpeedBoost;

    readonly List<BaseRacingGameVehicle> _vehiclesPassedThrough = new(1);

    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        if (_vehiclesPassedThrough.Contains(vehicle))
            return;
        vehicle.SetSpeedBoost(SpeedBoost);
        _vehiclesPassedThrough.Add(vehicle);
    }

    public override void DeActivate(BaseRacingGameVehicle vehicle)
    {
        if (_vehiclesPassedThrough.Remove(vehicle))
            vehicle.SetSpeedBoost(1);
    }
}
