namespace Zorvane.Racing;

/// <summary>
/// Base class of the power-ups on a car. An active one ends by itself once the definition's duration has passed since
/// its last activation.
/// </summary>
public abstract class BasePowerup : VelmoBehaviour
{
    public AssetBundleSFXData TriggerSFX;

    protected bool _powerupActive;
    protected BaseRacingGameVehicle? _vehicle;
    Routine? _finishing;

    /// <summary>The definition, which the car sets before <see cref="VelmoBehaviour.Setup"/>.</summary>
    [NotAuthored]
    public PowerupData Data { get; set; } = null!;

    /// <summary>The pad that this instance came from, if any.</summary>
    [NotAuthored]
    public TrackPowerup? TrackPowerupHit { get; set; }

    public Signal OnActivated { get; } = new();

    public Signal OnComplete { get; } = new();

    /// <summary>Called once for an automatic power-up, when it is attached to the car.</summary>
    public virtual void PreLoadVehicle(BaseRacingGameVehicle vehicle) => _vehicle = vehicle;

    /// <summary>Leaves the car to a later pad's power-up, whose effect this one's end would undo.</summary>
    public void Release()
    {
        _vehicle = null;
        OnActivated.Clear();
        OnComplete.Clear();
    }

    public virtual void SetupPowerup() { }

    public virtual void Activate(BaseRacingGameVehicle vehicle)
    {
        _powerupActive = true;
        OnActivated.Raise();
        TriggerSFX.Play();
        _finishing?.Stop();
        _finishing = Run(FinishLater());
    }

    // A routine, because it must not run on once the finish has deactivated the power-up.
    IEnumerator<Wait> FinishLater()
    {
        yield return Wait.Seconds(Data.Duration);
        PowerupFinished();
    }

    public virtual void PowerupFinished()
    {
        _powerupActive = false;
        OnComplete.Raise();
    }
}
