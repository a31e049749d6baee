/*
 * Checks components that follow movement or a shader name: a full-screen effect that scales with
 * its camera's distance or hides the camera, and a wheel that turns as its parent moves. Each test
 * builds its own objects in the GameWorld and changes them between frames.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class ScreenEffectsTests : IDisposable
{
    readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_full_screen_effect_gets_the_cameras_relative_distance()
    {
        var pass = new FullScreenEffect { ShaderName = "Screen/Scanlines" };
        _game.World.Add(new SceneObject("Camera", at: new(0, 0, -1000)) { new Camera(), pass });
        _game.Frames(1);
        // The camera started at a distance of 1000 and is now at 250, which gives 0.25. The
        // sideways move to (30, 40) does not count.
        pass.Object.Position = new Vector3(30, 40, -250);
        _game.Frames(1);
        Assert.Equal(0.25f, pass.Material.GetFloat("_Scale"));
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("Screen/Scanlines", true)]
    public void A_full_screen_effect_without_a_shader_hides_its_camera(string shader, bool isShown)
    {
        var pass = new FullScreenEffect { ShaderName = shader };
        // The object starts in the opposite state, so the assertion can pass only if EnableVFX
        // changed it.
        _game.World.Add(new SceneObject("Camera", active: !isShown) { new Camera(), pass });
        pass.EnableVFX();
        Assert.Equal(isShown, pass.Object.Active);
    }

    [Fact]
    public void A_wheel_rotates_by_the_distance_moved_in_any_direction()
    {
        var wheel = new SceneObject
        {
            new RotateWithParentMovement { RotateZAxis = true, RotationAmount = 2 },
        };
        var cart = _game.World.Add(new SceneObject("Cart", at: new(100, 0, 0)) { wheel });
        // The steps are 10, 0 and 5 units long, together 15, and 2 degrees for each unit gives 30.
        // If the way back counted as negative, the result would be 10.
        foreach (var x in (float[])[110, 110, 105])
        {
            cart.Position = new Vector3(x, 0, 0);
            _game.Frames(1);
        }
        Assert.Equal(30, wheel.LocalAngles.Z, 0.01f);
    }
}
