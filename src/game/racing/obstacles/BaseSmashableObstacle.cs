namespace Zorvane.Racing;

/// <summary>An obstacle that bursts into pieces, and slows and spins a car that no power-up protects.</summary>
public sealed class BaseSmashableObstacle : BaseRacingObstacle
{
    /// <summary>The model, which vanishes.</summary>
    public required SceneObject Base;
    public ParticleEmitter? SmashPFX;
    public SpriteAnimationVFX? SmashVFX;
    public float EffectTime = 2;
    public float AmountToSpinVehicle = 360;

    public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle)
    {
        DestroyObstacle(0);
        Crash(vehicle, AmountToSpinVehicle, EffectTime);
    }

    public override void DestroyObstacle()
    {
        _collider.Enabled = false;
        DestroySFX.Play();
        Base.ScaleTo(0, new Motion(0.15f, Ease.InQuad));
        SmashPFX?.Play();
        SmashVFX?.Play();
    }
}
