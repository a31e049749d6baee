using System.Numerics;
using Zorvane.Racing;
using static Zorvane.Racing.RacingInteractable;
using static Zorvane.Tests.RaceScreen;

namespace Zorvane.Tests;

/// <summary>The voice, the lessons and the idle help.</summary>
public sealed class RaceHelpTests
{
    [Fact]
    public void The_voice_neither_repeats_itself_nor_interrupts_a_more_important_line()
    {
        using var race = new RaceScreen(track: RaceWorld.Straight());
        race.UntilDriving();
        race.Car.StopAccelerating();
        // A resting finger keeps the idle help away.
        race.World.Input.Press(0, race.World.Display.Size / 2);
        (RacingInteractable First, double Gap, RacingInteractable Second, string Said)[] cases =
        [
            (Obstacle, 3.5, Obstacle, "RaceObstacle"),
            (Obstacle, 4.5, Obstacle, "RaceObstacle RaceObstacle"),
            (Objective, 0.9, Roadside, "RaceObjective"),
            (Roadside, 0.9, Objective, "RaceRoadside RaceObjective"),
            (Objective, 3.5, Roadside, "RaceObjective RaceRoadside"),
            (Generic, 1, Generic, ""),
        ];
        race.Seconds(3);
        Assert.Equal("ReadyToPlayVO RaceStartVO", string.Join(" ", race.Player.Said));
        foreach (var (first, gap, second, said) in cases)
        {
            race.Player.Said.Clear();
            race.Engine.OnInteracted.Raise(first);
            race.Seconds(gap);
            race.Engine.OnInteracted.Raise(second);
            race.Seconds(5);
            Assert.Equal(said, string.Join(" ", race.Player.Said));
        }
    }

    [Theory]
    [InlineData("Level1", "TutorialStep1", "<><")]
    [InlineData("Level2", "TutorialStep2", "<>><")]
    public void A_lesson_swipes_the_right_way_each_time_and_speaks_once(string level, string lines, string expected)
    {
        using var race = new RaceScreen("RacingTutorialPack/" + level);
        var (swipes, isDue) = ("", false);
        race.Engine.OnTutorialTriggered.Add(_ => isDue = true);
        race.DriveUntil<SandboxRewardOverlay>(() =>
        {
            var arrow = Overlay<SimpleHelpOverlay>()
                ?.Object.GetAllInChildren<CanvasGroup>()
                .Find(static part => part.Alpha > 0 && part.Name.Contains("Arrow", StringComparison.Ordinal));
            if (isDue && arrow is not null)
                (swipes, isDue) = (swipes + (arrow.Name.Contains("Left", StringComparison.Ordinal) ? '<' : '>'), false);
        });
        Assert.Equal(expected, swipes);
        Assert.Equal([lines, lines], race.Player.Said.Skip(race.Player.Said.IndexOf(lines)).Take(2));
        Assert.Equal(2, race.Player.Said.Count(said => said == lines));
    }

    [Fact]
    public void A_lesson_waits_for_the_end_of_the_praise_but_not_for_a_comment_that_has_yet_to_begin()
    {
        using var race = new RaceScreen(track: RaceWorld.Straight());
        race.UntilDriving();
        race.Car.StopAccelerating();
        race.World.Input.Press(0, race.World.Display.Size / 2);
        race.Seconds(3);
        var ended = new List<string>();
        Services.Sound.VOChannel.OnAudioComplete.Add(ended.Add);
        race.Player.Said.Clear();

        race.Engine.OnInteracted.Raise(Roadside);
        race.Seconds(0.9);
        race.Engine.OnInteracted.Raise(Objective);
        race.Seconds(0.3);
        race.Engine.OnTutorialTriggered.Raise(1);
        race.Seconds(10);
        Assert.Equal("RaceRoadside TutorialStep2 TutorialStep2", string.Join(" ", race.Player.Said));
        Assert.Equal(3, ended.Count);
    }

    [Theory]
    [InlineData("RacingTutorialPack/Level4")]
    [InlineData("RacingHarbourPack/Level6")]
    public void No_comment_begins_right_before_the_finish(string level)
    {
        using var race = new RaceScreen(level);
        var driver = new ScriptedDriver(race.Car, race.Engine.TrackBuilder) { IsCareful = true };
        var lastBegin = 0.0;
        Services.Sound.VOChannel.OnAudioStarted.Add(_ => lastBegin = race.World.Time.Now);
        race.World.Input.Press(0, race.World.Display.Size / 2);
        for (var frame = 0; race.Engine.State != RacingGameEngine.RacingState.Complete; frame++)
        {
            Assert.True(frame < 60 * 120);
            race.Car.ControlSteer(driver.Steer() ?? 0);
            race.World.Step();
        }
        Assert.InRange(race.World.Time.Now - lastBegin, 0.8, 60);
    }

    [Fact]
    public void The_hand_comes_after_fifteen_idle_seconds_and_never_under_a_finger_or_after_the_finish()
    {
        using var race = new RaceScreen(track: RaceWorld.Straight());
        race.UntilDriving();
        race.Car.StopAccelerating();
        bool ShowsAfter(double seconds)
        {
            race.Seconds(seconds);
            return Overlay<SimpleHelpOverlay>() is not null;
        }
        Assert.Equal((false, true), (ShowsAfter(10.5), ShowsAfter(1.5)));
        Assert.Contains(race.Player.Said, static said => said.StartsWith("vo_driving_steer", StringComparison.Ordinal));
        race.World.Input.Press(0, new Vector2(300, 300));
        Assert.Equal((false, false), (ShowsAfter(0.1), ShowsAfter(16)));
        race.World.Input.Release(0, new Vector2(300, 300));
        Assert.Equal((false, true), (ShowsAfter(14), ShowsAfter(2)));
        race.Engine.TrackBuilder.RaceComplete();
        Assert.False(ShowsAfter(1));
    }
}
