/*
 * Puts cars on short tracks and checks how they move: speed, steering, walls, jumps, teleports,
 * opponents and the camera that follows. A typical test loads or starts a track in its own
 * RaceWorld, disturbs a car, lets simulated time pass and compares the result with a tolerance. A
 * car has two parts here: the sphere, whose velocity is read and set and whose centre rests 0.5
 * above the road, and the Object, which holds the visible pose. Straight roads run along +X at Z =
 * -30, with +Z to the driver's left, in pieces ten units long.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class DrivingTests : IDisposable
{
    const float CruisingSpeed = 8;

    readonly RaceWorld _race = new();

    BaseRacingGameVehicle Car => _race.Car;

    float Speed => Car.sphere.Velocity.Length();

    Camera Camera => _race.World.FindTagged("MainCamera")!.Require<Camera>();

    public void Dispose() => _race.Dispose();

    /// <summary>
    /// Three seconds on a straight road bring the car close to its cruising speed of 8, so a test
    /// can begin from steady motion.
    /// </summary>
    void Cruise()
    {
        _race.Start(RaceWorld.Straight());
        _race.Game.Seconds(3);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(30)]
    public void The_car_ignores_steering_until_the_start_and_then_reaches_its_cruising_speed(int frameRate)
    {
        // The platform is chosen before the race is loaded, so that the race runs at its frame
        // rate. Both rates must meet the same speeds, which keeps the handling independent of the
        // frame rate.
        RenderingPlatform.Current = frameRate == 60 ? RenderingPlatform.High : RenderingPlatform.Low;
        _race.Load(RaceWorld.Straight()).Drive(() => 1, seconds: 1);
        Assert.Equal(frameRate, _race.World.Time.FrameRate);
        TestWorld.AssertNear(new(0, 0.125f, -30), Car.Object.Position);
        TestWorld.AssertNear(Vector3.UnitX, Car.Object.Forward);

        _race.Trial.Start(countdown: 0);
        _race.Game.Seconds(1);
        Assert.Equal(6.9f, Speed, 0.3f);
        _race.Game.Seconds(3);
        Assert.Equal(CruisingSpeed, Speed, 0.05f);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(75)]
    public void A_car_that_nobody_steers_drives_on_from_a_wall(float degrees)
    {
        Cruise();
        var knocks = 0;
        _race.Engine.OnVehicleHitObject.Add(() => knocks++);
        // At yaw 90 the car faces along the road, so 75 degrees gives yaw 15, almost straight at
        // the wall on the left.
        Car.SetPosition(Car.sphere.Object.Position with { Z = -27.5f }, Space.Yaw(90 - degrees), overrideY: true);
        _race.Game.Seconds(2.5);
        Assert.True(Speed > 6 && Car.Object.Forward.X > 0.9f);
        Assert.Equal(0, knocks);
    }

    [Theory]
    [InlineData(40, false)]
    [InlineData(70, true)]
    public void A_fast_car_glides_along_a_wall_and_is_knocked_back_only_head_on(float degrees, bool isKnocked)
    {
        Cruise();
        var events = new List<object>();
        _race.Engine.OnInteracted.Add(kind => events.Add(kind));
        Car.OnObjectImpact.Add(impact => events.Add(impact));
        Car.SetPosition(Car.sphere.Object.Position with { Z = -28 }, Space.Yaw(90 - degrees), overrideY: true);
        // Full speed is set along the new heading, so the angle alone decides: at 40 degrees about
        // 5.1 of the 8 units point into the wall, at 70 about 7.5.
        Car.sphere.Velocity = Car.Object.Forward * CruisingSpeed;
        _race.Game.Seconds(0.3);
        Assert.Equal(isKnocked ? [ImpactType.Heavy, RacingInteractable.Roadside] : [], events);
        Assert.Equal(isKnocked, Speed < 2);
    }

    [Fact]
    public void A_car_under_a_raised_road_is_put_back_on_it()
    {
        _race.Start(RaceWorld.Lay("RoadH", "RampR", "BridgeH", "JumpL", "RoadH", "Finish"));
        Assert.True(_race.Trial.StepUntil(() => Car.TrackIndex == 3, 20));
        // Piece 3 is the bridge, from 25 to 35, so this point lies beneath its deck while the path
        // index still names the bridge.
        Car.SetPosition(new(33, 0.5f, -30), Car.Object.Rotation, overrideY: true, pathIndex: 3);
        _race.Game.Frames(2);
        Assert.Equal(RoadShape.DeckHeight + 0.5f, Car.sphere.Object.Position.Y, 0.1f);
        Assert.True(_race.Trial.Drive(() => null, seconds: 20));
    }

    [Fact]
    public void Without_walls_an_opponent_goes_straight_on()
    {
        _race.Load(RaceWorld.WithOpponent(RaceWorld.Lay("RoadH", "CornerDL", "RoadV", "FinishU"), x: 10));
        // The walls exist only once the track is loaded. The corner piece ends at 25, so passing
        // 26 means that the opponent didn't turn with the road.
        foreach (var wall in _race.World.FindAll<BoxCollider>().Where(box => box.Name == "Wall"))
            wall.Enabled = false;
        Assert.True(_race.Trial.StepUntil(() => _race.Track.Opponents[0].Object.Position.X > 26, seconds: 15));
    }

    [Fact]
    public void A_jump_throws_the_car_into_the_air_with_its_sounds_and_the_flyer_farther()
    {
        // Measures the flight from the lip at 25 to the point where the sphere is back within 0.01
        // of its resting height of 0.5. The vehicle must be selected before the race starts.
        float Flight(string vehicle)
        {
            RaceWorld.SelectVehicle(vehicle);
            _race.Start(RaceWorld.Lay("RoadH", "JumpR", "RoadH", "RoadH", "Finish"));
            Assert.True(_race.Trial.StepUntil(() => Car.Object.Position.X > 25, 10));
            Assert.True(_race.Trial.StepUntil(() => Car.sphere.Object.Position.Y < 0.51f, 3));
            return Car.Object.Position.X - 25;
        }

        var sounds = new List<string>();
        Services.Sound.SFXChannel.OnAudioStarted.Add(sounds.Add);
        var car = Flight("RennicCar");
        Assert.InRange(car, 4.5f, 6.5f);
        Assert.Equal([Sounds.SndVehicleJump1, Sounds.SndVehicleLand1], sounds.TakeLast(2));
        Assert.True(Flight("SorvelMarrow") > car + 0.5f);
        Assert.Equal(Sounds.SndVehicleJump1, sounds[^1]);
    }

    [Fact]
    public void The_camera_starts_in_front_swings_behind_and_widens_with_speed()
    {
        _race.Load(RaceWorld.Straight());
        Assert.True(Camera.Object.Position.X > 3 && Camera.Object.Forward.X < -0.9f);
        _race.Trial.Start();
        Assert.True(Camera.Object.Position.X < -3 && Camera.Object.Forward.X > 0.9f);
        Assert.Equal(45, Camera.FieldOfView, 0.1f);
        _race.Game.Seconds(3);
        Assert.Equal(69, Camera.FieldOfView, 0.1f);
        Car.SetSpeedBoost(1.5f);
        _race.Game.Seconds(1);
        Assert.Equal(82, Camera.FieldOfView, 0.1f);
    }

    [Fact]
    public void The_camera_stays_above_ramps()
    {
        _race.Start(RaceWorld.Lay("RoadH", "RampR", "BridgeH", "RampL", "JumpR", "RoadH", "Finish"));
        var lowest = float.MaxValue;
        // The callback returns null, which means no steering, and serves to sample the camera in
        // each step. There must be road under the camera at each sample.
        Assert.True(
            _race.Trial.Drive(
                () =>
                {
                    var eye = Camera.Object.Position;
                    lowest = MathF.Min(lowest, eye.Y - RacingTrackBuilder.RoadAt(eye)!.Value.Point.Y);
                    return null;
                },
                seconds: 20
            )
        );
        Assert.True(lowest > 0.5f, $"The camera came within {lowest} of the road.");
    }

    [Theory]
    [InlineData(false, false, -1)]
    [InlineData(true, false, 1)]
    [InlineData(false, true, 0)]
    public void Steering_can_be_reversed_or_locked_to_the_road(bool reversed, bool locked, int side)
    {
        Cruise();
        Car.ReverseSteering(reversed);
        Car.LockSteering(locked);
        _race.Trial.Drive(() => 0.5f, seconds: 0.6f);
        // Doubling and rounding turns the heading into a side: a Forward.Z from about -0.75 to
        // -0.25 gives -1, one near 0 gives 0. Positive steering turns right, towards -Z, unless it
        // is reversed.
        Assert.Equal(side, MathF.Round(Car.Object.Forward.Z * 2));
    }

    [Fact]
    public void A_car_that_was_turned_round_finds_its_way_back()
    {
        Cruise();
        Car.SpinCar(180, 0.5f, resetCameraAfterTween: true);
        _race.Game.Seconds(0.4);
        // During the spin the car already faces backwards while the camera still looks along the
        // road. With no steering, the car must then turn itself round and finish within 40
        // seconds.
        Assert.True(Car.Object.Forward.X < -0.9f && Camera.Object.Forward.X > 0.9f);
        Assert.True(_race.Trial.Drive(() => null, seconds: 40));
    }

    /// <summary>
    /// Without strengthBased even a car of strength 1 loses speed; with it such a car hardly slows,
    /// and weaker ones are stopped or thrown backwards, down to -6.1 at strength 0.25. The speed is
    /// read after 0.15 seconds, before the car recovers.
    /// </summary>
    [Theory]
    [InlineData(1, false, 5.5f, 7.2f)]
    [InlineData(1, true, 7.8f, 8.1f)]
    [InlineData(0.5f, true, -0.1f, 1)]
    [InlineData(0.25f, true, -6.1f, -1)]
    public void A_slow_down_depends_on_strength_and_passes(float strength, bool strengthBased, float min, float max)
    {
        Cruise();
        Car.VehicleSettings = Car.VehicleSettings with { strength = strength };
        Car.SlowDown(1, strengthBased);
        _race.Game.Seconds(0.15);
        Assert.InRange(Car.sphere.Velocity.X, min, max);
        _race.Game.Seconds(3);
        Assert.Equal(CruisingSpeed, Speed, 0.1f);
    }

    [Fact]
    public void Time_scale_pull_and_shrink_act_on_the_sphere_and_the_finish_restores_the_size()
    {
        Cruise();
        Car.SetTimeScale(0.33f, 0.2f);
        Car.ShrinkTo(0.5f, 0.2f);
        _race.Game.Seconds(3);
        // A third of the time scale gives a third of the speed, 8 * 0.33 = 2.64, and half the size
        // puts the sphere's centre at 0.25 instead of 0.5.
        Assert.Equal(CruisingSpeed * 0.33f, Speed, 0.1f);
        Assert.Equal(0.25f, Car.sphere.Object.Position.Y, 0.01f);

        Car.SetTimeScale(1, 0);
        Car.AttractTo(Car.Object.Position + Vector3.UnitZ * 2, force: 5, time: 1);
        _race.Game.Seconds(1);
        Assert.True(Car.Object.Position.Z > -29.5f);

        // The car is still shrunk here, so the full size must come from the finish itself.
        _race.Finish();
        _race.Game.Seconds(1.1);
        Assert.Equal(Vector3.One, Car.Object.LocalScale);
        TestWorld.AssertNear(new(110, 0.125f, -30), Car.Object.Position);
        Assert.True(Car.Object.Forward.X < -0.9f);
    }

    /// <summary>
    /// The offset counts pieces backwards from piece 4: 1 leads to piece 3, the bridge, at 4.5, and
    /// 7 would lead to -3 but stops at piece 1, because piece 0 is the start.
    /// </summary>
    [Theory]
    [InlineData(1, 3, 4.5f)]
    [InlineData(7, 1, 0.5f)]
    public void A_teleport_lands_on_top_of_the_road_and_never_on_the_start(int offset, int index, float height)
    {
        _race.Start(RaceWorld.Lay("RoadH", "RampR", "BridgeH", "RampL", "RoadH", "Finish"));
        Assert.True(_race.Trial.StepUntil(() => Car.TrackIndex == 4, 20));
        Car.Teleport(offset);
        Assert.Equal(index, Car.TrackIndex);
        Assert.Equal(height, Car.sphere.Object.Position.Y, 0.01f);
        Assert.Equal(0, Speed);
        Assert.True(Vector3.Distance(Camera.Object.Position, Car.Object.Position) < 7);
    }

    [Fact]
    public void An_opponent_rolls_in_the_countdown_and_is_kept_near_the_player()
    {
        _race.Load(RaceWorld.WithOpponent(RaceWorld.Straight(), x: 5, left: 1.5f)).Start();
        var (driver, rival) = (_race.Track.Opponents[0], _race.Track.Opponents[0].Vehicle);
        Assert.InRange(rival.sphere.Velocity.X, 1, 3.5f);

        // With the engine disabled the test sets the player's index itself. Four pieces ahead, the
        // opponent speeds up without being moved; at five it is put two pieces behind the player.
        // From piece 6, say, a player at 11 brings it to 9, at X = 90.
        _race.Engine.Enabled = false;
        var index = rival.TrackIndex;
        driver.SetPlayerIndex(index + 4);
        Assert.Equal(index, rival.TrackIndex);
        _race.Game.Seconds(5);
        Assert.True(rival.sphere.Velocity.X > CruisingSpeed);

        index = rival.TrackIndex;
        driver.SetPlayerIndex(index + 5);
        Assert.Equal(index + 3, rival.TrackIndex);
        Assert.Equal((index + 3) * 10, rival.Object.Position.X, 0.01f);
    }

    [Fact]
    public void An_effect_colour_fades_in_and_out_on_the_players_car_alone()
    {
        _race.Start(RaceWorld.WithOpponent(RaceWorld.Straight(), x: 50));
        BaseRacingGameVehicle[] cars = [Car, _race.Track.Opponents[0].Vehicle];
        // The query runs anew for each call and reads the current alpha, which peaks half-way, at
        // 0.5 seconds.
        IEnumerable<float> Glow() =>
            cars.Select(car =>
                car.Body.GetInChildren<LodMeshRenderer>()!.Material!.GetColor(BaseRacingGameVehicle.FXCOLOR_PROP).A
            );

        foreach (var car in cars)
            car.ApplyColour(Color.White.WithAlpha(0.5f), Color.White, time: 1);
        _race.Game.Seconds(0.5);
        Assert.Equal([0.5f, 0], Glow());
        _race.Game.Seconds(0.6);
        Assert.Equal([0, 0], Glow());
    }

    [Fact]
    public void Every_vehicle_of_the_catalogue_stands_still_in_the_show_room_and_fits_its_bars()
    {
        var catalogue = GameService.FileManager.GetAllVehicleManifests();
        Assert.NotEmpty(catalogue);
        foreach (var entry in catalogue)
        {
            var car = GameService
                .Resources.Load<SceneObject>(entry.AssetBundle, entry.VehicleName)!
                .Copy()
                .GetInChildren<BaseRacingGameVehicle>()!;
            car.ShowRoomMode = true;
            car.Setup(null, null, entry.AssetBundle);
            _race.Game.Seconds(1);
            TestWorld.AssertNear(Vector3.UnitY * car.RideHeight, car.Object.Position);
            // The method doesn't cap the levels at 6, as the test of stat levels gets 9 and 8, so
            // the settings of each vehicle must keep within the bars.
            Assert.All(
                Enumerable.Range(0, 4),
                bar => Assert.InRange(car.VehicleSettings.GetNormalisedStatLevel(bar), 1, 6)
            );
        }
    }

    [Fact]
    public void Running_into_an_opponent_knocks_the_player_back()
    {
        _race.Start(RaceWorld.WithOpponent(RaceWorld.Straight(), x: 4));
        var kinds = new List<RacingInteractable>();
        _race.Engine.OnInteracted.Add(kinds.Add);
        Assert.True(_race.Trial.StepUntil(() => kinds.Count > 0, 5));
        _race.Game.Seconds(0.1);
        Assert.Equal([RacingInteractable.Opponent], kinds);
        Assert.True(Car.sphere.Velocity.X < 0);
        // Another knock adds nothing.
        var rival = _race.Track.Opponents[0].Vehicle;
        // The contact is repeated by hand while the player is still recoiling, and must not push
        // the rival beyond 1.6 * 8 = 12.8.
        Car.OnContactEntered(rival.sphere.Object.Require<Collider>());
        Assert.InRange(rival.sphere.Velocity.X, CruisingSpeed, 1.6f * CruisingSpeed);
    }

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_finger_that_rests_on_one_side_does_not_drive_into_a_slow_opponent_again_and_again(int side)
    {
        // Positive steering goes right and a negative left is right too, so the opponent stands on
        // the side to which the finger steers.
        _race.Start(RaceWorld.WithOpponent(RaceWorld.Straight(), x: 3, left: -1.5f * side));
        var knocks = 0;
        _race.Engine.OnInteracted.Add(kind => knocks += kind == RacingInteractable.Opponent ? 1 : 0);
        Assert.True(_race.Trial.Drive(() => side * RaceCheck.RestingFingers[^1], seconds: 60));
        Assert.InRange(knocks, 1, 10);
    }

    [Theory]
    [InlineData(-1.8f, 0)]
    [InlineData(0, -1.8f)]
    public void An_opponent_that_runs_into_the_player_knocks_her_too(float ahead, float left)
    {
        _race.Start(RaceWorld.WithOpponent(RaceWorld.Straight(), x: 60));
        _race.Game.Seconds(3);
        var events = new List<object>();
        _race.Engine.OnInteracted.Add(kind => events.Add(kind));
        Car.OnObjectImpact.Add(impact => events.Add(impact));
        var rival = _race.Track.Opponents[0].Vehicle;
        var offset = new Vector3(ahead, 0, left);
        rival.SetPosition(Car.sphere.Object.Position + offset, rival.Object.Rotation, overrideY: true);
        // Subtracting the offset drives the rival at the player with 7.2 more than her own speed,
        // from behind in the first case and from her right in the second.
        rival.sphere.Velocity = Car.sphere.Velocity - offset * 4;
        _race.Game.Seconds(0.3);
        Assert.Equal([ImpactType.Heavy, RacingInteractable.Opponent], events.Take(2));
        Assert.True(Speed < CruisingSpeed / 2);
        Assert.True(rival.sphere.Velocity.X > 0, "It would be pushed back only to run into her again.");
    }

    [Theory]
    [InlineData(0.25f, 75, 30, 25, "2 4 9 8")]
    [InlineData(1, 80, 18, 12, "6 5 5 4")]
    public void Stat_levels_round_halves_to_even(
        float strength,
        float steering,
        float speed,
        float acceleration,
        string levels
    )
    {
        var settings = new RacingGameVehicleSettings
        {
            strength = strength,
            steering = steering,
            speed = speed,
            acceleration = acceleration,
        };
        Assert.Equal(levels, string.Join(" ", Enumerable.Range(0, 4).Select(settings.GetNormalisedStatLevel)));
    }
}
