/*
 * Checks the phase before a run, in which a ghost or a highlight guides the child through the
 * empty slots. Each level is built from Sections: first the solution, where brackets mark tiles
 * that are in their slots from the start, then the grid rows from top to bottom. The tests move
 * time on with Until, which waits for a named event, put tiles in with Drop or Put, and then read
 * the hero, the bar, the actors and the recorded events. After an event has occurred once,
 * TakeEvents has to clear the record before the same event is awaited again.
 */
using Zorvane.Core;

namespace Zorvane.Tests;

public class PlacingTests
{
    /// <summary>
    /// Level ground with the hero in column 0 and the exit in column 9, so that only the solution
    /// varies between tests.
    /// </summary>
    static Section Flat(string solution) => new(solution, "..........", "..........", "H........E", "##########");

    [Theory]
    [InlineData(Difficulty.Easy, PlayedLevel.Pack, 0, false, "ghost")]
    [InlineData(Difficulty.Medium, PlayedLevel.Pack, 0, false, "slot by slot")]
    [InlineData(Difficulty.Hard, PlayedLevel.Pack, 0, false, "alone")]
    [InlineData(Difficulty.Easy, PlayedLevel.Pack, 0, true, "alone")]
    [InlineData(Difficulty.Medium, PlayedLevel.Pack, 0, true, "slot by slot")]
    [InlineData(Difficulty.Easy, "TutorialPack", 0, false, "alone")]
    [InlineData(Difficulty.Hard, "TutorialPack", 1, false, "ghost, held back")]
    [InlineData(Difficulty.Medium, "TutorialPack", 2, false, "ghost")]
    public void GuidanceDependsOnDifficultyAndLevel(
        Difficulty difficulty,
        string pack,
        int section,
        bool isEasterEgg,
        string help
    )
    {
        using var level = new PlayedLevel(
            difficulty,
            (progress, _) => (progress.SelectedPack, progress.IsEasterEggLevel) = (pack, isEasterEgg),
            Flat("Forward"),
            Flat("Forward"),
            Flat("Forward")
        );
        // Moves on to the wanted section. The events are taken on each pass, so that StageLoaded
        // is awaited anew and a NoPlay from an earlier section isn't counted for this one.
        for (var i = 0; i < section; i++)
        {
            level.TakeEvents();
            level.Engine.HoldBeforePlayingLevel = false;
            level.Engine.StartNextSection();
            level.Until("StageLoaded");
        }
        var isLed = level.TakeEvents().Contains("NoPlay");
        // The ghost is asked about first, because NoPlay is raised on levels with a ghost too. The
        // other way round, an Easy level would be reported as "slot by slot".
        var found =
            level.Hero.IsGhost ? "ghost"
            : isLed ? "slot by slot"
            : "alone";
        Assert.Equal(help, level.Engine.HoldBeforePlayingLevel ? found + ", held back" : found);
    }

    [Fact]
    public void TheGhostStopsAtEachEmptySlot()
    {
        // Slots 0 and 1 are filled, so the ghost gets to column 2 and waits there for slot 2. The
        // Jump of slot 3 is for the block in column 4.
        using var level = new PlayedLevel(
            Difficulty.Easy,
            new Section("[Forward] [Forward] Forward Jump", "..........", ".........t", "H...#....E", "##########")
        );
        Assert.Equal(30, level.World.Time.FrameRate);
        var ticking = level.Grid.GetCell(9, 2).Object.GetInChildren<Ticking>()!;
        level.Until("Waits");
        // Three idle seconds must change nothing: the hero stays in column 2, and the ticking item
        // stays at 2 ticks.
        level.Game.Seconds(3);
        Assert.Equal((2, 2), (level.Hero.X, ticking.Ticks));
        Assert.Equal("LevelLoaded NoPlay Loaded NoPlay Waits", level.TakeEvents());

        // Slot 2 needs Forward, so a Jump doesn't get the ghost moving on Easy.
        level.Drop("Jump", 2);
        level.Game.Seconds(1);
        Assert.Equal(2, level.Hero.X);
        level.Drop("Forward", 2);
        // Drops the Waits recorded for slot 2, so that the one for slot 3 is awaited.
        level.TakeEvents();
        level.Until("Waits");
        Assert.Equal((3, 3), (level.Hero.X, ticking.Ticks));
        level.Drop("Jump", 3);
        level.Until("GhostComplete");
        Assert.False(level.Hero.IsGhost);
        // The real hero begins where the ghost began, and the ticks that the ghost caused are
        // undone.
        Assert.Equal((0, 0), (level.Hero.X, ticking.Ticks));

        level.Play();
        // The rate is 30 while the ghost is about and has to be 60 for the run itself.
        Assert.Equal(60, level.World.Time.FrameRate);
        level.Until("GameComplete");
    }

    [Theory]
    [InlineData(Difficulty.Easy, "Forward Forward Forward", 1.2)]
    [InlineData(Difficulty.Medium, "Forward Forward Forward", 1.2)]
    [InlineData(Difficulty.Medium, "Forward Forward Forward Forward Forward Forward Forward Forward", 2)]
    public void AfterAReplayTheChildBeginsWithEmptySlots(Difficulty difficulty, string solution, double flights)
    {
        using var level = new PlayedLevel(difficulty, Flat(solution));
        level.Play();
        level.Game.Seconds(1);
        level.Engine.ManualStopAndRewind();
        var stopped = level.Until("Stopped");
        // One second of start delay, then the tiles fly back.
        Assert.Equal(1 + flights, level.Until("Reset") - stopped, 0.05);
        // None of these solutions has brackets, so the number of words is the number of slots to
        // be emptied.
        Assert.All(Enumerable.Range(0, solution.Split(' ').Length), slot => Assert.True(level.Bar.IsSlotEmpty(slot)));
        level.Until("Waits");
        level.Drop("Forward", 0);
        Assert.False(level.Bar.IsSlotEmpty(0));
    }

    [Fact]
    public void TheGhostCanBeSentBackToTheFirstSlot()
    {
        using var level = new PlayedLevel(
            Difficulty.Easy,
            static (_, document) => document.SelectedCharacter = "Vehicle",
            new Section("[Clone] [Forward] Forward", "..........", "..........", "..........", "H........E")
        );
        level.Until("Waits");
        // Actor 0 is the hero, and actor 1 is the clone that the ghost has just made with slot 0.
        var clone = level.Engine.Actors[1];
        level.TakeEvents();
        level.World.Find<EasyModePlacingInstructionsState>()!.Restart();
        Assert.Equal((0, true), (level.Hero.X, level.Hero.IsGhost));
        level.Until("Waits");
        // The second walk makes a clone of its own. The count of two and the missing old clone
        // show that it replaces the first; otherwise each restart would add another actor.
        Assert.Equal(2, level.Engine.Actors.Count);
        Assert.DoesNotContain(clone, level.Engine.Actors);
        level.Drop("Forward", 2);
        level.Until("GhostComplete");
    }

    /// <summary>
    /// On Medium a loop end accepts any count, and with a wrong one the vehicle doesn't climb high enough.
    /// </summary>
    [Fact]
    public void AGhostThatMissesTheExitSendsTheWrongTileBackAndTriesAgain()
    {
        using var level = new PlayedLevel(
            Difficulty.Medium,
            static (progress, document) =>
                (progress.SelectedPack, document.SelectedCharacter) = (ZVData.TUTORIAL_PACK_NAME, "Vehicle"),
            Flat("Forward"),
            new Section("LoopStart Up LoopEnd2", "..........", ".........E", "..........", "H.........")
        );
        // The second section of this pack is held back, so the hold is lifted once the stage has
        // loaded.
        level.Engine.StartNextSection();
        level.Until("StageLoaded");
        level.Engine.HoldBeforePlayingLevel = false;
        level.Put(0, "LoopStart");
        level.Put(1, "Up");
        level.TakeEvents();
        level.Until("Waits");
        // Each pass of the loop climbs one row. LoopEnd2 would reach row 2, where the exit is, but
        // LoopEnd1 leaves the vehicle in row 1.
        level.Put(2, "LoopEnd1");
        level.TakeEvents();
        level.Until("Waits");
        // The ghost waits at slot 2 again: LoopStart took it to column 1, and Up, in the loop's
        // last column, only raised it to row 1.
        Assert.Equal((1, 1), (level.Hero.X, level.Hero.Y));
        Assert.True(level.Bar.IsSlotEmpty(2));
        Assert.Same(level.Hero, Assert.Single(level.Engine.Actors));
        Assert.False(level.Slot(2).IsHighlighted);
        Assert.NotNull(Services.Sound.BGChannel.GetAudioForClip(Sounds.musicSoft));
        level.Drop("LoopEnd2", 2);
        level.Until("GhostComplete");
        level.Play();
        level.Until("GameComplete");
    }

    /// <summary>The crate needs three hits to break, but a ghost walks through it.</summary>
    [Fact]
    public void ATileThatIsWrongForTheHeroAloneGoesBackAfterHisRun()
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            static (progress, _) => progress.SelectedPack = ZVData.TUTORIAL_PACK_NAME,
            Flat("Forward"),
            new Section("[LoopStart] [Attack] LoopEnd3", "..........", "..........", "H.3......E", "##########")
        );
        level.Engine.StartNextSection();
        level.Until("StageLoaded");
        level.Engine.HoldBeforePlayingLevel = false;
        level.TakeEvents();
        level.Until("Waits");
        // One hit is too few for the crate in column 2. The ghost isn't stopped by it, so the
        // wrong count gets as far as GhostComplete and only the hero's own run shows the mistake.
        level.Put(2, "LoopEnd1");
        level.Until("GhostComplete");
        level.Engine.PlayLevel();
        level.Until("Stopped");
        // The hold is lifted again after the stopped run; the events are then cleared, so that the
        // Waits of the new attempt is awaited.
        level.Engine.HoldBeforePlayingLevel = false;
        level.TakeEvents();
        level.Until("Waits");
        Assert.True(level.Bar.IsSlotEmpty(2));
    }

    [Fact]
    public void AGhostsClonesFreeTheirCellsBeforeTheRun()
    {
        using var level = new PlayedLevel(
            Difficulty.Easy,
            static (_, document) => document.SelectedCharacter = "Vehicle",
            new Section("Clone [Forward]", "..........", "..........", "..........", "H.......E.")
        );
        level.Bar.AutoFillSlotsWithHelp();
        level.Until("GhostComplete");
        // The ghost's clone must be gone by now. The run then makes its own, which leaves the hero
        // in row 0 and the clone in row 1.
        Assert.Same(level.Hero, Assert.Single(level.Engine.Actors));
        level.Play();
        level.Until("GameCelebrate");
        Assert.Equal([0, 1], level.Engine.Actors.Select(static actor => actor.Y));
    }

    /// <summary>
    /// With no Medium level played, slot 0 refuses Up because the solution has Forward there. After
    /// one level it accepts Up, and the Forward dropped later replaces it.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void OnMediumTheFirstLevelTakesOnlyTheSolution(int levelsPlayed, bool takesOthers)
    {
        using var level = new PlayedLevel(
            Difficulty.Medium,
            (progress, _) => progress.AmountOfMediumLevelsPlayed = levelsPlayed,
            Flat("Forward [Forward] Up")
        );
        level.Until("Waits");
        Assert.True(level.Slot(0).IsHighlightBarShown);
        level.Drop("Up", 0);
        Assert.Equal(takesOthers, !level.Bar.IsSlotEmpty(0));
        level.Drop("Forward", 0);
        level.TakeEvents();
        level.Until("Waits");
        // Slot 1 is filled from the start, so the guidance goes from slot 0 straight to slot 2.
        Assert.True(level.Slot(2).IsHighlightBarShown);
        level.Drop("Up", 2);
        level.Until("GhostComplete");
        Assert.Equal(0, level.Hero.X);
    }

    /// <summary>
    /// Easy offers just the right count, Medium one wrong count beside it, and Hard fills up to
    /// three counts: 2 and 4 are joined only by 1. The expected text is a pattern, because [34]
    /// accepts either wrong count. A loop end already in its slot brings no counts at all, and a
    /// tile that is needed twice is offered once.
    /// </summary>
    [Theory]
    [InlineData(Difficulty.Easy, "LoopStart Up LoopEnd3 Forward Jump", "Up LoopStart Forward Jump LoopEnd3")]
    [InlineData(Difficulty.Medium, "LoopStart Forward LoopEnd3", "LoopStart Forward LoopEnd[12] LoopEnd3")]
    [InlineData(Difficulty.Hard, "LoopStart Forward LoopEnd2", "LoopStart Forward LoopEnd1 LoopEnd2 LoopEnd[34]")]
    [InlineData(Difficulty.Hard, "LoopStart Forward LoopEnd1", "LoopStart Forward LoopEnd1 LoopEnd2 LoopEnd3")]
    [InlineData(
        Difficulty.Hard,
        "LoopStart Forward LoopEnd2 LoopStart Forward LoopEnd4",
        "LoopStart Forward LoopEnd1 LoopEnd2 LoopEnd4"
    )]
    [InlineData(Difficulty.Hard, "LoopStart Forward [LoopEnd2]", "LoopStart Forward")]
    public void ThePaletteIsSortedByWeightAndOffersWrongLoopCounts(
        Difficulty difficulty,
        string solution,
        string expected
    )
    {
        using var level = new PlayedLevel(difficulty, Flat(solution));
        Assert.Matches($"^{expected}$", level.Tiles);
    }

    [Fact]
    public void LeavingAnEasyLevelRestoresTheFrameRate()
    {
        using var level = new PlayedLevel(Difficulty.Easy, Flat("Forward"));
        Assert.Equal(30, level.World.Time.FrameRate);
        // The world's time outlives the scene, so a rate of 30 would carry over to the next one if
        // leaving didn't reset it.
        level.World.Scenes.Load(TWScene.EmptyScene);
        level.Game.Frames(1);
        Assert.Equal(60, level.World.Time.FrameRate);
    }

    [Fact]
    public void StartingARunBeforeTheGhostFinishesRemovesTheGhost()
    {
        using var level = new PlayedLevel(Difficulty.Easy, Flat("Forward Forward"));
        level.Until("Waits");
        level.Play();
        // Three seconds give a leftover ghost time to raise its events. Started alone shows that
        // neither Waits nor GhostComplete followed.
        level.Game.Seconds(3);
        Assert.False(level.Hero.IsGhost);
        Assert.All(level.Bar.GetAllInstructions(), (_, i) => Assert.False(level.Slot(i).InteractionEnabled));
        Assert.Equal("Started", level.TakeEvents());
    }
}
