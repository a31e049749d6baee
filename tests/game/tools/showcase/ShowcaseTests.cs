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
}
