using System.Numerics;

namespace Zorvane.Racing;

// The driving model. Several of its rules count frames rather than seconds.
public partial class BaseRacingGameVehicle
{
    // Degrees off the road's direction beyond which steering input fades more slowly.
    const float STEERING_ASSIST_BOUNDS_EASY = 30;
    const float STEERING_ASSIST_BOUNDS_MEDIUM = 35;
    const float STEERING_ASSIST_BOUNDS_HARD = 40;

    /// <summary>Degrees off the road's direction beyond which the car steers back by itself.</summary>
    const float WrongWayAngle = 80;

    // The car has come to rest at a wall below this speed, for this long.
    const float RestSpeed = 1.5f;
    const float RestSeconds = 0.4f;

    /// <summary>Degrees off the road's direction within which a car that turns back from a wall has its player again.</summary>
    const float TurnedBackAngle = 10;

    /// <summary>The distance of the point of the driving line towards which a car turns back.</summary>
    const float TurnBackDistance = 4;

    /// <summary>A car touches a wall within this gap.</summary>
    const float WallGap = 0.05f;

    // The steering along a wall: for each degree between the car's nose and its way, and at most.
    const float WallGain = 5;
    const float MaxWallSteering = 90;

    /// <summary>A shorter slide leaves no marks, which would lie on the road like crumbs.</summary>
    const float MarkingSeconds = 0.1f;

    const float OnGroundDistance = 0.75f;
    const float NearGroundDistance = 2;

    // The drive and steering that were asked for, and their smoothed values.
    float _speed;
    float _speedTarget;
    float _rotate;
    float _rotateTarget;

    bool _onGround;
    bool _nearGround;
    float _wheelAngle;
    float _steeringBounds;
    float _restSeconds;
    float _skidSeconds;

    /// <summary>True while the player's car steers itself away from a wall that it has run into.</summary>
    bool _turnsBack;

    /// <summary>True if the player has steered since the last frame.</summary>
    bool _isSteered;

    /// <summary>The layers that are walls to this vehicle: real walls, and the gates beside its way.</summary>
    public uint WallLayers { get; private set; } = RaceLayers.Mask(RaceLayers.Walls);

    /// <summary>Asks for full speed during the next frame.</summary>
    public void ControlAccelerate() => _speed = VehicleSettings.speed;

    /// <summary>Asks for full reverse during the next frame.</summary>
    public void ControlBrake() => _speed = -VehicleSettings.speed;

    /// <summary>Steers from -1 (left) to 1 (right). The input fades unless it is renewed.</summary>
    public void ControlSteer(float direction)
    {
        if ((!IsDriving && PlayerControllable) || !(_nearGround || VehicleSettings.steerInAir))
            return;
        _rotate = VehicleSettings.steering * (_reverseSteering ? -direction : direction);
        _isSteered = true;
    }

    protected override void OnFrame()
    {
        if (ShowRoomMode || _trackBuilder is null || World.Time.FrameTime == 0)
            return;
        var seconds = World.Time.FrameTime * _timeModifier;

        var t = Clamp01(seconds * VehicleSettings.acceleration);
        _speedTarget = Clamp01(_speedLerp) * float.Lerp(_speedTarget, _speed * _speedModifier, t * t * (3 - 2 * t));
        _speed = IsDriving ? VehicleSettings.speed : 0;

        var roadDirection = _trackBuilder.GetTargetForwardDirection(Object.Position, TrackIndex, out var index);
        TrackIndex = index;
        // A car that falls off a raised road, and is pulled back, lands in the closed space below it.
        if (IsDriving && RacingTrackBuilder.IsRoadAbove(Object.Position))
            TeleportTo(TrackIndex);
        ShutGatesBeside(roadDirection);
        Steer(roadDirection, seconds);
        PoseModel(seconds);

        var velocity = sphere.Velocity.Length() / _timeModifier;
        ReportSkid(velocity);
        var isHeld = velocity < RestSpeed && _speedTarget > VehicleSettings.speed / 2;
        _restSeconds = isHeld ? _restSeconds + seconds : 0;
        if (velocity < 4 && _speed == 0)
            sphere.Velocity *= 1 - Clamp01(2 * seconds);
        if (_speedTarget >= 0)
            _cameraRig?.UpdateFocalPoint(velocity / 6, _speedModifier > 1);
        if (_speedEffect is { Effect: var lines })
            (lines.Rate, lines.TimeScale) = (velocity > 5 ? Clamp01(velocity / 100) * 600 : 0, _timeModifier);
    }

    /// <summary>Makes the side arms of crossroads solid for this vehicle.</summary>
    void ShutGatesBeside(Vector3 roadDirection)
    {
        var isAlongX = MathF.Abs(roadDirection.X) > MathF.Abs(roadDirection.Z);
        WallLayers =
            RaceLayers.Mask(RaceLayers.Walls) | RaceLayers.Mask(isAlongX ? RaceLayers.GateX : RaceLayers.GateZ);
        _sphereCollider.ContactLayers = RaceLayers.MetBy(RaceLayers.RacingVehicle) | WallLayers;
    }

    void Steer(Vector3 roadDirection, float seconds)
    {
        var rotation = Object.Rotation;
        var yaw = rotation.ToAngles().Y;

        float Smoothed() => Clamp01(_rotationLerp) * float.Lerp(_rotateTarget, _rotate, Clamp01(4 * seconds));

        Quaternion Turned(float by) =>
            Quaternion.Normalize(Quaternion.Slerp(rotation, Space.Yaw(yaw + by), Clamp01(2 * seconds)));

        var decay = 0.9f;
        if (PlayerControllable)
        {
            var heading = Vector3.Transform(Vector3.UnitZ, Turned(Smoothed()));
            var error = Space.SignedAngle(heading, roadDirection, Vector3.UnitY);
            if (_nearGround && MathF.Abs(error) > _steeringBounds)
                decay = 0.99f;
            var turn = Space.SignedAngle(heading, WayOnwards(), Vector3.UnitY);
            _turnsBack = (_turnsBack || _restSeconds > RestSeconds) && MathF.Abs(turn) > TurnedBackAngle;
            if (Help(error, turn) is { } help && !SteersAway())
                _rotate = help;
            if (_lockSteering && error != 0)
                _rotate = MathF.CopySign(40, error);
        }
        _isSteered = false;
        _rotateTarget = Smoothed();
        _rotate *= decay;
        Object.Rotation = Turned(_rotateTarget);
    }

    /// <summary>Returns the level direction from the car's place on the driving line to a point ahead of it.</summary>
    Vector3 WayOnwards()
    {
        var line = _trackBuilder!.Line;
        var nearest = line.Nearest(Object.Position, TrackIndex);
        return (line[line.Ahead(nearest, TurnBackDistance)] - line[nearest]) with { Y = 0 };
    }

    /// <summary>Returns the steering that gets the car back on its way, or null if it needs none.</summary>
    /// <param name="error">The degrees from where the car will face after this frame to the road's direction.</param>
    /// <param name="turn">The degrees from there to the driving line's direction.</param>
    float? Help(float error, float turn)
    {
        if (MathF.Abs(error) > WrongWayAngle)
            return MathF.CopySign(60, error);
        var help = _turnsBack ? turn : TurnAlongWall();
        // The player may turn the car faster.
        return _rotate * MathF.Sign(help) < MathF.Abs(help) ? help : null;
    }

    /// <summary>Returns the steering with which a wall straightens a car that rubs along it, so that it doesn't crawl.</summary>
    float TurnAlongWall()
    {
        var velocity = sphere.Velocity with { Y = 0 };
        if (velocity.Length() < RestSpeed || WallSide() == 0)
            return 0;
        var slip = Space.SignedAngle(Object.Forward, velocity, Vector3.UnitY);
        return MathF.Abs(slip) < WrongWayAngle ? Math.Clamp(slip * WallGain, -MaxWallSteering, MaxWallSteering) : 0;
    }

    /// <summary>Returns true if the player steers the car away from a wall, which no help may prevent.</summary>
    bool SteersAway() => _isSteered && WallSide() * _rotate < 0;

    /// <summary>
    /// Returns the side on which the car touches a wall: -1 for the left, 1 for the right, or 0 for neither. A wall
    /// straight ahead is on neither side, because a turn either way leads the car off it.
    /// </summary>
    int WallSide()
    {
        var reach = _sphereCollider.Radius * sphere.Object.LocalScale.X + WallGap;
        if (World.Physics.CountOverlaps(sphere.Object.Position, reach, WallLayers) == 0)
            return 0;
        return Gap(-Object.Right).CompareTo(Gap(Object.Right));

        float Gap(Vector3 direction) =>
            World.Physics.Raycast(sphere.Object.Position, direction, RoadShape.HalfWidth, WallLayers)?.Distance
            ?? float.PositiveInfinity;
    }

    void PoseModel(float seconds)
    {
        _wheelAngle = (_wheelAngle + _speedTarget) % 360;
        var spin = Space.Rotation(new Vector3(_wheelAngle, 0, 0));
        foreach (
            var wheel in (ReadOnlySpan<SceneObject?>)[WheelFrontLeft, WheelFrontRight, WheelBackLeft, WheelBackRight]
        )
            wheel?.LocalRotation = spin;

        TurnTowards(Body, new Vector3(_speedTarget / 4, 0, _rotateTarget / 6), 4 * seconds);
        var lean = VehicleSettings.motorcycleTilt ? _rotateTarget / -1.5f : 0;
        _container.LocalPosition = _containerBase + Vector3.UnitY * MathF.Abs(lean) / 2000;
        TurnTowards(_container, new Vector3(0, _rotateTarget / 8, lean), 10 * seconds);
        if (!VehicleSettings.motorcycleTilt && _smoke is { Object: var smoke })
            smoke.LocalPosition = smoke.LocalPosition with { X = _rotateTarget / -100 };
    }

    static void TurnTowards(SceneObject part, Vector3 angles, float fraction) =>
        part.LocalRotation = Quaternion.Slerp(part.LocalRotation, Space.Rotation(angles), Clamp01(fraction));

    void ReportSkid(float velocity)
    {
        var slides =
            _onGround && velocity > VehicleSettings.speed / 10 && Space.Angle(sphere.Velocity, _model.Forward) > 30;
        var skidding = _smoke is not null && (_spinningOut || slides);
        _smoke?.Effect.TimeScale = _timeModifier;
        ShowSkid(skidding);
        OnSkidding.Raise(skidding, velocity / (VehicleSettings.speed / 5));
    }

    void ShowSkid(bool skidding)
    {
        _skidSeconds = skidding ? _skidSeconds + World.Time.FrameTime : 0;
        _smoke?.Emits = skidding;
        foreach (var trail in _trails)
            trail.Emits = _skidSeconds > MarkingSeconds;
    }

    protected override void OnStep()
    {
        if (ShowRoomMode || _trackBuilder is null)
            return;
        var (wasOnGround, wasNearGround) = (_onGround, _nearGround);
        var ground = RacingTrackBuilder.RoadBelow(Object.Position, NearGroundDistance);
        (_onGround, _nearGround) = (ground?.Distance <= OnGroundDistance, ground is not null);

        // In the air the model levels out. With its nose up, a fast car would fly away.
        var up = Vector3.Lerp(
            _model.Up,
            ground?.Normal ?? Vector3.UnitY,
            Clamp01(World.Time.FrameTime * _timeModifier * 8)
        );
        _model.Rotation = Space.FromToRotation(Vector3.UnitY, up) * Space.Yaw(Object.Angles.Y);
        if (IsDriving && wasNearGround && !_nearGround)
            Services.Sound.SFXChannel.Play(Sounds.SndVehicleJump1);
        else if (IsDriving && _onGround && !wasOnGround && !VehicleSettings.IsFlying)
            Services.Sound.SFXChannel.Play(Sounds.SndVehicleLand1);

        sphere.AddForce(_model.Forward * _speedTarget * _timeModifier);
        if (!_nearGround)
            sphere.AddForce(-Vector3.UnitY * VehicleSettings.gravity * _timeModifier);

        var center = sphere.Object.Position;
        Object.Position = center - Vector3.UnitY * VehicleSettings.FloorOffset * sphere.Object.LocalScale.X;
        if (_nearGround)
        {
            var right = Object.Right;
            sphere.Velocity -= right * Vector3.Dot(sphere.Velocity, right) * (1 - VehicleSettings.drift) / 10;
        }
        _collectionArea?.Object.Position = center;
    }

    static float Clamp01(float value) => Math.Clamp(value, 0, 1);
}
