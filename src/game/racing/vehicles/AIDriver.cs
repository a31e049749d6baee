using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Drives an opponent: at full speed, away from the walls that its feelers touch, and into the player's way when it
/// leads. A rubber band keeps it near the player.
/// </summary>
public sealed class AIDriver : VelmoBehaviour
{
    // The length of the rear feelers, in multiples of the front ones.
    const float EASY_DIST = 1;
    const float MEDIUM_DIST = 1.5f;
    const float HARD_DIST = 2;

    /// <summary>A wall that asks for less steering than this leaves the driver free to look elsewhere.</summary>
    const float Urgent = 0.3f;

    /// <summary>The most path points by which the opponent trails before it jumps ahead.</summary>
    const int MaxLag = 4;

    const int LagAfterJump = 2;

    /// <summary>The angle in degrees between straight ahead and each side feeler.</summary>
    public float SightRange;

    bool _canDrive = true;
    bool _aiAhead;

    // The strongest claim on the steering in this step.
    float _amount;
    float _direction;

    public BaseRacingGameVehicle Vehicle { get; private set; } = null!;

    /// <summary>The length of the wall feelers.</summary>
    public float SightDistance => Math.Clamp(VehicleSettings.speed / 2, 0, 5);

    RacingGameVehicleSettings VehicleSettings => Vehicle.VehicleSettings;

    protected override void OnCreated() => Vehicle = Object.Require<BaseRacingGameVehicle>();

    protected override void OnStep()
    {
        if (!_canDrive)
            return;
        Vehicle.ControlAccelerate();
        (_amount, _direction) = (0, 0);
        var forward = Object.Forward;
        var right = Vector3.Transform(forward, Space.Yaw(SightRange));
        var left = Vector3.Transform(forward, Space.Yaw(-SightRange));
        FeelForWall(right, steer: -1);
        FeelForWall(left, steer: 1);
        if (_amount < Urgent)
            FeelForWall(forward, steer: 1);
        if (_aiAhead && _amount < Urgent)
        {
            FeelForCar(-right);
            FeelForCar(-left);
        }
        Vehicle.ControlSteer(_direction * _amount);
        World.Rendering.Globals.Set(RacingTrackBuilder.FadePosition, new Vector4(Object.Position, 0));
    }

    void FeelForWall(Vector3 direction, float steer)
    {
        if (
            World.Physics.Raycast(Object.Position, direction, SightDistance, Vehicle.WallLayers)
                is not { Collider.IsTrigger: false } hit
            || !hit.Object.Name.Contains("wall", StringComparison.OrdinalIgnoreCase)
            || hit.Object.Name.Contains("wallbarier", StringComparison.OrdinalIgnoreCase)
        )
            return;
        var closeness = 1 - hit.Distance / SightDistance;
        if (closeness > _amount)
            (_amount, _direction) = (closeness, steer);
    }

    void FeelForCar(Vector3 direction)
    {
        var length = SightDistance * RacingGameVehicleSettings.ByDifficulty(EASY_DIST, MEDIUM_DIST, HARD_DIST);
        var cars = RaceLayers.Mask(RaceLayers.RacingVehicle);
        if (
            World.Physics.Raycast(Object.Position, direction, length, cars) is not { } hit
            || BaseRacingGameVehicle.Of(hit.Collider) is not { } other
            || other == Vehicle
        )
            return;
        var closeness = 1 - hit.Distance / length;
        if (closeness <= _amount)
            return;
        _amount = closeness / VehicleSettings.GetBlockingSteerAmountForDifficulty();
        _direction = Space.SignedAngle(direction, other.Object.Forward, Vector3.UnitY) > 0 ? -1 : 1;
    }

    /// <summary>Applies the rubber band. Called every frame with the player's path index.</summary>
    public void SetPlayerIndex(int playerIndex)
    {
        var lag = playerIndex - Vehicle.TrackIndex;
        _aiAhead = lag <= 0;
        Vehicle.SetSpeedBoost(_aiAhead ? VehicleSettings.AISpeedWhenAhead : VehicleSettings.AISpeedWhenBehind);
        if (lag > MaxLag)
            Vehicle.TeleportTo(playerIndex - LagAfterJump);
    }

    /// <summary>Stops the opponent where it is, for good.</summary>
    public void Stop()
    {
        _canDrive = false;
        Vehicle.StopAccelerating();
        var position = Object.Position;
        Vehicle.SkidToPosition(RacingTrackBuilder.RoadBelow(position)?.Point ?? position, Object.Angles);
    }
}
