namespace Zorvane.Racing;

/// <summary>
/// Moves the car on to the partner of the pad that it drove over. A pad whose partner lies behind only sparkles.
/// </summary>
public sealed class TeleportPowerup : BasePowerup
{
    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        if (TrackPowerupHit is { IsSecondOfPair: false } pad && pad.PairedTrackPowerup.OrNull() is { } partner)
        {
            partner.Receive();
            vehicle.SetPosition(
                partner.Object.Position,
                Space.Yaw(Space.YawOf(partner.Object.Forward)),
                overrideY: false,
                partner.PathIndex
            );
        }
        base.Activate(vehicle);
    }
}
