/*
 * Wins a section of level 2 and presses Escape at different moments of the result, then checks
 * that the game moves on by itself from there. StartWinningRun brings the screen to a running
 * solution, the tests time their presses from that point, and AssertContinues checks where the
 * game ends up: the level selection after the last section, otherwise section 1 of the same level.
 */
namespace Zorvane.Tests;

/// <summary>The back key means "continue" on a result, however early it is pressed.</summary>
public sealed class ResultBackKeyTests
{
    /// <summary>Two frames until the overlay shows, then 0.3 seconds until its panel has full size.</summary>
    const int FramesUntilShown = 20;

    /// <summary>
    /// Range takes a count, so the extra one makes 20 itself a case: 21 delays for each of the two
    /// flags, 42 cases in all.
    /// </summary>
    public static MatrixTheoryData<bool, int> Frames => new([false, true], Enumerable.Range(0, FramesUntilShown + 1));

    [Theory]
    [MemberData(nameof(Frames))]
    public void One_press_in_any_frame_after_the_request_continues(bool isLastSection, int framesAfterRequest)
    {
        using var screen = StartWinningRun(isLastSection);
        screen.Until(
            isLastSection ? GameScreen.IsShowing<LevelCompleteOverlay> : GameScreen.IsShowing<StageCompleteOverlay>
        );
        screen.Game.Frames(framesAfterRequest);
        screen.BackKey();
        AssertContinues(screen, isLastSection);
    }

    /// <summary>Includes the frame of the request itself.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_press_in_every_frame_of_the_celebration_continues(bool isLastSection)
    {
        using var screen = StartWinningRun(isLastSection);
        screen.Until(() => screen.Button("BackButton") is null);
        // The condition does the pressing: each check taps Escape once before it asks whether the
        // transition has begun, so a press also falls in the check that ends the wait.
        screen.Until(() =>
        {
            screen.World.Input.Press(Key.Escape);
            screen.World.Input.Release(Key.Escape);
            return Services.View.GetOverlay<StateCompleteTransitionOverlay>()!.Transitioning;
        });
        AssertContinues(screen, isLastSection);
    }

    static GameScreen StartWinningRun(bool isLastSection)
    {
        var screen = new GameScreen(2);
        if (isLastSection)
            screen.GoToLastSection();
        screen.PlaceSolution();
        screen.Tap("PlayButton");
        return screen;
    }

    static void AssertContinues(GameScreen screen, bool isLastSection)
    {
        screen.UntilUncovered();
        if (isLastSection)
        {
            Assert.IsType<LevelSelectView>(Services.View.CurrentScreen);
            return;
        }
        Assert.Equal(("TutorialPack/Level2.json", 1), (GameScreen.Level, screen.Engine.CurrentSection));
        Assert.NotNull(screen.Button("PauseButton"));
    }
}
