using System.Numerics;
using Zorvane.Core.Data;
using Zorvane.Core.Items;

namespace Zorvane.Core;

// Where an actor comes down that has no ground under it.
public sealed partial class GridManager
{
    /// <summary>The lowest free cell above the first solid one, going down from here; this one when it is solid itself.</summary>
    public GridCell GetLastEmptyCellInCollumn(int x, int y)
    {
        var last = GetCell(x, y);
        for (var row = last.Y; row >= 0; row--)
        {
            var cell = _cells![last.X, row];
            if (IsSolid(cell, row))
                return last;
            last = cell;
        }
        return last;
    }

    bool IsSolid(GridCell cell, int row)
    {
        if (cell.Child is not { } child || child.GetBelow<Destructable>() is { } block && !block.Enabled())
            return false;
        if (child.GetBelow<Magnetic>() is { } moving)
            return GetCellForPosition(moving.Object.Position)?.Y == row;
        return cell.Data?.Type is not (ItemType.Star or ItemType.Emblem or ItemType.EasterEgg);
    }

    /// <summary>Looks down from three points: the actor's left edge, its right edge and its middle.</summary>
    /// <param name="whileMoving">A landing is then always in the middle of a cell.</param>
    /// <param name="landedOn">What the actor comes to stand on.</param>
    /// <param name="fallTo">The cell in which it does.</param>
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
        var above = GetCellForPosition(from)!;
        var height = hit.Collider.Bounds.Size.Y;
        var cell = height > CellHeight ? GetCellForPosition(hit.Point)! : GetLastEmptyCellInCollumn(above.X, above.Y);
        var target = height < CellHeight || !whileMoving ? hit.Point : cell.Object.Position;
        return new Landing(target, hit.Object, parent, cell);
    }
}
