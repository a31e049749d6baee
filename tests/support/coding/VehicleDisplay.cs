/*
 * Subscribes to a vehicle actor's events when created and answers them with tweens on the scene
 * object or with delayed callbacks, so game logic runs without graphics. Durations follow the
 * actor's TimeStep, so movement keeps pace with the ticks.
 */
using System.Numerics;
using Zorvane.Core.Actors;
using Zorvane.Core.Items;

namespace Zorvane.Tests;

/// <summary>A display without graphics for tests: moves a vehicle and invokes its callbacks.</summary>
public sealed class VehicleDisplay : Component
{
    /// <summary>Duration of an attack, in ticks.</summary>
    public const int AttackLength = 2;
    const float AttackDelay = 0.4f;

    VehicleActor _actor = null!;

    public static SceneObject Template() =>
        new()
        {
            new BoxCollider { Size = new Vector3(0.5f, 1, 1) },
            new VehicleActor(),
            new VehicleDisplay(),
        };

    protected override void OnCreated()
    {
        _actor = Object.Require<VehicleActor>();
        _actor.OnVehicleMove.Add(Move);
        _actor.OnVehicleBoost.Add(Move);
        _actor.OnVehicleTeleport.Add((target, _, _) => Object.Position = target);
        _actor.OnVehicleMoveFail.Add(BounceBack);
        _actor.OnVehicleAttack.Add(Attack);
        _actor.OnVehicleFail.Add(complete => CallLater(complete, 1));
    }

    /// <summary>Moves to a cell. A change of row goes vertically first and then horizontally.</summary>
    void Move(Vector3 target, int steps, Action? next)
    {
        var step = _actor.TimeStep;
        // Within a row, one tween covers all steps: 2 steps at a TimeStep of 0.5 take 1 second. A
        // change of row takes one TimeStep whatever the steps, half for each direction.
        if (target.Y == Object.Position.Y)
        {
            Object.MoveTo(target, new Motion(step * steps, Ease.Linear));
            return;
        }
        Object.MoveYTo(target.Y, new Motion(step / 2, Ease.Linear));
        Object.MoveXTo(target.X, new Motion(step / 2, Ease.Linear) { Delay = step / 2 });
    }

    void BounceBack(Vector3 target, Collidable? obstacle, Action next)
    {
        // The unfinished move must stop first, or it would compete with the tween back.
        World.Tweens.Stop(Object);
        obstacle?.Collision();
        // Measured in cells: 0.25 cells from the target leaves 0.75 of a TimeStep for the return.
        var covered = (Object.Position.X - target.X) / _actor.CellHeight;
        Object.MoveTo(target, new Motion(_actor.TimeStep * (1 - covered), Ease.Linear));
    }

    void Attack(Vector3 target, Action<int> reportTicks, Action strike)
    {
        reportTicks(AttackLength);
        // A ghost still reports its ticks but never strikes.
        if (!_actor.IsGhost)
            CallLater(strike, AttackDelay);
    }
}
