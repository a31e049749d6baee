/*
 * Setup ties the controller to one car and one camera: each impact the car raises is looked up in
 * Config and becomes a camera shake, until OnDestroyed unsubscribes.
 */
namespace Zorvane.Racing;

/// <summary>Shakes the chase camera when the player's car reports an impact.</summary>
public sealed class ImpactFeedbackController : Component
{
    public required ImpactFeedbackConfig Config;

    VehicleCamera? _target;
    BaseRacingGameVehicle? _vehicle;

    public void Setup(VehicleCamera camera, BaseRacingGameVehicle vehicle)
    {
        (_target, _vehicle) = (camera, vehicle);
        vehicle.OnObjectImpact.Add(HandleImpact);
    }

    public void HandleImpact(ImpactType impact)
    {
        // A strength without a record yields zeros, so its ShakeTime of 0 fails this pattern and
        // the camera stays still.
        if (Config.GetFromType(impact) is { ShakeTime: > 0 } data)
            Shake(data.ShakeIntensity, data.ShakeTime);
    }

    public void HandleLightImpact() => HandleImpact(ImpactType.Light);

    public void HandleNormalImpact() => HandleImpact(ImpactType.Normal);

    public void HandleBigImpact() => HandleImpact(ImpactType.Heavy);

    public void Shake(float amp, float time) => _target?.Shake(amp, time);

    /// <summary>Completes the camera's tweens.</summary>
    public void Reset()
    {
        if (_target is not null)
            World.Tweens.Stop(_target, complete: true);
    }

    /// <summary>
    /// Without this, the car's signal would go on calling a destroyed controller.
    /// </summary>
    protected override void OnDestroyed() => _vehicle.OrNull()?.OnObjectImpact.Remove(HandleImpact);
}
