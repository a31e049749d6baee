using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class PowerupTests : IDisposable
{
    readonly RaceWorld _race = new();

    BaseRacingGameVehicle Car => _race.Car;

    List<TrackPowerup> Pads => _race.Track.Object.GetAllInChildren<TrackPowerup>().FindAll(pad => pad.Data is not null);

    public void Dispose() => _race.Dispose();

    /// <summary>Runs along x to (40, -30), along z to (40, -10), and along x again.</summary>
    static SerializedRacingGrid Dogleg() =>
        RaceWorld.Lay(
            "RoadH",
            "RoadH",
            "RoadH",
            "CornerLU",
            "RoadV",
            "CornerRD",
            "RoadH",
            "RoadH",
            "RoadH",
            "RoadH",
            "Finish"
        );

    void Start(string powerup, SerializedRacingGrid track)
    {
        RaceWorld.SelectPowerup(powerup);
        _race.Start(track);
    }

    void DriveUntil(Func<bool> condition)
    {
        var driver = new ScriptedDriver(Car, _race.Track);
        for (var frame = 0; !condition(); frame++)
        {
            Assert.True(frame < 1800);
            _race.Trial.Drive(driver.Steer, 1 / 60f);
        }
    }

    void TakeFirstPad() => DriveUntil(() => !Pads[0].Object.Require<Collider>().Enabled);

    void AssertPadsNear(params float[] xz)
    {
        Assert.Equal(xz.Length / 2, Pads.Count);
        foreach (var (i, pad) in Pads.Index())
        {
            var at = pad.Object.Position;
            Assert.True(Vector3.Distance(at, new Vector3(xz[2 * i], 0, xz[2 * i + 1])) < 1.3f, $"Pad {i} is at {at}.");
        }
    }

    [Theory]
    [InlineData("Shrink", null, 0, new float[] { 33, -30, 40, -17 })]
    [InlineData("Shrink", "OilSlick", 36, new float[] { 40, -17 })]
    [InlineData("SpeedBoost", null, 0, new float[] { 40, -23, 47, -10 })]
    [InlineData("SpeedBoost", "OilSlick", 37, new float[] { 40, -23, 47, -10 })]
    [InlineData("SpeedBoost", "SpeedBoostArea", 37, new float[] { 47, -10 })]
    [InlineData("Teleport", null, 0, new float[] { 35, -30, 40, -25, 40, -15, 45, -10 })]
    [InlineData("RennicFurBall", "FruitCrate", 30, new float[] { 19, -30 })]
    [InlineData("RennicFurBall", "OilSlick", 30, new float[0])]
    [InlineData("AutoClean", "FruitCrate", 30, new float[0])]
    public void Pads_lie_where_their_powerup_wants_them(string powerup, string? obstacle, float x, float[] places)
    {
        Start(powerup, obstacle is null ? Dogleg() : RaceWorld.WithObstacle(Dogleg(), obstacle, x));
        AssertPadsNear(places);
    }

    [Fact]
    public void A_pad_follows_a_long_gap_between_stars_and_replaces_the_star_under_it()
    {
        var track = RaceWorld.Straight();
        track.StarData.StarData = [.. new float[] { 10, 20, 66, 70, 90 }.Select(x => RaceWorld.At(track, x))];
        Start("StarMagnet", track);
        AssertPadsNear(70, -30);
        Assert.Equal([10, 20, 66, 90], _race.Track.Stars.Select(star => MathF.Round(star.Position.X)));
    }

    [Fact]
    public void Pads_stand_on_raised_road_and_one_that_finds_no_partner_is_removed()
    {
        Start(
            "Shrink",
            RaceWorld.Lay("RoadH", "RampR", "BridgeH", "BridgeH", "BridgeH", "BridgeLU", "BridgeV", "BridgeV")
        );
        Assert.Equal(RoadShape.DeckHeight, Pads[^1].Object.Position.Y, 0.01f);
        Start("Teleport", RaceWorld.Lay("RoadH", "RoadH", "CornerLU", "FinishD"));
        Assert.Empty(Pads);
    }

    [Theory]
    [InlineData(Difficulty.Easy, 2)]
    [InlineData(Difficulty.Medium, 1.3f)]
    [InlineData(Difficulty.Hard, 0.5f)]
    public void A_pad_is_smaller_on_a_harder_difficulty(Difficulty difficulty, float radius)
    {
        RaceWorld.Progress.SetDifficulty(difficulty, track: false, manual: false);
        Start("Shrink", Dogleg());
        var pad = Pads[0].Object;
        Assert.Equal(radius, pad.Require<SphereCollider>().Radius);
        Assert.Equal([difficulty], Enum.GetValues<Difficulty>().Where(each => pad.Require(each.ToString()).Active));
    }

    [Fact]
    public void A_boost_lasts_for_its_duration_and_then_its_trail_fades()
    {
        Start("SpeedBoost", RaceWorld.Straight());
        _race.Track.PlacePowerupOnTrack(new Vector3(20, 0, -30), Vector3.UnitX, Vector3.UnitX);
        TakeFirstPad();
        var trail = Car.Object.GetInChildren<SpeedBoostPowerup>()!.Trail!.Object;
        _race.Game.Seconds(1.9);
        Assert.Equal(8f * 1.6f, Car.sphere.Velocity.X, 0.2f);
        Assert.True(trail.Active);
        _race.Game.Seconds(2.5);
        Assert.Equal(8f, Car.sphere.Velocity.X, 0.2f);
        Assert.False(trail.Active);
    }

    [Theory]
    [InlineData("SpeedBoost", 8f * 1.6f, 1)]
    [InlineData("Shrink", 8f, 0.5f)]
    public void A_pad_lasts_for_its_duration_even_if_the_one_before_it_ends_meanwhile(
        string powerup,
        float speed,
        float scale
    )
    {
        Start(powerup, RaceWorld.Straight());
        foreach (var x in (float[])[20, 34])
            _race.Track.PlacePowerupOnTrack(new Vector3(x, 0, -30), Vector3.UnitX, Vector3.UnitX);
        DriveUntil(() => !Pads[1].Object.Require<Collider>().Enabled);
        _race.Game.Seconds(Pads[1].Data!.Duration - 0.1);
        Assert.Equal(speed, Car.sphere.Velocity.X, 0.2f);
        Assert.Equal(scale, Car.Object.LocalScale.X);
        _race.Game.Seconds(2);
        Assert.Equal((8f, 1f), (MathF.Round(Car.sphere.Velocity.X), Car.Object.LocalScale.X));
    }

    [Fact]
    public void A_second_blast_protects_the_car_for_its_whole_time()
    {
        Start("SorvelBlast", RaceWorld.WithOpponent(RaceWorld.Straight(), x: 90));
        var blast = Car.Object.GetInChildren<RadialBlastPowerup>()!;
        blast.Activate(Car);
        _race.Game.Seconds(blast.Data.Duration - 0.1);
        blast.Activate(Car);
        _race.Game.Seconds(blast.Data.Duration - 0.1);
        Assert.False(Car.ShouldCollide());
        _race.Game.Seconds(0.2);
        Assert.True(Car.ShouldCollide());
    }

    [Fact]
    public void A_boost_area_speeds_the_car_up_only_while_it_is_inside()
    {
        _race.Start(RaceWorld.WithObstacle(RaceWorld.Straight(), nameof(SpeedBoostArea), 30));
        DriveUntil(() => Car.Object.Position.X > 33);
        Assert.True(Car.sphere.Velocity.X > 11);
        _race.Game.Seconds(2.5);
        Assert.Equal(8f, Car.sphere.Velocity.X, 0.2f);
    }

    [Fact]
    public void A_shrunk_car_grows_again()
    {
        var track = RaceWorld.Lay("RoadH", "RoadH", "CornerLU", "RoadV", "RoadV", "FinishD");
        Start("Shrink", track);
        TakeFirstPad();
        _race.Game.Seconds(0.5);
        Assert.Equal(0.5f, Car.Object.LocalScale.X);
        _race.Game.Seconds(3);
        Assert.Equal(1, Car.Object.LocalScale.X);
    }

    [Fact]
    public void The_magnet_draws_in_stars_from_the_roadside_even_after_its_duration()
    {
        var track = RaceWorld.Straight();
        track.StarData.StarData = [RaceWorld.At(track, 8, left: 2.3f), RaceWorld.At(track, 45, left: 2.3f)];
        Start("StarMagnet", track);
        _race.Track.PlacePowerupOnTrack(new Vector3(16, 0, -30), Vector3.UnitX, Vector3.UnitX);
        DriveUntil(() => Car.Object.Position.X > 55);
        Assert.Equal(1, _race.Engine.Score);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_door_leads_to_the_partner_pad_if_there_is_one(bool paired)
    {
        Start("Teleport", Dogleg());
        var partner = Pads[1].Object;
        if (!paired)
            Pads[0].PairedTrackPowerup = null;
        TakeFirstPad();
        Assert.Equal(paired, Vector3.Distance(Car.Object.Position, partner.Position) < 1);
        Assert.Equal(!paired, partner.Require<Collider>().Enabled);
        Assert.Equal(!paired, partner.Require("Emblem").Active);
        _race.Finish();
    }

    [Fact]
    public void The_second_door_never_sends_the_car_back()
    {
        Start("Teleport", Dogleg());
        Pads[0].DisableCollider();
        var second = Pads[1].Object;
        DriveUntil(() => !second.Require<Collider>().Enabled);
        Assert.True(Vector3.Distance(Car.Object.Position, second.Position) < 3);
        _race.Finish();
    }

    [Fact]
    public void Fur_balls_smash_only_what_is_smashable_and_leave_nothing_behind()
    {
        Start(
            "RennicFurBall",
            RaceWorld.WithObstacle(RaceWorld.WithObstacle(RaceWorld.Straight(), "FruitCrate", 30), "MudPuddle", 27)
        );
        TakeFirstPad();
        DriveUntil(() => Car.Object.Position.X > 24);
        Assert.Equal([false, true], _race.Track.Obstacles.Select(item => item.Require<Collider>().Enabled));
        Assert.Equal(0, _race.Track.Obstacles[0].Require("Holder").LocalScale.X);

        int Bullets() =>
            _race.World.FindAll<LodMeshRenderer>(includeInactive: true).Count(part => part.Object.Name == "Ball");

        _race.Game.Seconds(1.3);
        // Six are made and then reused; the seventh is their template.
        Assert.Equal(7, Bullets());
        _race.Game.Seconds(0.5);
        Assert.Equal(0, Bullets());
        Assert.True(Car.ShouldCollide());
    }

    [Theory]
    [InlineData("SorvelBlast", 1.6f, 0, 1)]
    [InlineData("SorvelBlast", -1.6f, 0, -1)]
    [InlineData("TavishTailWhip", 0.8f, 1.6f, 1)]
    [InlineData("TavishTailWhip", -0.8f, 1.6f, -1)]
    public void A_blast_throws_a_rival_along_the_road_away_from_the_car(
        string powerup,
        float ahead,
        float left,
        int sign
    )
    {
        Start(powerup, RaceWorld.WithOpponent(RaceWorld.Straight(), x: 90));
        Car.Object.GetInChildren<RadialBlastPowerup>()!.Delay = 0.05f;
        _race.Game.Seconds(2);
        var (rival, blasts) = (_race.Track.Opponents[0].Vehicle, 0);
        _race.Engine.OnPowerupActivated.Add(() => blasts++);
        rival.SetPosition(
            Car.sphere.Object.Position + new Vector3(ahead, 0, left),
            Car.Object.Rotation,
            overrideY: true
        );
        rival.sphere.Velocity = Car.sphere.Velocity;
        _race.Game.Seconds(0.18);
        Assert.Equal(1, blasts);
        Assert.True(rival.sphere.Velocity.X * sign > 5, $"{rival.sphere.Velocity}");
        _race.Game.Seconds(1.2);
        Assert.True(rival.sphere.Velocity.X < 4, $"{rival.sphere.Velocity}");
    }

    [Fact]
    public void A_rival_outside_the_arc_is_struck_at_the_first_check_that_finds_it_inside()
    {
        RaceWorld.SelectPowerup("SorvelBlast");
        _race.Load(RaceWorld.WithOpponent(RaceWorld.Straight(), x: 90));
        Car.Object.GetInChildren<RadialBlastPowerup>()!.Arc = 90;
        var (rival, blasts) = (_race.Track.Opponents[0].Vehicle, 0);
        _race.Engine.OnPowerupActivated.Add(() => blasts++);
        rival.ShowRoomMode = true;
        foreach (var (offset, expected) in new[] { (new Vector3(0.5f, 0, 1.8f), 0), (new Vector3(1.6f, 0, 0.8f), 1) })
        {
            rival.SetPosition(Car.sphere.Object.Position + offset, Car.Object.Rotation, overrideY: true);
            _race.Game.Seconds(0.7);
            Assert.Equal(expected, blasts);
        }
    }

    [Fact]
    public void At_the_finish_a_rival_alongside_is_left_alone()
    {
        Start("SorvelBlast", RaceWorld.WithOpponent(RaceWorld.Straight(), x: 90));
        var (rival, blast, blasts) = (
            _race.Track.Opponents[0].Vehicle,
            Car.Object.GetInChildren<RadialBlastPowerup>()!,
            0
        );
        (rival.ShowRoomMode, blast.Arc) = (true, 0);
        _race.Engine.OnPowerupActivated.Add(() => blasts++);
        rival.SetPosition(Car.sphere.Object.Position - Vector3.UnitX, Car.Object.Rotation, overrideY: true);
        _race.Game.Frames(3);
        Car.StopAccelerating();
        blast.Arc = 360;
        _race.Game.Seconds(1);
        Assert.Equal(0, blasts);
    }

    [Theory]
    [InlineData(ImpactType.Heavy, true)]
    [InlineData(ImpactType.Light, false)]
    public void An_impact_shakes_the_camera_by_its_first_record_if_it_has_one(ImpactType impact, bool shakes)
    {
        _race.Start(RaceWorld.Straight());
        _race.World.Find<ImpactFeedbackController>()!.Config = new(
            new(ImpactType.Heavy, 0.3f, 6),
            new(ImpactType.Heavy, 0, 0)
        );
        var camera = _race.World.FindTagged("MainCamera")!;
        Car.HandleImpact(impact);
        Assert.Equal(shakes, _race.Trial.StepUntil(() => MathF.Abs(camera.LocalPosition.X) > 0.005f, 0.3f));
    }
}
