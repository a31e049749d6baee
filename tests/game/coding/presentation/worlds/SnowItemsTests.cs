/*
 * Plays levels of the snow pack from their stored solutions and checks sizes, zaps and results.
 * The tests share one pattern: PlaceSolution fills the slots, PlayLevel starts the run, and Until
 * waits for a state of the hero or the snowball. SolveLevel does the whole level in one call where
 * only the final score matters.
 */
namespace Zorvane.Tests;

/// <summary>The level check proves that the solutions get through; these prove that the wrong size doesn't.</summary>
public sealed class SnowItemsTests
{
    /// <summary>Each case replaces one tile of a Medium solution with a step, and gives the column where the hero stops.</summary>
    [Theory]
    [InlineData("Level1", 4, 4)]
    [InlineData("Level2", 3, 4)]
    [InlineData("Level5", 4, 4)]
    [InlineData("Level3", 1, 1)]
    public void AHeroWhoSkipsAResizeOrAZapIsStopped(string level, int slot, int column)
    {
        using var screen = new GameScreen($"SnowPack/{level}.json", Difficulty.Medium);
        screen.PlaceSolution();
        // Must follow PlaceSolution, which fills the slots; this then swaps a single tile for one
        // step forward.
        screen.Slot(slot).SetInstruction("ForwardInstruction", 1, noisy: true);
        screen.Engine.PlayLevel();
        var hero = screen.Engine.Actors[0];
        // Waiting for either outcome lets a hero who wrongly gets through fail the assertion below
        // instead of the wait.
        screen.Until(() => hero.Failed || hero.StageComplete);
        Assert.Equal((true, column), (hero.Failed, hero.X));
    }

    [Theory]
    [InlineData(Difficulty.Medium, true)]
    [InlineData(Difficulty.Hard, false)]
    public void AGiantBurstsTheSnowballAndARewindRestoresItWithItsSign(Difficulty difficulty, bool hasSign)
    {
        using var screen = new GameScreen("SnowPack/Level1.json", difficulty);
        // The reference is kept from before the run, because the burst is seen as this same object
        // turning inactive and the rewind as its turning active again.
        var ball = screen.World.Find<Snowball>()!.Ball;
        screen.PlaceSolution();
        Assert.True(ball.Active);
        screen.Engine.PlayLevel();
        screen.Until(() => !ball.Active);
        screen.Engine.ManualStopAndRewind();
        screen.Until(screen.Engine.CanExitLevel);
        Assert.Equal((true, hasSign), (ball.Active, ball.Require("GrowSign").Active));
    }

    [Fact]
    public void TheGiantOfTheHiddenLevelIsAsSharpAsASmallHero()
    {
        using var screen = new GameScreen("SnowPack/EasterEgg1.json", Difficulty.Easy);
        var hero = screen.Engine.Actors[0];
        var figure = hero.Object.GetInChildren<Character>()!;
        screen.PlaceSolution();
        screen.Engine.PlayLevel();
        screen.Until(() => hero.StageComplete);
        // Takes the first part that has sprites, as a part may have none. The scale is read after
        // the stage is complete: an image with 12 pixels a unit would be enough up to a scale of
        // 4.
        var picture = figure.Atlas.Find(figure.Data.Parts.First(part => part.Sprites is not []).Sprites[0].Sprite)!;
        // Three pixels a unit are sharp in a full HD window.
        Assert.True(picture.Region.Width / picture.Size.X >= 3 * hero.CurrentScaleModifier);
    }

    [Theory]
    [InlineData("Level4", Difficulty.Easy)]
    [InlineData("Level4", Difficulty.Hard)]
    [InlineData("Level5", Difficulty.Easy)]
    [InlineData("Level5", Difficulty.Hard)]
    [InlineData("Level7", Difficulty.Easy)]
    [InlineData("Level7", Difficulty.Hard)]
    [InlineData("Level8", Difficulty.Easy)]
    [InlineData("Level8", Difficulty.Hard)]
    public void EachKindOfActorIsPlayedToTheResultWithAFinger(string level, Difficulty difficulty)
    {
        using var screen = new GameScreen($"SnowPack/{level}.json", difficulty);
        screen.SolveLevel();
        Assert.Equal((3, 1), (screen.Engine.StarsCollected, screen.Engine.EmblemsCollected));
    }
}
