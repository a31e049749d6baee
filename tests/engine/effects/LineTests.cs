/*
 * Draws lines and trails with the software renderer and checks single pixels of the picture. The
 * constructor puts a camera 100 units in front of the origin; each test adds its own line or trail
 * to the shared world, and Coverage turns the chosen positions into a string of hits and misses.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class LineTests : IDisposable
{
    readonly TestWorld _test = new();

    public LineTests()
    {
        var camera = new SceneObject("Camera", at: new Vector3(0, 0, -100)) { new Camera() };
        _test.World.Add(camera);
    }

    /// <summary>Returns 'x' (drawn) or '.' (empty) for each position, given in UI units from the centre.</summary>
    string Coverage(params Vector2[] positions)
    {
        // The picture has two pixels per UI unit, and its rows run downwards, hence the factor 2
        // and the subtracted Y.
        using var image = SoftwareRenderer.Render(_test.World);
        return string.Concat(
            positions.Select(position =>
                image.GetPixel((int)(image.Width / 2f + position.X * 2), (int)(image.Height / 2f - position.Y * 2)).Red
                > 100
                    ? 'x'
                    : '.'
            )
        );
    }

    [Theory]
    [InlineData(false, "x.xxx..")]
    [InlineData(true, "x.xxxx.")]
    public void A_line_has_its_width_and_rounded_corners(bool closed, string expected)
    {
        Vector3[] corners = [new(-50, -50, 0), new(50, -50, 0), new(50, 50, 0), new(-50, 50, 0)];
        _test
            .World.Create("Line")
            .Add(
                new LineRenderer
                {
                    Points = [.. corners],
                    Width = 20,
                    Closed = closed,
                }
            );
        // Width 20 reaches 10 to either side, so the lower edge covers -60 to -40: -59 is drawn,
        // -61 is not. Only the closed line has the left edge at (-50, 0). The last point lies
        // about 13.4 from the corner, outside its rounding.
        Assert.Equal(
            expected,
            Coverage(new(0, -59), new(0, -61), new(49, -49), new(59, 0), new(0, 41), new(-50, 0), new(59.5f, -59.5f))
        );
    }

    [Fact]
    public void A_line_keeps_its_width_seen_from_the_side()
    {
        var camera = _test.World.Find<Camera>()!;
        camera.Object.Position = new Vector3(-100, 0, 0);
        camera.Object.LocalAngles = new Vector3(0, 90, 0);
        var line = new LineRenderer { Points = [new(0, 0, -50), new(0, 0, 50)], Width = 20 };
        _test.World.Create("Line").Add(line);
        // The line ends at 50, but its round cap reaches 60, so 58 is still drawn.
        Assert.Equal("xxx.", Coverage(new(-40, 9), new(40, -9), new(58, 0), new(0, 11)));
    }

    [Fact]
    public void A_trail_follows_its_object_and_leaves_a_gap_where_it_did_not_emit()
    {
        var mover = _test.World.Create("Mover");
        var trail = new TrailRenderer { Width = 20, Lifetime = 1 };
        mover.Add(trail);
        // Takes ten equal steps, one per frame. The divisor shrinks from 10 to 1, so the last step
        // lands on x.
        void MoveTo(float x)
        {
            for (var i = 1; i <= 10; i++)
            {
                mover.Position += new Vector3((x - mover.Position.X) / (11 - i), 0, 0);
                _test.Frames(1);
            }
        }

        MoveTo(100);
        trail.Emits = false;
        MoveTo(200);
        trail.Emits = true;
        MoveTo(300);
        Assert.Equal(".xx.xx", Coverage(new(50, 11), new(50, 0), new(95, 0), new(150, 0), new(250, 0), new(295, 8)));

        // Clearing drops the old stretch at 250, while the trail goes on from 300. After that, 62
        // frames without emitting outlast the lifetime of one second.
        trail.Clear();
        MoveTo(310);
        Assert.Equal(".x", Coverage(new(250, 0), new(305, 0)));
        trail.Emits = false;
        _test.Frames(62);
        Assert.Equal(".", Coverage(new Vector2(305, 0)));
    }

    public void Dispose() => _test.Dispose();
}
