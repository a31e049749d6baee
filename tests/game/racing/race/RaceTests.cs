using System.Numerics;
using Zorvane.Racing;

namespace Zorvane.Tests;

public sealed class RaceTests : IDisposable
{
    readonly RaceWorld _race = new();

    World World => _race.World;

    RacingGameEngine Engine => _race.Engine;

    public void Dispose() => _race.Dispose();

    [Theory]
    [InlineData(20, 110)]
    [InlineData(5, 0)]
    public void The_finish_adds_the_bonus_once_and_reports_the_lap_after_a_moment(int parCells, int bonus)
    {
        var track = RaceWorld.WithOpponent(RaceWorld.Straight(), x: 104, left: 2);
        track.CorrectPathLength = parCells;
        _race.Load(track).Start();
        var events = new List<string>();
        Engine.OnCrossedFinish.Add(() => events.Add("finish"));
        Engine.OnBonusStarsCollected.Add(score => events.Add($"{score}"));
        Engine.OnLapComplete.Add(() => events.Add("lap"));
        _race.Game.Seconds(5);
        Assert.True(_race.Track.Opponents[0].Object.Position.X > 112);
        Assert.Empty(events);

        _race.Finish();
        _race.Game.Seconds(1.4);
        Assert.Equal(["finish", $"{bonus}"], events);
        _race.Game.Seconds(3);
        Assert.Equal(["finish", $"{bonus}", "lap"], events);
        Assert.Equal(("00:14", 14), (Engine.LapTime, Engine.LapTimeSeconds));
    }

    [Fact]
    public void A_pause_stops_the_timer_and_every_part_of_the_cars()
    {
        _race.Start(RaceWorld.WithOpponent(RaceWorld.Straight(), x: 30));
        _race.Trial.Drive(() => 0.1f, seconds: 1);
        string State() =>
            string.Join(
                " ",
                World
                    .FindAll<BaseRacingGameVehicle>()
                    .Select(car => (car.Body.LocalToWorld, car.WheelBackLeft?.Rotation, car.sphere.Velocity))
            ) + Engine.ExactLapTime;

        Services.State.PauseGame(true);
        var paused = State();
        _race.Game.Seconds(10);
        Assert.Equal(paused, State());
        Services.State.PauseGame(false);
        _race.Game.Frames(1);
        Assert.NotEqual(paused, State());
    }

    /// <summary>Returns the degrees per second at which the car turns once a finger's steering has taken hold.</summary>
    float TurnRate(Action<Vector2> gesture, float pressAt)
    {
        _race.Start(RaceWorld.Straight());
        // Standing still, the car reaches no wall.
        _race.Car.SetSpeedBoost(0);
        _race.Game.Frames(2);
        var start = World.Display.Size * new Vector2(pressAt, 0.5f);
        World.Input.Press(0, start);
        _race.Game.Frames(1);
        gesture(start);
        var yaw = _race.Car.Object.Angles.Y;
        _race.Game.Frames(1);
        var rate = float.Ieee754Remainder(_race.Car.Object.Angles.Y - yaw, 360) * 60;
        World.Input.Release(0, start);
        return rate;
    }

    void Move(Vector2 to, int frames = 1)
    {
        World.Input.Move(0, to);
        _race.Game.Frames(frames);
    }

    [Theory]
    [InlineData(0.001f, -78)]
    [InlineData(0.5f, 0)]
    [InlineData(0.75f, 63)]
    public void A_resting_finger_steers_by_its_place_across_the_screen(float place, float rate) =>
        Assert.Equal(rate, TurnRate(start => Move(start + new Vector2(0, 40), frames: 55), place), 3f);

    [Fact]
    public void A_drag_steers_by_its_movement_and_never_becomes_a_tap_again()
    {
        void Swipe(Vector2 start)
        {
            for (var frame = 1; frame <= 30; frame++)
                Move(start + new Vector2(30 * frame, 0));
        }

        void ThereAndBack(Vector2 start)
        {
            Move(start + new Vector2(0, 80));
            Move(start, frames: 30);
        }

        Assert.Equal(130, TurnRate(Swipe, pressAt: 0.05f), 10f);
        Assert.Equal(0, TurnRate(ThereAndBack, pressAt: 0.05f), 3f);
    }

    [Theory]
    [InlineData(-150, 5, 25)]
    [InlineData(-150, 45, 0)]
    [InlineData(-150, 45, 25)]
    [InlineData(150, 45, 25)]
    public void A_drag_of_any_speed_steers_while_it_lasts_and_while_it_is_held(
        float distance,
        int frames,
        int heldFrames
    )
    {
        void ThereAndBack(Vector2 start)
        {
            Move(start - new Vector2(distance, 0), frames: 10);
            for (var frame = 1; frame <= frames; frame++)
                Move(start + new Vector2(distance * (2f * frame / frames - 1), 0));
            _race.Game.Frames(heldFrames);
        }

        Assert.InRange(TurnRate(ThereAndBack, pressAt: 0.5f) * MathF.Sign(distance), 40, 100);
    }

    [Fact]
    public void A_finger_that_went_down_on_the_ui_never_steers()
    {
        Assert.True(TurnRate(start => Move(start, frames: 20), pressAt: 0.9f) > 20);
        World.Add(GameScenes.UiCamera());
        var canvas = World.Add(
            new SceneObject("Canvas")
            {
                new UiRect(),
                new Canvas { Camera = World.FindTagged("UICamera")!.Require<Camera>() },
                new SceneObject("Button") { UiRect.Fill(), new TouchArea() },
            }
        );
        var rate = TurnRate(
            start =>
            {
                canvas.Active = false;
                Move(start, frames: 20);
            },
            pressAt: 0.9f
        );
        Assert.Equal(0, rate, 0.01f);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        var track = RaceWorld.WithOpponent(RaceWorld.Straight(), x: 60, left: 2);
        track.StarData.StarData = [RaceWorld.At(track, 90)];
        _race.Start(track);
        World.Input.Press(0, World.Display.Size / 2);
        _race.Game.Seconds(2);
        Assert.Equal(0, Allocations.Measure(() => _race.Game.Frames(60)));
    }
}
