using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// The player's car, an opponent or a model in the show room. Forces push an unseen sphere along the road, and the
/// vehicle follows it, tilted to the ground and turned by the steering. The sphere is a sibling of the vehicle's object.
/// </summary>
public partial class BaseRacingGameVehicle : Component
{
    public const string FXCOLOR_PROP = "_FXColor";
    public const string EDGECOLOR_PROP = "_EdgeColor";

    public bool PlayerControllable = true;

    /// <summary>If true, the vehicle stands still and doesn't drive. Set from the finish on, too.</summary>
    public bool ShowRoomMode;
    public PhysicsBody sphere = null!;
    public RacingGameVehicleSettings VehicleSettings = null!;
    public SceneObject? WheelFrontLeft;
    public SceneObject? WheelFrontRight;
    public SceneObject? WheelBackLeft;
    public SceneObject? WheelBackRight;

    RacingTrackBuilder? _trackBuilder;
    SceneObject _model = null!;
    SceneObject _container = null!;
    Vector3 _containerBase;
    ParticleEmitter? _smoke;
    List<TrailRenderer> _trails = [];
    ParticleEmitter? _speedEffect;
    Material? _vehicleMat;
    VehicleCamera? _cameraRig;
    RacingVehicleCollectionArea? _collectionArea;
    SphereCollider _sphereCollider = null!;

    // The next four carry the new total.
    public Signal<int> OnStarCollected { get; } = new();
    public Signal<int> OnMegaStarCollected { get; } = new();
    public Signal<int> OnObjectivesCollected { get; } = new();
    public Signal<int> OnBonusStarsCollected { get; } = new();

    /// <summary>Raised every frame of driving, with whether the vehicle skids and a measure of its speed.</summary>
    public Signal<bool, float> OnSkidding { get; } = new();
    public Signal OnEngineStart { get; } = new();
    public Signal OnEngineStop { get; } = new();

    /// <summary>Raised when a speed boost should make the engine rev.</summary>
    public Signal OnEngineRev { get; } = new();

    /// <summary>Raised when the car has hit an obstacle, a wall or an opponent.</summary>
    public Signal OnVehicleHitObject { get; } = new();
    public Signal<RacingInteractable> OnInteracted { get; } = new();

    /// <summary>Raised with the point at which the car has hit a wall or an opponent.</summary>
    public Signal<Vector3> OnCollision { get; } = new();
    public Signal<ImpactType> OnObjectImpact { get; } = new();

    /// <summary>Raised when the attached power-up fires, but not for a pad's.</summary>
    public Signal OnPowerupActivated { get; } = new();

    /// <summary>The part that rocks on the wheels and carries the driver.</summary>
    public SceneObject Body { get; private set; } = null!;

    /// <summary>The bundle with the vehicle's sounds.</summary>
    public string AssetBundle { get; private set; } = "";

    public int CurrentScore { get; private set; }

    public int CurrentObjectivesCollected { get; private set; }

    /// <summary>The index of the path point that the vehicle reached last; -1 before its first frame.</summary>
    public int TrackIndex { get; private set; } = -1;

    /// <summary>True from <see cref="StartAccelerating"/> to <see cref="StopAccelerating"/>.</summary>
    public bool IsDriving { get; private set; }

    /// <summary>The sphere's unscaled radius; 1 if it has no collision area.</summary>
    public float SphereRadius => sphere.Object.Get<RacingVehicleCollisionArea>()?.Radius ?? 1;

    /// <summary>The height of the vehicle's origin above level ground.</summary>
    public float RideHeight => SphereRadius - VehicleSettings.FloorOffset;

    /// <summary>Returns the vehicle whose sphere or trigger this is, or null.</summary>
    public static BaseRacingGameVehicle? Of(Collider collider) =>
        collider.Object.Layer is RaceLayers.RacingVehicle or RaceLayers.CarBody
            ? collider.Object.Parent?.GetInChildren<BaseRacingGameVehicle>()
            : null;

    /// <summary>Prepares a new copy of a template. A model in the show room has neither track nor power-up.</summary>
    public void Setup(RacingTrackBuilder? trackBuilder, PowerupData? powerup, string assetBundle)
    {
        (_trackBuilder, _currentPowerup, AssetBundle) = (trackBuilder, powerup, assetBundle);
        FindParts();
        Object.GetOrAdd<RacingVehicleSFXPlayer>().Init(assetBundle);
        _steeringBounds = RacingGameVehicleSettings.ByDifficulty(
            STEERING_ASSIST_BOUNDS_EASY,
            STEERING_ASSIST_BOUNDS_MEDIUM,
            STEERING_ASSIST_BOUNDS_HARD
        );
        if (ShowRoomMode)
        {
            _smoke?.Object.Active = false;
            _model.Find("Trails")?.Active = false;
            sphere.Object.Active = false;
        }
        else if (PlayerControllable)
            SetUpPlayer();
    }

    void FindParts()
    {
        _model = Object.Require("Model");
        _container = _model.Require("Container");
        _containerBase = _container.LocalPosition;
        Body = _container.Require("Body");
        _smoke = _model.Find("Smoke")?.Get<ParticleEmitter>();
        _trails = _model.Find("Trails")?.GetAllInChildren<TrailRenderer>() ?? [];
        _powerupHolder = _model.Find("Powerup") ?? Body;
        if (_powerupHolder != Body)
            _powerupHolder.SetParent(Body);
        _sphereCollider = sphere.Object.Require<SphereCollider>();
    }

    void SetUpPlayer()
    {
        _vehicleMat = _model.Get<VehicleLook>()?.Material;
        _cameraRig = Object.Get<VehicleCamera>();
        if (RenderingPlatform.Current == RenderingPlatform.High)
            _speedEffect = World.FindTagged("MainCamera")?.GetInChildren<ParticleEmitter>();

        _collectionArea = Object.Require<RacingVehicleCollectionArea>("CollectionArea");
        _collectionArea.SetColliderSize(VehicleSettings.GetCollectionAreaForDifficulty());
        _collectionArea.ItemCollected.Add(HandleStarCollected);
        _collectionArea.MegaStarCollected.Add(HandleMegaStarCollected);
        _collectionArea.ObjectivesCollected.Add(HandleObjectivesCollected);
        sphere.Object.Get<RacingVehicleCollisionArea>()?.HitObject.Add(HandleHitObject);
        if (_currentPowerup is { UseAutomatically: true } automatic)
            AttachPowerup(automatic);
    }

    public void StartAccelerating()
    {
        IsDriving = true;
        OnEngineStart.Raise();
    }

    public void StopAccelerating()
    {
        IsDriving = false;
        OnEngineStop.Raise();
        _attachedPowerup.OrNull()?.Object.Active = false;
        _trackPowerup.OrNull()?.Object.Active = false;
    }

    public virtual void HandleImpact(ImpactType impact) => OnObjectImpact.Raise(impact);

    public void CollectBonusStars(int score) => OnBonusStarsCollected.Raise(CurrentScore += score);

    void HandleStarCollected(int score)
    {
        OnStarCollected.Raise(CurrentScore += score);
        HandleImpact(ImpactType.Light);
    }

    void HandleMegaStarCollected(int score)
    {
        OnMegaStarCollected.Raise(CurrentScore += score);
        HandleImpact(ImpactType.Normal);
    }

    void HandleObjectivesCollected(int count)
    {
        OnObjectivesCollected.Raise(CurrentObjectivesCollected += count);
        HandleImpact(ImpactType.Normal);
    }

    /// <summary>Ends the vehicle's driving with a skid to a point on the road.</summary>
    /// <param name="position">The point on the road's surface.</param>
    /// <param name="rotation">
    /// The finish line's Euler angles, to swing round and face the camera; the vehicle's own, to keep its heading.
    /// </param>
    public void SkidToPosition(Vector3 position, Vector3 rotation)
    {
        foreach (var target in (object[])[sphere, sphere.Object, Object])
            World.Tweens.Stop(target);
        ShowRoomMode = true;
        _speed = _speedTarget = _rotate = 0;
        (sphere.Velocity, sphere.AngularVelocity, sphere.IsKinematic) = (Vector3.Zero, Vector3.Zero, true);
        Object.MoveTo(position + Vector3.UnitY * RideHeight, new Motion(1) { Stage = TweenStage.PhysicsStep });
        if (Vector3.DistanceSquared(rotation, Object.Angles) >= 1e-10f)
        {
            SpinCar(new Vector3(rotation.Z, 180, rotation.X), 1, resetCameraAfterTween: false, RotateMode.Fast);
            _cameraRig?.TweenOut(1);
        }
        ScaleTo(1, 1);
        ShowSkid(false);
        _speedEffect?.Effect.Rate = 0;
    }

    /// <summary>Places the vehicle at once and at rest.</summary>
    /// <param name="position">The new centre of the sphere.</param>
    /// <param name="rotation">The new heading.</param>
    /// <param name="overrideY">False keeps the sphere above the road when the position is on its surface.</param>
    /// <param name="pathIndex">
    /// The path point from which it goes on; by default the nearest, which on a crossroad may belong to the other pass.
    /// </param>
    public void SetPosition(Vector3 position, Quaternion rotation, bool overrideY, int? pathIndex = null)
    {
        _speed = _rotate = 0;
        var height = sphere.Object.Position.Y;
        if (!overrideY)
            position.Y = height > position.Y ? height : height + position.Y;
        World.Tweens.Stop(sphere);
        sphere.Velocity = Vector3.Zero;
        sphere.Object.Position = position;
        (Object.Position, Object.Rotation) = (position, rotation);
        foreach (var trail in _trails)
            trail.Clear();
        if (_trackBuilder is not null)
        {
            _trackBuilder.JumpingToPositionOnTrack(position, out var nearest);
            TrackIndex = pathIndex ?? nearest;
        }
        _cameraRig?.SetPosition();
    }
}
