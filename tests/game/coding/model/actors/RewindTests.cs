/*
 * Records the hero's states and plays them back, newest first. Record adds a sample, and Rewind
 * starts a playback in which the hero uses up one sample per frame until none is left; a
 * TimeRewinder instead goes back one sample per call of Rewind. The tests record by hand, as no
 * engine runs here. Playback also has to override a move in progress and to remove a clone when
 * its first sample is reached.
 */
using System.Numerics;
using Zorvane.Core.Actors;

namespace Zorvane.Tests;

public class RewindTests
{
    /// <summary>Records as the engine does: every third frame while the hero moves.</summary>
    [Fact]
    public void ARewindRetracesTheHerosPathAtTripleSpeed()
    {
        using var stage = new Stage("..........", "..........", "H#........", "##########");
        var (hero, prop) = (stage.Hero, new TimeRewinder());
        stage.World.Add(new SceneObject { prop });
        stage.Tick();
        var positions = new Stack<Vector3>();
        stage.Start("jump 1 1");
        for (var frame = 0; hero.Animating; frame++)
        {
            prop.Object.LocalPosition = new Vector3(frame, 0, 0);
            // The prop is switched off from frame 45 on, so the rewind has to restore that state
            // too.
            prop.Object.Active = frame < 45;
            // Positions are noted in the same frames as the samples, and the stack returns them in
            // reverse, as the rewind does. Three frames of motion become one of rewinding.
            if (hero.PositionChanged && frame % 3 == 0)
            {
                positions.Push(hero.Object.Position);
                hero.Record();
                prop.Record();
            }
            stage.Frame();
        }
        Assert.InRange(positions.Count, 9, 10);
        Assert.False(prop.Object.Active);

        hero.Rewind();
        while (positions.TryPop(out var position))
        {
            Assert.True(hero.Rewinding);
            stage.Frame();
            prop.Rewind();
            TestWorld.AssertNear(position, hero.Object.Position);
        }
        Assert.False(hero.Rewinding);
        Assert.True(prop.Object.Active);
        // One more call with the samples used up must not throw.
        prop.Rewind();

        // With no samples, the rewind ends in the next frame.
        hero.Rewind();
        stage.Frame();
        Assert.False(hero.Rewinding);
    }

    [Fact]
    public void ARewindCollectsNothingAndStopsTheHerosTweens()
    {
        using var stage = new Stage("..........", "..........", "H.*.......", "##########");
        var hero = stage.Hero;
        stage.Tick();
        var start = hero.Object.Position;
        // The start is the single sample, so one frame of rewinding leads back to it.
        hero.Record();
        stage.Start("move 4 0");
        stage.Tick();
        hero.Rewind();
        stage.Frame();
        // A tween that was still running would have time here to carry the hero off to the star.
        stage.Game.Seconds(2);
        Assert.Equal((start, 0), (hero.Object.Position, hero.StarsCollected));
    }

    [Fact]
    public void ACloneIsDestroyedWhenRewoundToItsCreation()
    {
        using var stage = new Stage("..........", "..........", "H.........", "##########");
        var hero = stage.Hero;
        var destroyed = new List<BaseActor>();
        stage.Tick();
        hero.SetAsClone();
        hero.OnClonedActorDestroyed.Add(destroyed.Add);
        hero.Record();
        hero.Record();
        hero.Rewind();
        stage.Game.Frames(1);
        // Two samples last two frames: the clone survives the first and is destroyed with the
        // last.
        Assert.Empty(destroyed);
        stage.Game.Frames(1);
        Assert.Equal([hero], destroyed);
        Assert.False(hero.Exists());
    }
}
