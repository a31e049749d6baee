using System.Numerics;

namespace Zorvane.Racing;

/// <summary>
/// Base class of the automatic power-ups that strike an opponent inside their object's trigger and within an arc ahead.
/// </summary>
public abstract class OpponentAttackPowerup : BasePowerup, IContact
{
    const float OPPONENT_ATTACK_CHECK_TIME = 0.5f;

    /// <summary>0 admits only what is straight ahead, 180 the half ahead, and 360 everything.</summary>
    public float Arc;

    /// <summary>The seconds from the activation to the strike.</summary>
    public float Delay;

    BaseRacingGameVehicle? _opponent;
    float _attackCheckCounter;

    public bool CanAttack(BaseRacingGameVehicle opponent) =>
        Vector3.Dot(DirectionTo(opponent), Object.Forward) >= 1 - 2 * Math.Clamp(Arc / 360, 0, 1);

    protected Vector3 DirectionTo(BaseRacingGameVehicle opponent) =>
        (opponent.Object.Position - Object.Position).Unit();

    public void OnContactEntered(Collider other)
    {
        if (OpponentOf(other) is not { } opponent)
            return;
        _opponent = opponent;
        TryAttack(opponent);
    }

    public void OnContactExited(Collider other)
    {
        if (OpponentOf(other) is not null)
            _opponent = null;
    }

    BaseRacingGameVehicle? OpponentOf(Collider other) =>
        BaseRacingGameVehicle.Of(other) is { } vehicle && vehicle != _vehicle ? vehicle : null;

    public override void UpdateLoop()
    {
        if (_powerupActive || !_opponent.Exists())
            return;
        if (_attackCheckCounter < OPPONENT_ATTACK_CHECK_TIME)
        {
            _attackCheckCounter += World.Time.FrameTime;
            return;
        }
        _attackCheckCounter = 0;
        TryAttack(_opponent);
    }

    void TryAttack(BaseRacingGameVehicle opponent)
    {
        // From the finish on it is switched off, but rivals still drive past.
        if (IsActive && _vehicle is not null && CanAttack(opponent))
            ActivateOnOpponent(_vehicle, opponent);
    }

    public virtual void ActivateOnOpponent(BaseRacingGameVehicle vehicle, BaseRacingGameVehicle target) =>
        Run(Attack(vehicle, target));

    IEnumerator<Wait> Attack(BaseRacingGameVehicle vehicle, BaseRacingGameVehicle target)
    {
        Activate(vehicle);
        yield return Wait.Seconds(Delay);
        AttackOpponent(target);
    }

    protected abstract void AttackOpponent(BaseRacingGameVehicle opponent);
}
