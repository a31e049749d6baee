using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core;

// Where an actor comes down that has no ground under it. Asked in every frame of a move.
public sealed partial class GridManager
{
    /// <summary>The lowest free cell above the first solid one, going down from here; this one when it is solid itself.</summary>
    public GridCell GetLastEmptyCellInCollumn(int x, int y)
    {
        var last = GetCell(x, y);
        for (var cell = last; !cell.IsSolid(this); cell = _shown![cell.X, cell.Y - 1])
        {
            last = cell;
            if (cell.Y == 0)
                break;
        }
        return last;
    }

    /// <summary>Looks down from three points: the actor's left edge, its right edge and its middle.</summary>
    /// <param name="left">The point at the left edge.</param>
    /// <param name="right">The point at the right edge.</param>
    /// <param name="middle">The actor's own place.</param>
    /// <param name="x">The actor's column.</param>
    /// <param name="y">The actor's row.</param>
    /// <param name="whileMoving">A landing is then always in the middle of a cell, but on items lower than one.</param>
    /// <param name="landedOn">What the actor comes to stand on.</param>
    /// <param name="fallTo">The cell in which it does.</param>
    /// <returns>
    /// A point on top of what it lands on, or the middle of a cell: on an item that moves to and fro, where that will rest,
    /// and where there is nothing to land on.
    /// </returns>
    public Vector3 GetCollisionUnderPosition(
        Vector3 left,
        Vector3 right,
        Vector3 middle,
        int x,
        int y,
        bool whileMoving,
        out SceneObject? landedOn,
        out GridCell? fallTo
    )
    {
        var (first, second, third) = (Probe(left, whileMoving), Probe(right, whileMoving), Probe(middle, whileMoving));
        // A look that finds nothing counts as far as the middle of the world is away.
        var (d1, d2, d3) = (
            Vector3.Distance(left, first.Target),
            Vector3.Distance(right, second.Target),
            Vector3.Distance(middle, third.Target)
        );
        var landing =
            first.Hit is not null && d1 < d2 && d1 < d3 ? first
            : second.Hit is not null && d2 < d1 && d2 < d3 ? second
            : third;
        if (landing.Hit is null)
        {
            fallTo = GetLastEmptyCellInCollumn(x, y);
            landedOn = fallTo.Object;
            return fallTo.Object.Position;
        }
        landedOn = landing.Hit;
        fallTo = landing.Cell;
        if (landing.Parent!.MoveableItem.OrNull() is not { } moving)
            return landing.Target;
        var rest = GetCellForPosition(moving.TargetPosition)!;
        fallTo = GetCell(rest.X, rest.Y + 1);
        return fallTo.Object.Position;
    }

    /// <summary>What one look down found; nothing for a trigger, a bullet, or what belongs to no cell.</summary>
    readonly record struct Landing(Vector3 Target, SceneObject? Hit, GridCell? Parent, GridCell? Cell);

    Landing Probe(Vector3 from, bool whileMoving)
    {
        if (
            World.Physics.Ray(from, -Vector3.UnitY) is not { } hit
            || hit.Collider.IsTrigger
            || hit.Object.Get<Bullet>() is not null
            || hit.Object.GetAbove<GridCell>() is not { } parent
        )
            return default;
        var height = hit.Collider.Bounds.Size.Y;
        var above = GetCellForPosition(from)!;
        var cell = height > CellHeight ? GetCellForPosition(hit.Point)! : GetLastEmptyCellInCollumn(above.X, above.Y);
        var target = height < CellHeight || !whileMoving ? hit.Point : cell.Object.Position;
        return new Landing(target, hit.Object, parent, cell);
    }
}
