namespace Zorvane.Racing;

/// <summary>Base class of the obstacles that reach for the car with a ray, hold it for a while, and then shrink away.</summary>
public abstract class BaseRayObstacle : BaseRacingObstacle
{
    /// <summary>The seconds from the contact to the effect.</summary>
    public float EffectDelay = 0.5f;
    public float EffectTime = 2;
    public AssetBundleSFXData TriggerSFX;
    public Color VehicleBaseColour;
    public Color VehicleEdgeColour;

    /// <summary>The car that set the obstacle off.</summary>
    protected SceneObject? _target;

    public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle)
    {
        _target = vehicle.Object;
        _collider.Enabled = false;
        Run(Fire(vehicle));
    }

    IEnumerator<Wait> Fire(BaseRacingGameVehicle vehicle)
    {
        Object.GetInChildren<RayVFX>()?.Play(vehicle, EffectDelay, EffectTime);
        TriggerSFX.Play();
        yield return Wait.Seconds(EffectDelay);
        // A spin would spoil the skid of a car that has reached the finish meanwhile.
        if (vehicle.IsDriving)
        {
            AffectVehicle(vehicle, EffectTime);
            ApplySFX.Play();
        }
        yield return Wait.Seconds(EffectTime);
        HideHolder();
    }

    /// <summary>Tints the car.</summary>
    protected virtual void AffectVehicle(BaseRacingGameVehicle vehicle, float time) =>
        vehicle.ApplyColour(VehicleBaseColour, VehicleEdgeColour, time);
}
