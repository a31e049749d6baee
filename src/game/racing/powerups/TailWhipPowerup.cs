/*
 * Adds one full turn and a trail to the inherited blast, and hides the trail when the power-up
 * finishes.
 */
namespace Zorvane.Racing;

/// <summary>A blast for which the car's body spins once and draws a trail.</summary>
public sealed class TailWhipPowerup : RadialBlastPowerup
{
    const float SpinSeconds = 1;

    public PowerupTrail? Trail;

    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        base.Activate(vehicle);
        vehicle.LocalSpin(360, SpinSeconds, resetCameraAfterTween: true, RotateMode.LocalAxisAdd);
        // The trail follows a point fixed to the body for exactly as long as the spin lasts, so it
        // draws the turn.
        if (vehicle.VehicleSettings is { CanUseTrail: true } settings)
            Trail?.Show(vehicle.Body, settings.TrailStart * 0.9f, settings.TrailWidth / 2, SpinSeconds);
    }

    public override void PowerupFinished()
    {
        Trail?.Hide();
        base.PowerupFinished();
    }
}
