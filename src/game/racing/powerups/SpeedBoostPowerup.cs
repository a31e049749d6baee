/*
 * Activate starts the tint, the speed, the screen particles and the trail. PowerupFinished takes
 * back only the speed and the trail, because the tint and the particles get Data.Duration when
 * they start.
 */
namespace Zorvane.Racing;

/// <summary>Makes the car faster, with a glow, a trail and sparks across the view.</summary>
public sealed class SpeedBoostPowerup : BasePowerup
{
    public float SpeedMultiplier;
    public Color VehicleColour;
    public PowerupTrail? Trail;

    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        base.Activate(vehicle);
        _vehicle = vehicle;
        vehicle.ApplyColour(VehicleColour.WithAlpha(VehicleColour.A * 0.33f), VehicleColour, Data.Duration);
        vehicle.SetSpeedBoost(SpeedMultiplier);
        Object.GetInChildren<ScreenSpaceParticleSystem>()?.Play(Data.Duration, 0);
        if (vehicle.VehicleSettings is { CanUseTrail: true } settings)
            Trail?.Show(vehicle.Body, settings.TrailStart, settings.TrailWidth, Data.Duration);
    }

    public override void PowerupFinished()
    {
        // A multiplier of 1 is normal speed, as when a car leaves a SpeedBoostArea.
        _vehicle?.SetSpeedBoost(1);
        Trail?.Hide();
        base.PowerupFinished();
    }
}
