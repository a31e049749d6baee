using System.Numerics;
using Zorvane.Racing;

namespace Bake.Tracks;

// The stars of a shipped track lead a driver from side to side, away from the way that an untouched car takes.
public sealed partial class TrackMap
{
    // The spline points in a row of stars, and those over which the trail crosses to the next row's lane.
    const int MinRow = 6;
    const int MaxRow = 10;
    const int Crossing = 4;

    /// <summary>The share of rows that lie in the way of an untouched car, which should get something too.</summary>
    const float Gifts = 0.2f;

    /// <summary>The spline points without stars after the start, and after the road has come down.</summary>
    const int StarRunUp = 5;

    // An untouched car leaves a bend at its outer wall, and drifts back across the road. In lanes, and in lanes per cell.
    const float BendDrift = 1.75f;
    const float DriftPerCell = 0.35f;

    /// <summary>A row of stars on a straight. The trail first crosses to its lane.</summary>
    /// <param name="End">The spline point behind its last star.</param>
    /// <param name="Length">The number of its stars that lie in its lane.</param>
    /// <param name="From">The lane that the trail comes from.</param>
    readonly record struct StarRow(int End, int Length, int Lane, int From, bool IsGift)
    {
        public float LaneAt(int point) =>
            float.Lerp(Lane, From, MathF.Max((End - point - Length - 0.5f) / Crossing, 0));

        public bool HasMegaStarAt(int point) => !IsGift && Length >= MinRow && point == End - 1 - Length / 2;
    }

    /// <summary>
    /// Lays stars along the inside of bends, and on the straights in rows that lead to the objectives. Lanes count from
    /// left to right.
    /// </summary>
    static void PlaceTrail(ItemGenerator items, List<RacingTrackPathItem> path, Random random)
    {
        var objectives = items.Objectives.ConvertAll(ObjectiveAt);
        var (idle, bend, lane, startsInside, row) = (0f, 0, 0, false, default(StarRow));
        for (var i = 0; i < items.Spline.Points.Count; i++)
        {
            var cell = 1 + i / TrackSpline.PointsPerCell;
            var isBend = BendOf(path, cell) != 0;
            var isMega = false;
            if (isBend)
            {
                bend = BendOf(path, cell);
                if (i % TrackSpline.PointsPerCell == 0)
                    startsInside = idle * bend < 0;
                (lane, row) = (-bend, default);
                if (i % TrackSpline.PointsPerCell == TrackSpline.PointsPerCell - 1)
                    idle = bend * BendDrift;
                // An untouched car may come in along the inner wall.
                if (startsInside && i % TrackSpline.PointsPerCell < Middle)
                    continue;
                // No car gets to the inside of a bend's middle unless it is steered.
                isMega = !startsInside && i % TrackSpline.PointsPerCell == Middle;
            }
            else if (i % TrackSpline.PointsPerCell == 0)
                idle -= bend * DriftPerCell;
            if (i < StarRunUp || HeightAt(i - StarRunUp) > HeightAt(i))
                continue;

            var place = (float)lane;
            if (!isBend)
            {
                if (i >= row.End)
                    row = NextRow(i, idle - bend * DriftPerCell / 2);
                (lane, place, isMega) = (row.Lane, row.LaneAt(i), row.HasMegaStarAt(i));
            }
            var direction = items.Spline.DirectionAt(i);
            var point = items.PointAt(i) + TrackSpline.Side(direction) * (place * TrackSpline.LaneOffset);
            if (!items.Obstacles.Exists(at => Vector3.Distance(at.position.Vector(), point) < ItemGenerator.Clearance))
                (isMega ? items.MegaStars : items.Stars).Add(new(point, direction));
        }

        // Leads to the next objective if there is one, and otherwise to the side where the untouched car is not.
        StarRow NextRow(int start, float idleLane)
        {
            var isGift = start < 2 * StarRunUp || random.NextSingle() < Gifts;
            var length = random.Next(MinRow, MaxRow + 1);
            var next = objectives.FindIndex(at => at.Point >= start && at.Point < start + Crossing + length);
            if (next >= 0)
            {
                var (end, side) = (objectives[next].Point + 2, objectives[next].Lane);
                return new(end, Math.Max(end - start - (side == lane ? 0 : Crossing), 1), side, lane, IsGift: false);
            }
            var to =
                isGift ? (int)MathF.Round(Math.Clamp(idleLane, -1, 1))
                : MathF.Abs(idleLane) > 0.1f ? -MathF.Sign(idleLane)
                : lane > 0 ? -1
                : 1;
            return new(start + length + (to == lane ? 0 : Crossing), length, to, lane, isGift);
        }

        (int Point, int Lane) ObjectiveAt(RacingItemPositionData objective)
        {
            items.Spline.ClampToLanes(objective.position.Vector(), out var index);
            var offset = objective.position.Vector() - items.Spline.Points[index];
            var side = TrackSpline.Side(items.Spline.DirectionAt(index));
            return (index, (int)MathF.Round(Vector3.Dot(offset, side) / TrackSpline.LaneOffset));
        }

        float HeightAt(int index) => path[1 + Math.Max(index, 0) / TrackSpline.PointsPerCell].ExitHeight;
    }

    /// <summary>Returns 1 for a left bend, -1 for a right bend, and otherwise 0.</summary>
    static int BendOf(List<RacingTrackPathItem> path, int cell)
    {
        if (cell < 1 || cell > path.Count - 2)
            return 0;
        var turn = Vector3.Cross(
            path[cell].Position - path[cell - 1].Position,
            path[cell + 1].Position - path[cell].Position
        );
        return MathF.Abs(turn.Z) < 1e-4f ? 0 : MathF.Sign(turn.Z);
    }
}
