using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// A block that moves one way on one tick and back on the next, unless the hero is in its way. The hero can stand on it.
/// </summary>
public sealed partial class Magnetic : BaseMoveablePlayStateItem
{
    const string ClipValue = "_ClipValue";

    /// <summary>Less than this is rounding, in the world's units.</summary>
    const float Nothing = 0.01f;

    // In cells, from the one that holds its place to the right and up.
    public int Width = 1;
    public int Height = 1;

    /// <summary>Of the effect while the block is at its start.</summary>
    public int MagneticStartValue = 1;

    /// <summary>Of the effect at the other end.</summary>
    public int MagneticTargetValue;

    /// <summary>Shows the effect, if there is one.</summary>
    public SceneObject? MagneticEffectTarget;
    public Material? MagneticEffectMaterial;

    /// <summary>Shows from where to where it goes.</summary>
    public LineRenderer? Rail;

    /// <summary>What the animator is told at a move up or to the right; "" for nothing.</summary>
    public string PlayAnimationOnMoveUp = "";

    /// <summary>The same for all other moves.</summary>
    public string PlayAnimationOnMoveBack = "";

    Animator? _animator;
    Tween? _move;
    bool _moveUp;

    Vector3 Goal => _moveUp ? _targetPosition : _startPosition;

    protected override void OnCreated()
    {
        base.OnCreated();
        MagneticEffectMaterial = MagneticEffectTarget?.Get<Drawable>()?.OwnMaterial ?? MagneticEffectMaterial;
        MagneticEffectMaterial?.Set(ClipValue, MagneticStartValue);
        _animator = Object.GetBelow<Animator>(inactiveToo: true);
        if (Rail is not null)
            Rail.Points = [_startPosition, _targetPosition];
    }

    public override void Tick()
    {
        _moveUp = !_moveUp;
        StopMoving();
        CallLater(Move, PauseTime);
    }

    void StopMoving()
    {
        CancelCalls(Move);
        _move?.Stop();
    }

    void Move()
    {
        if (IsHeroInTheWay())
            return;
        // Only what moves both ways at once can be heard.
        if (MoveX != 0 && MoveY != 0)
            PlaySFX();
        var way = Goal - Object.Position;
        if (way.Length() < Nothing)
            return;

        var trigger = way.Y > Nothing || way.X > Nothing ? PlayAnimationOnMoveUp : PlayAnimationOnMoveBack;
        if (trigger.Length > 0)
            _animator?.Trigger(trigger);
        var motion = new Motion(MoveSpeed, Ease.InOutQuad);
        MagneticEffectMaterial?.ValueTo(ClipValue, _moveUp ? MagneticTargetValue : MagneticStartValue, motion);
        _move = Object.MoveTo(Goal, motion);
    }

    /// <summary>Right beside the block, where it could stand on it or be pushed by it, or further on where it goes.</summary>
    bool IsHeroInTheWay()
    {
        if (_actor is null)
            return false;
        var here = _gridManager!.GetCellForPosition(Object.Position)!;
        var there = _gridManager.GetCellForPosition(Goal)!;
        var (x, y) = (_actor.X - here.X, _actor.Y - here.Y);
        var isInColumns = x >= 0 && x < Width;
        var isInRows = y >= 0 && y < Height;
        return MoveY != 0 && isInColumns && (y == -1 || y == Height)
            || MoveX != 0 && isInRows && (x == -1 || x == Width)
            || IsBetween(x, there.X - here.X, Width) && IsBetween(y, there.Y - here.Y, Height);
    }

    /// <summary>Something so long that goes so far comes by there.</summary>
    static bool IsBetween(int place, int way, int length) =>
        place >= Math.Min(0, way) && place < Math.Max(0, way) + length;

    /// <summary>Where it will be when the move is over.</summary>
    protected override Vector3 GetTargetPosition() => _move is { IsRunning: true } ? Goal : Object.Position;

    public override void Reset()
    {
        StopMoving();
        _moveUp = false;
        Object.Position = _startPosition;
        if (MagneticEffectMaterial is null)
            return;
        World.Tweens.Stop(MagneticEffectMaterial);
        MagneticEffectMaterial.Set(ClipValue, MagneticStartValue);
    }
}
