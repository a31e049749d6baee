namespace Zorvane.Racing;

/// <summary>Moves the car to the partner of the pad that it drove over, if that pad has one.</summary>
public sealed class TeleportPowerup : BasePowerup
{
    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        if (TrackPowerupHit?.PairedTrackPowerup.OrNull()?.Object is { } partner)
            vehicle.SetPosition(partner.Position, Space.Yaw(Space.YawOf(partner.Forward)), overrideY: false);
        base.Activate(vehicle);
    }
}
