using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core.Actors;

// Probes that look ahead of a move. The instructions don't use them: they move, and collide on the way.
public abstract partial class BaseActor
{
    /// <summary>Returns true if something solid is in the way along the row that a move would end in.</summary>
    /// <param name="point">Where the actor would stop: at the target cell, or against the obstacle.</param>
    public bool CheckForHorizontalCollisionBeforeMove(
        int xDir,
        int yDir,
        out Vector3 point,
        out Collidable? collidable
    ) =>
        Probe(
            _gridManager!.GetCellPosition(_x, _y + yDir),
            _gridManager.GetCellPosition(_x + xDir, _y + yDir),
            out point,
            out collidable
        );

    /// <summary>Returns true if something solid is in the way along the actor's column.</summary>
    public bool CheckForVerticalCollisionBeforeMove(int yDir, out Vector3 point, out Collidable? collidable) =>
        Probe(
            _gridManager!.GetCellPosition(_x, _y),
            _gridManager.GetCellPosition(_x, _y + yDir),
            out point,
            out collidable
        );

    bool Probe(Vector3 from, Vector3 to, out Vector3 point, out Collidable? collidable)
    {
        List<Hit> hits = [];
        if (from != to)
            World.Physics.Raycast(from, to - from, hits, Vector3.Distance(from, to));
        foreach (var hit in hits)
        {
            collidable = hit.Object.Get<Collidable>();
            if (collidable is null)
                continue;
            point = hit.Point + hit.Normal * (_collider?.Bounds.Size.X ?? 0) / 2;
            return true;
        }
        (point, collidable) = (to, null);
        return false;
    }
}
