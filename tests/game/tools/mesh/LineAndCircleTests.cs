/*
 * Pins down the geometry of lines, circles, splines and segment crossings by comparing vertices,
 * indexes, UVs and colours with written-out values. The mesh tests build a shape through a shared
 * Instance, rebuild it and look at the same object again, while the LineGL and decorator tests put
 * their objects into the TestWorld. Both Written overloads turn points into rounded text, so an
 * expected shape reads as a list of x,y pairs.
 */
using System.Globalization;
using System.Numerics;
using MeshTools;

namespace Zorvane.Tests;

public sealed class LineAndCircleTests : IDisposable
{
    static readonly Color _red = new(1, 0, 0);
    static readonly Vector2[] _corner = [new(0, 0), new(1, 0), new(1, 1)];

    readonly TestWorld _test = new();

    public void Dispose() => _test.Dispose();

    [Fact]
    public void An_unlinked_line_has_a_quad_for_each_segment_and_keeps_a_new_colour()
    {
        var line = Line2D.Instance.Build(_corner[..2], 2, Color.White);
        Assert.Equal("1,-1 0,-1 1,1 0,1", Written(line.Mesh.Vertices));
        Assert.Equal([0, 1, 2, 1, 3, 2], line.Mesh.Triangles);
        Assert.Equal("1,-1 0,1", Written(line.Points));

        Line2D.Instance.Rebuild(line, [], 2, _red);
        Assert.Empty(line.Points);
        // Two equal points make a segment without a direction, whose corners must fall on the
        // point instead of becoming NaN. No colour is passed, so the red of the previous call has
        // to remain.
        Line2D.Instance.Rebuild(line, [Vector2.One, Vector2.One], 2);
        Assert.Equal("1,1 1,1 1,1 1,1", Written(line.Mesh.Vertices));
        Assert.All(line.Mesh.Colors, color => Assert.Equal(_red, color));
    }

    /// <summary>
    /// With 3 points, vertices 5 and 7 repeat 0 and 2, which is the joint at 1,0. Looping changes
    /// vertex 4 alone, from 2,1 to 0,-1, where vertex 1 starts the line. With 2 points there is
    /// nothing to close, and the plain quad remains.
    /// </summary>
    [Theory]
    [InlineData(3, false, "1,-1 0,-1 1,1 0,1 2,1 1,-1 0,1 1,1", "2,1 0,1 2,0 0,0 2,1 2,1 2,0 2,0")]
    [InlineData(3, true, "1,-1 0,-1 1,1 0,1 0,-1 1,-1 0,1 1,1", "2,1 0,1 2,0 0,0 2,1 2,1 2,0 2,0")]
    [InlineData(2, true, "1,-1 0,-1 1,1 0,1", "0,1 0,1 0,0 0,0")]
    public void A_linked_line_shares_its_joints(int points, bool loop, string vertices, string uvs)
    {
        var mesh = Line2D.Instance.BuildLinked<BaseLineStyle>(_corner[..points], 2, _red, loop: loop).Mesh;
        Assert.Equal((vertices, uvs), (Written(mesh.Vertices), Written(mesh.Uvs)));
    }

    [Fact]
    public void A_marker_stroke_swells_wobbles_and_tapers_the_same_way_in_every_fill()
    {
        Vector2[] knots = [new(0, 0), new(1, 0), new(2, 0), new(3, 0)];
        var line = Line2D.Instance.BuildLinkedSpline<MarkerLineStyle>(knots, 1, _red);
        var first = line.Mesh.Vertices;
        // A segment has 4 vertices and the third lies above its end, so point 1 reads index 2 and
        // point 33 index 130. Y is the half width because the knots lie on the X axis. Point 0 has
        // no segment before it and can't be asked for.
        float HalfWidth(int point) => first[4 * (point - 1) + 2].Y;
        // Three spans of 11 points and the last knot make 34.
        Assert.Equal(34, line.LinePoints.Length);
        Assert.Equal((0, 0.4f), (HalfWidth(1), HalfWidth(9)));
        Assert.All(Enumerable.Range(10, 15), point => Assert.InRange(HalfWidth(point), 0.365f, 0.385f));
        Assert.NotEqual(HalfWidth(12), HalfWidth(13));
        Assert.True(HalfWidth(33) < HalfWidth(25));

        Line2D.Instance.RebuildLinkedSpline(line, knots, 1);
        Assert.Equal(first, line.Mesh.Vertices);
        Line2D.Instance.RebuildLinked(line, knots, 1);
        Assert.Equal(12, line.Mesh.Vertices.Length);
    }

    /// <summary>
    /// Fill vertices come in pairs, hole side first, and run clockwise; a full circle of 4 segments
    /// has 5 pairs because the last repeats the first. The edges reach 0.1 beyond the rim and 0.1
    /// into the hole, and without a hole the inner one collapses to the centre.
    /// </summary>
    [Theory]
    [InlineData(4, 0, 100, "0,0 1,0 0,0 0,-1 0,0 -1,0 0,0 0,1 0,0 1,0", "1.1,0 1,0", "0,0 0,0")]
    [InlineData(2, 0.5f, 50, "0.5,0 1,0 0,-0.5 0,-1", "1.1,0 1,0", "0.4,0 0.5,0")]
    [InlineData(0, 0, 100, "", "", "")]
    public void A_circle_is_a_strip_with_two_fading_edges(
        int segments,
        float hole,
        float percent,
        string fill,
        string outer,
        string inner
    )
    {
        var circle = Circle2D.Instance.Build(1, segments, innerHoleRadius: hole, percentFilled: percent);
        Mesh Strip(string name) => circle.Object.Require<MeshRenderer>(name).Mesh!;
        Assert.Equal(fill, Written(circle.Mesh.Vertices));
        // A strip of 10 vertices has 8 triangles, so 24 indexes. Max keeps the empty circle at 0
        // instead of -6.
        Assert.Equal(Math.Max(0, circle.Mesh.Vertices.Length - 2) * 3, circle.Mesh.Triangles.Length);
        Assert.Equal(outer, Written(Strip("CircleOuter").Vertices.Take(2)));
        Assert.Equal(inner, Written(Strip("CircleInner").Vertices.Take(2)));
        Assert.All(Strip("CircleOuter").Colors, (color, i) => Assert.Equal(i % 2, color.A));
        Assert.All(circle.Mesh.Colors, color => Assert.Equal(1, color.A));
    }

    [Fact]
    public void A_rebuilt_circle_keeps_the_colour_and_size_of_its_first_build()
    {
        var circle = Circle2D.Instance.Build(1, 4);
        Circle2D.Instance.Rebuild(circle.Object, 3, 4, _red);
        Assert.Equal((_red, "3,0 0,-3 -3,0 0,3 3,0"), (circle.Mesh.Colors[0], Written(circle.Points)));
        Circle2D.Instance.Rebuild(circle.Object, 3, 4);
        // Without a colour this rebuild turns white, where Line2D.Rebuild keeps the last one. The
        // area of 4 fits the 2 by 2 box around the first radius of 1, not the 6 by 6 box around 3.
        Assert.Equal((Color.White, 4), (circle.Mesh.Colors[0], circle.Area));
    }

    [Fact]
    public void Immediate_lines_join_follow_their_list_and_can_last_one_frame()
    {
        var lines = _test.World.Add(new SceneObject("Camera") { new Camera(), new LineGL() }).Require<LineGL>();
        string Drawn()
        {
            // Building a draw list uses up a line with autoDelete, so a second call to Drawn no
            // longer finds it.
            var list = _test.World.Rendering.BuildDrawList();
            return Written(list.Vertices.Take(list.VertexCount).Select(vertex => vertex.Position));
        }
        var points = MeshUtils.Vector2ToVector3(_corner);
        Assert.Null(lines.Build([], 2, _red));

        lines.Build(points, 2, _red, autoDelete: true);
        Assert.Equal("0,-1 0,1 1,1 1,-1 2,0 0,0 0,1 2,1", Drawn());
        Assert.Equal("", Drawn());

        var line = lines.BuildContinuousLine(points, 2, _red)!;
        Assert.Equal("0,-1 0,1 1,1 1,-1 1,-1 1,1 0,1 2,1", Drawn());
        // The line holds this same list, so the removed point is gone from the next draw without a
        // rebuild.
        points.RemoveAt(2);
        Assert.Equal("0,-1 0,1 1,1 1,-1", Drawn());
        lines.ClearLine(line);
        Assert.Equal("", Drawn());

        var closed = lines.BuildSpline(
            [.. points, Vector3.UnitY, points[0]],
            1,
            _red,
            continuous: true,
            stretch: true
        )!;
        Assert.Equal((24, points[1], points[1]), (closed.Points.Count, closed.Points[0], closed.Points[^1]));
        lines.BuildSpline(points, 1, _red, continuous: true);
        lines.BuildStretchLine(points, 1, _red);
        Assert.Equal(Drawn(), Drawn());
    }

    [Fact]
    public void The_decorator_replaces_its_children_by_spaced_copies_that_face_along_the_spline()
    {
        var spline = new BezierSpline { Points = [new(0, 0, 0), new(0, 10, 0), new(0, 20, 0), new(0, 35, 0)] };
        var decorator = new SplineDecorator
        {
            spline = spline,
            template = new SceneObject("Post", active: false),
            frequency = 10,
            lookForward = true,
        };
        _test.World.Add(new SceneObject("Fence", at: new Vector3(5, 0, 0)) { spline, decorator });
        decorator.AddItems();
        decorator.AddItems();
        // Copies stand 10 apart along the curve, so a length of 35 holds four with 5 left over.
        // The second AddItems must not leave eight.
        Assert.Equal("5,0 5,10 5,20 5,30", Written(decorator.items.Select(item => item.Position)));
        Assert.All(decorator.items, item => Assert.Equal((true, 90), (item.Active, MathF.Round(item.Angles.Z))));
    }

    /// <summary>
    /// Touching at an end counts as meeting, as in the third row. In the second row the lines cross
    /// at 2,0, beyond the first segment, and the point is still given. Parallel lines give a point
    /// that isn't finite, which the test turns into null.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 2, 2, 0, 2, 2, 0, true, "1,1")]
    [InlineData(0, 0, 1, 0, 2, -1, 2, 1, false, "2,0")]
    [InlineData(0, 0, 2, 0, 2, 1, 2, 0, true, "2,0")]
    [InlineData(0, 0, 1, 0, 0, 1, 1, 1, false, null)]
    public void Segments_meet_only_between_their_ends(
        float x1,
        float y1,
        float x2,
        float y2,
        float x3,
        float y3,
        float x4,
        float y4,
        bool meet,
        string? at
    )
    {
        Assert.Equal(
            meet,
            MeshUtils.LineIntersection(new(x1, y1), new(x2, y2), new(x3, y3), new(x4, y4), out var point)
        );
        Assert.Equal(at, float.IsFinite(point.X) ? Written([point]) : null);
    }

    [Fact]
    public void A_smoothed_line_passes_through_its_points()
    {
        Vector3[] knots = [new(0, 0, 0), new(1, 2, 3), new(4, 0, 0), new(5, 5, 0)];
        var line = MeshUtils.CatmullRom(knots);
        Assert.Equal(knots, line.Where((_, i) => i % 11 == 0));
        // Halfway, the weights are -1, 9, 9 and -1 sixteenths: X is (9 + 36 - 5) / 16 = 2.5 and Y
        // is (18 - 5) / 16 = 0.8125. Z comes out as 0 although the second knot has 3.
        Assert.Equal(
            new Vector3(2.5f, 0.8125f, 0),
            MeshUtils.CatmullRomSpline(knots[0], knots[1], knots[2], knots[3], 0.5f)
        );
        Assert.Empty(MeshUtils.CatmullRom(knots[..1]));
    }

    static string Written(IEnumerable<Vector3> points) => Written(MeshUtils.Vector3ToVector2(points));

    // Adding zero turns a negative zero into a positive one.
    static string Written(IEnumerable<Vector2> points) =>
        string.Join(
            ' ',
            points.Select(p =>
                string.Create(CultureInfo.InvariantCulture, $"{MathF.Round(p.X, 1) + 0f},{MathF.Round(p.Y, 1) + 0f}")
            )
        );
}
