/*
 * Drives a car along a straight into one obstacle and checks what the contact does to its turning,
 * speed and position and to the screen. Hit starts the race and returns in the frame of the
 * contact, so the waits that follow are counted from there, and Watch measures the car over a
 * stretch of time. The constructor downloads the packs and selects a default power-up; a test that
 * needs another selects it before the race starts. Screen effects are read from the
 * ImageEffectManager's material, smoke and moths from the particles that a camera sees.
 */
using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

/// <summary>Drives into each shipped obstacle on a straight.</summary>
public sealed class ObstacleTests : IDisposable
{
    readonly RaceWorld _race = new();

    public ObstacleTests()
    {
        _race.DownloadPacks();
        RaceWorld.SelectPowerup("SorvelBlast");
    }

    BaseRacingGameVehicle Car => _race.Car;

    /// <summary>
    /// The first obstacle on the track, which is the one meant as long as a test places a single
    /// one.
    /// </summary>
    SceneObject Obstacle => _race.Track.Obstacles[0];

    ImageEffectManager Pass => _race.World.Find<ImageEffectManager>()!;

    bool IsEffectCameraOn => _race.World.FindTagged("FXCamera")!.Require<Camera>().Enabled;

    public void Dispose() => _race.Dispose();

    /// <summary>Returns in the frame of the contact.</summary>
    void Hit(string type, float x = 20)
    {
        // Contact is recognised by the obstacle's collider being switched off; if that hasn't
        // happened within 30 seconds, the test fails.
        _race.Start(RaceWorld.WithObstacle(RaceWorld.Straight(), type, x));
        Assert.True(_race.Trial.StepUntil(() => !Obstacle.Require<Collider>().Enabled, 30));
    }

    /// <summary>Steers for a while, and returns the degrees by which the car has turned, and its least speed along x.</summary>
    (float Turn, float Speed) Watch(float seconds, float? steering = null)
    {
        // The speed starts at the largest float, so the first step replaces it.
        var (turn, speed, heading) = (0f, float.MaxValue, Car.Object.Forward);
        _race.Trial.Drive(
            () =>
            {
                // Adds up the small signed angles between steps. Comparing just the first and last
                // heading would give 0 for a full spin, where the sum gives 360.
                turn += Space.SignedAngle(heading, Car.Object.Forward, Vector3.UnitY);
                (heading, speed) = (Car.Object.Forward, MathF.Min(speed, Car.sphere.Velocity.X));
                return steering;
            },
            seconds
        );
        return (turn, speed);
    }

    /// <summary>
    /// Counts the particles that the effect's own camera shows: the camera must be enabled, and the
    /// point inside the viewport and beyond the near plane. Positions are local to the effect, so
    /// they are turned into world space first. An obstacle without a SmokeScreenVFX would fail on
    /// the null here.
    /// </summary>
    int ParticlesInView()
    {
        var smoke = Obstacle.GetInChildren<SmokeScreenVFX>()!;
        var camera = _race.World.FindTagged(smoke.ScreenCamera.ToString())!.Require<Camera>();
        return smoke
            .Object.Require<ParticleEmitter>()
            .Particles.ToArray()
            .Select(particle => camera.WorldToViewport(smoke.Object.PointToWorld(particle.Position)))
            .Count(at => camera.Enabled && at is { X: > 0 and < 1, Y: > 0 and < 1 } && at.Z > camera.Near);
    }

    [Theory]
    [InlineData("OilSlick", true)]
    [InlineData("Barrier", true)]
    [InlineData("FruitCrate", true)]
    [InlineData("StickySplat", true)]
    [InlineData("MirelMagnet", true)]
    [InlineData("MothCloud", true)]
    [InlineData("MudPuddle", false)]
    [InlineData("SmokeBomb", false)]
    [InlineData("FreezeRay", false)]
    public void Some_obstacles_spin_the_car_once_and_it_drives_on(string type, bool spins)
    {
        Hit(type);
        // The tolerance of 45 degrees allows for a little drift, yet tells one spin from none and
        // from two.
        Assert.Equal(spins ? 360 : 0, Watch(3).Turn, 45f);
        _race.Finish();
    }

    [Theory]
    [InlineData("StickySplat")]
    [InlineData("MirelMagnet")]
    public void Gum_and_magnet_hold_the_car_back(string type)
    {
        Hit(type);
        _race.Game.Seconds(1.2);
        // Watch returns the least speed, so the car has to come nearly to a stop at some moment
        // between 1.2 and 2.2 seconds after the contact.
        Assert.True(Watch(1).Speed < 0.5f);
    }

    [Theory]
    [InlineData("Barrier", false)]
    [InlineData("FruitCrate", false)]
    [InlineData("OilSlick", true)]
    public void A_protected_car_breaks_through_what_is_solid_but_still_slips(string type, bool spins)
    {
        _race.Start(RaceWorld.WithObstacle(RaceWorld.Straight(), type, 20));
        // The power-up is set off about 3 units before the obstacle at 20, so it is already active
        // at the contact.
        _race.Trial.StepUntil(() => Car.Object.Position.X > 17, 10);
        Car.Object.GetInChildren<BasePowerup>()!.Activate(Car);
        Assert.Equal(spins ? 360 : 0, Watch(3).Turn, 45f);
        // An obstacle counts as gone when each of its model parts is squashed flat. The slick is
        // expected to keep its parts, and the two solid ones to lose them.
        var isGone = Obstacle.GetAllInChildren<LodMeshRenderer>().All(part => part.Object.WorldScale.Y < 0.01f);
        Assert.Equal(!spins, isGone);
    }

    [Theory]
    [InlineData("OppositeRay", 0, 1)]
    [InlineData("OppositeRay", 0.6f, -1)]
    [InlineData("OppositeRay", 2.6f, 1)]
    [InlineData("FreezeRay", 0, 1)]
    [InlineData("FreezeRay", 0.6f, 0)]
    [InlineData("FreezeRay", 2.6f, 1)]
    public void A_ray_changes_the_steering_for_two_seconds_after_half_a_second(string type, float after, int sign)
    {
        Hit(type);
        _race.Game.Seconds(after);
        // Each window of 0.45 seconds stays within one phase: 0 to 0.45 comes before the effect,
        // 0.6 to 1.05 lies inside it, and 2.6 to 3.05 follows its end at 2.5.
        var turn = Watch(0.45f, steering: 0.5f).Turn;
        // Less than 8 degrees counts as no turn, so the remaining drift of a frozen steering
        // doesn't decide the sign.
        Assert.Equal(sign, MathF.Abs(turn) < 8 ? 0 : MathF.Sign(turn));
    }

    [Fact]
    public void The_slow_ray_slows_only_the_car_and_then_shrinks_away()
    {
        Hit("GoSlowRay");
        var lapTime = _race.Engine.ExactLapTime;
        Assert.True(Watch(0.45f).Speed > 7);
        // The car normally runs at 8, and a third of that is about 2.64. The least speed is taken
        // up to 2.5 seconds after the contact.
        Assert.Equal(8f * 0.33f, Watch(2.05f).Speed, 0.5f);
        // The two watches last 0.45 + 2.05 = 2.5 seconds, and the lap time has grown by as much:
        // the car is slowed, but not the clock.
        Assert.Equal(lapTime + 2.5f, _race.Engine.ExactLapTime, 0.05f);
        Assert.Equal(1, Obstacle.Require("Holder").LocalScale.X, 0.01f);
        _race.Game.Seconds(3);
        Assert.Equal(8f, Car.sphere.Velocity.X, 0.2f);
        Assert.Equal(0, Obstacle.Require("Holder").LocalScale.X);
    }

    [Fact]
    public void The_freeze_ray_falls_on_the_car_with_its_ice_and_stands_still_in_a_pause()
    {
        Hit("FreezeRay");
        var (line, ice) = (Obstacle.GetInChildren<LineRenderer>()!, Obstacle.Require("Effects/IceBlock/Holder"));
        _race.Game.Seconds(0.3);
        var tip = line.Points[^1];
        // After 0.3 seconds the tip is still on its way down, which makes it a good moment to
        // pause.
        Assert.InRange(tip.Y, 3, 6);
        _race.World.Time.Scale = 0;
        _race.Game.Frames(200);
        // With the time scale at 0, 200 frames may hardly move the tip, and the ice may not begin
        // to grow.
        Assert.Equal(tip.Y, line.Points[^1].Y, 0.4f);
        Assert.Equal(0, ice.LocalScale.X);
        _race.World.Time.Scale = 1;

        _race.Game.Seconds(1);
        Assert.True(Vector3.Distance(line.Points[^1], Car.Object.Position) < 0.6f);
        // The beam's first and last points share their x, so it has followed the moving car and
        // comes down without a slant.
        Assert.Equal(line.Points[0].X, line.Points[^1].X, 0.001f);
        Assert.True(Vector3.Distance(ice.Position, Car.Object.Position) < 0.6f);
        Assert.Equal(1, ice.LocalScale.X);
        _race.Game.Seconds(2.3);
        Assert.Equal((false, 0), (line.Object.Active, ice.LocalScale.X));
    }

    [Fact]
    public void The_ice_breaks_at_the_finish()
    {
        // The obstacle stands close to the finish, so the car gets there while the ice is still on
        // it.
        Hit("FreezeRay", 100);
        var ice = Obstacle.Require("Effects/IceBlock/Holder");
        Assert.True(_race.Trial.StepUntil(() => ice.LocalScale.X > 0.5f, 2));
        _race.Finish();
        _race.Game.Seconds(0.6);
        Assert.Equal(0, ice.LocalScale.X);
    }

    [Fact]
    public void The_gums_strands_end_across_the_cars_rear()
    {
        Hit("StickySplat");
        _race.Game.Seconds(1);
        var ends = Obstacle.GetAllInChildren<LineRenderer>().Select(line => line.Points[^1]).ToList();
        // The strands come in hierarchy order: the middle one ends at the start of the car's
        // trail, and the outer two lie 0.7 of the trail's width apart.
        Assert.True(Vector3.Distance(ends[1], Car.Body.PointToWorld(Car.VehicleSettings.TrailStart)) < 0.01f);
        Assert.Equal(0.7f * Car.VehicleSettings.TrailWidth, Vector3.Distance(ends[0], ends[2]), 0.01f);
    }

    [Theory]
    [InlineData(20, 10)]
    [InlineData(80, 70)]
    public void The_gate_sends_the_car_back_behind_a_white_screen_but_not_onto_the_start(float x, float back)
    {
        // In both rows the car comes out 12 units before the gate: from 22 to 10, and from 82 to
        // 70.
        Hit("TeleportGate", x + 2);
        _race.Game.Seconds(1.95);
        // The screen must be almost fully tinted just before the two seconds are up, because the
        // car is moved between this check and the one at 2.05 seconds.
        Assert.True(Pass.Enabled && Pass.Material.GetFloat(ImageEffectManager.Tint) > 0.95f);
        _race.Game.Seconds(0.1);
        Assert.Equal(back, Car.Object.Position.X, 0.5f);
        _race.Game.Seconds(0.6);
        Assert.False(Pass.Enabled || IsEffectCameraOn);
        _race.Finish();
    }

    [Theory]
    [InlineData("TeleportGate", 101)]
    [InlineData("MudPuddle", 105)]
    [InlineData("SmokeBomb", 105)]
    [InlineData("MothCloud", 109)]
    [InlineData("MirelMagnet", 108)]
    public void The_finish_clears_the_screen_and_nothing_moves_the_car_from_it(string type, float x)
    {
        // The obstacles stand at 101 to 109, so their effects are still running when the car
        // finishes, and a late push or jump would show in its resting place at 110.
        Hit(type, x);
        _race.Finish();
        _race.Game.Seconds(1.45);
        Assert.False(Pass.Enabled);
        // The mud, the gate and the magnet may have no smoke effect, and ParticlesInView can't be
        // called without one.
        Assert.Equal(0, Obstacle.GetInChildren<SmokeScreenVFX>() is null ? 0 : ParticlesInView());
        _race.Game.Seconds(1);
        Assert.Equal(110, Car.Object.Position.X, 0.1f);
        Assert.False(IsEffectCameraOn);
    }

    [Theory]
    [InlineData("SorvelBlast", 1)]
    [InlineData("AutoClean", 0)]
    public void Mud_slaps_on_and_drips_off_unless_the_sponge_wipes_it_first(string powerup, float tint)
    {
        RaceWorld.SelectPowerup(powerup);
        // A second race must find its own screen effects.
        Hit("MudPuddle");
        Hit("MudPuddle");
        _race.Game.Seconds(0.55);
        Assert.True(Pass.Enabled && Pass.Material.GetFloat(ImageEffectManager.Alpha) == 1);
        Assert.NotNull(Pass.Material.GetTexture(ImageEffectManager.SplatterTexture));
        _race.Game.Seconds(1.1);
        // At 1.65 seconds the rows are opposites: undisturbed mud has tint 1 and wipe 0, wiped mud
        // has tint 0 and wipe 1. A second later the pass is off in both.
        Assert.Equal(tint, Pass.Material.GetFloat(ImageEffectManager.Tint), 0.05f);
        Assert.Equal(1 - tint, Pass.Material.GetFloat(ImageEffectManager.Wipe), 0.05f);
        _race.Game.Seconds(1);
        Assert.False(Pass.Enabled);
    }

    [Theory]
    [InlineData("SmokeBomb", "SorvelBlast", true)]
    [InlineData("MothCloud", "SorvelBlast", true)]
    [InlineData("SmokeBomb", "AutoClean", false)]
    [InlineData("MothCloud", "AutoClean", false)]
    public void Smoke_and_moths_are_in_view_until_they_end_or_are_blown_away(string type, string powerup, bool stay)
    {
        RaceWorld.SelectPowerup(powerup);
        Hit(type);
        _race.Game.Seconds(0.55);
        Assert.True(ParticlesInView() > 5);
        _race.Game.Seconds(1.2);
        // At 1.75 seconds the power-up alone makes the difference. By 4.35 seconds the effect has
        // ended in both cases, and its camera must be off.
        Assert.Equal(stay, ParticlesInView() > 2);
        _race.Game.Seconds(2.6);
        Assert.Equal((0, false), (ParticlesInView(), IsEffectCameraOn));
    }

    [Fact]
    public void A_new_screen_effect_kills_the_active_one()
    {
        _race.Start(
            RaceWorld.WithObstacle(RaceWorld.WithObstacle(RaceWorld.Straight(), "MudPuddle", 20), "SmokeBomb", 26)
        );
        Assert.True(_race.Trial.StepUntil(() => Pass.Enabled, 10));
        // Mud left alone still tints the screen 1.65 seconds after the contact, as the mud test
        // shows. The pass going off within 1.1 seconds of coming on is therefore the work of the
        // smoke 6 units further on.
        Assert.True(_race.Trial.StepUntil(() => !Pass.Enabled, 1.1f));
    }

    [Fact]
    public void A_steady_frame_among_waiting_obstacles_and_pads_allocates_nothing()
    {
        RaceWorld.SelectPowerup("RennicFurBall");
        _race.World.RenderBackend = new NullScreen();
        var track = RaceWorld.Straight();
        // Places one obstacle of each kind, 4 units apart from x 50 on: 50, 54, 58. WithObstacle's
        // result is dropped, so the loop relies on it adding to the grid it is given.
        foreach (var (i, kind) in ObstacleTemplates.All.Index())
            RaceWorld.WithObstacle(track, kind.Type, 50 + i * 4);
        _race.Start(track);
        _race.Game.Seconds(3);
        Assert.Equal(0, Allocations.Measure(() => _race.Game.Frames(60)));
    }
}
