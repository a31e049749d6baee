using System.Numerics;
using SkiaSharp;
using static System.Math;

namespace Zorvane.Racing;

public readonly partial record struct Pen
{
    /// <summary>Ink of full width is left out of levels of detail that are coarser than this.</summary>
    const double InkTolerance = 0.17;

    public Pen Ball(Paint paint, double radius) => Ball(paint, radius, radius, radius);

    public Pen Ball(Paint paint, double x, double y, double z) => Box(paint, x, y, z, 1);

    /// <summary>Adds a rounded box by its half extents. Roundness 0.25 gives a brick, 0.6 a loaf and 1 a ball.</summary>
    public Pen Box(Paint paint, double x, double y, double z, double roundness = 0.35)
    {
        var radius = Max(x, Max(y, z));
        if (radius >= Tolerance * 2)
        {
            var steps = roundness < 1 ? Max(8, Segments(radius) / 4 * 4) : Segments(radius);
            // A shape that is thin in z has its poles on its flat sides, so that its rim gets all the segments.
            var isUpright = z < Min(x, y);
            AddSolid(
                paint,
                steps / 2,
                steps,
                (row, column) =>
                {
                    var (latitude, longitude) = (SinCos(Tau * row / steps), SinCos(Tau * column / steps));
                    var (ring, pole) = (Swell(latitude.Sin), Swell(latitude.Cos));
                    var (a, b) = (ring * Swell(longitude.Cos), ring * Swell(longitude.Sin));
                    return isUpright ? Vector(a * x, b * y, pole * z) : Vector(a * x, pole * y, b * z);
                }
            );
        }
        return this with { Radii = Vector(x, y, z) };

        double Swell(double value) => Abs(value) < 1e-9 ? 0 : Sign(value) * Pow(Abs(value), roundness);
    }

    /// <summary>Revolves a profile about y. It runs from the axis to the axis, and its corners are rounded.</summary>
    public void Lathe(Paint paint, params (double Radius, double Y)[] profile) => Lathe(paint, paint, 1, profile);

    /// <summary>Revolves a profile about y, in an even number of upright stripes of two paints.</summary>
    public void Lathe(Paint paint, Paint stripePaint, int stripes, params (double Radius, double Y)[] profile)
    {
        var smooth = Polyline.Smooth([.. profile.Select(p => new Vector4(Vector(p.Radius, p.Y, 0), 0))]);
        var line = Polyline.Simplify(smooth, Tolerance);
        var stripeWidth = (int)Ceiling((double)Segments(profile.Max(p => p.Radius)) / stripes);
        var steps = stripeWidth * stripes;
        var grid = Grid(line.Count - 1, steps, (row, column) => OnCircle(line[row].X, line[row].Y, column, steps));
        _mesh.AddSolid(grid, steps + 1, paint, stripePaint, stripeWidth, VisibleInk);
    }

    /// <summary>Adds a torus about y.</summary>
    public void Ring(Paint paint, double radius, double thickness)
    {
        if (thickness < Tolerance / 2)
            return;
        var (along, across) = (Segments(radius + thickness), Segments(thickness));
        AddSolid(
            paint,
            across,
            along,
            (row, column) =>
            {
                var (sine, cosine) = SinCos(Tau * (row % across) / across);
                return OnCircle(radius + thickness * cosine, thickness * sine, column, along);
            }
        );
    }

    /// <summary>Adds a tube with round ends that curves from its first point past the others to its last.</summary>
    public void Tube(Paint paint, params (double X, double Y, double Z, double Radius)[] points)
    {
        var thickest = points.Max(p => p.Radius);
        if (thickest < Tolerance / 2)
            return;
        var smooth = Polyline.Smooth([.. points.Select(p => new Vector4(Vector(p.X, p.Y, p.Z), (float)p.Radius))]);
        var line = Polyline.Simplify(smooth, Tolerance);
        var steps = Segments(thickest);
        var capRows = steps < 6 ? 1 : Max(2, steps / 4);
        var rings = new List<(Vector3 Center, Vector3 Side, Vector3 Up)>();
        // Any direction that no tube starts along.
        var side = Vector(0.31, 0.9, 0.29);
        for (var i = 0; i < line.Count; i++)
        {
            var forward = Vector3.Normalize((line[Min(i + 1, line.Count - 1)] - line[Max(i - 1, 0)]).AsVector3());
            side = Vector3.Normalize(side - forward * Vector3.Dot(side, forward));
            for (var row = i == 0 ? -capRows : 0; row <= (i == line.Count - 1 ? capRows : 0); row++)
            {
                var (along, across) = SinCos(PI / 2 * row / capRows);
                var spoke = side * (float)across * line[i].W;
                var center = line[i].AsVector3() + forward * (float)along * line[i].W;
                rings.Add((center, spoke, Vector3.Cross(forward, spoke)));
            }
        }
        AddSolid(
            paint,
            rings.Count - 1,
            steps,
            (row, column) =>
            {
                var unit = OnCircle(1, 0, column, steps);
                return rings[row].Center + rings[row].Side * unit.X + rings[row].Up * unit.Z;
            }
        );
    }

    /// <summary>Adds a tube of one radius, in model units, past the positions of other pens.</summary>
    public void Tube(Paint paint, double radius, IEnumerable<Pen> path) =>
        (this with { Transform = Matrix4x4.Identity }).Tube(
            paint,
            [.. path.Select(pen => pen.Point()).Select(p => ((double)p.X, (double)p.Y, (double)p.Z, radius))]
        );

    /// <summary>Adds a straight tube that rises along y.</summary>
    public void Pole(Paint paint, double height, double radius) =>
        Tube(paint, (0, 0, 0, radius), (0, height, 0, radius));

    /// <summary>Adds the young fern: a stalk that rises along y and curls towards x.</summary>
    public void Curl(Paint paint, double stalk, double radius, double thickness)
    {
        var points = new List<(double, double, double, double)>();
        if (stalk > 0)
            points.AddRange((radius * 0.3, 0, 0, thickness * 1.2), (0, stalk * 0.6, 0, thickness * 1.1));
        for (var i = 0; i <= 12; i++)
        {
            var (angle, reach) = (i * PI / 4, radius * (1 - i / 15.0));
            points.Add((radius - reach * Cos(angle), stalk + reach * Sin(angle), 0, thickness * (1 - i / 50.0)));
        }
        Tube(paint, [.. points]);
    }

    /// <summary>
    /// Adds an SVG path, inflated like a pillow and facing z. 100 of its units are <paramref name="size"/>. All of its
    /// outline must be visible from its point (0, 0).
    /// </summary>
    public void Pillow(Paint paint, string outline, double size, double thickness)
    {
        const int samples = 160;
        if (size < Tolerance * 3)
            return;
        using var path = SKPath.ParseSvgPathData(outline);
        using var measure = new SKPathMeasure(path, forceClosed: true);
        var points = new Vector4[samples + 1];
        for (var i = 0; i <= samples; i++)
        {
            var point = measure.GetPosition(measure.Length * (i % samples) / samples);
            points[i] = new Vector4(point.X, -point.Y, 0, 0) * (float)size / 100;
        }
        var rim = Polyline.Simplify(points, Tolerance / 2);
        var steps =
            thickness < Tolerance ? 2
            : thickness < Tolerance * 4 ? 4
            : 8;
        AddSolid(
            paint,
            steps,
            rim.Count - 1,
            (row, column) =>
            {
                var (sine, cosine) = SinCos(PI * row / steps);
                return Vector(rim[column].X * sine, rim[column].Y * sine, cosine * thickness);
            }
        );
    }

    /// <summary>Adds a flat ellipse that faces y. A wobble of about 0.1 makes it a puddle.</summary>
    public void Patch(Paint paint, double x, double z, double wobble = 0)
    {
        if (Max(x, z) < Tolerance * 1.5)
            return;
        var steps = Segments(Max(x, z)) * (wobble > 0 ? 3 : 2);
        var grid = Grid(
            1,
            steps,
            (row, column) =>
            {
                var angle = Tau * (column % steps) / steps;
                var reach = row * (1 + wobble * (Sin(angle * 3 + x * 7) + 0.6 * Sin(angle * 5 + z * 11)));
                return Vector(x * Cos(angle) * reach, 0, z * Sin(angle) * reach);
            }
        );
        _mesh.AddSheet(grid, steps + 1, paint, Direction(Vector3.UnitY));
    }

    /// <summary>Adds a flat rectangle that faces y, by its half extents.</summary>
    public void Tile(Paint paint, double x, double z) => Strip(paint, [At(0, 0, -z), At(0, 0, z)], -x, x);

    /// <summary>Adds a flat band that faces y, between two x coordinates of a row of pens.</summary>
    public static void Strip(Paint paint, IReadOnlyList<Pen> row, double left, double right, double lift = 0) =>
        row[0]
            ._mesh.AddSheet(
                [.. row.SelectMany(pen => new[] { pen.Point(left, lift), pen.Point(right, lift) })],
                2,
                paint,
                row[row.Count / 2].Direction(Vector3.UnitY)
            );

    float VisibleInk => InkWidth * InkTolerance < _tolerance ? 0 : InkWidth;

    /// <summary>Returns the even number of segments that a circle needs to stay within the tolerance.</summary>
    int Segments(double radius)
    {
        var least =
            radius < Tolerance * 2 ? 4
            : radius < Tolerance * 3.5 ? 6
            : radius < Tolerance * 8 ? 8
            : 12;
        return Clamp((int)Ceiling(PI / Sqrt(2 * Tolerance / radius) / 2) * 2, least, 40);
    }

    void AddSolid(Paint paint, int rows, int columns, Func<int, int, Vector3> point) =>
        _mesh.AddSolid(Grid(rows, columns, point), columns + 1, paint, paint, columns, VisibleInk);

    /// <summary>Returns the corners of a grid of cells, row by row, in model space.</summary>
    Vector3[] Grid(int rows, int columns, Func<int, int, Vector3> point)
    {
        var grid = new Vector3[(rows + 1) * (columns + 1)];
        for (var i = 0; i < grid.Length; i++)
            grid[i] = Vector3.Transform(point(i / (columns + 1), i % (columns + 1)), Transform);
        return grid;
    }

    static Vector3 OnCircle(double radius, double y, int step, int steps)
    {
        var (sine, cosine) = SinCos(Tau * (step % steps) / steps);
        return Vector(radius * cosine, y, radius * sine);
    }
}
