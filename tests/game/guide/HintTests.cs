/*
 * Plays levels as a child would and checks when the guide offers help, which tile he carries to
 * which slot, and how he reacts to being interrupted. A GameScreen performs the touches, while a
 * WatchingChild created on it tells what the guide has said and shown. WatchDrag returns the tile
 * and the slot he demonstrates. Tests that interrupt a hint first wait until a tile is being
 * carried, so that there is something to interrupt.
 */
namespace Zorvane.Tests;

public sealed class HintTests
{
    /// <summary>A level without a script, whose solution on Hard needs a loop.</summary>
    const string Unscripted = "OrchardPack/Level5.json";

    /// <summary>
    /// Looks at slots 0 to 8 in order and throws if none of them is empty.
    /// </summary>
    static int FirstOpenSlot(GameScreen screen) => Enumerable.Range(0, 9).First(screen.Bar.IsSlotEmpty);

    [Fact]
    public void After_15_seconds_without_a_touch_he_carries_the_next_tile_and_a_held_finger_stops_the_wait()
    {
        using var screen = new GameScreen(Unscripted);
        var child = new WatchingChild(screen);
        var tile = screen.ScreenPointOf(screen.Item("Attack").Object);
        screen.Press(tile);
        // Longer than the 15 seconds of the wait, so a wait that ran on under the finger would
        // already have ended.
        screen.Game.Seconds(20);
        screen.Release(tile);
        // The wait starts anew at the release: nothing may happen after 14.9 seconds, and he must
        // be there after 15.2.
        screen.Game.Seconds(14.9);
        Assert.DoesNotContain("DragInstructionVO", child.Heard);
        Assert.False(child.Robot.ZVRobot.Active);
        screen.Game.Seconds(0.3);
        Assert.True(child.Robot.ZVRobot.Active);
        Assert.Equal(FirstOpenSlot(screen), child.WatchDrag().Slot);
        Assert.Contains("DragInstructionVO", child.Heard);
    }

    [Fact]
    public void A_child_who_has_just_taken_a_tile_is_not_told_to_drag_it()
    {
        using var screen = new GameScreen(2);
        var child = new WatchingChild(screen);
        // His line follows a moment after he has appeared.
        screen.Until(() => child.Robot.ZVRobot.Active);
        // Taken between his appearance and his line, the only moment in which the line can still
        // be held back.
        screen.Press(screen.ScreenPointOf(screen.Item("Jump").Object));
        screen.Game.Seconds(3);
        Assert.DoesNotContain("DragInstructionVO", child.Heard);
    }

    [Fact]
    public void For_a_loop_he_carries_the_end_with_the_right_count()
    {
        using var screen = new GameScreen(6);
        // Builds a finished loop with two rounds and a second one that lacks only its end. The
        // ends are separate tiles for each count, so offering LoopEnd2 again would be wrong.
        foreach (
            var (tile, slot) in new[]
            {
                ("LoopStart", 1),
                ("Attack", 2),
                ("LoopEnd2", 3),
                ("LoopStart", 4),
                ("Attack", 5),
            }
        )
            screen.Drag(tile, slot);
        Assert.Equal(("LoopEnd3", 6), new WatchingChild(screen).WatchDrag());
    }

    [Fact]
    public void After_a_failed_run_he_comforts_and_shows_the_right_tile_for_the_slot()
    {
        using var screen = new GameScreen(2);
        var child = new WatchingChild(screen);
        // Puts Jump into slot 1 and Forward into 2, 3, 4 and 6. Slot 5 stays empty, yet he has to
        // point at slot 3, the earlier mistake.
        foreach (var slot in new[] { 1, 2, 3, 4, 6 })
            screen.Drag(slot == 1 ? "Jump" : "Forward", slot);
        screen.Tap("PlayButton");
        Assert.Equal(("Jump", 3), child.WatchDrag());
        // Only the last three lines count, since he may have spoken before the run.
        Assert.Equal(["Oops", "IncorrectInstructionVO", "DragInstructionVO"], child.Heard.TakeLast(3));
    }

    [Fact]
    public void A_stopped_run_silences_what_he_was_saying_about_the_current_step()
    {
        using var screen = new GameScreen(2);
        screen.Tap("PlayButton");
        VoiceOver.Say(screen.World.Find<GameEngineView>()!.TutorialData.DragInstructionVO);
        screen.Game.Frames(2);
        // Without this check the test would also pass if the line had never started.
        Assert.True(Services.Sound.VoiceIsPlaying);
        screen.BackKey();
        Assert.DoesNotContain("DragInstructionVO", Speaking(screen));
    }

    /// <summary>
    /// Filters the clips of the drag instruction by what the voice channel is playing now, and
    /// returns the name of their list.
    /// </summary>
    static IEnumerable<string> Speaking(GameScreen screen) =>
        screen
            .World.Find<GameEngineView>()!
            .TutorialData.DragInstructionVO.Where(Services.Sound.VOChannel.IsPlaying)
            .Select(VoiceLines.ListOf);

    [Fact]
    public void He_takes_no_touch_away_and_leaves_when_the_child_has_done_it()
    {
        using var screen = new GameScreen(2, Difficulty.Hard);
        var child = new WatchingChild(screen);
        screen.Until(() => child.SeesTileCarried);
        // The child drops the tile while he is still showing it, and the drop has to count.
        screen.Drag("Jump", 1);
        Assert.Equal("Jump", screen.TileIn(1));
        Assert.False(child.SeesTileCarried);
        screen.Game.Seconds(1);
        Assert.False(child.Robot.ZVRobot.Active || VoiceOver.IsBusy);
    }

    /// <summary>
    /// Combines six interruptions with three settings, which makes 18 cases. Missing voice clips
    /// are tried on Hard only.
    /// </summary>
    public static TheoryData<string, Difficulty, bool> Interruptions =>
        [
            .. from what in new[]
            {
                "touch",
                "wrong drop",
                "pause",
                "pause with a finger down",
                "play",
                "play and back",
            }
            from setting in new[] { (Difficulty.Easy, true), (Difficulty.Hard, true), (Difficulty.Hard, false) }
            select (what, setting.Item1, setting.Item2),
        ];

    [Theory]
    [MemberData(nameof(Interruptions))]
    public void Help_comes_again_whatever_interrupts_a_hint(string what, Difficulty difficulty, bool hasClips)
    {
        // Null leaves the clips as they are; otherwise they are removed while the screen is being
        // prepared.
        using var screen = new GameScreen(1, difficulty, hasClips ? null : RemoveVoiceClips);
        var child = new WatchingChild(screen);
        screen.Until(() => child.SeesTileCarried);
        var sky = screen.World.Display.Size * 0.8f;
        if (what == "touch")
        {
            screen.Press(sky);
            screen.Release(sky);
        }
        else if (what == "wrong drop")
        {
            screen.Press(screen.ScreenPointOf(screen.Item("Forward").Object));
            screen.Release(sky);
        }
        else if (what.StartsWith("pause", StringComparison.Ordinal))
        {
            // For "pause with a finger down" the finger goes down before the pause and is lifted
            // during it, so the game meets the release while it is paused.
            if (what != "pause")
                screen.Press(sky, finger: 1);
            Services.State.PauseGame(true);
            screen.Game.Seconds(1);
            screen.Release(sky, finger: 1);
            Services.State.PauseGame(false);
        }
        else
        {
            screen.Tap("PlayButton");
            screen.Game.Seconds(0.3);
            if (what != "play")
                screen.BackKey();
        }
        // Waits for the interrupted hint to end, so that the section has to be solved with help
        // that comes afterwards.
        screen.Until(() => !child.Robot.ZVRobot.Active);
        child.SolveSection();
        // The log must mention missing clips exactly when they were removed, which also proves
        // that the removal worked.
        Assert.Equal(hasClips, !screen.Game.Log.Exists(line => line.EndsWith("is missing", StringComparison.Ordinal)));
    }

    static void RemoveVoiceClips(GameScreen screen) => VoiceBundle.Replace(screen.World, keep: _ => false);

    [Fact]
    public void Leaving_in_the_middle_of_a_hint_takes_the_guide_along()
    {
        using var screen = new GameScreen(1);
        var child = new WatchingChild(screen);
        screen.Until(() => child.SeesTileCarried);
        screen.BackKey();
        // He has to be gone from the world, not just hidden. The seconds after that let anything
        // that still refers to him fail.
        screen.Game.Until(() => !child.Robot.Exists());
        screen.Game.Seconds(3);
    }

    [Fact]
    public void A_frame_allocates_nothing_while_he_carries_a_tile_and_talks()
    {
        using var screen = new GameScreen(2);
        // Installing packs allocates, so it has to be over before the measurement.
        screen.UntilPacksAreInstalled();
        var child = new WatchingChild(screen);
        // One whole demonstration runs first, so that what is created only once isn't counted.
        child.WatchDrag();
        screen.Until(() => child.SeesTileCarried);
        Assert.Equal(
            0,
            Allocations.Measure(() =>
            {
                for (var frame = 0; frame < 10; frame++)
                {
                    screen.World.Step();
                    screen.World.Rendering.BuildDrawList();
                }
            })
        );
        // Shows that he was still carrying the tile at the end, so the ten frames measured the
        // hint and not an idle screen.
        Assert.True(child.SeesTileCarried);
    }
}
