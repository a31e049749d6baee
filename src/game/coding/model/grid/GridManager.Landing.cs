using System.Numerics;
using Zorvane.Core.Items;

namespace Zorvane.Core;

// Finding where a falling actor lands. These queries run in every frame of a move.
public sealed partial class GridManager
{
    /// <summary>
    /// Searches down from (x, y) and returns the cell above the first solid one, or the bottom cell if none is solid.
    /// Returns the start cell if it is solid itself.
    /// </summary>
    public GridCell GetLastEmptyCellInCollumn(int x, int y)
    {
        var last = GetCell(x, y);
        for (var cell = last; !cell.IsSolid(this); cell = _activeSection![cell.X, cell.Y - 1])
        {
            last = cell;
            if (cell.Y == 0)
                break;
        }
        return last;
    }

    /// <summary>
    /// Finds an actor's landing point by casting rays down from its left edge, its right edge and its centre.
    /// </summary>
    /// <param name="left">Ray origin at the actor's left edge.</param>
    /// <param name="right">Ray origin at the actor's right edge.</param>
    /// <param name="middle">Ray origin at the actor's centre.</param>
    /// <param name="x">The actor's column.</param>
    /// <param name="y">The actor's row.</param>
    /// <param name="whileMoving">True to land at a cell's centre, except on items less than a cell high.</param>
    /// <param name="landedOn">The object that the actor lands on, or the cell's object if there is no ground.</param>
    /// <param name="fallTo">The cell in which the actor lands.</param>
    /// <returns>
    /// A point on top of the ground, or a cell's centre if there is no ground or the ground is a moving item. For a
    /// moving item, that is the cell above the item's next resting position.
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
        // A ray that hits nothing has the world origin as its target, and so is measured to there.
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

    /// <summary>
    /// The result of one downward ray. Empty if the ray hit nothing, a trigger, a bullet or an object outside any cell.
    /// </summary>
    readonly record struct Landing(Vector3 Target, SceneObject? Hit, GridCell? Parent, GridCell? Cell);

    Landing Probe(Vector3 from, bool whileMoving)
    {
        if (
            World.Physics.Raycast(from, -Vector3.UnitY) is not { } hit
            || hit.Collider.IsTrigger
            || hit.Object.Get<Bullet>() is not null
            || hit.Object.GetInParents<GridCell>() is not { } parent
        )
            return default;
        var height = hit.Collider.Bounds.Size.Y;
        var above = GetCellForPosition(from)!;
        var cell = height > CellHeight ? GetCellForPosition(hit.Point)! : GetLastEmptyCellInCollumn(above.X, above.Y);
        var target = height < CellHeight || !whileMoving ? hit.Point : cell.Object.Position;
        return new Landing(target, hit.Object, parent, cell);
    }
}
