namespace Zorvane.Racing;

/// <summary>Base class of the obstacles that play an effect on the track, and act halfway through it.</summary>
public abstract class ScreenEffectObstacle : BaseRacingObstacle
{
    public float EffectTime = 2;
    public ParticleEmitter? TrackPFX;

    public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle)
    {
        _collider.Enabled = false;
        Run(Play(vehicle));
    }

    IEnumerator<Wait> Play(BaseRacingGameVehicle vehicle)
    {
        if (TrackPFX is not null)
        {
            PlayUnder(vehicle, TrackPFX);
            yield return Wait.Seconds(TrackPFX.Effect.Duration / 2);
        }
        if (vehicle.IsDriving)
            AffectVehicle(vehicle);
    }

    protected virtual void AffectVehicle(BaseRacingGameVehicle vehicle) => ApplySFX.Play();
}
