/*
 * Turns an attack on an opponent into a push: activation tints the car, and AttackOpponent works
 * out a direction that Blast hands to the opponent's bounce.
 */
using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Blows an opponent away: straight off if it is ahead or behind, and along the road if it is alongside.</summary>
public class RadialBlastPowerup : OpponentAttackPowerup
{
    const float GlowSeconds = 2;
    const float KnockSeconds = 1.5f;

    public float BlastForce = 5;
    public ParticleEmitter? BlastPFX;
    public Color VehicleColor;

    public override void Activate(BaseRacingGameVehicle vehicle)
    {
        base.Activate(vehicle);
        vehicle.ApplyColour(VehicleColor.WithAlpha(VehicleColor.A * 0.4f), VehicleColor, GlowSeconds);
    }

    protected override void AttackOpponent(BaseRacingGameVehicle opponent)
    {
        var (travel, away) = (_vehicle!.sphere.Velocity.Unit(), DirectionTo(opponent));
        var ahead = Vector3.Dot(travel, away);
        // The further the opponent is to the side, the more the car's line of travel replaces the
        // straight push. With ahead at 0.6 the direction is 0.6 of away plus 0.4 of travel; at
        // exactly 0 it is -travel alone.
        Blast(opponent, Vector3.Lerp(away, ahead > 0 ? travel : -travel, Math.Clamp(1 - MathF.Abs(ahead), 0, 1)));
    }

    void Blast(BaseRacingGameVehicle target, Vector3 direction)
    {
        target.BounceBackwards(direction, BlastForce, KnockSeconds, overrideStrength: true);
        BlastPFX?.Play();
    }
}
