using System.Numerics;

namespace Zorvane.Core.Actors;

// Gravity for the hero: falling at the end of an instruction and in the middle of a move.
public sealed partial class CharacterActor
{
    /// <summary>The object that the hero stands on; null until the first landing after a reset.</summary>
    SceneObject? _lastCollidedObject;

    public override void UpdateGravity(Action? callback)
    {
        var position = Object.Position;
        var landing = FindLanding(position, whileMoving: false, out var ground, out var cell);
        var hasLanded = MathF.Abs(position.Y - landing.Y) <= Rounding;
        if (ground == _lastCollidedObject && MathF.Abs(cell.Object.Position.Y - position.Y) <= CellHeight + 0.1f)
        {
            // An up or down move changes _y even on level ground, so take the real row again.
            if (hasLanded)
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
        // Landing on an item takes at least one tick, however short the drop.
        if (HasSurface(ground) && !hasLanded)
            rows = Math.Max(1, rows);
        SetTimeForAction(TimeStep * rows, callback);
    }

    /// <summary>
    /// Makes the hero follow ground that is slightly lower or higher. The hero drops a full cell or more in mid-move
    /// only in a loop or right after one; elsewhere the fall waits for the end of the instruction.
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

    /// <summary>Returns the hero's position after landing, which is half a cell above the ground at any size.</summary>
    Vector3 FindLanding(Vector3 position, bool whileMoving, out SceneObject ground, out GridCell cell)
    {
        var bounds = _collider!.Bounds;
        // Slightly narrower than the collider, so that the hero falls into a gap of exactly its own width.
        var edge = new Vector3(bounds.Size.X / 2 - Rounding, 0, 0);
        // Start inside the collider, however small it is. The extra 0.1 puts a hero on a half block in the upper cell.
        var from = new Vector3(position.X, MathF.Min(position.Y, bounds.Center.Y) + 0.1f, position.Z);
        // Use the real cell, not _y: up and down moves don't change a walking hero's height.
        var currentCell = _gridManager!.GetCellForPosition(position)!;
        var landing = _gridManager.GetCollisionUnderPosition(
            from - edge,
            from + edge,
            from,
            currentCell.X,
            currentCell.Y,
            whileMoving,
            out var landedOn,
            out var fallTo
        );
        (ground, cell) = (landedOn!, fallTo!);
        if (HasSurface(ground))
            landing.Y = ground.Require<Collider>().Bounds.Max.Y + CellHeight / 2f;
        return landing;
    }

    /// <summary>
    /// Returns true if the hero lands on top of this object. For an empty cell or a moving item, the hero lands at a
    /// cell's centre instead.
    /// </summary>
    static bool HasSurface(SceneObject ground) =>
        ground.Get<GridCell>() is null && !ground.RequireInParents<GridCell>().MoveableItem.Exists();
}
