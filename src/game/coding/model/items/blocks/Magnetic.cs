using System.Numerics;

namespace Zorvane.Core.Items;

/// <summary>
/// A block that moves out on one tick and back on the next, unless the hero is in the way. The hero can stand on it.
/// </summary>
public sealed partial class Magnetic : BaseMoveablePlayStateItem
{
    const string ClipValue = "_ClipValue";

    /// <summary>Distances below this many world units count as rounding errors.</summary>
    const float Rounding = 0.01f;

    // Size in cells, extending right and up from the block's own cell.
    public int Width = 1;
    public int Height = 1;

    /// <summary>The effect material's clip value while the block is at its start position.</summary>
    public int MagneticStartValue = 1;

    /// <summary>The effect material's clip value while the block is at the far end of its path.</summary>
    public int MagneticTargetValue;

    /// <summary>The object that draws the magnetic effect, if any.</summary>
    public SceneObject? MagneticEffectTarget;
    public Material? MagneticEffectMaterial;

    /// <summary>The line that shows the block's path.</summary>
    public LineRenderer? Rail;

    /// <summary>Animator trigger for a move up or to the right; "" for none.</summary>
    public string PlayAnimationOnMoveUp = "";

    /// <summary>Animator trigger for all other moves; "" for none.</summary>
    public string PlayAnimationOnMoveBack = "";

    Animator? _animator;
    Tween? _move;
    bool _moveUp;

    Vector3 Destination => _moveUp ? _targetPosition : _startPosition;

    protected override void OnCreated()
    {
        base.OnCreated();
        MagneticEffectMaterial = MagneticEffectTarget?.Get<Drawable>()?.OwnMaterial ?? MagneticEffectMaterial;
        MagneticEffectMaterial?.Set(ClipValue, MagneticStartValue);
        _animator = Object.GetInChildren<Animator>(includeInactive: true);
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
        // Only diagonal moves play a sound.
        if (MoveX != 0 && MoveY != 0)
            PlaySFX();
        var travel = Destination - Object.Position;
        if (travel.Length() < Rounding)
            return;

        var trigger = travel.Y > Rounding || travel.X > Rounding ? PlayAnimationOnMoveUp : PlayAnimationOnMoveBack;
        if (trigger.Length > 0)
            _animator?.Trigger(trigger);
        var motion = new Motion(MoveSpeed, Ease.InOutQuad);
        MagneticEffectMaterial?.ValueTo(ClipValue, _moveUp ? MagneticTargetValue : MagneticStartValue, motion);
        _move = Object.MoveTo(Destination, motion);
    }

    /// <summary>
    /// Returns true if the hero is next to the block along its axis of movement, or anywhere on the block's path.
    /// </summary>
    bool IsHeroInTheWay()
    {
        if (_actor is null)
            return false;
        var currentCell = _gridManager!.GetCellForPosition(Object.Position)!;
        var destinationCell = _gridManager.GetCellForPosition(Destination)!;
        var (x, y) = (_actor.X - currentCell.X, _actor.Y - currentCell.Y);
        var isInColumns = x >= 0 && x < Width;
        var isInRows = y >= 0 && y < Height;
        return MoveY != 0 && isInColumns && (y == -1 || y == Height)
            || MoveX != 0 && isInRows && (x == -1 || x == Width)
            || IsOnPath(x, destinationCell.X - currentCell.X, Width)
                && IsOnPath(y, destinationCell.Y - currentCell.Y, Height);
    }

    /// <summary>
    /// Returns true if a block of this length covers the cell at this offset while it travels this distance. All values
    /// are in cells along one axis.
    /// </summary>
    static bool IsOnPath(int offset, int travel, int length) =>
        offset >= Math.Min(0, travel) && offset < Math.Max(0, travel) + length;

    public override void Stop() => StopMoving();

    /// <summary>Returns the destination of the current move, or the block's position if it is at rest.</summary>
    protected override Vector3 GetTargetPosition() => _move is { IsRunning: true } ? Destination : Object.Position;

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
