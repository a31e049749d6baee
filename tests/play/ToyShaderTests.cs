using System.Numerics;
using Desktop;
using Engine;
using Engine.Tests;
using Zorvane.Racing;

namespace Zorvane.Play.Tests;

/// <summary>Checks what the race's rules can do to a vehicle's pixels, in the real window.</summary>
[Collection("Window")]
public sealed class ToyShaderTests : IDisposable
{
    readonly TemporaryFolder _data = new();
    readonly World _world = new();
    readonly Window _window;
    readonly SceneObject _car;

    public ToyShaderTests()
    {
        _world.Files = new GameFiles(TestPaths.Baked, _data.Path);
        _window = new Window(_world, "Test", 640, 360);
        _world.Add(new SceneObject(at: new(0, 0.7f, -2.5f)) { new Camera { Orthographic = false } });
        _car = _world.Add(VehicleLooks.Create(VehicleKind.FilchaCar, 0.5f));
        _world.Rendering.Globals.Set("_FadePosition", new Vector4(0, 1000, 0, 0));
    }

    public void Dispose()
    {
        _window.Dispose();
        _world.Dispose();
        _data.Dispose();
    }

    int CountPixels(Func<byte[], bool> matches)
    {
        _world.Step();
        return _world.RenderBackend!.Capture().Pixels!.Chunk(4).Count(matches);
    }

    [Theory]
    [InlineData("_FXColor")]
    [InlineData("_EdgeColor")]
    [InlineData("_Color")]
    public void An_effect_colour_shows_only_while_it_has_alpha(string property)
    {
        static bool IsGreen(byte[] pixel) => pixel is [< 90, > 170, < 90, _];
        var material = _car.Require<VehicleLook>().Material;

        material.Set(property, new Color(0, 1, 0, 0));
        Assert.Equal(0, CountPixels(IsGreen));

        material.Set(property, new Color(0, 1, 0));
        Assert.True(CountPixels(IsGreen) > 1000);
    }

    [Theory]
    [InlineData(-0.5f, 0, 0)]
    [InlineData(0.25f, 0.3, 0.7)]
    [InlineData(2, 0.97, 1.03)]
    public void An_opponent_dissolves_as_it_nears_the_camera(float z, double least, double most)
    {
        static bool IsLit(byte[] pixel) => pixel is not [0, 0, 0, _];
        _car.Position = new Vector3(0, 0, z);
        var solid = CountPixels(IsLit);

        _world.Rendering.Globals.Set("_FadePosition", new Vector4(_car.Position, 0));

        Assert.InRange((double)CountPixels(IsLit) / solid, least, most);
    }
}
