/*
 * Switches its trigger off on contact, then slows and spins the car for the same time, while a
 * routine keeps the optional spray at the car's position.
 */
namespace Zorvane.Racing;

/// <summary>Slows and spins the car, which sprays drops meanwhile.</summary>
public class OilSlickObstacle : BaseRacingObstacle
{
    public float EffectTime = 2;
    public float AmountToSpinVehicle = 360;
    public ParticleEmitter? SlickPFX;

    public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle)
    {
        _collider.Enabled = false;
        vehicle.SlowDown(EffectTime, strengthBased: false);
        vehicle.SpinCar(AmountToSpinVehicle, EffectTime, resetCameraAfterTween: true);
        if (SlickPFX is not null)
            Run(Spray(vehicle, SlickPFX));
        ApplySFX.Play();
    }

    IEnumerator<Wait> Spray(BaseRacingGameVehicle vehicle, ParticleEmitter drops)
    {
        // Set before the emitter starts; by default it is 1.7 of the 2 seconds, so the spray's run
        // ends before the routine stops following the car.
        drops.Effect.Duration = 0.85f * EffectTime;
        PlayUnder(vehicle, drops);
        for (var elapsed = 0f; elapsed <= EffectTime; elapsed += World.Time.FrameTime)
        {
            drops.Object.Position = vehicle.Object.Position;
            yield return Wait.Frame;
        }
    }
}
