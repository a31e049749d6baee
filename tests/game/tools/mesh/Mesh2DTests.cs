/*
 * Checks how Mesh2D turns outlines into filled shapes, how it queues requests, and how shapes are
 * united and subtracted. Built and Box supply red shapes for the tests that need one at once, and
 * the others call Build themselves and watch its callback. A refused outline gets no callback but
 * logs an error, which a test has to take from the TestWorld.
 */
using System.Numerics;
using MeshTools;

namespace Zorvane.Tests;

public sealed class Mesh2DTests : IDisposable
{
    static readonly Color _red = new(1, 0, 0);

    readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void A_square_is_two_front_facing_triangles_and_a_rebuild_without_a_colour_is_white()
    {
        var square = Built(Box(0, 0, 1, 1));
        Assert.Equal(("DrawnObject", 1, 6), (square.Name, square.Area, square.Mesh.Vertices.Length));
        Assert.Equal(MeshUtils.Vector3ToVector2(square.Mesh.Vertices), square.Mesh.Uvs);
        Assert.All(square.Mesh.Normals, normal => Assert.Equal(-Vector3.UnitZ, normal));

        (Mesh2D.Instance.UseBoundingBoxUVs, Mesh2D.Instance.UVBounds) = (false, new Vector2(8));
        Mesh2D.Instance.ReBuild(square.Object, Box(5, 5, 2, 4), null);
        Assert.Equal((Color.White, 8), (square.Mesh.Colors[0], square.Area));
        // UVs are measured from the box's own corner and divided by UVBounds, so a 2 by 4 box
        // reaches 2/8 and 4/8 although it stands at 5,5.
        Assert.Equal(new Vector2(0.25f, 0.5f), square.Mesh.Uvs.Aggregate(Vector2.Max));
    }

    [Fact]
    public void Random_outlines_are_either_filled_exactly_or_refused()
    {
        var random = new Random(1);
        for (var i = 0; i < 2000; i++)
        {
            // Sorted by angle about the origin, an outline doesn't cross itself if it surrounds the origin.
            List<Vector2> points = [new(9, 0), new(0, 9), new(-9, 0), new(0, -9)];
            points.AddRange(
                Enumerable.Range(0, i % 12).Select(_ => new Vector2(random.Next(-9, 10), random.Next(-9, 10)))
            );
            // Two points at the same angle would make the sorted outline run back over itself, so
            // one of them is dropped.
            points = [.. points.Where(p => p != Vector2.Zero).DistinctBy(Angle)];
            var isSimple = i % 2 == 0;
            // Indexes divisible by 4 run anticlockwise and the other even ones clockwise, so both
            // windings are covered.
            if (isSimple)
                points = [.. points.OrderBy(p => i % 4 == 0 ? Angle(p) : -Angle(p))];

            Shape? shape = null;
            Mesh2D.Instance.Build(points, built => shape = built);
            // A refusal is allowed for unsorted outlines alone. Those may also happen not to cross
            // themselves, so being filled is no failure for them.
            if (shape is null)
            {
                Assert.False(isSimple, string.Join(' ', points));
                _test.TakeError();
                continue;
            }
            var probe = new Vector2(random.NextSingle(), random.NextSingle()) * 18 - new Vector2(9);
            var covering = shape
                .Polygon!.Corners.Chunk(3)
                .Count(triangle => MeshUtils.IsPointInPolygon(triangle, probe));
            // Counting the triangles over a random point finds gaps as 0 and overlaps as 2, where
            // exactly 1 is expected inside.
            Assert.Equal(MeshUtils.IsPointInPolygon(points, probe) ? 1 : 0, covering);
            shape.Object.Destroy(immediately: true);
        }

        static float Angle(Vector2 p) => MathF.Round(MathF.Atan2(p.Y, p.X), 4);
    }

    [Fact]
    public void Requests_complete_in_order_on_the_main_thread_past_those_that_are_dropped()
    {
        var mainThread = Environment.CurrentManagedThreadId;
        Action<Shape> Record(string name) =>
            _ => _test.Events.Add(Environment.CurrentManagedThreadId == mainThread ? name : "wrong-thread");
        Vector2[] bowTie = [new(0, 0), new(1, 1), new(1, 0), new(0, 1)];

        Mesh2D.Instance.Build(Box(0, 0, 1, 1), Record("threaded"), useThread: true);
        Mesh2D.Instance.Build(Box(0, 0, 1, 1)[..3], Record("short"));
        Mesh2D.Instance.Build(bowTie, Record("crossed"), useThread: true);
        Mesh2D.Instance.Build(Box(0, 0, 1, 1), Record("last"));
        // Even the requests without a thread have to wait, because a threaded one is ahead of
        // them. The three-point outline and the bow tie get no callback and must not hold up the
        // last request.
        Assert.Empty(_test.Events);
        _test.Frames(10);
        Assert.Equal("threaded last", _test.TakeEvents());
        Assert.Contains("crosses itself", _test.TakeError());
    }

    [Fact]
    public void A_union_takes_in_the_second_shape_where_it_stands()
    {
        var (first, second) = (Built(Box(0, 0, 2, 2)), Built(Box(0, 0, 2, 2)));
        second.Object.Position = new Vector3(1, 1, 0);
        // Shifted by 1,1, the two squares overlap in one unit square and their union has 8 corners
        // in a 3 by 3 box. The second shape keeps its own size.
        Assert.Equal(8, first.Add(second).Count);
        Assert.Equal((new Vector2(3), _red, new Vector2(2)), (first.BoundingBox, first.Col, second.BoundingBox));
    }

    [Fact]
    public void A_difference_leaves_a_shape_for_each_piece()
    {
        var bar = Built(Box(0, 0, 5, 1));
        List<Shape> pieces = [];
        bar.Subtract(Built(Box(1, -1, 1, 3)), pieces.Add);
        Assert.Same(bar, pieces[0]);
        Assert.Equal([1, 3], pieces.Select(piece => piece.Area).Order());

        var square = Built(Box(0, 0, 2, 2));
        // This outline covers the part of the square above its diagonal, which leaves the triangle
        // 0,0 2,0 2,2.
        square.Subtract(Built([new(-1, -1), new(3, 3), new(-1, 3), new(-2, 1)]));
        Assert.Equal(3, square.Mesh.Vertices.Length);

        Assert.Empty(square.Subtract(Built(Box(-1, -1, 9, 9)), _ => Assert.Fail("Nothing is left to report.")));
        _test.Frames(1);
        Assert.False(square.Exists());
    }

    static Vector2[] Box(float x, float y, float width, float height) =>
        [new(x, y), new(x + width, y), new(x + width, y + height), new(x, y + height)];

    /// <summary>
    /// Relies on Build calling back before it returns, as it does here with no threaded request
    /// waiting.
    /// </summary>
    static Shape Built(Vector2[] outline)
    {
        Shape? shape = null;
        Mesh2D.Instance.Build(outline, built => shape = built, _red);
        return shape!;
    }
}
