using Zorvane.Showcase;

namespace Zorvane.Tests;

/// <summary>The scenes that show what the engine can do, run without a window.</summary>
public sealed class ShowcaseTests : IDisposable
{
    readonly TestWorld _test = new();

    public ShowcaseTests() => _test.World.Files = new GameFiles(Root.Baked, Path.GetTempPath());

    public void Dispose() => _test.Dispose();

    public static TheoryData<string> Names => [.. ShowcaseScenes.Names];

    [Theory]
    [MemberData(nameof(Names))]
    public void Each_scene_runs_without_a_complaint_and_shows_something(string name)
    {
        Game.Begin(_test.World, name);
        _test.Frames(300);
        var picture = _test.World.Drawing.Paint();
        Assert.True(picture.VertexCount > 50, $"{picture.VertexCount} corners");
        Assert.Equal(name, _test.World.Scenes.Active.Name);
    }
}
