using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Base class of the obstacles. One has a trigger on its own object, and acts once, on the player's car only.
/// </summary>
public abstract class BaseRacingObstacle : Component
{
    /// <summary>The name by which tracks and power-ups refer to this kind.</summary>
    public string ObstacleType = "";

    /// <summary>If true, a fired power-up destroys the obstacle.</summary>
    public bool Smashable;
    public bool IgnoredByFlyingVehicles;

    /// <summary>The trigger that the obstacle's animator gets when it is destroyed; empty for none.</summary>
    public string ObstacleDestroyedAnimationTrigger = "";
    public BaseVFX? ObstacleDestroyedVFX;
    public AssetBundleSFXData DestroySFX;
    public AssetBundleSFXData ApplySFX;

    protected Collider _collider = null!;

    protected static ScreenFXManager? ScreenEffects => GameService.Data.ZVData.Racing.ScreenFX;

    protected override void OnCreated() => _collider = Object.Require<Collider>();

    /// <summary>Called by the car when it touches the trigger. The effect must switch the trigger off.</summary>
    public abstract void ApplyObstacleEffect(BaseRacingGameVehicle vehicle);

    /// <summary>Called instead of the effect when the car flies over the obstacle.</summary>
    public virtual void Ignored() => _collider.Enabled = false;

    /// <summary>Makes the obstacle harmless, and lets it fall apart or else shrink away.</summary>
    public virtual void DestroyObstacle()
    {
        _collider.Enabled = false;
        if (ObstacleDestroyedAnimationTrigger == "")
            HideHolder();
        else
            Object.Require<Animator>().Trigger(ObstacleDestroyedAnimationTrigger);
        ObstacleDestroyedVFX?.Play(0);
        DestroySFX.Play();
    }

    /// <summary>Makes the obstacle harmless at once, and destroys it after a delay of at least one frame.</summary>
    public virtual void DestroyObstacle(float delay)
    {
        _collider.Enabled = false;
        CallLater(DestroyObstacle, Math.Max(delay, 1f / World.Time.FrameRate));
    }

    /// <summary>Slows and spins a car, unless its power-up protects it, and plays the hit's sound.</summary>
    protected void Crash(BaseRacingGameVehicle vehicle, float degrees, float time)
    {
        if (vehicle.ShouldCollide())
        {
            vehicle.SlowDown(time, strengthBased: true);
            vehicle.SpinCar(degrees, time, resetCameraAfterTween: true);
        }
        ApplySFX.Play();
    }

    /// <summary>Shrinks the child "Holder" away, if there is one.</summary>
    protected void HideHolder() => Object.Find("Holder")?.ScaleTo(0, new Motion(0.5f, Ease.InQuad));

    /// <summary>Plays an effect whose shape is as wide as the car's wheels are apart.</summary>
    protected static void PlayUnder(BaseRacingGameVehicle vehicle, ParticleEmitter emitter)
    {
        if (vehicle.WheelFrontLeft is { } front && (vehicle.WheelBackLeft ?? vehicle.WheelFrontRight) is { } other)
        {
            var span = Vector3.Distance(front.Position, other.Position);
            emitter.Effect.Shape = emitter.Effect.Shape with { Size = new Vector3(span) };
        }
        emitter.Play();
    }
}
