/*
 * Switches its trigger off on contact, so that one touch gives one splash, and runs a routine that
 * plays the drops under the car and, halfway through the emitter's duration, splatters the texture
 * and plays the sound.
 */
namespace Zorvane.Racing;

/// <summary>Splashes, and then splatters a texture over the screen.</summary>
public sealed class MudPuddleObstacle : BaseRacingObstacle
{
    public string TextureName = "";
    public string AssetBundle = "";
    public float EffectTime = 1;
    public required ParticleEmitter MudPFX;

    public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle)
    {
        _collider.Enabled = false;
        Run(Splash(vehicle));
    }

    IEnumerator<Wait> Splash(BaseRacingGameVehicle vehicle)
    {
        PlayUnder(vehicle, MudPFX);
        yield return Wait.Seconds(MudPFX.Effect.Duration / 2);
        vehicle.SplatterCamera(AssetBundle, TextureName, EffectTime);
        ApplySFX.Play();
    }
}
