/*
 * Steps a GameWorld by frames or seconds and then reads material values, object positions and
 * particle positions to check three visual effects: a splatter drawn over the camera picture, an
 * object attached to a camera, and moths drawn to a target. The tests share nothing but the world,
 * which xUnit builds anew for each test case and disposes of afterwards. Time moves only through
 * Frames and Seconds, so the order of those calls and the changes between them is what is tested.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class RaceEffectsTests : IDisposable
{
    readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_splatter_fits_the_current_window_drips_and_resets_when_enabled_again()
    {
        var splatter = new ImageEffectManager { ShaderName = "Screen/Scanlines" };
        _game.World.Add(new SceneObject("Camera", at: new(0, 0, -1000)) { new Camera(), splatter });
        _game.Frames(1);
        var passes = splatter.Object.Require<Camera>().PostEffects;
        Vector4 Transform() => splatter.Material.GetVector(ImageEffectManager.SplatterTransform);
        Assert.Empty(passes);

        _game.World.Display.Resize(1600, 900);
        splatter.Toggle(true);
        // X and Y hold the scale, Z and W the offset. The X offset is (1 - scale) / 2, here (1 -
        // 1.4375) / 2 = -0.21875, which keeps the picture centred.
        Assert.Equal(new Vector4(1.4375f, 1, -0.21875f, 0), Transform());
        splatter.Material.Set("_Alpha", 1);
        splatter.DOTextureScale(1);
        _game.Seconds(0.5);
        // The effect is already on and halfway through its one-second drip, so this call must not
        // restart it: the next line still finds the half-way values.
        splatter.Toggle(true);
        Assert.Equal((0.8f, 0.25f), (MathF.Round(Transform().Y, 2), MathF.Round(Transform().W, 2)));
        splatter.Kill(complete: true);
        Assert.Equal(1, Transform().W);

        splatter.Toggle(false);
        Assert.False(Assert.Single(passes).Enabled);
        _game.World.Display.Resize(1200, 600);
        splatter.Toggle(true);
        // Going off and on again does reset: the drip offset W is back at 0, _Alpha is 0, and the
        // scale fits the new window size.
        Assert.Equal((new Vector4(1.5f, 1, -0.25f, 0), 0), (Transform(), splatter.Material.GetFloat("_Alpha")));
        Assert.True(Assert.Single(passes).Enabled);
    }

    /// <summary>
    /// The thing starts at 1 and the camera at 20. With the tag FXCamera it jumps to 20, and then
    /// goes along to 50 if parented or stays at 20 if not. With another tag it is not attached and
    /// stays at 1.
    /// </summary>
    [Theory]
    [InlineData("FXCamera", true, 50)]
    [InlineData("FXCamera", false, 20)]
    [InlineData("Other", true, 1)]
    public void An_attached_object_sits_on_its_camera_and_may_follow_it(string tag, bool parent, float x)
    {
        var camera = _game.World.Add(new SceneObject("Camera", at: new(20, 0, 0), tag: tag));
        var thing = _game.World.Add(
            new SceneObject("Thing", at: new(1, 0, 0))
            {
                new AttachToCamera { AttachOnStart = true, Parent = parent },
            }
        );
        _game.Frames(3);
        camera.Position = new Vector3(50, 0, 0);
        Assert.Equal(x, thing.Position.X);
    }

    [Fact]
    public void Moths_swarm_to_their_target_only_after_the_delay_and_for_the_time()
    {
        var (emitter, moths) = (new ParticleEmitter(), new MothParticleSystem());
        _game.World.Add(new SceneObject { emitter, moths });
        var lamp = _game.World.Add(new SceneObject("Lamp", at: new(10, 0, 0)));
        emitter.Emit(Vector3.Zero, Vector3.Zero, lifetime: 20);
        moths.Play(lamp, time: 5, delay: 1);
        _game.Seconds(0.9);
        Assert.Equal(0, emitter.Particles[0].Position.X);
        // This brings the clock to 6.1 s, just past delay + time = 6 s. The lamp moves after that,
        // so a particle still near 10 at 6.7 s shows that the pull has ended. The lifetime of 20 s
        // keeps the particle alive throughout.
        _game.Seconds(5.2);
        lamp.Position = Vector3.Zero;
        _game.Seconds(0.6);
        Assert.Equal(10, emitter.Particles[0].Position.X, 0.5f);
    }
}
