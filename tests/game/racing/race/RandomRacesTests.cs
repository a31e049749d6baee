using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Proves on 200 random tracks, half of them open-ended, that whatever a child lays can be driven.</summary>
[Trait("Trial", "Long")]
public sealed class RandomRacesTests : IDisposable
{
    const int Tracks = 200;

    /// <summary>
    /// Tracks on which a car once stood at a wall for good, under a raised road or after a teleport to a crossroad.
    /// </summary>
    static readonly int[] _traps = [293, 561, 739, 984, 1233, 1363, 1833, 1984];

    static readonly Lazy<string[]> _plain = new(() => Documents(withOpponent: false));
    static readonly Lazy<string[]> _withRival = new(() => Documents(withOpponent: true));

    readonly RaceWorld _race = new();

    public void Dispose() => _race.Dispose();

    static bool HasFinish(int seed) => seed % 2 == 0;

    static string[] Documents(bool withOpponent) =>
        [.. Enumerable.Range(0, Tracks).Select(seed => Document(seed, withOpponent))];

    /// <summary>The tracks have no stars: they don't affect the driving, and would take most of the time.</summary>
    static string Document(int seed, bool withOpponent, string[]? obstacles = null)
    {
        var track = RandomTracks.Document(seed, HasFinish(seed), withOpponent, obstacles);
        track.StarData.StarData = track.MegaStarData.StarData = null;
        return track.ToJson();
    }

    /// <summary>Runs a race on each track, and returns the seeds of those on which it failed.</summary>
    List<int> Failures(string[] tracks, Func<int, bool> race) =>
        Failures(Enumerable.Range(0, Tracks), seed => tracks[seed], race);

    List<int> Failures(IEnumerable<int> seeds, Func<int, string> track, Func<int, bool> race) =>
        [
            .. seeds.Where(seed =>
            {
                _race.Load(track(seed), HasFinish(seed) ? RacingEngineMode.Premade : RacingEngineMode.Sandbox);
                return !race(seed);
            }),
        ];

    /// <summary>Drives the player's car for a multiple of the par time, and checks that it stays on the road.</summary>
    bool Drive(Func<float?> steer, float pars, float extraSeconds = 0) =>
        _race.Trial.Drive(
            () =>
            {
                AssertOnRoad(_race.Car);
                return steer();
            },
            _race.Track.EstimatedLapTime * pars + extraSeconds
        );

    void AssertOnRoad(BaseRacingGameVehicle car)
    {
        if (_race.World.Time.Frame % 10 != 0)
            return;
        var position = car.Object.Position;
        var cell = _race.Track.TrackPath[_race.Track.GetClosestPathIndex(position with { Y = 2.5f })];
        var offset = Vector3.Abs(position - cell);
        Assert.True(
            offset.X < 5.5f && offset.Z < 5.5f && position.Y > -0.1f,
            $"A car has left the road at {position}."
        );
    }

    bool HasArrived(BaseRacingGameVehicle rival) =>
        rival.TrackIndex >= _race.Track.TrackPath.Count - 2
        && Vector3.Dot(
            rival.Object.Position - _race.Track.EndTilePosition,
            Vector3.Transform(Vector3.UnitX, Space.Yaw(_race.Track.EndTileRotation.Y))
        ) > -1.2f
        && ((rival.Object.Position - _race.Track.EndTilePosition) with { Y = 0 }).Length() < 5;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_rival_alone_arrives_without_a_teleport(bool chases) =>
        Assert.Empty(
            Failures(
                _withRival.Value,
                _ =>
                {
                    _race.Engine.Enabled = false;
                    var driver = _race.Track.Opponents[0];
                    return _race.Trial.StepUntil(
                        () =>
                        {
                            driver.SetPlayerIndex(driver.Vehicle.TrackIndex + (chases ? 1 : -1));
                            AssertOnRoad(driver.Vehicle);
                            return HasArrived(driver.Vehicle);
                        },
                        _race.Track.EstimatedLapTime * 3
                    );
                }
            )
        );

    [Theory]
    [InlineData("RennicCar", 0.9f)]
    [InlineData("TavishTub", 1)]
    [InlineData("SorvelMarrow", 1)]
    public void A_good_player_alone_beats_the_par_time(string vehicle, float pars)
    {
        RaceWorld.SelectVehicle(vehicle);
        Assert.Empty(
            Failures(
                _plain.Value,
                _ =>
                {
                    _race.Trial.Start(countdown: 0);
                    return Drive(new ScriptedDriver(_race.Car, _race.Track).Steer, pars);
                }
            )
        );
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_rival_is_often_ahead_near_the_end_whoever_drives(bool steers)
    {
        var races = Failures(
            _withRival.Value,
            _ =>
            {
                _race.Trial.Start();
                var (driver, rival, wasAhead) = (
                    new ScriptedDriver(_race.Car, _race.Track),
                    _race.Track.Opponents[0],
                    false
                );
                Assert.True(
                    Drive(
                        () =>
                        {
                            wasAhead |=
                                _race.Car.TrackIndex > _race.Track.TrackPath.Count * 2 / 3
                                && rival.Vehicle.TrackIndex > _race.Car.TrackIndex;
                            return steers ? driver.Steer() : null;
                        },
                        pars: 3
                    )
                );
                return !wasAhead;
            }
        );
        Assert.InRange(races.Count, Tracks / 5, Tracks);
    }

    [Fact]
    public void A_car_that_nobody_steers_arrives() =>
        Assert.Empty(
            Failures(
                _plain.Value,
                _ =>
                {
                    _race.Trial.Start(countdown: 0);
                    return Drive(() => null, pars: 2);
                }
            )
        );

    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void A_player_who_rests_a_finger_on_one_side_arrives(int side) =>
        Assert.Empty(
            Failures(
                _plain.Value,
                seed =>
                {
                    var steering = side * RaceCheck.RestingFingers[seed % RaceCheck.RestingFingers.Count];
                    _race.Trial.Start(countdown: 0);
                    return Drive(() => steering, pars: 4);
                }
            )
        );

    [Fact]
    public void A_sloppy_player_in_any_vehicle_arrives_among_obstacles_after_steering_at_random()
    {
        string[] vehicles = ["RennicCar", "TavishTub", "SorvelMarrow"];
        var powerups = PowerupTemplates.Names.ToList();
        _race.DownloadPacks();
        var obstacles = ObstacleTemplates.All.Select(kind => kind.Type).ToList();
        var met = new HashSet<string>();
        Assert.Empty(
            Failures(
                Enumerable.Range(0, Tracks).Concat(_traps),
                seed =>
                    Document(seed, withOpponent: true, [nameof(LooseScenery), nameof(SpeedBoostArea), .. obstacles]),
                seed =>
                {
                    RaceWorld.SelectVehicle(vehicles[(seed + 1) % vehicles.Length]);
                    RaceWorld.SelectPowerup(powerups[seed / 2 % powerups.Count]);
                    _race.Trial.Start(countdown: 0);
                    var good = new ScriptedDriver(_race.Car, _race.Track);
                    var arrived = Drive(Sloppy(good, new Random(seed), randomFrames: 600), pars: 4, extraSeconds: 30);
                    met.UnionWith(
                        _race
                            .Track.Obstacles.Where(item => item.Get<Collider>() is { Enabled: false })
                            .Select(item => item.Name)
                    );
                    return arrived;
                }
            )
        );
        Assert.Empty(obstacles.Except(met));
    }

    [Theory]
    [InlineData(1233)]
    [InlineData(1833)]
    public void A_teleport_to_a_crossroad_keeps_the_car_on_its_way(int seed)
    {
        RaceWorld.SelectVehicle("TavishTub");
        RaceWorld.SelectPowerup("Teleport");
        Assert.Empty(
            Failures(
                [seed],
                _ => Document(seed, withOpponent: false),
                _ =>
                {
                    _race.Trial.Start(countdown: 0);
                    return Drive(new ScriptedDriver(_race.Car, _race.Track).Steer, pars: 2);
                }
            )
        );
    }

    [Theory]
    [InlineData("RennicCar")]
    [InlineData("TavishTub")]
    [InlineData("SorvelMarrow")]
    public void One_press_at_a_random_moment_costs_little_time(string vehicle)
    {
        RaceWorld.SelectVehicle(vehicle);
        var (random, costs) = (new Random(1), new List<float>());
        for (var track = 0; track < 8; track++)
        {
            float LapTime(float from = 0, float seconds = 0, float steering = 0)
            {
                _race.Load(_plain.Value[2 * track]).Start(countdown: 0);
                bool IsPressed() => _race.Engine.ExactLapTime >= from && _race.Engine.ExactLapTime < from + seconds;
                Assert.True(Drive(() => IsPressed() ? steering : null, pars: 3));
                return _race.Engine.ExactLapTime;
            }

            var usual = LapTime();
            for (var press = 0; press < 5; press++)
            {
                var from = random.Between(1, usual - 2);
                costs.Add(LapTime(from, random.Between(0.15f, 1), random.Next(2) - 0.5f) - usual);
            }
        }
        costs.Sort();
        Assert.True(costs[costs.Count / 2] < 0.5f && costs[^1] < 2, string.Join(" ", costs));
    }

    /// <summary>Steers at random first. Then it reacts 0.35 s late, and is idle or random for 40 % of the time.</summary>
    static Func<float?> Sloppy(ScriptedDriver good, Random random, int randomFrames)
    {
        var seen = new Queue<float?>(new float?[21]);
        var (frame, mood, whim) = (0, 0f, 0f);
        return () =>
        {
            if (frame++ % 30 == 0)
                (mood, whim) = (random.NextSingle(), random.Between(-1, 1));
            seen.Enqueue(good.Steer());
            var late = seen.Dequeue();
            return frame < randomFrames || mood < 0.2f ? whim
                : mood < 0.4f ? null
                : late;
        };
    }
}
