using System.Numerics;
using Zorvane.Core;

namespace Zorvane.Tests;

public sealed class GameScreenTests
{
    static (bool IsEnabled, float Alpha) PlayButton(GameScreen screen) =>
        (screen.Button("PlayButton")!._enabled, screen.Button("PlayButton")!.Object.Require<CanvasGroup>().Alpha);

    static void PauseAndResume(GameScreen screen)
    {
        screen.Tap("PauseButton");
        screen.Game.Seconds(0.3);
        screen.Tap("CloseButton");
        screen.Until(() => !GameScreen.IsShowing<PauseOverlay>());
    }

    [Theory]
    [InlineData(2, Difficulty.Easy, false)]
    [InlineData(2, Difficulty.Medium, false)]
    [InlineData(2, Difficulty.Hard, true)]
    [InlineData(1, Difficulty.Easy, true)]
    [InlineData("TutorialPack/EasterEgg1.json", Difficulty.Medium, true)]
    public void The_play_button_stays_disabled_during_guidance_even_across_a_pause(
        object level,
        Difficulty difficulty,
        bool isFree
    )
    {
        using var screen = new GameScreen(level, difficulty);
        PauseAndResume(screen);
        Assert.Equal(isFree ? (true, 1) : (false, 0.2f), PlayButton(screen));
        screen.PlaceSolution();
        screen.Game.Seconds(0.15);
        Assert.True(screen.Button("PlayButton")!.Object.LocalScale.X > 1.02f);

        // Once enabled it must stay enabled, because no later event would enable it again.
        screen.Bar.Clear();
        PauseAndResume(screen);
        Assert.Equal((true, 1), PlayButton(screen));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    [InlineData(2400, 1080)]
    public void A_failed_run_rewinds_with_scanlines_and_the_slots_stay_aligned_with_their_columns(int width, int height)
    {
        using var screen = new GameScreen(2, prepare: screen => screen.World.Display.Resize(width, height));
        var scanlines = screen.World.FindTagged("MainCamera")!.Require<Camera>().PostEffects;
        var (slot, tile) = (
            screen.ScreenPointOf(screen.Slot(0).Object),
            screen.ScreenPointOf(screen.Item("Jump").Object)
        );
        screen.Drag("Forward", slot: 1);
        screen.Tap("PlayButton");
        screen.Game.Seconds(0.25);
        // The bar drops by as much as the level does, whatever the window's shape.
        var drop = (screen.ScreenPointOf(screen.Slot(1).Object).X - slot.X) * 53 / 54;
        Assert.True(
            Vector2.Distance(slot with { Y = slot.Y - drop }, screen.ScreenPointOf(screen.Slot(0).Object)) < 0.1f
        );
        Assert.True(screen.ScreenPointOf(screen.Button("PlayButton")!.Object).Y < -70);

        screen.Until(() => screen.Engine.Actors[0].Rewinding);
        Assert.Single(scanlines, pass => pass.Enabled);
        screen.Until(screen.Engine.CanExitLevel);
        screen.Game.Seconds(1.1);
        Assert.DoesNotContain(scanlines, pass => pass.Enabled);
        Assert.True(Vector2.Distance(tile, screen.ScreenPointOf(screen.Item("Jump").Object)) < 0.1f);
        var camera = screen.World.FindTagged("MainCamera")!.Require<Camera>();
        foreach (var column in (int[])[0, 9])
            Assert.Equal(
                camera.WorldToScreen(screen.World.Find<GridManager>()!.GetCellPosition(column, 0)).X,
                screen.ScreenPointOf(screen.Slot(column).Object).X,
                2f
            );
        Assert.Equal("LevelStarted FailedInLevelHitObject FailedInLevelIncorrectInstruction", screen.TakeEvents());
    }

    [Fact]
    public void During_a_run_the_bar_can_be_wider_and_its_slots_further_apart()
    {
        using var screen = new GameScreen(6);
        var view = screen.World.Find<GameEngineView>()!;
        (view.InstructionWidthAdjust, view.InstructionSpacingAdjust) = (18, 4);
        var placing = Layout();
        Assert.Equal((540, -243, 54, 2 * 54 + 9), placing);
        screen.Tap("PlayButton");
        screen.Game.Seconds(0.25);
        Assert.Equal((572, -261, 58, 2 * 58 + 9), Layout());
        screen.Until(screen.Engine.CanExitLevel);
        screen.Game.Seconds(1);
        Assert.Equal(placing, Layout());

        (int Width, int FirstSlot, int Step, int Band) Layout()
        {
            var (first, second) = (screen.Slot(0).Object, screen.Slot(1).Object);
            return (
                (int)MathF.Round(screen.Bar.Object.Rect!.Size.X),
                (int)MathF.Round(first.LocalPosition.X),
                (int)MathF.Round(second.LocalPosition.X - first.LocalPosition.X),
                (int)MathF.Round(second.Require("LoopHighlighter").Rect!.Size.X)
            );
        }
    }

    [Fact]
    public void A_missing_tile_makes_the_hero_sad_and_plays_the_levels_failure_effect()
    {
        using var screen = new GameScreen(2);
        var animator = screen.Engine.Actors[0].Object.GetInChildren<Animator>()!;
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
    public void Back_rewinds_a_run_is_ignored_during_the_celebration_and_leaves_the_level_while_placing()
    {
        using var screen = new GameScreen(2);
        screen.PlaceSolution();
        screen.Tap("PlayButton");
        screen.Game.Seconds(2);
        screen.Tap("BackButton");
        screen.Until(screen.Engine.CanExitLevel);
        screen.Game.Seconds(1);
        Assert.Equal("LevelStarted RewindPressed", screen.TakeEvents());

        screen.Tap("PlayButton");
        screen.Until(() => screen.Button("BackButton") is null);
        screen.BackKey();
        screen.Until(GameScreen.IsShowing<StageCompleteOverlay>);
        screen.Game.Seconds(0.4);
        screen.Tap("ContinueButton");
        // During the wipe the back key neither makes a second choice nor goes back.
        screen.BackKey();
        screen.BackKey();
        screen.UntilUncovered();
        Assert.Equal((1, ""), (screen.Engine.CurrentSection, screen.TakeEvents()));

        screen.BackKey();
        screen.UntilUncovered();
        // The level was opened directly, so the scene history leads back to its root.
        Assert.IsType<TitleView>(Services.View.CurrentScreen);
        Assert.Equal("ExitLevel", screen.TakeEvents());
    }

    [Theory]
    [InlineData(Difficulty.Easy, true)]
    [InlineData(Difficulty.Hard, false)]
    public void The_guide_comforts_a_player_whose_tiles_go_home_when_the_run_is_stopped(Difficulty level, bool goHome)
    {
        using var screen = new GameScreen(2, level);
        screen.PlaceSolution();
        screen.Tap("PlayButton");
        screen.Game.Seconds(2);
        var heard = new List<string>();
        Services.Sound.VOChannel.OnAudioStarted.Add(clip => heard.Add(VoiceLines.ListOf(clip)));
        screen.Tap("BackButton");
        screen.Until(screen.Engine.CanExitLevel);
        screen.Game.Seconds(3);
        Assert.Equal((goHome, goHome), (screen.Bar.IsSlotEmpty(3), heard.Contains(nameof(VOData.Rewind))));
    }

    [Fact]
    public void During_the_rewind_after_a_failure_the_back_button_leaves_the_guide_his_word()
    {
        using var screen = new GameScreen(
            2,
            Difficulty.Medium,
            static _ => GameScreen.Progress.AmountOfMediumLevelsPlayed = 1
        );
        screen.PlaceSolution();
        screen.Slot(3).SetInstruction("ForwardInstruction", 1, noisy: true);
        var heard = new List<string>();
        Services.Sound.VOChannel.OnAudioStarted.Add(clip => heard.Add(VoiceLines.ListOf(clip)));
        screen.Tap("PlayButton");
        screen.Until(() => screen.Engine.Actors[0].Rewinding);
        screen.TakeEvents();
        screen.Tap("BackButton");
        screen.Tap("BackButton");
        screen.Until(screen.Engine.CanExitLevel);
        Assert.Equal("RewindPressed RewindPressed", screen.TakeEvents());
        Assert.Equal(nameof(TutorialStepsData.IncorrectInstructionVO), heard[^1]);
    }

    [Fact]
    public void A_giant_who_fails_at_an_empty_slot_stands_above_the_bar()
    {
        using var screen = new GameScreen("SnowPack/EasterEgg1.json");
        screen.Drag("Grow", slot: 1);
        screen.Tap("PlayButton");
        screen.Until(() => screen.Engine.Actors[0].Failed);
        screen.Game.Seconds(0.9);
        SoftwareRenderer.SaveIfRequested(screen.World, "giant-fails");
        var camera = screen.World.FindTagged("MainCamera")!.Require<Camera>();
        var feet = screen.Engine.Actors[0].Object.Position - LevelArt.CellSize / 2 * Vector3.UnitY;
        Assert.True(camera.WorldToScreen(feet).Y > screen.ScreenPointOf(screen.Slot(0).Object).Y + 40);
    }

    [Fact]
    public void A_giant_who_celebrates_fits_into_the_window()
    {
        using var screen = new GameScreen("SnowPack/EasterEgg1.json");
        screen.PlaceSolution();
        screen.Tap("PlayButton");
        screen.Until(() => screen.Button("BackButton") is null);
        screen.Game.Seconds(1.5);
        var camera = screen.World.FindTagged("MainCamera")!.Require<Camera>();
        var (feet, cell) = (screen.Engine.Actors[0].Object.Position, new Vector3(0, LevelArt.CellSize, 0));
        var height = camera.WorldToScreen(feet + 3 * cell).Y - camera.WorldToScreen(feet).Y;
        Assert.InRange(height, 0, screen.World.Display.Size.Y / 2);
    }

    [Theory]
    [InlineData("HarbourPack/EasterEgg1.json", false)]
    [InlineData("HarbourPack/Level6.json", true)]
    [InlineData("HarbourPack/Level8.json", true)]
    [InlineData("ClockworkPack/Level9.json", false)]
    [InlineData("ClockworkPack/Level9.json", true)]
    public void A_hero_and_all_twins_celebrate_in_sight(string level, bool inLastSection)
    {
        using var screen = new GameScreen(level);
        if (inLastSection)
            screen.GoToLastSection();
        screen.PlaceSolution();
        screen.Tap("PlayButton");
        screen.Until(() => screen.Button("BackButton") is null);
        screen.Game.Seconds(1.5);
        SoftwareRenderer.SaveIfRequested(screen.World, $"twins-{level.Replace('/', '-')}-{inLastSection}");
        var camera = screen.World.FindTagged("MainCamera")!.Require<Camera>();
        Assert.True(screen.Engine.Actors.Count > 1);
        foreach (var hero in screen.Engine.Actors)
        {
            // Heroes in vehicles and on ladders have their position in the middle of the cell.
            var (middle, half) = (hero.Object.Position, LevelArt.CellSize / 2 * Vector3.UnitY);
            Assert.True(camera.WorldToScreen(middle - half).Y > screen.ScreenPointOf(screen.Slot(0).Object).Y + 40);
            Assert.True(camera.WorldToScreen(middle + half).Y < screen.World.Display.Size.Y);
        }
    }

    /// <summary>The exits are in different columns, and the camera is still moving when he sets out.</summary>
    [Theory]
    [InlineData("SnowPack/Level5.json")]
    [InlineData("SnowPack/Level8.json")]
    [InlineData("SnowPack/Level4.json")]
    [InlineData("SnowPack/Level1.json")]
    public void The_guide_celebrates_beside_the_hero(string level)
    {
        using var screen = new GameScreen(level);
        screen.PlaceSolution();
        screen.Tap("PlayButton");
        screen.Until(() => screen.Engine.IsCameraLive(screen.Engine.PlayerCamera));
        screen.Game.Seconds(1.6);
        var guide = ZVRobotController.InScene();
        var hero = screen.World.FindTagged("MainCamera")!.Require<Camera>();
        var distance =
            hero.WorldToScreen(screen.Engine.Actors[0].Object.Position).X
            - guide.ZVRenderCamera.WorldToScreen(guide.ZVRobot.Position).X;
        Assert.InRange(distance / Display.PointsPerUnit, 60, 200);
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
    public void After_a_section_only_the_first_accepted_choice_counts(string steps, int? section)
    {
        using var screen = new GameScreen(2);
        screen.SolveSection();
        foreach (var step in steps.Split(' '))
        {
            if (step is "refuse" or "allow")
                screen.Monetisation.Refuses = step == "refuse";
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
        Assert.Equal(section is null, GameScreen.IsShowing<StageCompleteOverlay>());
        Assert.Equal(section, screen.Engine.CanExitLevel() ? screen.Engine.CurrentSection : null);
        Assert.Equal(section == 0 ? "LevelStarted ReplayPressed" : "LevelStarted", screen.TakeEvents());
        Assert.Equal(section is not null, screen.Button("PauseButton") is not null);
    }

    /// <summary>Taps two buttons with two fingers that are released in the same frame.</summary>
    static void TapBoth(GameScreen screen, string first, string second)
    {
        var (one, other) = (
            screen.ScreenPointOf(screen.Button(first)!.Object),
            screen.ScreenPointOf(screen.Button(second)!.Object)
        );
        screen.Press(one);
        screen.Press(other, finger: 1);
        screen.World.Input.Release(0, one);
        screen.Release(other, finger: 1);
    }

    [Fact]
    public void A_level_is_tracked_from_start_to_end_and_its_duration_includes_pauses()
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
        screen.PlaceSolution();
        screen.Tap("PlayButton");
        screen.Until(GameScreen.IsShowing<LevelCompleteOverlay>);
        Assert.Equal(
            "LevelName=1 PackName=1 Difficulty=1 StarsCollected=3 EmblemsCollected=1 EasterEggsCollected=0 "
                + $"LevelDuration={screen.World.Time.RealNow - opened:0}",
            screen.EventParameters("LevelComplete")
        );
        Assert.Equal("LevelStarted PausePopupOpened LevelComplete LevelComplete", screen.TakeEvents());

        screen.Game.Seconds(2);
        TapBoth(screen, "ContinueButton", "ContinueButton");
        Assert.Equal(1, GameScreen.Progress.AmountOfMediumLevelsPlayed);
        Assert.Equal(
            "CodingStage1Started:10 CodingStage1Complete:10 CodingStage2Started:10 CodingLevelRestart:10 "
                + "CodingStage2Started:10 CodingLevelContinue:10",
            string.Join(" ", screen.Monetisation.Asked)
        );
    }

    [Theory]
    [InlineData(Difficulty.Easy)]
    [InlineData(Difficulty.Hard)]
    public void A_steady_frame_allocates_nothing(Difficulty difficulty)
    {
        using var screen = new GameScreen(6, difficulty);
        screen.UntilPacksAreInstalled();
        screen.Game.Seconds(8);
        screen.Press(screen.ScreenPointOf(screen.Item("Attack").Object));
        screen.Move(screen.ScreenPointOf(screen.Slot(1).Object));
        Assert.Equal(
            0,
            Allocations.Measure(() =>
            {
                for (var frame = 0; frame < 200; frame++)
                {
                    screen.World.Step();
                    screen.World.Rendering.BuildDrawList();
                }
            })
        );
    }
}
