using System.Numerics;
using Zorvane.Racing;
using static Zorvane.Tests.RaceScreen;

namespace Zorvane.Tests;

/// <summary>Pauses and leaves races at awkward moments, and checks what the next race inherits.</summary>
public sealed class RaceInterruptionTests
{
    static void DriveUntil(RaceScreen race, Func<bool> condition)
    {
        var driver = new ScriptedDriver(race.Car, race.Engine.TrackBuilder) { IsCareful = true };
        race.Player.Until(() =>
        {
            race.Car.ControlSteer(driver.Steer()!.Value);
            return condition();
        });
    }

    static void GoHome(RaceScreen race)
    {
        race.Player.Press("PauseButton");
        race.Player.Tap("HomeButton");
        race.Player.UntilShown<LevelSelectView>();
    }

    static void StartRace(RaceScreen race, string track)
    {
        RaceScreen.Racing.CurrentTrack = track;
        Services.Scene.MoveToScene(TWScene.RacingScene, immediateLoad: false, manuallyHideLoadingOverlay: true);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_result_is_kept_from_the_moment_of_the_finish(bool goesHome)
    {
        using var data = new TemporaryFolder();
        int score;
        using (var race = new RaceScreen(data: data.Path))
        {
            DriveUntil(race, () => race.Engine.State == RacingGameEngine.RacingState.Complete);
            score = race.Engine.Score;
            if (goesHome)
                GoHome(race);
        }

        using var restarted = new RaceScreen(data: data.Path);
        var saved = RaceScreen.Racing.GetCurrentSaveDataForLevel()!;
        Assert.Equal((true, 3), (saved.Completed, saved.ObejctivesCollected));
        Assert.InRange(saved.StarsCollected, score, score + 5);
    }

    [Fact]
    public void A_level_without_power_ups_does_not_inherit_the_previous_choice()
    {
        using var race = new RaceScreen("RacingTutorialPack/Level2", prepare: _ => RaceWorld.SelectPowerup("Teleport"));
        Assert.Empty(race.World.FindAll<TrackPowerup>());
    }

    [Fact]
    public void A_finger_that_is_down_before_the_race_opens_steers()
    {
        using var race = new RaceScreen(prepare: player =>
            player.World.Input.Press(0, player.World.Display.Size * new Vector2(0.1f, 0.5f))
        );
        race.UntilDriving();
        race.Seconds(0.5);
        Assert.True(race.Car.Object.Forward.Z > 0.3f, $"{race.Car.Object.Forward}");
    }

    [Fact]
    public void The_helping_hand_does_not_stay_over_the_pause_popup()
    {
        using var race = new RaceScreen();
        race.Player.Until(() => Overlay<SimpleHelpOverlay>() is not null);
        race.Seconds(0.5);
        race.Player.Press("PauseButton");
        Assert.Null(Overlay<SimpleHelpOverlay>());
    }

    [Fact]
    public void A_race_that_is_left_in_the_grip_of_an_obstacle_leaves_nothing_to_the_next_one()
    {
        using var race = new RaceScreen(track: Short(), prepare: _ => RaceWorld.SelectPowerup("AutoClean"));
        GameService.DownloadManager.StartDownloadingPacks();

        string Lap()
        {
            StartRace(race, Short().ToJson());
            race.Player.UntilShown<RacingSceneView>();
            Assert.False(race.World.Find<ImageEffectManager>()!.Enabled);
            Assert.Single(race.World.FindAll<BaseRacingGameVehicle>());
            race.DriveUntil<RacingCompleteOverlay>();
            var lap = $"{race.Engine.ExactLapTime:F1} {race.Engine.Score}";
            race.Player.Tap("MenuButton");
            race.Player.UntilShown<LevelSelectView>();
            return lap;
        }

        // The first race is left in its countdown.
        GoHome(race);
        var before = Lap();
        foreach (var type in (string[])["MudPuddle", "TeleportGate", "GoSlowRay"])
        {
            var track = RaceWorld.WithOpponent(RaceWorld.WithObstacle(RaceWorld.Straight(), type, 12), 5, left: 2);
            StartRace(race, track.ToJson());
            race.Player.UntilShown<RacingSceneView>();
            var trigger = Assert.Single(race.Engine.TrackBuilder.Obstacles).Require<Collider>();
            race.Player.Until(() => !trigger.Enabled);
            race.Seconds(0.8);
            GoHome(race);
            Assert.Empty(race.World.FindAll<BaseRacingGameVehicle>());
            Assert.False(Services.State.IsPaused() || Services.Sound.SFXChannel.IsPlaying("CarEngine"));
        }
        Assert.Equal(before, Lap());
    }

    [Theory]
    [InlineData(RacingEngineMode.Premade, typeof(LevelSelectView))]
    [InlineData(RacingEngineMode.Sandbox, typeof(SandboxLevelSelectView))]
    public void A_damaged_track_leads_to_the_menu_of_its_mode_with_the_cover_lifted(RacingEngineMode mode, Type menu)
    {
        using var race = new RaceScreen(track: Short(), prepare: _ => RaceScreen.Racing.CurrentMode = mode);
        StartRace(race, "{\"Tiles\":[]}");
        race.Player.Until(() => Services.View.CurrentScreen?.GetType() == menu);
        race.Player.UntilSettled();
        Assert.Contains("can't be raced", race.Player.Game.TakeError());
        Assert.Null(Overlay<RacingUIOverlay>());
    }
}
