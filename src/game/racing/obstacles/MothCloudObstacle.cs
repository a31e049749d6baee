/*
 * Switches its trigger off on contact, sets the moths after the car's body, and leaves the rest to
 * a routine that covers the screen, spins the car and finally puts the moths away. It replaces the
 * inherited effect altogether, so neither the slowdown nor the spray of drops takes place.
 */
namespace Zorvane.Racing;

/// <summary>Moths that flutter over the screen and spin the car, without slowing it.</summary>
public sealed class MothCloudObstacle : OilSlickObstacle, IScreenEffect
{
    public required SmokeScreenVFX ScreenFX;

    /// <summary>The moths on the track. With a <see cref="MothParticleSystem"/> they chase the car.</summary>
    public required ParticleEmitter Moths;

    Routine? _cleanRoutine;

    public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle)
    {
        _collider.Enabled = false;
        Moths.Object.Get<MothParticleSystem>()?.Play(vehicle.Body, EffectTime, 0);
        Run(Swarm(vehicle));
    }

    IEnumerator<Wait> Swarm(BaseRacingGameVehicle vehicle)
    {
        yield return Wait.Seconds(0.2);
        if (!vehicle.IsDriving)
            yield break;
        ScreenEffects?.Apply(this, EffectTime, usesCamera: true);
        vehicle.SpinCar(AmountToSpinVehicle, EffectTime, resetCameraAfterTween: true);
        ApplySFX.Play();
        // With looping off the emitter can run out before its object is switched off; a duration
        // of 1 second gives it 2 seconds.
        Moths.Effect.Loop = false;
        yield return Wait.Seconds(2 * Moths.Effect.Duration);
        Moths.Object.Active = false;
        ScreenEffects?.FXComplete();
    }

    public void ApplyToScreen(float time) => ScreenFX.Play(time, 0);

    public void Clean(Action? onComplete)
    {
        // Only the first clip is faded; without clips the pattern fails and nothing is stopped.
        if (ApplySFX.SFX is [var clip, ..])
            Services.Sound.SFXChannel.FadeOutAndStop(clip, 0.5f);
        _cleanRoutine = Run(ScreenFX.CleanThen(onComplete));
    }

    public void Kill() => _cleanRoutine?.Stop();
}
