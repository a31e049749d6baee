using System.Numerics;

namespace Zorvane.Tests;

public sealed class ScreenEffectsTests : IDisposable
{
    readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

    T OnCamera<T>(T pass)
        where T : CameraPass
    {
        pass.ShaderName = "Screen/Scanlines";
        _game.World.Add(new SceneObject("Camera", at: new(0, 0, -1000)) { new Camera(), pass });
        _game.Frames(1);
        return pass;
    }

    [Fact]
    public void A_splatter_fits_the_current_window_drips_and_resets_when_enabled_again()
    {
        var splatter = OnCamera(new ImageEffectManager());
        var passes = splatter.Object.Require<Camera>().PostEffects;
        Vector4 Transform() => splatter.Material.GetVector(ImageEffectManager.SplatterTransform);
        Assert.Empty(passes);

        _game.World.Display.Resize(1600, 900);
        splatter.Toggle(true);
        Assert.Equal(new Vector4(1.4375f, 1, -0.21875f, 0), Transform());
        splatter.Material.Set("_Alpha", 1);
        splatter.DOTextureScale(1);
        _game.Seconds(0.5);
        splatter.Toggle(true);
        Assert.Equal((0.8f, 0.25f), (MathF.Round(Transform().Y, 2), MathF.Round(Transform().W, 2)));
        splatter.Kill(complete: true);
        Assert.Equal(1, Transform().W);

        splatter.Toggle(false);
        Assert.False(Assert.Single(passes).Enabled);
        _game.World.Display.Resize(1200, 600);
        splatter.Toggle(true);
        Assert.Equal((new Vector4(1.5f, 1, -0.25f, 0), 0), (Transform(), splatter.Material.GetFloat("_Alpha")));
        Assert.True(Assert.Single(passes).Enabled);
    }

    [Fact]
    public void A_full_screen_effect_gets_the_cameras_relative_distance()
    {
        var pass = OnCamera(new FullScreenEffect());
        pass.Object.Position = new Vector3(30, 40, -250);
        _game.Frames(1);
        Assert.Equal(0.25f, pass.Material.GetFloat("_Scale"));
    }

    [Fact]
    public void A_wheel_rotates_by_the_distance_moved_in_any_direction()
    {
        var wheel = new SceneObject
        {
            new RotateWithParentMovement { RotateZAxis = true, RotationAmount = 2 },
        };
        var cart = _game.World.Add(new SceneObject("Cart", at: new(100, 0, 0)) { wheel });
        foreach (var x in (float[])[110, 110, 105])
        {
            cart.Position = new Vector3(x, 0, 0);
            _game.Frames(1);
        }
        Assert.Equal(30, wheel.LocalAngles.Z, 0.01f);
    }

    [Theory]
    [InlineData(0, 0, 0, 0.5f)]
    [InlineData(0, 25, 0, 0.375f)]
    [InlineData(0, 150, 50, 0)]
    [InlineData(500, 0, -100, 0)]
    public void A_shadow_lies_on_the_ground_and_fades_with_the_height(float x, float y, float shadowY, float alpha)
    {
        var sprite = new SpriteRenderer { Color = Color.White.WithAlpha(0.5f) };
        var shadow = new SceneObject
        {
            sprite,
            new SpriteShadow { FadeOutDistance = 2 },
        };
        _game.World.Add(new SceneObject("Ground", at: new(0, -25, 0), scale: 50) { new BoxCollider() });
        _game.World.Add(new SceneObject("Star", at: new(0, 12, 0), scale: 10) { new BoxCollider { IsTrigger = true } });
        _game.World.Add(new SceneObject("Hero", at: new(x, y, 0), scale: 50) { shadow });
        _game.Frames(2);
        Assert.Equal(shadowY, shadow.Position.Y, 0.01f);
        Assert.Equal(alpha, sprite.Color.A, 0.001f);
    }
}
