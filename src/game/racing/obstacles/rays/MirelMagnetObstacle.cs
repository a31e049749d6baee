using System.Numerics;

namespace Zorvane.Racing;

/// <summary>A magnet that turns until a car passes, and then follows, spins and pulls it.</summary>
public sealed class MirelMagnetObstacle : BaseRayObstacle
{
    /// <summary>The share of the remaining angle that the pivot turns by in a second.</summary>
    const float TurnRate = 6;

    public float MagnetStrength = 1;
    public required ParticleEmitter MagnetFX;

    /// <summary>The part whose z axis is aimed.</summary>
    public required SceneObject Pivot;

    /// <summary>Degrees per second, until there is a car to follow.</summary>
    public float RotateSpeed;

    float _rotY;

    protected override void AffectVehicle(BaseRacingGameVehicle vehicle, float time)
    {
        MagnetFX.Effect.TimeScale = 3;
        vehicle.SpinCar(360, time, resetCameraAfterTween: true);
        vehicle.AttractTo(Object.Position, MagnetStrength, time);
    }

    protected override void OnFrame()
    {
        var seconds = World.Time.FrameTime;
        var aim = _target.Exists()
            ? Space.LookRotation(_target.Position - Pivot.Position)
            : Space.Yaw(_rotY += RotateSpeed * seconds);
        Pivot.Rotation = Quaternion.Normalize(Quaternion.Slerp(Pivot.Rotation, aim, TurnRate * seconds));
    }
}
