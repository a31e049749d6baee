using System.Numerics;

namespace Zorvane.Racing;

/// <summary>Keeps an object's front (-z) turned to the player's car. Without a car it spins.</summary>
public sealed class RotateToFaceRacingPlayer : Component
{
    /// <summary>Degrees per second of the spin.</summary>
    public float RotateSpeed;

    BaseRacingGameVehicle? _target;
    float _rotY;

    protected override void OnStarted() => CallLater(FindPlayer, 0.5);

    void FindPlayer() => _target = World.FindAll<BaseRacingGameVehicle>().Find(static car => car.PlayerControllable);

    protected override void OnFrame()
    {
        var seconds = World.Time.FrameTime;
        _rotY = _target.Exists()
            ? Space.YawOf(_target.Object.Position - Object.Position) + 180
            : _rotY + RotateSpeed * seconds;
        Object.Rotation = Quaternion.Slerp(Object.Rotation, Space.Yaw(_rotY), 6 * seconds);
    }
}
