/*
 * Drives a car along a straight track in a simulated race and checks what happens when it meets
 * stars, obstacles, pads and loose scenery. The constructor registers tiny templates under names
 * that the track data refers to, so it must run before a track is loaded. A test calls Start,
 * which loads the track and begins to record events, and usually DriveTo, which steps the race and
 * returns those events as one string. Puddle and Area report through the Name of their object.
 */
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>What the car does with items, obstacles and pads, shown with the smallest possible kinds of each.</summary>
public sealed class CarContactTests : IDisposable
{
    readonly RaceWorld _race = new();
    readonly List<string> _events = [];

    sealed class Puddle : BaseRacingObstacle
    {
        /// <summary>
        /// The new name is a trace that the effect ran: a puddle that was flown over stays
        /// "Puddle", although its collider ends up disabled too.
        /// </summary>
        public override void ApplyObstacleEffect(BaseRacingGameVehicle vehicle) =>
            (_collider.Enabled, Name) = (false, "Splashed");
    }

    sealed class Shield : BasePowerup;

    sealed class Area : TrackPowerup
    {
        public override void Activate(BaseRacingGameVehicle vehicle) => Name = "In";

        /// <summary>
        /// Appending makes the order visible: entering and then leaving gives "InOut", whereas a
        /// second leave would give "InOutOut".
        /// </summary>
        public override void DeActivate(BaseRacingGameVehicle vehicle) => Name += "Out";
    }

    public CarContactTests()
    {
        AddThing("Puddle", () => new Puddle { ObstacleType = "Puddle", IgnoredByFlyingVehicles = true });
        AddThing("Pad", () => new TrackPowerup { Data = new PowerupData() });
        AddThing("Area", () => new Area());
        _race.World.Templates.Add("shared", "Shield", () => new SceneObject { new Shield() });
    }

    BaseRacingGameVehicle Car => _race.Car;

    public void Dispose() => _race.Dispose();

    void AddThing(string name, Func<Component> behaviour) =>
        _race.World.Templates.Add(
            "shared",
            name,
            () =>
                new SceneObject
                {
                    new SphereCollider { IsTrigger = true, Radius = 1 },
                    behaviour(),
                }.OnLayer(RaceLayers.Things)
        );

    /// <summary>
    /// Loading comes first because Setup needs the car and the track of the loaded race. A given
    /// powerup is changed in place to use the Shield template for 2 seconds. The listeners are
    /// added before the race begins.
    /// </summary>
    void Start(SerializedRacingGrid track, PowerupData? powerup = null)
    {
        _race.Load(track);
        if (powerup is not null)
        {
            (powerup.PowerupAssetBundle, powerup.PowerupTemplate, powerup.Duration) = ("shared", "Shield", 2);
            Car.Setup(_race.Track, powerup, Car.AssetBundle);
        }
        _race.Engine.OnInteracted.Add(kind => _events.Add($"{kind}"));
        _race.Engine.OnVehicleHitObject.Add(() => _events.Add("hit"));
        _race.Trial.Start(countdown: 0);
    }

    /// <summary>
    /// Fails if the car needs more than 20 seconds. The list isn't cleared, so the result covers
    /// what happened since Start.
    /// </summary>
    string DriveTo(float x)
    {
        Assert.True(_race.Trial.StepUntil(() => Car.Object.Position.X > x, 20));
        return string.Join(" ", _events);
    }

    [Theory]
    [InlineData(Difficulty.Easy, 7, "Generic Generic MegaStar Objective")]
    [InlineData(Difficulty.Hard, 6, "Generic MegaStar Objective")]
    public void Items_within_the_difficultys_reach_fly_into_the_car_and_count_once(
        Difficulty difficulty,
        int score,
        string events
    )
    {
        RaceWorld.Progress.SetDifficulty(difficulty, track: false, manual: false);
        var track = RaceWorld.Straight();
        // The stars lie 0, 1.55 and 2.1 units from the middle of the road. Easy collects two and
        // Hard one, so the reach ends between 1.55 and 2.1 on Easy and below 1.55 on Hard.
        track.StarData.StarData =
        [
            RaceWorld.At(track, 10),
            RaceWorld.At(track, 13, left: 1.55f),
            RaceWorld.At(track, 16, left: -2.1f),
        ];
        track.MegaStarData.StarData = [RaceWorld.At(track, 20)];
        track.RacingObjectivesData.ObjectiveData = [RaceWorld.At(track, 25)];
        Start(track);
        Assert.Equal(events, DriveTo(30));
        Assert.Equal((score, 1), (_race.Engine.Score, _race.Engine.ObjectivesCollected));
        Assert.False(_race.Track.Stars[0].Require<CollectableRacingItem>().Target.Active);
    }

    /// <summary>
    /// A powerup that fires on "Puddle" replaces the hit and the Obstacle event with two Powerup
    /// events, but the puddle's effect still runs. The last vehicle flies, so it causes neither
    /// effect nor event.
    /// </summary>
    [Theory]
    [InlineData("RennicCar", null, "Splashed", "hit Obstacle")]
    [InlineData("RennicCar", "Other", "Splashed", "hit Obstacle")]
    [InlineData("RennicCar", "Puddle", "Splashed", "Powerup Powerup")]
    [InlineData("SorvelMarrow", null, "Puddle", "")]
    public void An_obstacle_acts_unless_it_is_flown_over_and_may_fire_the_powerup(
        string vehicle,
        string? firesOn,
        string outcome,
        string events
    )
    {
        RaceWorld.SelectVehicle(vehicle);
        Start(
            RaceWorld.WithObstacle(RaceWorld.Straight(), "Puddle", 10),
            firesOn is null ? null : new PowerupData { UseAutomatically = true, UseWhenHitObstacle = [firesOn] }
        );
        Assert.Equal(events, DriveTo(15));
        Assert.Equal(outcome, _race.Track.Obstacles[0].Name);
        Assert.False(_race.Track.Obstacles[0].Require<Collider>().Enabled);
    }

    [Fact]
    public void The_level_checks_driver_steers_round_an_obstacle()
    {
        Start(RaceWorld.WithObstacle(RaceWorld.Straight(), "Puddle", 40));
        Assert.True(_race.Trial.Drive(new ScriptedDriver(Car, _race.Track) { IsCareful = true }.Steer, 30));
        Assert.DoesNotContain("Obstacle", _events);
    }

    [Fact]
    public void A_pad_gives_the_powerup_which_protects_the_car_until_it_ends_and_switches_its_partner_off()
    {
        var track = RaceWorld.WithObstacle(RaceWorld.WithObstacle(RaceWorld.Straight(), "Pad", 10), "Pad", 16);
        Start(RaceWorld.WithOpponent(track, x: 60), new PowerupData { IgnoreObstacles = true });
        _race.Track.Obstacles[0].Require<TrackPowerup>().PairedTrackPowerup = _race
            .Track.Obstacles[1]
            .Require<TrackPowerup>();
        Assert.Equal("Powerup", DriveTo(18));
        Assert.False(Car.ShouldCollide());
        Car.OnContactEntered(_race.Track.Opponents[0].Vehicle.sphere.Object.Require<Collider>());
        Assert.Equal(["Powerup"], _events);
        // Driving from the pad's edge at about 9 to 18 takes over a second at up to 8 units a
        // second, so one more second exceeds the powerup's 2.
        _race.Game.Seconds(1);
        Assert.True(Car.ShouldCollide());
    }

    [Fact]
    public void An_area_hears_the_car_enter_and_leave_and_loose_scenery_is_scattered_at_no_cost()
    {
        Start(
            RaceWorld.WithObstacle(RaceWorld.WithObstacle(RaceWorld.Straight(), "Area", 10), nameof(LooseScenery), 20)
        );
        Assert.Equal("", DriveTo(24));
        Assert.Equal("InOut", _race.Track.Obstacles[0].Name);
        Assert.Equal(8, Car.sphere.Velocity.X, 0.05f);
        _race.Game.Seconds(5);
        Assert.All(
            _race.Track.Obstacles[1].Children,
            thing =>
            {
                Assert.True(thing.Position.X > 23);
                Assert.Equal(0.4f, thing.Position.Y, 0.01f);
            }
        );
    }
}
