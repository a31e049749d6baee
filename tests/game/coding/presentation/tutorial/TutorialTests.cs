/*
 * Plays tutorial levels through GameScreen and checks what the guide says and shows, with a
 * WatchingChild that collects the names of the voice lists in Heard. One player does only what the
 * guide shows, one leaves the drag and then the play button waiting, and one solves the section at
 * once. The other tests tie spoken intros to their levels by pack and file name.
 */
namespace Zorvane.Tests;

public sealed class TutorialTests
{
    public static TheoryData<Difficulty, int> Levels =>
        [
            .. from difficulty in Enum.GetValues<Difficulty>()
            from level in Enumerable.Range(1, 8)
            select (difficulty, level),
        ];

    [Theory]
    [MemberData(nameof(Levels))]
    public void A_child_who_only_copies_the_guide_hears_every_step_and_finishes(Difficulty difficulty, int level)
    {
        using var screen = new GameScreen(level, difficulty);
        // Half the frames, because the child spends most of her time waiting for help.
        screen.World.Time.FrameRate = 30;
        var child = new WatchingChild(screen);
        var script = screen.World.Require<GameEngineView>().TutorialData;
        // CurrentSection picks the script entry, so the steps are looked up before ContinueButton
        // moves the game on. The last section leaves the loop before that tap.
        while (true)
        {
            child.SolveSection();
            var steps = script.GetSection(difficulty, GameScreen.Level, screen.Engine.CurrentSection)?.SectionSteps;
            // A section without a script counts as having no steps. Heard is not cleared in this
            // loop, so a spoken line that occurred in an earlier section and again in this one
            // would be found twice and fail.
            foreach (var step in (steps ?? []).Where(step => step is { Point: false, Drag: false }))
                Assert.Single(child.Heard, VoiceLines.ListOf(step.VOToPlay[0]));
            if (screen.Engine.CurrentSection == screen.Engine.TotalSections)
                break;
            screen.Tap("ContinueButton");
            screen.UntilUncovered();
        }
        Assert.True(GameScreen.IsShowing<LevelCompleteOverlay>());
        Assert.Contains("LevelCompleteVO", child.Heard);
        Assert.DoesNotContain("IncorrectInstructionVO", child.Heard);
    }

    [Fact]
    public void A_drag_is_shown_again_until_it_is_done_and_then_play_is_asked_for_again_and_again()
    {
        using var screen = new GameScreen(1, Difficulty.Easy);
        var child = new WatchingChild(screen);
        Assert.Equal(("Forward", 1), child.WatchDrag());
        // The pause runs from the robot's disappearance to its return, with a tolerance of 0.1:
        // 6.95 seconds would pass, 7.2 would not.
        screen.Until(() => !child.Robot.ZVRobot.Active);
        var left = screen.World.Time.Now;
        screen.Until(() => child.Robot.ZVRobot.Active);
        Assert.Equal(7, screen.World.Time.Now - left, 0.1);

        // Only what is heard from the drag onwards may count. In the 11 seconds after it, the
        // request for the play button must come exactly twice.
        child.Heard.Clear();
        screen.Drag("Forward", 1);
        screen.Game.Seconds(1);
        Assert.False(child.Robot.ZVRobot.Active);
        screen.Game.Seconds(10);
        Assert.Equal(2, child.Heard.Count(list => list == "PlayButtonHelpVO"));
        Assert.DoesNotContain("DragInstructionVO", child.Heard);
    }

    [Theory]
    [InlineData(Difficulty.Easy)]
    [InlineData(Difficulty.Hard)]
    public void A_child_who_knows_the_game_never_waits_for_the_guide(Difficulty difficulty)
    {
        using var screen = new GameScreen(1, difficulty);
        var child = new WatchingChild(screen);
        screen.SolveSection();
        Assert.DoesNotContain("TutorialArrow", child.Heard);
        screen.Tap("ContinueButton");
        screen.UntilUncovered();
        Assert.False(screen.Engine.HoldBeforePlayingLevel);
    }

    [Fact]
    public void A_level_of_another_pack_with_the_same_file_name_has_its_own_intro_and_no_script()
    {
        using var screen = new GameScreen("OrchardPack/Level1.json", Difficulty.Easy);
        Assert.True(Services.Sound.VOChannel.IsPlaying("Intro_OrchardPack_Level1"));
        screen.Game.Seconds(12);
        Assert.DoesNotContain(screen.Game.Log, line => line.Contains("Playing VO Drag", StringComparison.Ordinal));
    }

    [Fact]
    public void Every_intro_belongs_to_a_level()
    {
        using var game = new GameWorld();
        var intros = Directory
            .GetFiles(Path.Combine(TestPaths.Repository, "assets/bundles/voiceover.en/sounds"), "Intro_*")
            .Select(file => Path.GetFileNameWithoutExtension(file));
        // The folder and file name form the level's name: OrchardPack/Level1.txt becomes
        // OrchardPack/Level1.json, whose intro is Intro_OrchardPack_Level1.
        var used = Directory
            .GetFiles(Path.Combine(TestPaths.Repository, "assets/packs"), "*.txt", SearchOption.AllDirectories)
            .Select(file => $"{Directory.GetParent(file)!.Name}/{Path.GetFileNameWithoutExtension(file)}.json")
            .SelectMany(TutorialStepsData.GetIntroForLevel);
        // Except works one way: an intro that no level uses fails the test, while a level without
        // an intro passes.
        Assert.Empty(intros.Except(used));
    }
}
