using System.Numerics;

namespace Zorvane.Racing;

// What the player's car does when it touches something, and the power-ups that it carries. Opponents ignore contacts.
public partial class BaseRacingGameVehicle : IContact
{
    const float KnockSeconds = 0.5f;
    const float WallStrength = 0.5f;

    /// <summary>
    /// The speed at which an opponent leaves a car that has run into it. It drives as fast by itself when it catches up.
    /// </summary>
    const float PushSpeed = 12;

    PowerupData? _currentPowerup;
    SceneObject _powerupHolder = null!;

    /// <summary>The automatic power-up, which rides on the car for the whole race.</summary>
    BasePowerup? _attachedPowerup;

    /// <summary>The power-up from the latest pad.</summary>
    BasePowerup? _trackPowerup;
    bool _powerupActive;

    /// <summary>The icon of an automatic power-up, parked above the car at scale 0; null if there is none.</summary>
    public SceneObject? AutoPowerupIcon { get; private set; }

    /// <summary>Returns false while a power-up protects the car from knocks.</summary>
    public bool ShouldCollide() => !(_powerupActive && _currentPowerup is { IgnoreObstacles: true });

    public void OnContactEntered(Collider other)
    {
        if (!PlayerControllable || !IsDriving)
            return;
        other.Object.Get<PhysicsObject>()?.Hit(sphere.Velocity);
        if (other.Object.Get<BaseRacingObstacle>() is { } obstacle)
            HandleObstacle(obstacle);
        if (other.Object.Get<TrackPowerup>() is { } pad)
        {
            if (pad.Data is not null)
                OnInteracted.Raise(RacingInteractable.Powerup);
            pad.Activate(this);
        }
        if (Of(other) is { } opponent && opponent != this && ShouldCollide())
        {
            Push(opponent);
            Knock(RacingInteractable.Opponent, other, opponent.VehicleSettings.strength, other.Object.Position);
        }
    }

    public void OnContactExited(Collider other)
    {
        if (PlayerControllable && IsDriving)
            other.Object.Get<TrackPowerup>()?.DeActivate(this);
    }

    void HandleObstacle(BaseRacingObstacle obstacle)
    {
        if (obstacle.IgnoredByFlyingVehicles && VehicleSettings.IsFlying)
        {
            obstacle.Ignored();
            return;
        }
        obstacle.ApplyObstacleEffect(this);
        if (
            _currentPowerup is not { UseAutomatically: true, UseContinuosly: false } answer
            || !answer.UseOnCollision(obstacle.ObstacleType)
        )
        {
            OnVehicleHitObject.Raise();
            OnInteracted.Raise(RacingInteractable.Obstacle);
        }
        else if (_attachedPowerup.Exists())
        {
            OnInteracted.Raise(RacingInteractable.Powerup);
            _attachedPowerup.Activate(this);
        }
        else
            LoadPowerup();
    }

    void HandleHitObject(HardContact contact)
    {
        if (ShouldCollide())
            Knock(RacingInteractable.Roadside, contact.Other, WallStrength, contact.Point);
        _turnsBack = true;
    }

    /// <summary>
    /// Pushes an opponent that is in this car's way out of it. A small child keeps steering into a slow one, and would be
    /// knocked back again and again.
    /// </summary>
    void Push(BaseRacingGameVehicle opponent)
    {
        var away = ((opponent.Object.Position - Object.Position) with { Y = 0 }).Unit();
        var missing = PushSpeed - Vector3.Dot(opponent.sphere.Velocity, away);
        if (Vector3.Dot(away, Object.Forward) > 0 && missing > 0)
            opponent.sphere.Velocity += away * missing;
    }

    void Knock(RacingInteractable kind, Collider other, float otherStrength, Vector3 point)
    {
        BounceBackwards((Object.Position - other.Object.Position).Unit(), otherStrength, KnockSeconds, false);
        OnInteracted.Raise(kind);
        OnVehicleHitObject.Raise();
        OnCollision.Raise((Object.Position + point) / 2);
    }

    void AttachPowerup(PowerupData data)
    {
        CreatePowerup(powerup =>
        {
            _attachedPowerup = powerup;
            powerup.Setup();
            powerup.PreLoadVehicle(this);
            powerup.OnActivated.Add(OnPowerupActivated.Raise);
            powerup.OnActivated.Add(ShowIcon);
        });
        GameService.Resources.LoadAsync<SceneObject>(data.PowerupAssetBundle, data.IconTemplate, "", ParkIcon);
        if (data.UseContinuosly)
            _attachedPowerup?.Activate(this);
    }

    void ParkIcon(SceneObject? template)
    {
        if (IsDestroyed || template is null)
            return;
        AutoPowerupIcon = template.Copy(Object);
        AutoPowerupIcon.LocalPosition = Vector3.UnitY * _collectionArea!.UnscaledRadius;
        (AutoPowerupIcon.LocalRotation, AutoPowerupIcon.LocalScale) = (Quaternion.Identity, Vector3.Zero);
    }

    /// <summary>Pops the icon up for a moment, high enough to leave the road ahead in view.</summary>
    void ShowIcon()
    {
        if (AutoPowerupIcon is not { } icon)
            return;
        _currentPowerup?.IconSFX.Play();
        World.Tweens.Stop(icon);
        icon.MoveLocalYTo(2.7f, 0.3f);
        icon.ScaleTo(0.85f, new Motion(0.3f, Ease.OutBack));
        icon.ScaleTo(0, new Motion(0.3f, Ease.InBack) { Delay = 1.2f });
    }

    /// <summary>Puts a new instance of the race's power-up on the car and activates it.</summary>
    /// <param name="pad">The pad that the car drove over, if any.</param>
    public void LoadPowerup(TrackPowerup? pad = null) =>
        CreatePowerup(powerup =>
        {
            _trackPowerup?.Release();
            _trackPowerup = powerup;
            powerup.Object.LocalRotation = Quaternion.Identity;
            powerup.TrackPowerupHit = pad;
            powerup.Setup();
            powerup.Activate(this);
        });

    /// <summary>Copies the race's power-up onto the mount and passes it on, unless its template is missing.</summary>
    void CreatePowerup(Action<BasePowerup> created)
    {
        if (_currentPowerup is not { } data)
            return;
        GameService.Resources.LoadAsync<SceneObject>(
            data.PowerupAssetBundle,
            data.PowerupTemplate,
            "",
            template =>
            {
                if (IsDestroyed || template is null)
                    return;
                var powerup = template.Copy(_powerupHolder).Require<BasePowerup>();
                powerup.Data = data;
                powerup.OnActivated.Add(() => _powerupActive = true);
                powerup.OnComplete.Add(() => _powerupActive = false);
                created(powerup);
            }
        );
    }
}
