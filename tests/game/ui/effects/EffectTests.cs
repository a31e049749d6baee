/*
 * Plays the particle effects of LevelEffects against simulated time and checks when they are
 * active, how a delay is cancelled, and what happens when an effect leaves its parent while it
 * plays. Make builds the effect as the child of a scaled item, the tests call Play and Stop on it,
 * and GameWorld advances the clock between the assertions.
 */
using System.Numerics;

namespace Zorvane.Tests;

public sealed class EffectTests : IDisposable
{
    readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>Puts an effect on a new object with the scale of a cell.</summary>
    SpriteAnimationVFX Make(SceneObject effect, out SceneObject item)
    {
        // The component is taken from the copy, not from the effect passed in. The scale of 54
        // makes one local unit of the effect 54 world units.
        item = new SceneObject("Item", scale: 54) { effect }.Copy();
        return item.Children[0].Require<SpriteAnimationVFX>();
    }

    [Fact]
    public void ABurstHidesItselfAndATwinkleGoesOnUntilItIsStopped()
    {
        var burst = Make(LevelEffects.CollectionBurst(), out _);
        var twinkle = Make(LevelEffects.Twinkle(), out _);
        _game.Frames(2);
        Assert.False(burst.Object.Active || twinkle.Object.Active);

        // The effects must also work when played again.
        for (var time = 0; time < 2; time++)
        {
            burst.Play();
            twinkle.Play();
            // The burst still plays after 0.5 seconds and has hidden itself by 1.1. The twinkle
            // still has particles at 4.1 seconds and ends only through Stop, which hides it at
            // once.
            _game.Seconds(0.5);
            Assert.True(burst.Playing && burst.Object.Require<ParticleEmitter>().Particles.Length > 0);
            _game.Seconds(0.6);
            Assert.False(burst.Playing || burst.Object.Active);
            _game.Seconds(3);
            Assert.True(twinkle.Playing && twinkle.Object.Require<ParticleEmitter>().Particles.Length > 0);
            twinkle.Stop();
            Assert.False(twinkle.Object.Active);
        }
    }

    [Fact]
    public void ADelayedEffectWaitsAndCanBeCancelled()
    {
        var burst = Make(LevelEffects.CollectionBurst(), out _);
        burst.Play(0.5f);
        _game.Seconds(0.4);
        // During the delay Playing is already true although the object is inactive, so Playing
        // alone does not mean that something is visible.
        Assert.True(burst.Playing && !burst.Object.Active);
        burst.Stop();
        // This brings the total to 0.8 seconds, past the delay of 0.5, so an effect that had not
        // been cancelled would have started by now.
        _game.Seconds(0.4);
        Assert.False(burst.Object.Active);
        burst.Play(0);
        _game.Frames(1);
        Assert.True(burst.Object.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADeparentedEffectKeepsItsPositionAndReturnsToItsParent(bool ownerGoes)
    {
        var burst = Make(LevelEffects.CollectionBurst(), out var item);
        burst.DeparentOnPlay = true;
        burst.Object.LocalPosition = Vector3.UnitY;
        burst.Play(0);
        _game.Frames(1);
        // The item moves while the effect is detached, so the effect must stay at (0, 54, 0),
        // which is its local y of 1 times the scale of 54.
        item.Position = new Vector3(300, 0, 0);
        TestWorld.AssertNear(new Vector3(0, 54, 0), burst.Object.Position);
        TestWorld.AssertNear(new Vector3(54), burst.Object.WorldScale);
        if (ownerGoes)
            item.Destroy();
        // By now the burst has ended. It is back under its parent at (300, 54, 0), or destroyed as
        // well if the parent has gone.
        _game.Seconds(1);
        Assert.Equal(ownerGoes, burst.IsDestroyed);
        if (!ownerGoes)
            TestWorld.AssertNear(new Vector3(300, 54, 0), burst.Object.Position);
    }
}
