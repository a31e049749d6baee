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
    public AssetBundleSFXData DestroySFX;
    public AssetBundleSFXData ApplySFX;

    protected Collider _collider = null!;

    protected override void OnCreated() => _collider = Object.Require<Collider>();

    /// <summary>Called by the car when it touches the trigger. The effect must switch the trigger off.</summary>
    public abstract void ApplyObstacleEffect(BaseRacingGameVehicle vehicle);

    /// <summary>Called instead of the effect when the car flies over the obstacle.</summary>
    public virtual void Ignored() => _collider.Enabled = false;
}
