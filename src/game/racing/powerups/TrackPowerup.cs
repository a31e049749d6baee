using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// A pad on the road that gives the player's power-up: an "Emblem" that spins in a beam of light, over a "Glow". The
/// beam ("Easy", "Medium" or "Hard") shows the size of the trigger.
/// </summary>
public class TrackPowerup : VelmoBehaviour
{
    const float PickUpSeconds = 0.5f;

    /// <summary>Degrees per second of the emblem. The beam spins the other way.</summary>
    public float RotationSpeed;

    /// <summary>The power-up that the pad gives; null if it gives none.</summary>
    public PowerupData? Data;
    public AssetBundleSFXData ActivateSFX;

    SceneObject? _emblem;
    SceneObject? _beam;
    float _emblemYaw;
    float _beamYaw;
    bool _isSetUp;
    bool _isTaken;

    /// <summary>The pad that is switched off together with this one.</summary>
    [NotAuthored]
    public TrackPowerup? PairedTrackPowerup { get; set; }

    /// <summary>True if the car passes the partner before this pad.</summary>
    [NotAuthored]
    public bool IsSecondOfPair { get; set; }

    /// <summary>The path point that a car has passed when it is on this pad, if the pad is the second of a pair.</summary>
    [NotAuthored]
    public int PathIndex { get; set; }

    public override void Setup()
    {
        base.Setup();
        // Called when the pad is placed, and again a moment after its start hook.
        if (_isSetUp)
            return;
        _isSetUp = true;
        (_emblemYaw, _beamYaw) = (World.Random.Between(0, 360), World.Random.Between(0, 360));
        _emblem = Object.Find("Emblem");
        if (_emblem is null)
            return;
        var selected = GameService.Data.ZVData.SelectedDifficulty;
        foreach (var difficulty in Enum.GetValues<Difficulty>())
            Object.Find(difficulty.ToString())?.Active = difficulty == selected;
        _beam = Object.Find(selected.ToString());
        Object.Require<SphereCollider>().Radius = RacingGameVehicleSettings.ByDifficulty(2, 1.3f, 0.5f);
    }

    public override void UpdateLoop()
    {
        if (_isTaken)
            return;
        var turn = RotationSpeed * World.Time.FrameTime;
        _emblem?.LocalRotation = Space.Yaw(_emblemYaw += turn);
        _beam?.LocalRotation = Space.Yaw(_beamYaw -= turn);
    }

    /// <summary>Called by the player's car when it drives onto the pad.</summary>
    public virtual void Activate(BaseRacingGameVehicle vehicle)
    {
        _isTaken = true;
        DisableCollider();
        ActivateSFX.Play();
        PairedTrackPowerup.OrNull()?.DisableCollider();
        if (Data is not null)
            vehicle.LoadPowerup(this);
        if (_emblem is { } emblem)
        {
            var motion = new Motion(PickUpSeconds, Ease.InBack);
            emblem.TurnBy(new Vector3(0, 360, 0), motion);
            emblem.MoveLocalYTo(3, motion with { Done = () => emblem.Active = false });
            _beam?.Active = false;
        }
        Object.Find("Glow")?.ScaleTo(0, new Motion(PickUpSeconds, Ease.InQuad));
    }

    /// <summary>Called when the player's car is moved onto the pad. The emblem would hide it from the camera.</summary>
    public void Receive()
    {
        _emblem?.Active = false;
        _beam?.Active = false;
    }

    /// <summary>Called by the player's car when it leaves the pad's trigger.</summary>
    public virtual void DeActivate(BaseRacingGameVehicle vehicle) { }

    public virtual void DisableCollider() => Object.Require<Collider>().Enabled = false;
}
