/*
 * Takes its course from the base class, which calls AffectVehicle halfway through the track effect
 * if the car is still driving; that puts the smoke on the screen, starts the hit animation and
 * plays the sound.
 */
namespace Zorvane.Racing;

/// <summary>Fills the screen with smoke. Its descendant "SmokeBombAnim" has an animator.</summary>
public sealed class SmokeBombObstacle : ScreenEffectObstacle, IScreenEffect
{
    public const string HitState = "SmokeBombHit";

    public required SmokeScreenVFX ScreenFX;

    Routine? _cleanRoutine;

    protected override void AffectVehicle(BaseRacingGameVehicle vehicle)
    {
        ScreenEffects?.Apply(this, EffectTime, usesCamera: false);
        Object.Require<Animator>("Holder/SmokeBombAnim").Play(HitState);
        base.AffectVehicle(vehicle);
    }

    public void ApplyToScreen(float time) => ScreenFX.Play(time, 0);

    public void Clean(Action? onComplete) => _cleanRoutine = Run(ScreenFX.CleanThen(onComplete));

    public void Kill() => _cleanRoutine?.Stop();
}
