/*
 * Checks a run from its start to the celebration, or through a failure and the rewind to the stop.
 * A test plays a program given as text, where "-" leaves a slot empty, and waits for an event with
 * Until. TakeTimes and TakeSteps then return the events and the hero's columns as text, so that
 * order and timing are compared at once. Tests that stop, pause or restart a run call the engine
 * or the game state directly.
 */
using Zorvane.Core.Items;
using Zorvane.UI;

namespace Zorvane.Tests;

public class PlaybackTests
{
    /// <summary>
    /// The * is a star in column 1, which the hero collects on his way and the rewind must put
    /// back.
    /// </summary>
    static readonly Section _plain = Over("H*.......E");

    /// <summary>Returns a section of flat ground whose solution only steps forward.</summary>
    static Section Over(string row) => new("Forward Forward Forward", "..........", "..........", row, "##########");

    [Theory]
    [InlineData(1)]
    [InlineData(3)]
    public void ALoopReplaysItsBodyInGameTime(float speed)
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            Over("H........E") with
            {
                Solution = "LoopStart Forward LoopEnd3 Forward",
            }
        );
        level.World.Time.Scale = speed;
        var begun = level.World.Time.RealNow;
        level.Play();
        level.Until("GameCelebrate");
        // Columns 1 and 2 come up three times, once for each pass of LoopEnd3. After the last slot
        // the hero walks on from column 4 to the exit in column 9.
        Assert.Equal("0@0 1@1 2@1 1@1 2@1 1@1 2@1 3@3 4@4 5@5 6@6 7@7 8@8 9@9", level.TakeSteps());
        // Three ticks to leave the loop, two to restart it, and one for each other slot.
        Assert.Equal("Started@0 GameCelebrate@9", level.TakeTimes());
        // Game time is 9 seconds at either speed. Real time is 9 seconds at speed 1 and 3 at speed
        // 3.
        Assert.Equal(9 / speed, level.World.Time.RealNow - begun, 0.001);
    }

    /// <summary>
    /// The rewind begins one second after a failure, as in 1.13 and 2.13. Grow doesn't move the
    /// hero, so that run ends without Failed; its -1 means that no slot is to blame, and no failure
    /// sound is expected.
    /// </summary>
    [Theory]
    [InlineData("H........E", "Forward -", "Started@0 Failed@0.5 Missing@1.5 Rewinding@1.5", 1)]
    [InlineData("H.j......E", "Forward", "Started@0 Failed@1 Incorrect@2 Rewinding@2", 2)]
    [InlineData("H..#.....E", "Forward", "Started@0 Failed@1.13 Hit@1.13 Incorrect@2.13 Rewinding@2.13", 2)]
    [InlineData("H........E", "Grow Grow", "Started@0 Rewinding@6", -1)]
    public void EachKindOfFailureRaisesItsEvents(string row, string program, string events, int failedSlot)
    {
        using var level = new PlayedLevel(Difficulty.Hard, Over(row));
        level.Play(program);
        level.Until("Rewinding");
        Assert.Equal(events, level.TakeTimes());
        Assert.Equal(failedSlot, level.FailedSlot);
        Assert.Equal(failedSlot >= 0, Services.Sound.BGChannel.GetAudioForClip(Sounds.zv_fail2) is not null);
        level.Until("Stopped");
        Assert.True(level.Engine.CanExitLevel());
    }

    [Fact]
    public void TheRewindRetracesTheHerosPath()
    {
        using var level = new PlayedLevel(Difficulty.Hard, _plain);
        level.Play("Forward Forward Forward -");
        level.Until("Rewinding");
        Assert.Equal(1, level.Hero.StarsCollected);
        // Discards the steps of the run, so that the later check sees only those of the rewind.
        level.TakeSteps();
        var positions = new List<float>();
        while (!level.TakeEvents().Contains("Stopped"))
        {
            positions.Add(level.Hero.Object.Position.X);
            level.Game.Frames(1);
        }
        // Every third frame is sampled, so 90 frames rewind in 30.
        var path = positions.Distinct().ToList();
        Assert.Equal(path.OrderDescending(), path);
        // The 31 positions are the one at the start of the rewind and one for each of its 30
        // frames.
        Assert.Equal(31, path.Count);
        Assert.Equal("2@3 1@3 0@3", level.TakeSteps());
        Assert.True(level.Grid.GetCell(1, 1).Object.GetInChildren<Star>()!.Object.ActiveInTree);
    }

    /// <summary>
    /// The times fall into three phases of the record below: 0.7 into the run, 2.1 between Failed
    /// and Rewinding, and 2.7 into the rewind.
    /// </summary>
    [Theory]
    [InlineData(0.7)]
    [InlineData(2.1)]
    [InlineData(2.7)]
    public void NothingMovesWhileTheGameIsPaused(double at)
    {
        using var level = new PlayedLevel(Difficulty.Hard, _plain);
        level.Play("Forward Forward Forward -");
        level.Game.Seconds(at);
        level.TakeSteps();
        Services.State.PauseGame(true);
        level.Game.Frames(1);
        var position = level.Hero.Object.Position;
        level.Game.Seconds(5);
        Assert.Equal(position, level.Hero.Object.Position);
        Assert.Equal("", level.TakeSteps());
        Services.State.PauseGame(false);
        level.Until("Stopped");
        // The five paused seconds must not show up, so the record is the same wherever the pause
        // fell.
        Assert.Equal("Started@0 Failed@1.5 Missing@2.5 Rewinding@2.5 Stopped@3.22", level.TakeTimes());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADraggedOrSelectedTileDoesNotAffectTheRun(bool isChosenByATap)
    {
        using var level = new PlayedLevel(Difficulty.Hard, _plain);
        level.Game.Seconds(1);
        level.Bar.AutoFillSlotsWithHelp();
        var tile = level.Palette.Object.GetInChildren<InstructionBarItem>()!;
        level.Palette.OnSlotDraggingStarted(tile);
        if (isChosenByATap)
            level.Palette.OnSlotClicked(tile);
        // Added after the help has filled the slots, so that only what the extra tile causes can
        // fail the test.
        level.Engine.AllSlotsFilled.Add(() => Assert.Fail("It fills no slot."));
        level.Engine.EventIncorrectInstructionPlaced.Add(() => Assert.Fail("It is no mistake."));
        level.Engine.PlayLevel();
        // The drop comes when the run has already started, and must neither fill a slot nor count
        // as a mistake.
        if (!isChosenByATap)
            level.Palette.OnSlotDropped(tile);
        level.Game.Seconds(1);
        Assert.False(level.Palette.DraggableInstruction.Object.Active);
        level.Until("GameCelebrate");
    }

    /// <summary>Leftovers of the stopped run must neither tick in the new run nor end it.</summary>
    [Theory]
    [InlineData("Forward", 0.2)]
    [InlineData("-", 0.1)]
    public void ARunCanBeStoppedAndPlayedAgainAtOnce(string program, double stop)
    {
        using var level = new PlayedLevel(Difficulty.Hard, _plain);
        level.Play(program);
        level.Game.Seconds(stop);
        level.Engine.ManualStopAndRewind();
        // No frame passes between the stop and this call, so the new run is asked for while the
        // old one is still being wound back.
        level.Engine.PlayLevel();
        Assert.InRange(level.Until("Stopped"), 0, 0.5);
        level.Play();
        level.Until("GameComplete");
        Assert.Equal("Started@0 GameCelebrate@5 GameComplete@7", level.TakeTimes());
    }

    [Fact]
    public void ACloneRunsTheRestOfTheProgramAndIsRemovedByTheRewind()
    {
        using var level = new PlayedLevel(
            Difficulty.Hard,
            (_, document) => document.SelectedCharacter = "Vehicle",
            new Section("Forward Clone Forward Forward", "..........", "..........", "..........", "H.......E.")
        );
        level.Play("Forward Clone Forward -");
        level.Until("Failed");
        // Clone moves nobody, so after three slots both actors are in column 2, the clone one row
        // above the hero. The empty fourth slot then fails the run at 1.5.
        Assert.Equal([(2, 0), (2, 1)], level.Engine.Actors.Select(static actor => (actor.X, actor.Y)));
        Assert.Equal("Started@0 Failed@1.5", level.TakeTimes());
        level.Until("Stopped");
        Assert.Same(level.Hero, Assert.Single(level.Engine.Actors));
        level.Play();
        level.Until("GameCelebrate");
        Assert.Equal(2, level.Engine.Actors.Count);
    }
}
