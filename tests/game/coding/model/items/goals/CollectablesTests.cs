/*
 * Checks what stars, emblems, keys, ribbons and the exit flag do when they are touched, and how
 * they come back. Most tests place one item at (2, 1), call Collected or walk the hero over it,
 * let its animation play, and then restore it. The way back differs by item: Reset restores a star
 * or an emblem, while StartRun is enough for the key and the flag. Collected returns true for a
 * star or an emblem only the first time until it is reset, which is what keeps it from being
 * counted twice.
 */
using Zorvane.Core.Items;
using Character = Zorvane.Core.Data.Character;

namespace Zorvane.Tests;

public class CollectablesTests
{
    [Fact]
    public void AStarCountsOnceAndFliesAway()
    {
        using var stage = new Stage("..........", "..........", "..*.......", "##########");
        var star = stage.At<Star>(2, 1);
        var picture = star.Object.Require("star");
        for (var run = 0; run < 2; run++)
        {
            Assert.True(star.Collected());
            Assert.False(star.Collected());
            // The star flies for a little over 0.75 s and is hidden by 0.85 s, so the two checks
            // lie on either side of its end.
            stage.Game.Seconds(0.75);
            Assert.True(star.Object.Active);
            stage.Game.Seconds(0.1);
            Assert.False(star.Object.Active);
            // A new run doesn't restore the star; only the rewind does.
            star.SetActive();
            Assert.False(star.Object.Active);
            star.Reset();
            Assert.True(picture.ActiveInTree);
            // The flight shrinks and moves the picture, so Reset has to restore scale and position
            // as well as visibility. The second round then shows that the star can be collected
            // again.
            Assert.Equal((1, 0), (picture.LocalScale.X, picture.LocalPosition.Y));
        }
    }

    [Fact]
    public void AStarResetDuringItsAnimationStaysVisible()
    {
        using var stage = new Stage("..........", "..........", "..*.......", "##########");
        var star = stage.At<Star>(2, 1);
        star.Collected();
        stage.Game.Seconds(0.4);
        // The reset comes at 0.4 s, halfway through the flight. It must also cancel the hiding
        // that was due later, or the star would vanish within the next second.
        star.Reset();
        stage.Game.Seconds(1);
        Assert.True(star.Object.Active);
        Assert.Equal(1, star.Object.Require("star").LocalScale.X);
    }

    [Fact]
    public void ARibbonHangsFromItsTreasureUntilThatIsCollected()
    {
        using var stage = new Stage("..........", "..........", "..*.......", "##########");
        var (star, ribbon) = (stage.At<Star>(2, 1), stage.At<GrowRibbon>(2, 1));
        var picture = ribbon.Object.Require<SpriteRenderer>();
        Assert.False(picture.Enabled);
        ribbon.Grows = 2;
        // The ribbon picks up a change of Grows or of its star on the next frame, so each step
        // here is followed by one. The number also picks the sprite: 2 shows Ribbon2.
        stage.Game.Frames(1);
        Assert.Equal((true, "Ribbon2"), (picture.Enabled, picture.Sprite!.Name));
        star.Collected();
        stage.Game.Frames(1);
        Assert.False(picture.Enabled);
        star.Reset();
        stage.Game.Frames(1);
        Assert.True(picture.Enabled);
    }

    [Fact]
    public void TheEmblemMatchesTheHero()
    {
        using var stage = new Stage("..........", "..........", "..@.......", "##########");
        var emblem = stage.At<Emblem>(2, 1);
        // An emblem shows nothing until PlaceEmblems chooses the picture for a character, and a
        // reset keeps that choice.
        Assert.Equal("", Shown(emblem));
        Assert.Equal([emblem], stage.Grid.PlaceEmblems(Character.Tavish));
        Assert.Equal("emblem_tavish", Shown(emblem));

        Assert.True(emblem.Collected());
        Assert.False(emblem.Collected());
        stage.Game.Seconds(0.85);
        Assert.Equal("", Shown(emblem));
        emblem.Reset();
        Assert.Equal("emblem_tavish", Shown(emblem));
    }

    /// <summary>
    /// Joins the names of the active children that start with "emblem". None gives an empty string,
    /// and two at once would give both names, so a comparison with one name also proves that no
    /// other is showing.
    /// </summary>
    static string Shown(Emblem emblem) =>
        string.Join(
            " ",
            emblem
                .Object.Children.Where(child =>
                    child.Active && child.Name.StartsWith("emblem", StringComparison.Ordinal)
                )
                .Select(child => child.Name)
        );

    [Fact]
    public void AKeyIsTouchedOnceInARun()
    {
        using var stage = new Stage("..........", "..........", "..K.......", "##########");
        var egg = stage.At<EasterEgg>(2, 1);
        var collider = egg.Object.Require<Collider>();
        egg.Collected();
        // The collider is switched off at once, before the key has shrunk away, so the hero can't
        // touch it again in the same run.
        Assert.False(collider.Enabled);
        stage.Game.Seconds(1);
        Assert.Equal(0, egg.Object.Require("EasterEgg/key").LocalScale.X);
        Assert.True(egg.Object.Require("EasterEgg/chest_burst").Active);
        stage.StartRun();
        Assert.False(egg.Object.Require("EasterEgg/chest_burst").Active);
        Assert.True(collider.Enabled);
        Assert.Equal(1, egg.Object.Require("EasterEgg/key").LocalScale.X);
    }

    [Fact]
    public void AKeyRocksAndTurns()
    {
        using var stage = new Stage("..........", "..........", "..K.......", "##########");
        var key = stage.At<EasterEgg>(2, 1).Object.Require("EasterEgg/key");
        // The starting values lie outside the swing on the wrong side, so the first frame replaces
        // both.
        var (least, most) = (0f, -180f);
        for (var frame = 0; frame < 320; frame++)
        {
            stage.Game.Frames(1);
            (least, most) = (MathF.Min(least, key.LocalAngleZ), MathF.Max(most, key.LocalAngleZ));
        }
        // The key rocks 30 degrees either way around -90, and 320 frames are enough to see both
        // ends.
        Assert.Equal((-120, -60), (MathF.Round(least), MathF.Round(most)));
    }

    [Fact]
    public void TheHeroCollectsEveryKindOfTreasure()
    {
        using var stage = new Stage("..........", "..........", "H*@K*.....", "##########");
        // Emblems have to be placed before the walk, since an emblem without a picture isn't set
        // up for any character.
        stage.Grid.PlaceEmblems(Character.Rennic);
        while (stage.Hero.X < 5)
            stage.Do("ForwardInstruction");
        Assert.Equal(
            (2, 1, 1),
            (stage.Hero.StarsCollected, stage.Hero.EmblemsCollected, stage.Hero.EasterEggsCollected)
        );
    }

    [Fact]
    public void TheFlagDisappearsForTheHeroButNotForAGhost()
    {
        using var stage = new Stage("..........", "..........", "H.E.......", "##########");
        var flag = stage.At<ExitFlag>(2, 1);
        var picture = flag.Object.Require("Sprite");
        var burst = flag.CollectedVFX!.Object;
        // A ghost sets off the burst but leaves the flag in place for the hero, who makes it
        // disappear when he arrives.
        flag.GhostReachedGoal();
        Assert.Equal((true, true), (picture.Active, burst.Active));
        stage.Game.Seconds(1);
        Assert.False(burst.Active);

        stage.Do("ForwardInstruction");
        stage.Do("ForwardInstruction");
        Assert.Equal((false, true), (picture.Active, burst.Active));
        stage.StartRun();
        Assert.True(picture.Active);
    }
}
