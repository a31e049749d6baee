using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// The chase camera, on the player's vehicle. It moves a rig after the car in the physics step, widens the view with
/// speed, shakes on impacts and flies in during the countdown.
/// </summary>
public sealed class VehicleCamera : Component
{
    /// <summary>The camera's height above the rig.</summary>
    const float Height = 1;

    /// <summary>The most degrees by which the rig swings up to look over the road behind the car.</summary>
    const float MaxExtraPitch = 30;
    const float ExtraPitchRate = 8;

    /// <summary>The rig, whose first child has the camera. Its local transform is its offset from the car.</summary>
    [NotAuthored]
    public SceneObject? rig;

    // Rates per second.
    public float followSpeed = 16;
    public float fovSpeed = 16;
    public float rotationSpeed = 12;

    // The field of view at rest, at full speed and in a boost.
    public float MinFOV = 45;
    public float MaxFOV = 60;
    public float SpeedBoostFOV = 70;

    // The camera's local z at rest and at full speed.
    public float MinDist = -3.3f;
    public float MaxDist = -2.3f;

    /// <summary>False while the car spins.</summary>
    public bool followRotation = true;

    Camera _camera = null!;
    Vector3 _positionOffset;
    Vector3 _rotationOffset;
    bool _isFlyingIn;
    bool _followsSpeed;
    float _extraPitch;
    float _magnitude;
    bool _speedBoost;
    float _shakeAmp;
    float _shakeCounter;
    float _shakeTime;

    /// <summary>Raised with a texture that should be splattered over the view, and the seconds for which it stays.</summary>
    public Signal<Texture, float> OnSplatter { get; } = new();

    SceneObject Rig => rig ?? throw new InvalidOperationException($"{this} has no rig.");

    Vector3 ChasePosition => Object.Position + _positionOffset;

    Quaternion ChaseRotation => Space.Rotation(Object.Angles + _rotationOffset + Vector3.UnitX * _extraPitch);

    Vector3 RestingPosition => new(0, Height, MinDist);

    /// <summary>Takes over the rig, and turns it to look at the car from the front.</summary>
    public void Setup()
    {
        (_positionOffset, _rotationOffset) = (Rig.LocalPosition, Rig.LocalAngles);
        _camera = Rig.Children[0].Require<Camera>();
        _followsSpeed = true;
        if (RenderingPlatform.Current == RenderingPlatform.Low)
            _camera.Object.GetInChildren<ParticleEmitter>()?.Destroy();
        (Rig.Position, Rig.Rotation) = (ChasePosition, Space.Yaw(180) * ChaseRotation);
    }

    /// <summary>Swings the camera from the front of the car to behind it.</summary>
    public void PlayRaceStartAnimation(float time)
    {
        _isFlyingIn = true;
        Run(FlyIn(time));
    }

    IEnumerator<Wait> FlyIn(float time)
    {
        yield return Wait.Seconds(0.2);
        var (from, to) = (Rig.Position, ChasePosition);
        var (yaw, fieldOfView, cameraPosition) = (Rig.Angles.Y, _camera.FieldOfView, _camera.Object.LocalPosition);
        var angles = Object.Angles + _rotationOffset;
        // Always the same way round: between opposite headings, the shortest way is a matter of rounding.
        var turn = float.Ieee754Remainder(angles.Y - yaw - 90, 360) + 90;
        for (var elapsed = 0f; elapsed < time; elapsed += World.Time.FrameTime)
        {
            var progress = Ease.InOutQuart.Evaluate(elapsed / time);
            Rig.Position = Vector3.Lerp(from, to, progress);
            Rig.Angles = angles with { Y = yaw + turn * progress };
            _camera.FieldOfView = float.Lerp(fieldOfView, MinFOV, progress);
            _camera.Object.LocalPosition = Vector3.Lerp(cameraPosition, RestingPosition, progress);
            yield return Wait.Frame;
        }
        _isFlyingIn = false;
    }

    /// <summary>Tells the camera the car's share of full speed, and whether it is boosted.</summary>
    public void UpdateFocalPoint(float magnitude, bool speedBoost) =>
        (_magnitude, _speedBoost) = (Math.Clamp(magnitude, 0, 1), speedBoost);

    /// <summary>Starts a shake, which replaces any that is running.</summary>
    public void Shake(float amp, float time) => (_shakeAmp, _shakeTime, _shakeCounter) = (amp * 0.1f, time, 0);

    /// <summary>Returns to the view at rest, for good.</summary>
    public void TweenOut(float time)
    {
        (_magnitude, _followsSpeed) = (0, false);
        var motion = new Motion(time, Ease.InOutQuad);
        World.Tweens.Start(
            _camera,
            static at => at.FieldOfView,
            static (at, now) => at.FieldOfView = now,
            MinFOV,
            motion
        );
        _camera.Object.MoveLocalTo(RestingPosition, motion);
    }

    /// <summary>Makes the rig jump to the car, which has just been placed elsewhere.</summary>
    public void SetPosition()
    {
        Rig.Position = ChasePosition;
        if (followRotation)
            Rig.Rotation = ChaseRotation;
    }

    public void SplatterCamera(string textureName, string assetBundle, float time) =>
        GameService.Resources.LoadAsync<Texture>(
            assetBundle,
            textureName,
            "",
            texture =>
            {
                if (texture is not null)
                    OnSplatter.Raise(texture, time);
            }
        );

    /// <summary>Returns the extra pitch that keeps the car in sight just after a jump, whose lip would hide it.</summary>
    float PitchToSeeOverRoad()
    {
        const float Spacing = 0.25f;
        var offset = _camera.Object.LocalPosition;
        var usual = _rotationOffset.X + float.RadiansToDegrees(MathF.Atan2(offset.Y, -offset.Z));
        var (car, back, needed) = (Object.Position, -(Rig.Forward with { Y = 0 }).Unit(), 0f);
        for (var distance = 2 * Spacing; distance < -offset.Z; distance += Spacing)
            if (RacingTrackBuilder.RoadAt(car + back * distance) is { } road)
                needed = MathF.Max(needed, float.RadiansToDegrees(MathF.Atan2(road.Point.Y - car.Y, distance)));
        return Math.Clamp(needed - usual, 0, MaxExtraPitch);
    }

    protected override void OnStep()
    {
        if (rig is null || _isFlyingIn)
            return;
        var seconds = World.Time.FrameTime;

        float Share(float rate) => MathF.Min(seconds * rate, 1);

        rig.Position = Vector3.Lerp(rig.Position, ChasePosition, Share(followSpeed));
        _extraPitch = float.Lerp(_extraPitch, PitchToSeeOverRoad(), Share(ExtraPitchRate));
        if (followRotation)
            rig.Rotation = Quaternion.Lerp(rig.Rotation, ChaseRotation, Share(rotationSpeed));
        if (!_followsSpeed)
            return;

        var fieldOfView = _speedBoost ? SpeedBoostFOV : float.Lerp(MinFOV, MaxFOV, _magnitude);
        _camera.FieldOfView = float.Lerp(_camera.FieldOfView, fieldOfView, Share(fovSpeed));
        var position = new Vector3(0, Height, float.Lerp(MinDist, MaxDist, _magnitude));
        if (_shakeCounter < _shakeTime)
        {
            position +=
                World.Random.InUnitSphere() * _shakeAmp * (1 - Ease.OutQuart.Evaluate(_shakeCounter / _shakeTime));
            _shakeCounter += seconds;
        }
        _camera.Object.LocalPosition = Vector3.Lerp(_camera.Object.LocalPosition, position, Share(10));
    }
}
