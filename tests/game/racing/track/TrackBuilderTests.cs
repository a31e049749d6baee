using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class TrackBuilderTests : IDisposable
{
    readonly RaceWorld _race = new();

    RacingTrackBuilder Track => _race.Track;

    public void Dispose() => _race.Dispose();

    List<SceneObject> Named(string prefix) =>
        [.. Track.Object.Children.Where(child => child.Name.StartsWith(prefix, StringComparison.Ordinal))];

    /// <summary>A road that loops round to the right and passes its crossroad at (20, 0, -30) a second time, along +z.</summary>
    static SerializedRacingGrid Loop(params string[] after) =>
        RaceWorld.Lay(["RoadH", "Cross", "CornerDL", "CornerLU", "CornerUR", .. after]);

    [Fact]
    public void Empty_cells_are_decorated_with_yaws_that_follow_the_seed_and_the_grid_gets_a_border()
    {
        string Yaws(int seed)
        {
            var track = RaceWorld.Straight();
            track.RandomSeed = seed;
            track.Tiles![0] = new() { IsUsedByAnotherTile = true };
            _race.Load(track);
            return string.Join(" ", Named("Decoration").Select(piece => piece.LocalAngles.Y));
        }

        Assert.Equal(Yaws(1), Yaws(1));
        Assert.NotEqual(Yaws(1), Yaws(2));
        Assert.Equal(72 - 12 - 1, Named("Decoration").Count);
        var borders = Named("Border");
        Assert.Equal(36, borders.DistinctBy(border => border.Position).Count());
        Assert.Equal(["Border-1", "Border-2", "Border-3", "Border-1"], borders[..4].Select(border => border.Name));
        Assert.All(
            borders,
            border => Assert.True(Vector3.Dot(border.Forward, new Vector3(55, 0, -25) - border.Position) > 0)
        );
    }

    [Theory]
    [InlineData(RacingEngineMode.Premade, 0, 1)]
    [InlineData(RacingEngineMode.Sandbox, 2.5f, 0)]
    public void The_mode_decides_about_the_finish_line_and_the_objectives(
        RacingEngineMode mode,
        float early,
        int objectives
    )
    {
        var track = RaceWorld.Lay("RoadH", "CornerDL", "FinishU");
        track.RacingObjectivesData.ObjectiveData = [RaceWorld.At(track, 10)];
        _race.Load(track, mode);
        Assert.Equal(new Vector3(20, 0, -40 + early), Track.EndTilePosition);
        Assert.Equal(90, Track.EndTileRotation.Y, 0.001f);
        Assert.Equal(objectives, Track.Objectives.Count);
    }

    [Fact]
    public void Crowded_items_are_dropped_and_the_others_stand_on_their_road()
    {
        var track = RaceWorld.Lay("RoadH", "RampR", "BridgeH", "RampL", "Finish");
        var raised = RaceWorld.At(track, 30);
        raised.position.z = 1;
        track.StarData.StarData =
        [
            RaceWorld.At(track, 10),
            RaceWorld.At(track, 10),
            RaceWorld.At(track, 5, left: 2.8f),
            raised,
        ];
        track.RacingObjectivesData.ObjectiveData = [RaceWorld.At(track, 30)];
        RaceWorld.WithObstacle(RaceWorld.WithObstacle(track, nameof(LooseScenery), 10), "NoSuchObstacle", 7);
        _race.Load(track);
        Assert.Equal([0.5f, 4.5f], Track.Stars.Select(star => MathF.Round(star.Position.Y, 2)));
        Assert.Equal(4.5f, Assert.Single(Track.Objectives).Position.Y, 0.01f);
        Assert.Empty(Track.Obstacles);
    }

    [Fact]
    public void The_path_index_follows_a_car_forwards_backwards_and_after_a_jump()
    {
        _race.Load(RaceWorld.Straight());
        int Index(float x, int last)
        {
            Assert.Equal(Vector3.UnitX, Track.GetTargetForwardDirection(new(x, 0, -30), last, out var index));
            return index;
        }

        Assert.Equal(
            [2, 3, 1, 8, 11, 11],
            [Index(24, 2), Index(26, 2), Index(14, 2), Index(80, 2), Index(200, -1), Index(112, 11)]
        );
        Assert.Equal(6 * 10, Track.SplinePath.Count);
        Assert.Equal(Track.SplinePath[7], Track.ClampPositionToPath(Track.SplinePath[7]));
        Assert.Equal(12 * 1.8f, Track.EstimatedLapTime);
    }

    [Fact]
    public void A_crossroad_shuts_its_side_arms_to_the_car_on_each_pass()
    {
        _race.Start(Loop("FinishD"));
        var cross = Named("Cross")[0];
        var driver = new ScriptedDriver(_race.Car, Track);
        var doors = cross
            .GetAllInChildren<RacingGameCrossroads>()
            .SelectMany(trigger => trigger.SideDoors)
            .Distinct()
            .ToList();
        string Shut() => string.Join(" ", doors.Where(door => door.ActiveInTree).Select(door => door.Name));
        void DriveTo(int index)
        {
            for (var frame = 0; frame < 1200 && _race.Car.TrackIndex < index; frame++)
                _race.Trial.Drive(driver.Steer, 1 / 60f);
        }

        Assert.Equal("", Shut());
        DriveTo(2);
        Assert.Equal("DoorUp DoorDown", Shut());
        _race.Car.SetPosition(new(20, 0.5f, -30), Space.Yaw(15), overrideY: true);
        _race.Car.sphere.Velocity = new(0, 0, 20);
        _race.Game.Seconds(0.3);
        Assert.True(_race.Car.Object.Position.Z <= -27.49f);
        DriveTo(4);
        Assert.Equal("", Shut());
        DriveTo(6);
        Assert.Equal("DoorLeft DoorRight", Shut());
        _race.Finish();
    }

    [Fact]
    public void A_track_that_ends_on_its_own_crossroad_is_finished_at_the_second_pass()
    {
        _race.Start(Loop(), RacingEngineMode.Sandbox);
        Assert.Equal(Track.TrackPath[2], Track.TrackPath[^1]);
        _race.Finish();
        Assert.True(_race.Engine.LapTimeSeconds > 6);
    }

    [Fact]
    public void An_empty_text_races_the_test_track()
    {
        _race.Load("").Start(countdown: 0);
        _race.Finish();
    }
}
