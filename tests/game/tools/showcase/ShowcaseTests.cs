/*
 * Plays the baked showcase scenes in a TestWorld whose files are written to a temporary folder.
 * One test runs each scene for 300 frames and looks at its draw list, and the other presses
 * thumbnails and asks the UI which one lies on top.
 */
using System.Numerics;
using Zorvane.Showcase;

namespace Zorvane.Tests;

/// <summary>Runs the showcase scenes without a window.</summary>
public sealed class ShowcaseTests : IDisposable
{
    readonly TestWorld _test = new();

    readonly TemporaryFolder _data = new();

    public ShowcaseTests() => _test.World.Files = new GameFiles(TestPaths.Baked, _data.Path);

    public void Dispose()
    {
        // The world goes first, because its files live in the temporary folder.
        _test.Dispose();
        _data.Dispose();
    }

    public static TheoryData<string> Names => [.. ShowcaseScenes.Names];

    [Theory]
    [MemberData(nameof(Names))]
    public void Each_scene_runs_without_errors_and_draws_something(string name)
    {
        Game.Begin(_test.World, name);
        _test.Frames(300);
        var drawList = _test.World.Rendering.BuildDrawList();
        Assert.True(drawList.VertexCount > 50, $"{drawList.VertexCount} vertices");
        Assert.Equal(name, _test.World.Scenes.Active.Name);
    }

    [Fact]
    public void A_zoomed_thumbnail_covers_its_neighbours_until_it_is_back()
    {
        var world = _test.World;
        Game.Begin(world, "Thumbnails");
        _test.Frames(60);
        var thumbnails = world.FindAll<ScreenshotButton>().OrderBy(button => button.Name).ToList();
        var camera = world.FindTagged("MainCamera")!.Require<Camera>();
        var points = thumbnails.ConvertAll(button => camera.WorldToScreen(button.Object.Position).AsVector2());
        // Both rounds look at the place of the third thumbnail. In the first, the zoomed first one
        // covers it. The second press therefore lands on that zoomed one, and afterwards the third
        // must be on top at its own place again.
        foreach (var pressed in (int[])[0, 2])
        {
            world.Input.Press(0, points[pressed]);
            _test.Frames(2);
            world.Input.Release(0, points[pressed]);
            _test.Frames(40);
            using var picture = SoftwareRenderer.Render(world, 0.5f);
            SoftwareRenderer.SaveIfRequested(picture, $"Thumbnails{pressed}");
            Assert.Same(thumbnails[pressed], world.Ui.HitTest(points[2])?.Object.GetInParents<ScreenshotButton>());
        }
    }
}
