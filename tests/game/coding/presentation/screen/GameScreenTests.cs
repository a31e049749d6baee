using System.Numerics;
using Zorvane.Core;
using Zorvane.Core.Data;

namespace Zorvane.Tests;

public sealed class GameScreenTests
{
    static (bool Answers, float Alpha) PlayButton(GameScreen screen) =>
        (screen.Button("PlayButton")!._enabled, screen.Button("PlayButton")!.Object.Require<CanvasGroup>().Alpha);

    static void PauseAndResume(GameScreen screen)
    {
        screen.Tap("PauseButton");
        screen.Game.Seconds(0.3);
        screen.Tap("CloseButton");
        screen.Until(() => !GameScreen.Shows<PauseOverlay>());
    }

    [Theory]
    [InlineData(2, Difficulty.Easy, false)]
    [InlineData(2, Difficulty.Medium, false)]
    [InlineData(2, Difficulty.Hard, true)]
    [InlineData(1, Difficulty.Easy, true)]
    [InlineData("TutorialPack/EasterEgg1.json", Difficulty.Medium, true)]
    public void Play_waits_while_the_child_is_led_whatever_pauses_come(object level, Difficulty difficulty, bool isFree)
    {
        using var screen = new GameScreen(level, difficulty);
        PauseAndResume(screen);
        Assert.Equal(isFree ? (true, 1) : (false, 0.2f), PlayButton(screen));
        screen.Lay();
        screen.Game.Seconds(0.15);
        Assert.True(screen.Button("PlayButton")!.Object.LocalScale.X > 1.02f);

        // Nothing would ever switch it on again.
        screen.Bar.Clear();
        PauseAndResume(screen);
        Assert.Equal((true, 1), PlayButton(screen));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(2400, 1080)]
    public void A_failed_run_goes_back_under_scanlines_and_the_slots_stay_under_their_columns(int width, int height)
    {
        using var screen = new GameScreen(2, prepare: screen => screen.World.Display.Resize(width, height));
        var scanlines = screen.World.FindTagged("MainCamera")!.Require<Camera>().Passes;
        var (slot, tile) = (screen.PointOf(screen.Slot(0).Object), screen.PointOf(screen.Item("Jump").Object));
        screen.Drag("Forward", slot: 1);
        screen.Tap("PlayButton");
        screen.Game.Seconds(0.25);
        Assert.True(Vector2.Distance(slot with { Y = 80 }, screen.PointOf(screen.Slot(0).Object)) < 0.1f);
        Assert.True(screen.PointOf(screen.Button("PlayButton")!.Object).Y < -70);

        screen.Until(() => screen.Engine.Actors[0].Rewinding);
        Assert.Single(scanlines, pass => pass.On);
        screen.Until(screen.Engine.CanExitLevel);
        screen.Game.Seconds(1.1);
        Assert.DoesNotContain(scanlines, pass => pass.On);
        Assert.True(Vector2.Distance(tile, screen.PointOf(screen.Item("Jump").Object)) < 0.1f);
        var camera = screen.World.FindTagged("MainCamera")!.Require<Camera>();
        foreach (var column in (int[])[0, 9])
            Assert.Equal(
                camera.WorldToScreen(screen.World.Find<GridManager>()!.GetCellPosition(column, 0)).X,
                screen.PointOf(screen.Slot(column).Object).X,
                2f
            );
        Assert.Equal("LevelStarted FailedInLevelHitObject FailedInLevelIncorrectInstruction", screen.TakeEvents());
    }

    [Fact]
    public void A_hero_who_finds_no_tile_is_sad_and_a_level_can_have_the_picture_glitch()
    {
        using var screen = new GameScreen(2);
        var animator = screen.Engine.Actors[0].Object.GetBelow<Animator>()!;
        var glitch = screen.World.FindTagged("MainCamera")!.Require<DigitalGlitch>();
        screen.World.Find<GridManager>()!.FailedVFX = CameraFXType.Glitch;
        screen.Tap("PlayButton");
        screen.Until(() => glitch.Enabled);
        screen.Game.Seconds(0.5);
        Assert.Equal(("sad", 0.5f), (animator.State, glitch.Material.GetFloat(DigitalGlitch.Intensity)));
        screen.Game.Seconds(0.55);
        Assert.False(glitch.Enabled);
        screen.Until(screen.Engine.CanExitLevel);
        Assert.Equal(("idle", "LevelStarted FailedInLevelMissingInstruction"), (animator.State, screen.TakeEvents()));
    }

    [Fact]
    public void Back_ends_a_run_does_nothing_at_the_exit_and_leaves_a_level_that_is_being_laid()
    {
        using var screen = new GameScreen(2);
        screen.Lay();
        screen.Tap("PlayButton");
        screen.Game.Seconds(2);
        screen.Tap("BackButton");
        screen.Until(screen.Engine.CanExitLevel);
        screen.Game.Seconds(1);
        Assert.Equal("LevelStarted RewindPressed", screen.TakeEvents());

        screen.Tap("PlayButton");
        screen.Until(() => screen.Button("BackButton") is null);
        screen.BackKey();
        screen.Until(GameScreen.Shows<StageCompleteOverlay>);
        screen.Game.Seconds(0.4);
        screen.Tap("ContinueButton");
        // Under the wipe it counts neither for the overlay nor as back.
        screen.BackKey();
        screen.BackKey();
        screen.UntilUncovered();
        Assert.Equal((1, ""), (screen.Engine.CurrentSection, screen.TakeEvents()));

        screen.BackKey();
        screen.UntilUncovered();
        Assert.Equal(("TutorialPack/Level2.json", 0), (GameScreen.Level, screen.Engine.CurrentSection));
        Assert.Equal("ExitLevel LevelStarted", screen.TakeEvents());
    }

    [Theory]
    [InlineData("ContinueButton", 1)]
    [InlineData("Overlay", 1)]
    [InlineData("key", 1)]
    [InlineData("ReplayButton", 0)]
    [InlineData("refuse ReplayButton ContinueButton", null)]
    [InlineData("refuse ContinueButton key", 1)]
    [InlineData("refuse ContinueButton allow ReplayButton", 0)]
    [InlineData("both", 1)]
    public void After_a_section_one_choice_counts(string steps, int? section)
    {
        using var screen = new GameScreen(2);
        screen.SolveSection();
        foreach (var step in steps.Split(' '))
        {
            if (step is "refuse" or "allow")
                screen.Adverts.Refuses = step == "refuse";
            else if (step == "key")
                screen.BackKey();
            else if (step == "Overlay")
                screen.Game.Tap(-200, 100);
            else if (step == "both")
                TapBoth(screen, "ContinueButton", "ReplayButton");
            else
                screen.Tap(step);
        }
        screen.Game.Seconds(5);
        Assert.Equal(section is null, GameScreen.Shows<StageCompleteOverlay>());
        Assert.Equal(section, screen.Engine.CanExitLevel() ? screen.Engine.CurrentSection : null);
        Assert.Equal(section == 0 ? "LevelStarted ReplayPressed" : "LevelStarted", screen.TakeEvents());
        Assert.Equal(section is not null, screen.Button("PauseButton") is not null);
    }

    /// <summary>With two fingers that lift in the same frame.</summary>
    static void TapBoth(GameScreen screen, string first, string second)
    {
        var (one, other) = (
            screen.PointOf(screen.Button(first)!.Object),
            screen.PointOf(screen.Button(second)!.Object)
        );
        screen.Press(one);
        screen.Press(other, finger: 1);
        screen.World.Input.Release(0, one);
        screen.Release(other, finger: 1);
    }

    [Fact]
    public void A_level_is_noted_from_its_start_to_its_end_with_all_the_time_that_it_took()
    {
        var opened = 0.0;
        using var screen = new GameScreen(
            2,
            Difficulty.Medium,
            screen => Services.View.ViewOpened.Add(_ => opened = screen.World.Time.RealNow)
        );
        screen.Tap("PauseButton");
        screen.Game.Seconds(20);
        screen.BackKey();
        screen.Game.Seconds(0.2);
        screen.SolveLevel();
        screen.Tap("ReplayButton");
        screen.Until(screen.Engine.CanExitLevel);
        screen.Game.Seconds(4);
        screen.Lay();
        screen.Tap("PlayButton");
        screen.Until(GameScreen.Shows<LevelCompleteOverlay>);
        Assert.Equal(
            "LevelName=1 PackName=1 Difficulty=1 StarsCollected=3 EmblemsCollected=1 EasterEggsCollected=0 "
                + $"LevelDuration={screen.World.Time.RealNow - opened:0}",
            screen.Facts("LevelComplete")
        );
        Assert.Equal("LevelStarted PausePopupOpened LevelComplete LevelComplete", screen.TakeEvents());

        screen.Game.Seconds(2);
        TapBoth(screen, "ContinueButton", "ContinueButton");
        Assert.Equal(1, GameScreen.Progress.AmountOfMediumLevelsPlayed);
        Assert.Equal(
            "CodingStage1Started:11 CodingStage1Complete:11 CodingStage2Started:11 CodingLevelRestart:11 "
                + "CodingStage2Started:11 CodingLevelContinue:11",
            string.Join(" ", screen.Adverts.Asked)
        );
    }

    [Theory]
    [InlineData(Difficulty.Easy)]
    [InlineData(Difficulty.Hard)]
    public void A_steady_frame_makes_no_garbage(Difficulty difficulty)
    {
        using var screen = new GameScreen(6, difficulty);
        screen.Game.Seconds(8);
        screen.Press(screen.PointOf(screen.Item("Attack").Object));
        screen.Move(screen.PointOf(screen.Slot(1).Object));
        Assert.Equal(
            0,
            Garbage.Of(() =>
            {
                for (var frame = 0; frame < 200; frame++)
                {
                    screen.World.Step();
                    screen.World.Drawing.Paint();
                }
            })
        );
    }
}
