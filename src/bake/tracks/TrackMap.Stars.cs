using System.Numerics;
using Zorvane.Racing;

namespace Bake.Tracks;

// The stars of a shipped track lead a driver from side to side, away from the way that an untouched car takes.
public sealed partial class TrackMap
{
    // The spline points in a row of stars, and the empty ones in which the driver changes sides.
    const int MinRow = 6;
    const int MaxRow = 10;
    const int RowGap = 2;

    /// <summary>The share of rows that lie in the way of an untouched car, which should get something too.</summary>
    const float Gifts = 0.2f;

    /// <summary>The spline points without stars after the start, and after the road has come down.</summary>
    const int StarRunUp = 5;

    // An untouched car leaves a bend at its outer wall, and drifts back across the road. In lanes, and in lanes per cell.
    const float BendDrift = 1.75f;
    const float DriftPerCell = 0.35f;

    /// <summary>Lays stars along the inside of bends, and in rows on the straights. Lanes count from left to right.</summary>
    static void PlaceTrail(ItemGenerator items, List<RacingTrackPathItem> path, Random random)
    {
        var (idle, bend, left, row, lane, startsInside, isGift) = (0f, 0, 0, 0, 1, false, true);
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
                (lane, left) = (-bend, 0);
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

            if (!isBend)
            {
                if (left == 0)
                {
                    isGift = i < 2 * StarRunUp || random.NextSingle() < Gifts;
                    var way = idle - bend * DriftPerCell / 2;
                    lane =
                        isGift ? (int)MathF.Round(Math.Clamp(way, -1, 1))
                        : MathF.Abs(way) > 0.1f ? -MathF.Sign(way)
                        : lane > 0 ? -1
                        : 1;
                    row = random.Next(MinRow, MaxRow + 1);
                    left = row + RowGap;
                }
                if (--left < RowGap)
                    continue;
                isMega = !isGift && left == RowGap + row / 2;
            }
            var direction = items.Spline.DirectionAt(i);
            var point = ItemGenerator.InLane(items.PointAt(i), direction, lane);
            if (!items.Obstacles.Exists(at => Vector3.Distance(at.position.Vector(), point) < ItemGenerator.Clearance))
                (isMega ? items.MegaStars : items.Stars).Add(new(point, direction));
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
