using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class RaceCheckTests
{
    [Theory]
    [InlineData("RoadH", "only 2 objectives")]
    [InlineData("FinishR", "no farther than")]
    public void An_objective_beyond_the_wall_and_a_blocked_road_are_reported(string secondPiece, string fault)
    {
        using var race = new RaceWorld();
        var track = RaceWorld.Lay("RoadH", "RoadH", "RoadH", "Finish");
        var cell = GridGeometry.IndexOf(2, 3);
        track.Tiles![cell] = track.Tiles[cell] with { TileDataName = secondPiece };
        track.CanUsePowerups = false;
        track.UsableVehicles = ["RacingTavishTub"];
        track.RacingObjectivesData.ObjectiveData =
        [
            RaceWorld.At(track, 10),
            RaceWorld.At(track, 20, left: 9),
            RaceWorld.At(track, 30),
        ];
        RaceWorld.Progress.Racing.CurrentMode = RacingEngineMode.Premade;
        Assert.Contains(fault, Assert.Single(RaceCheck.Run(track)));
    }

    [Fact]
    public void An_objective_that_the_teleport_skips_is_reported()
    {
        using var race = new RaceWorld();
        var track = RaceWorld.Lay("RoadH", "RoadH", "RoadH", "CornerLU", "RoadV", "FinishD");
        (track.CanUsePowerups, track.UsableVehicles) = (true, ["RacingRennicCar"]);
        track.RacingObjectivesData.ObjectiveData =
        [
            RaceWorld.At(track, 10),
            RaceWorld.At(track, 20),
            RaceWorld.At(track, 39, left: 1),
        ];
        RaceWorld.Progress.Racing.CurrentMode = RacingEngineMode.Premade;
        Assert.StartsWith("with Teleport", Assert.Single(RaceCheck.Run(track)));
    }

    [Fact]
    public void An_idle_car_that_earns_as_much_as_a_good_driver_and_a_track_that_cannot_be_raced_are_reported()
    {
        using var race = new RaceWorld();
        RaceWorld.Progress.Racing.CurrentMode = RacingEngineMode.Premade;
        var track = RaceWorld.Straight();
        track.StarData.StarData = [.. Enumerable.Range(2, 6).Select(i => RaceWorld.At(track, 10 * i))];
        track.RacingObjectivesData.ObjectiveData = [RaceWorld.At(track, 85)];
        var reward = RewardCheck.Run(track)!.Value;
        Assert.Equal(1, reward.Share, 0.05f);
        Assert.Equal(1, reward.Objectives);
        Assert.Contains("100 %", reward.Fault(maxShare: 0.9f, maxObjectives: 1));
        Assert.NotNull(reward.Fault(maxShare: 1.1f, maxObjectives: 0.9f));
        Assert.Null(reward.Fault(maxShare: 1.1f, maxObjectives: 1));

        track.GeneratedPath!.Clear();
        Assert.Null(RewardCheck.Run(track));
        race.Game.TakeError();
    }

    [Fact]
    public void On_the_first_track_steering_earns_the_objectives_and_more_stars()
    {
        using var race = new RaceWorld();
        (int Objectives, int Score) Race(bool steers)
        {
            Assert.Null(new RaceChoice("RacingTutorialPack/Level1").Select());
            race.Load(RaceWorld.Progress.Racing.CurrentTrack!).Start(countdown: 0);
            var driver = new ScriptedDriver(race.Car, race.Track) { IsCareful = true };
            Assert.True(race.Trial.Drive(() => steers ? driver.Steer() : null, seconds: 40));
            return (race.Engine.ObjectivesCollected, race.Engine.Score);
        }

        var (idle, steered) = (Race(steers: false), Race(steers: true));
        Assert.Equal((0, 3), (idle.Objectives, steered.Objectives));
        Assert.True(steered.Score > idle.Score);
    }
}
