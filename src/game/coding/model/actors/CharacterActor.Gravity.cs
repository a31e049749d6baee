using System.Numerics;

namespace Zorvane.Core.Actors;

// How the hero comes down: at the end of its actions, and in the middle of a move.
public sealed partial class CharacterActor
{
    /// <summary>What it stands on; none until it has landed once.</summary>
    SceneObject? _lastCollidedObject;

    public override void UpdateGravity(Action? callback)
    {
        var position = Object.Position;
        var landing = FindLanding(position, whileMoving: false, out var ground, out var cell);
        var isDown = MathF.Abs(position.Y - landing.Y) <= Rounding;
        if (ground == _lastCollidedObject && MathF.Abs(cell.Object.Position.Y - position.Y) <= CellHeight + 0.1f)
        {
            // It can be told to go up or down where there is only level ground.
            if (isDown)
                _y = cell.Y;
            callback?.Invoke();
            return;
        }
        var rows = (int)MathF.Ceiling((position.Y - landing.Y - Rounding) / CellHeight);
        _y = cell.Y;
        CanFall = false;
        _lastCollidedObject = ground;
        if (callback is null)
            return;
        OnCharacterFall.Raise(landing, rows, callback);
        // Coming down on a thing takes a step, however near it is.
        if (HasSurface(ground) && !isDown)
            rows = Math.Max(1, rows);
        SetTimeForAction(TimeStep * rows, callback);
    }

    /// <summary>
    /// Keeps to ground that is a little lower or higher. From a real edge it falls only in a loop, or when it has just
    /// left one: elsewhere it does so at the end of the instruction.
    /// </summary>
    public override void UpdateGravity()
    {
        if (_lastCollidedObject is null)
            return;
        var position = Object.Position;
        var landing = FindLanding(position, whileMoving: true, out var ground, out var cell);
        var isAtLoop = EnteredLoop() || _x == CurrentLoopEndX + 1;
        if (ground == _lastCollidedObject)
        {
            var above = MathF.Abs(cell.Object.Position.Y - position.Y) - CellHeight;
            if (above < -Rounding || (above < Rounding && !EnteredLoop()))
                return;
        }
        if (MathF.Abs(position.Y - landing.Y) > CellHeight - Rounding && !isAtLoop)
            return;
        _lastCollidedObject = ground;
        _y = cell.Y;
        OnCharacterFallWhileMoving.Raise(landing, 1, null);
    }

    /// <summary>Where it is once it has come down: of any size, half a cell over its feet.</summary>
    Vector3 FindLanding(Vector3 position, bool whileMoving, out SceneObject ground, out GridCell cell)
    {
        var bounds = _collider!.Bounds;
        // As wide as a gap, it falls in.
        var edge = new Vector3(bounds.Size.X / 2 - Rounding, 0, 0);
        // From within its box, however small it is; a hair higher, so that on half a block it is in the cell above.
        var from = new Vector3(position.X, MathF.Min(position.Y, bounds.Center.Y) + 0.1f, position.Z);
        // Where it really is: up and down lead a walking hero nowhere.
        var here = _gridManager!.GetCellForPosition(position)!;
        var landing = _gridManager.GetCollisionUnderPosition(
            from - edge,
            from + edge,
            from,
            here.X,
            here.Y,
            whileMoving,
            out var landedOn,
            out var fallTo
        );
        (ground, cell) = (landedOn!, fallTo!);
        if (HasSurface(ground))
            landing.Y = ground.Get<Collider>()!.Bounds.Max.Y + CellHeight / 2f;
        return landing;
    }

    /// <summary>It stands on things; but where nothing is below, or something that moves, in the middle of a cell.</summary>
    static bool HasSurface(SceneObject ground) =>
        ground.Get<GridCell>() is null && !ground.GetAbove<GridCell>()!.MoveableItem.Exists();
}
