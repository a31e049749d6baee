using System.Numerics;

namespace Zorvane.Tests;

public sealed class LevelEffectsTests : IDisposable
{
    readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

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

    [Fact]
    public void Anchored_particles_keep_their_rotation_relative_to_the_anchor()
    {
        var anchor = _game.World.Add(new SceneObject("Hand", angle: 90));
        var effect = new AnchoredPFX { Anchor = anchor, PositionalOffset = Vector3.UnitX };
        _game.World.Add(
            new SceneObject("Sparks", angle: 120)
            {
                new ParticleEmitter
                {
                    PlayOnEnable = false,
                    Effect = new ParticleEffect { Bursts = [new Burst(0, 3)] },
                },
                effect,
            }
        );
        anchor.LocalAngleZ = 0;
        effect.Play(0.5f);
        _game.Seconds(0.4);
        Assert.False(effect.Object.Require<ParticleEmitter>().IsPlaying);
        _game.Seconds(0.2);
        Assert.Equal(3, effect.Object.Require<ParticleEmitter>().Particles.Length);
        TestWorld.AssertNear(Vector3.UnitX, effect.Object.Position);
        Assert.Equal(30, effect.Object.LocalAngleZ, 3);
    }
}
