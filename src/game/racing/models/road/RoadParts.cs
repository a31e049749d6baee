using System.Numerics;
using static System.Math;
using static Zorvane.Racing.Paint;
using static Zorvane.Racing.RoadShape;

namespace Zorvane.Racing;

/// <summary>Returns a pen on the road's centre line, facing along it, at a fraction of the way through a piece.</summary>
delegate Pen RoadCurve(double u);

/// <summary>The curves that roads follow, and the surfaces, walls and ornaments that can be laid along any of them.</summary>
static class RoadParts
{
    public const double WallRadius = 0.3;

    /// <summary>A car's wheels reach a little beyond its collider, so the walls stand back by as much.</summary>
    public const double WallOffset = HalfWidth + WallRadius + 0.06;

    /// <summary>Half the width of the harbour's quay.</summary>
    public const double QuayEdge = 4.6;

    /// <summary>The height of paint on the road.</summary>
    public const double Marking = 0.012;

    /// <summary>Walls float by the width of their ink, which the road would hide.</summary>
    const double WallHeight = WallRadius + 0.06;

    public static readonly Paint[] FlagPaints = [Sun, Coral, Sky, Grape];

    public static RoadCurve Straight(Pen pen) => u => pen.At(0, 0, (u - 0.5) * CellSize);

    public static RoadCurve RightTurn(Pen pen) =>
        u => pen.At(BendRadius, 0, -BendRadius).Rotate(0, u * 90, 0).At(-BendRadius, 0, 0);

    public static RoadCurve Slope(Pen pen, Func<float, float> profile) =>
        u =>
        {
            const float step = 0.001f;
            var gradient = (profile((float)u + step) - profile((float)u - step)) / (2 * step * CellSize);
            return pen.At(0, profile((float)u), (u - 0.5) * CellSize).Rotate(-Atan(gradient) * 180 / PI, 0, 0);
        };

    public static Pen[] Sample(RoadCurve curve, double from, double to, int steps) =>
        [.. Enumerable.Range(0, steps + 1).Select(i => curve(from + (to - from) * i / steps))];

    /// <summary>Lays the world's road on the ground. Its bands lie side by side, so no pixel is shaded twice.</summary>
    public static void Surface(RoadCurve curve, int steps, int dashes)
    {
        var row = Sample(curve, 0, 1, steps);
        var road = ThemeStyle.Of(row[0].Theme).Road;
        Pen.Strip(road, row, -0.6, 0.6);
        foreach (var side in new[] { -1, 1 })
        {
            Pen.Strip(road.Mixed(road.Lit, 0.35f), row, side * 0.6, side * 2.0);
            Pen.Strip(road, row, side * 2.0, side * 2.9);
            Pen.Strip(road.Shaded, row, side * 2.9, side * WallOffset);
            Shoulder(row, side);
        }
        for (var i = 0; i < dashes; i++)
            curve((i + 0.5) / dashes).At(0, Marking * 2, 0).Patch(White, 0.11, 0.55);
        if (row[0].Theme == RaceTheme.Harbour)
            Paving(curve, road.Mixed(road.Shaded, 0.4f));
        else
            Speckles(curve, row[0].Theme == RaceTheme.Snow ? road.Lit : road.Mixed(road.Shaded, 0.7f));
    }

    /// <summary>Lays what lies beyond a wall: its shadow on the land, or the quay with its face down to the sea.</summary>
    public static void Shoulder(Pen[] row, int side)
    {
        var style = ThemeStyle.Of(row[0].Theme);
        if (row[0].Theme != RaceTheme.Harbour)
        {
            Pen.Strip(style.Ground.Shaded, row, side * WallOffset, side * (WallOffset + 0.55));
            return;
        }
        Pen.Strip(Quay.Shaded, row, side * WallOffset, side * (WallOffset + 0.4));
        Pen.Strip(Quay, row, side * (WallOffset + 0.4), side * (QuayEdge - 0.3));
        Pen.Strip(Quay.Lit, row, side * (QuayEdge - 0.3), side * QuayEdge);
        var face = Array.ConvertAll(row, pen => pen.At(side * QuayEdge, 0, 0).Rotate(0, 0, -90 * side));
        Pen.Strip(Quay.Shaded, face, 0, side * 0.6);
        Pen.Strip(Stone, face, side * 0.6, side * -style.FloorLevel);
        Pen.Strip(Foam, row, side * QuayEdge, side * (QuayEdge + 0.35), style.FloorLevel + 0.02);
    }

    /// <summary>Lays both walls. Even counts let the pattern continue in the next piece.</summary>
    public static void Walls(RoadCurve curve, int left, int right)
    {
        Bolsters(u => curve(u).At(-WallOffset, 0, 0), left, startsPale: false);
        Bolsters(u => curve(u).At(WallOffset, 0, 0), right, startsPale: true);
    }

    /// <summary>Lays a row of bolsters in the world's two wall paints.</summary>
    public static void Bolsters(RoadCurve line, int count, bool startsPale)
    {
        var pen = line(0);
        var style = ThemeStyle.Of(pen.Theme);
        var points = Array.ConvertAll(Sample(line, 0, 1, 16), at => at.Point());
        var cap = WallRadius * 0.8 / points.Zip(points.Skip(1), Vector3.Distance).Sum();
        for (var i = 0; i < count; i++)
        {
            var paint = i % 2 == 0 == startsPale ? style.PaleWall : style.Wall;
            var (from, to) = ((double)i / count + cap, (i + 1.0) / count - cap);
            pen.Ink(1).Tube(paint.Matt, WallRadius, Along(from, to, WallHeight));
            // The shader's highlight would smear along a bolster, so it is painted on.
            pen.Ink(0).Tube(paint.Lit, 0.035, Along(from + cap / 2, (from + to) / 2, WallHeight + WallRadius - 0.02));
        }

        IEnumerable<Pen> Along(double from, double to, double y) =>
            Sample(line, from, to, 4).Select(at => at.At(0, y, 0));
    }

    /// <summary>Lays the wall across a pen's x axis that closes a road.</summary>
    public static void CrossWall(Pen pen) =>
        Bolsters(u => pen.At((u * 2 - 1) * (WallOffset - WallRadius), 0, 0), 3, startsPale: false);

    /// <summary>Lays a deck of planks on two beams.</summary>
    public static void Planks(RoadCurve curve)
    {
        const int count = 14;
        const double edge = WallOffset + 0.3;
        for (var i = 0; i < count; i++)
        {
            var (from, gap, to) = ((double)i / count, (i + 0.92) / count, (i + 1.0) / count);
            Pen.Strip(Wood.Mixed(Sand, i % 3 * 0.35f), Sample(curve, from, gap, 1), -edge, edge);
            Pen.Strip(Clay.Mixed(Wood, 0.3f), Sample(curve, gap, to, 1), -edge, edge);
            foreach (var side in curve((from + gap) / 2).Mirrored)
                side.At(2.7, Marking, 0).Patch(Clay, 0.06, 0.06);
        }
        var row = Sample(curve, 0, 1, 8);
        Pen.Strip(Clay.Shaded, Array.ConvertAll(row, at => at.Rotate(0, 0, 180)), -edge, edge, 0.3);
        foreach (var x in new[] { -edge, edge })
            curve(0).Ink(1).Tube(Wood.Matt, 0.28, row.Select(at => at.At(x, -0.24, 0)));
    }

    /// <summary>Adds the two piers that carry a deck, from the land or sea up to a height.</summary>
    public static void Piers(Pen pen, double top)
    {
        var style = ThemeStyle.Of(pen.Theme);
        var foot = style.FloorLevel - 0.3;
        var paint = pen.Theme switch
        {
            RaceTheme.Harbour => Quay,
            RaceTheme.Snow => Ice,
            _ => Stone,
        };
        foreach (var side in pen.Mirrored)
        {
            var rim = pen.Theme == RaceTheme.Harbour ? Foam : style.Ground.Shaded;
            side.At(3.1, style.FloorLevel + 0.055, 0).Patch(rim, 1.1, 1.1);
            side.Ink(1).At(3.1, (top + foot) / 2, 0).Box(paint.Matt, 0.6, (top - foot) / 2, 0.65, 0.42);
        }
    }

    /// <summary>
    /// Strings flags or lanterns round the outside of a bend, which shows it from afar. Arrows can't, because a bend
    /// is driven both ways. The poles stand so far back that the camera of a car at the wall doesn't meet them.
    /// </summary>
    public static void Garland(RoadCurve curve, double roadHeight = 0)
    {
        const int spans = 3;
        const double height = 2.5;
        var isSnow = curve(0).Theme == RaceTheme.Snow;
        var poleLength = height + roadHeight + 0.3 - ThemeStyle.Of(curve(0).Theme).FloorLevel;
        var count = spans * (isSnow ? 3 : 4);
        for (var i = 0; i <= spans; i++)
            Line(i).Ball(Sun, 0.16).At(0, -poleLength, 0).Pole((isSnow ? Lilac : Cream).Matt, poleLength, 0.08);
        for (var i = 0; i < count; i++)
        {
            var hook = Line((i + 0.5) * spans / count);
            if (isSnow)
                SnowProps.Lantern(hook.Scale(0.85), i % 2 == 0 ? Lamplight : Pink);
            else
                hook.Rotate(0, 90, 0).At(0, -0.28, 0).Pillow(FlagPaints[i % 4].Flat, Outlines.Bunting, 0.85, 0.03);
        }
        curve(0).Tube(Cream.Flat, 0.03, Enumerable.Range(0, spans * 4 + 1).Select(i => Line(i / 4.0)));

        Pen Line(double span) =>
            curve(0.1 + span / spans * 0.8).At(-WallOffset - 1.3, height - 0.45 * Abs(Sin(span * PI)), 0);
    }

    /// <summary>Scatters small marks, which are what shows the speed.</summary>
    static void Speckles(RoadCurve curve, Paint paint)
    {
        const int count = 16;
        var random = new Random(7);
        var stretch = curve(0).Theme == RaceTheme.Snow ? 4 : 1;
        for (var i = 0; i < count; i++)
        {
            var size = 0.07 + random.NextDouble() * 0.08;
            var spot = curve((i + 0.7) / (count + 0.4))
                .At((0.7 + random.NextDouble() * 1.9) * (i % 2 * 2 - 1), Marking, 0);
            spot.Patch(paint, size * 1.3 / Sqrt(stretch), size * stretch);
            if (i % 3 == 0)
                spot.At(0.24, 0, 0.14).Patch(paint, size * 0.6, size * 0.5);
        }
    }

    static void Paving(RoadCurve curve, Paint joint)
    {
        const int courses = 8;
        for (var i = 0; i < courses; i++)
        {
            curve((i + 0.03) / courses).At(0, Marking, 0).Tile(joint, 2.9, 0.035);
            var row = Sample(curve, (double)i / courses, (i + 1.0) / courses, 2);
            foreach (var x in i % 2 == 0 ? new[] { -2.0, -0.6, 0.6, 2.0 } : [-1.3, 1.3])
                Pen.Strip(joint, row, x - 0.022, x + 0.022, Marking);
        }
    }
}
