using System.Numerics;

namespace Zorvane.Racing;

// What obstacles, power-ups and opponents can do to a vehicle. Effects stack: the latest tween of a value wins.
public partial class BaseRacingGameVehicle
{
    /// <summary>The seconds in which a knock or slow-down takes hold, and in which the drive recovers from it.</summary>
    const float Blend = 0.1f;

    /// <summary>The seconds for which an opponent's engine doesn't rev again.</summary>
    const float RevRest = 4;

    // Scales of the smoothed drive and steering.
    float _speedLerp = 1;
    float _rotationLerp = 1;

    float _speedModifier = 1;
    float _timeModifier = 1;
    bool _spinningOut;
    bool _lockSteering;
    bool _reverseSteering;
    double _nextRevTime;
    Tween? _timeScaleTween;

    /// <summary>Takes the drive away for a while, either in a fixed measure or as far as the vehicle is weak.</summary>
    public void SlowDown(float time, bool strengthBased)
    {
        var (strength, drive) = (VehicleSettings.strength, 0.5f);
        if (strengthBased)
        {
            // A weak vehicle is thrown back.
            var kept = strength < 0.5f ? strength - 1 : 2 * strength - 1;
            sphere.VelocityTo(sphere.Velocity * kept, Blend);
            drive = strength < 0.5f ? strength : Clamp01(kept);
        }
        _speedLerp = drive;
        TweenSpeedLerp(1, new Motion(Blend) { Delay = time - Blend });
    }

    /// <summary>Scales both drive and steering until further notice.</summary>
    public void SlowDownTo(float value)
    {
        TweenSpeedLerp(value, Blend);
        World.Tweens.Start(
            this,
            static car => car._rotationLerp,
            static (car, now) => car._rotationLerp = now,
            value,
            Blend
        );
    }

    void TweenSpeedLerp(float value, Motion motion) =>
        World.Tweens.Start(
            this,
            static car => car._speedLerp,
            static (car, now) => car._speedLerp = now,
            value,
            motion
        );

    /// <summary>Knocks the vehicle along a direction.</summary>
    /// <param name="dir">The unit direction of the knock.</param>
    /// <param name="otherVehicleStrength">The strength of what hit it.</param>
    /// <param name="time">The seconds until a weak vehicle has its drive back.</param>
    /// <param name="overrideStrength">True knocks it as far as a vehicle without strength.</param>
    public void BounceBackwards(Vector3 dir, float otherVehicleStrength, float time, bool overrideStrength)
    {
        var weakness = overrideStrength ? 1 : 1 - VehicleSettings.strength;
        var speed = MathF.Min(sphere.Velocity.Length(), 3) * (weakness + otherVehicleStrength) / 2;
        sphere.VelocityTo(dir * speed, Blend * _timeModifier);
        _speedLerp = VehicleSettings.strength;
        TweenSpeedLerp(1, new Motion(Blend * _timeModifier) { Delay = (time - Blend) * _timeModifier });
        HandleImpact(ImpactType.Heavy);
    }

    /// <summary>Spins the whole vehicle about its up axis by an angle in degrees.</summary>
    public void SpinCar(float target, float time, bool resetCameraAfterTween) =>
        SpinCar(new Vector3(0, target, 0), time, resetCameraAfterTween, RotateMode.LocalAxisAdd);

    /// <summary>Spins the whole vehicle while the camera holds still. In the fast mode the yaw is relative.</summary>
    public void SpinCar(Vector3 target, float time, bool resetCameraAfterTween, RotateMode mode)
    {
        if (mode == RotateMode.Fast)
            target.Y += Object.LocalAngles.Y;
        var motion = BeginSpin(time, resetCameraAfterTween);
        Turn(Object, target, motion, mode);
        _model.TurnTo(Vector3.Zero, motion with { Done = null });
        Body.TurnTo(Vector3.Zero, motion with { Done = null });
    }

    /// <summary>Spins only the body, so that the vehicle keeps its course.</summary>
    public void LocalSpin(float target, float time, bool resetCameraAfterTween, RotateMode mode) =>
        Turn(Body, new Vector3(0, target, 0), BeginSpin(time, resetCameraAfterTween), mode);

    /// <summary>Starts a spin's skid effects, and returns the motion that ends them.</summary>
    Motion BeginSpin(float time, bool resetsCamera)
    {
        time *= _timeModifier;
        _spinningOut = true;
        _cameraRig?.followRotation = false;
        CallLater(StopSpinFX, time / 2);
        return new Motion(time, Ease.OutBack)
        {
            Stage = TweenStage.PhysicsStep,
            Done = () =>
            {
                if (resetsCamera && IsDriving)
                    _cameraRig?.followRotation = true;
                StopSpinFX();
            },
        };
    }

    void StopSpinFX() => _spinningOut = false;

    static Tween Turn(SceneObject target, Vector3 angles, Motion motion, RotateMode mode) =>
        mode switch
        {
            RotateMode.Fast => target.TurnTo(angles, motion),
            RotateMode.FastBeyond360 => target.AnglesTo(angles, motion),
            _ => target.TurnBy(angles, motion, aboutWorldAxes: mode == RotateMode.WorldAxisAdd),
        };

    /// <summary>Pulls the vehicle towards a point, with a force that rises and falls over the time.</summary>
    public void AttractTo(Vector3 pos, float force, float time) => Run(AttractToPoint(pos, force, time));

    IEnumerator<Wait> AttractToPoint(Vector3 pos, float force, float time)
    {
        for (var elapsed = 0f; elapsed < time; elapsed += World.Time.FrameTime)
        {
            var pull = float.SinPi(elapsed / time) * force * _timeModifier;
            sphere.Velocity += (pos - Object.Position) * pull * World.Time.FrameTime;
            yield return Wait.Frame;
        }
    }

    /// <summary>While locked, the vehicle steers along the road whatever the player does.</summary>
    public void LockSteering(bool locked) => _lockSteering = locked;

    public void ReverseSteering(bool reversed) => _reverseSteering = reversed;

    /// <summary>Multiplies the drive until further notice; 1 is normal.</summary>
    public void SetSpeedBoost(float speedMultiplier)
    {
        var rises = speedMultiplier > 1 && MathF.Abs(speedMultiplier - _speedModifier) > 1e-6f;
        if (rises && (PlayerControllable || World.Time.Now >= _nextRevTime))
        {
            _nextRevTime = World.Time.Now + RevRest;
            OnEngineRev.Raise();
        }
        _speedModifier = speedMultiplier;
    }

    /// <summary>Slows down or speeds up time for this vehicle alone.</summary>
    public void SetTimeScale(float newTimeScale, float blendTime)
    {
        _timeScaleTween?.Stop();
        _timeScaleTween = World.Tweens.Start(
            this,
            static car => car._timeModifier,
            static (car, now) => car._timeModifier = now,
            newTimeScale,
            blendTime
        );
    }

    /// <summary>Splatters a texture over the player's view.</summary>
    public void SplatterCamera(string assetBundle, string assetName, float time)
    {
        if (IsDriving)
            _cameraRig?.SplatterCamera(assetName, assetBundle, time);
    }

    /// <summary>Sets the pick-up radius to a multiple of the difficulty's.</summary>
    public void IncreaseCollectableArea(float modifier)
    {
        if (IsDriving)
            _collectionArea?.SetColliderSize(VehicleSettings.GetCollectionAreaForDifficulty() * modifier);
    }

    public void ShrinkTo(float scale, float time)
    {
        if (IsDriving)
            ScaleTo(scale, time * _timeModifier);
    }

    void ScaleTo(float scale, float time)
    {
        Object.ScaleTo(scale, new Motion(time, Ease.InOutQuad));
        sphere.Object.ScaleTo(scale, new Motion(time, Ease.InOutQuad));
    }

    /// <summary>Makes the player's car glow for a while. The colours' alphas are their strengths.</summary>
    public void ApplyColour(Color body, Color edge, float time)
    {
        if (_vehicleMat is not { } material)
            return;
        World.Tweens.Stop(material);
        foreach (var (name, color) in (ReadOnlySpan<(string, Color)>)[(FXCOLOR_PROP, body), (EDGECOLOR_PROP, edge)])
        {
            material.Set(name, color.WithAlpha(0));
            material.ValueTo(name, color, 0.1f * time);
            material.ValueTo(name, color.WithAlpha(0), new Motion(0.1f * time) { Delay = 0.9f * time });
        }
    }

    /// <summary>Sends the vehicle back by a number of path points, but never onto the start piece.</summary>
    public void Teleport(int tileOffset) => TeleportTo(Math.Max(TrackIndex - tileOffset, 1));

    /// <summary>Places the vehicle on the road at a path point, facing along the road.</summary>
    public void TeleportTo(int index)
    {
        var track = _trackBuilder ?? throw new InvalidOperationException($"{this} is not on a track.");
        index = Math.Clamp(index, 0, track.TrackPath.Count - 1);
        var point = track.GetPathPoint(index);
        point = RacingTrackBuilder.RoadAt(point)?.Point ?? point;
        SetPosition(point + Vector3.UnitY * SphereRadius, track.GetRotationAtPathPoint(index), overrideY: true, index);
    }
}
