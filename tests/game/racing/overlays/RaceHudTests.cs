/*
 * Watches the HUD and listens to the effects channel while a race runs on a straight. A RaceScreen
 * plays the game through its Player, which taps buttons and presses keys; many tests raise the
 * engine's or the car's events themselves and then read labels, particles or animator states after
 * an exact stretch of game time. Those waits add up within a test, so changing one of them shifts
 * all the checks after it.
 */
using System.Numerics;
using Zorvane.Racing;
using static Zorvane.Tests.RaceScreen;

namespace Zorvane.Tests;

/// <summary>What is seen and heard while the race runs.</summary>
public sealed class RaceHudTests : IDisposable
{
    readonly RaceScreen _race = new(track: RaceWorld.Straight());

    /// <summary>
    /// Looked up anew at each use, and fails on null when the HUD isn't on the screen.
    /// </summary>
    static RacingUIOverlay Hud => Overlay<RacingUIOverlay>()!;

    static AudioChannel Effects => Services.Sound.SFXChannel;

    static string Label(string name) => Hud.Object.Require<Text>($"TextUICanvas/{name}/Label").Value;

    public void Dispose() => _race.Dispose();

    [Fact]
    public void A_pause_stops_the_countdown_and_the_race_and_both_go_on_without_a_jump()
    {
        var number = Overlay<RacingCountdownOverlay>()!.Object.Require<Text>("UICanvas/SafeArea/Countdown");
        _race.Player.Until(() => number.Value == "2");
        _race.Player.Tap("PauseButton");
        // Ten seconds would be enough to run out the countdown, so the "2" still showing proves
        // that it stands still.
        _race.Seconds(10);
        Assert.Equal(("2", "RacingSceneView PauseOverlay"), (number.Value, MenuPlayer.Showing));
        _race.Player.Key(Key.Escape);
        _race.Seconds(1.7);
        // The countdown goes on from "2" and reaches "1" after 1.7 seconds; had the pause been
        // caught up, the car would be driving.
        Assert.Equal(("1", false), (number.Value, _race.Car.IsDriving));
        _race.Seconds(2.7);
        Assert.Equal("00:02", Label("Timer"));

        _race.Player.BackKey();
        // Taken after the back key has paused the race, so both values must be unchanged once the
        // help has been open for 5 seconds.
        var (position, time) = (_race.Car.Object.Position, _race.Engine.ExactLapTime);
        _race.Player.Press("HelpButton");
        _race.Seconds(5);
        Assert.Equal("HelpRacing_1", Overlay<HelpPopup>()!.CurrentHelpData!.VOForStep[0]);
        Assert.Equal((position, time), (_race.Car.Object.Position, _race.Engine.ExactLapTime));
        _race.Player.BackKey();
        _race.Player.BackKey();
        // The first back key closes the help and the second ends the pause. The lap time has then
        // grown by less than half a second, not by the five spent in the help.
        Assert.InRange(_race.Engine.ExactLapTime - time, 0.3f, 0.5f);
    }

    [Fact]
    public void Only_the_pause_button_keeps_a_finger_from_steering()
    {
        var size = _race.World.Display.Size;
        // Probes the centres of a grid of 40 by 24 cells. For i = 41 the column is 1 and the row
        // is 1, which gives the point (1.5 / 40, 1.5 / 24) of the screen. Points that hit nothing
        // are null and are dropped by OfType.
        var blockers = Enumerable
            .Range(0, 40 * 24)
            .Select(i => _race.World.Ui.HitTest(size * new Vector2((i % 40 + 0.5f) / 40, (i / 40 + 0.5f) / 24)))
            .Select(static hit => hit?.Name)
            .OfType<string>();
        Assert.Equal(["PauseButton"], blockers.Distinct());
    }

    [Fact]
    public void A_mega_star_sends_five_stars_and_five_pops_to_the_score()
    {
        var (pops, stars) = (0, Hud.Object.Require<ParticleEmitter>("TextUICanvas/Stars"));
        Effects.OnAudioStarted.Add(clip => pops += clip == Sounds.Pop ? 1 : 0);
        _race.Engine.OnMegaStarsCollected.Raise(5);
        _race.Seconds(0.17);
        // The stars are in flight and the first pop has been heard, but the score waits for their
        // arrival.
        Assert.Equal(("0", 5, 1), (Label("ScoreBox"), stars.Particles.Length, pops));
        _race.Seconds(0.51);
        var icon = Hud.Object.Require("TextUICanvas/ScoreBox/Icon");
        // 0.68 seconds after the event the first star is within 10 units of the score's icon.
        Assert.InRange(Vector3.Distance(stars.Particles[0].Position, icon.Position), 0, 10);
        _race.Seconds(0.3);
        Assert.Equal(("5", 0, 5), (Label("ScoreBox"), stars.Particles.Length, pops));

        _race.Engine.OnBonusStarsCollected.Raise(5);
        _race.Seconds(0.3);
        // Bonus stars send no particles, and the count of pops stays at the 5 from before.
        Assert.Equal((0, 5), (stars.Particles.Length, pops));
    }

    [Fact]
    public void An_objective_fills_its_slot_when_it_arrives_and_a_fourth_has_none()
    {
        // Gives one letter for each of the three slots, x for filled and a dot for empty, so "x.."
        // means the first alone.
        string Slots() =>
            string.Concat(
                Enumerable
                    .Range(1, 3)
                    .Select(static i => Hud.Object.Require($"UICanvas/Collectables/Objective-{i}").Active ? 'x' : '.')
            );
        _race.Engine.OnObjectivesCollected.Raise(1);
        _race.Seconds(0.2);
        _race.Engine.OnObjectivesCollected.Raise(2);
        _race.Seconds(0.4);
        // The first objective is now 0.6 seconds old and the second 0.4, so a slot fills somewhere
        // between those ages. 0.2 seconds later the second is in as well.
        Assert.Equal("x..", Slots());
        _race.Seconds(0.2);
        Assert.Equal("xx.", Slots());
        _race.Engine.OnObjectivesCollected.Raise(3);
        // There is no fourth slot, and the event must pass without an exception.
        _race.Engine.OnObjectivesCollected.Raise(4);
        _race.Seconds(0.6);
        Assert.Equal("xxx", Slots());
    }

    [Fact]
    public void The_power_up_icon_shows_for_two_seconds_after_its_latest_use()
    {
        var panel = Hud.Object.Require<UiRect>("UICanvas/Powerup/Mask/Holder");
        // Lets the time pass first and then looks, so each call moves the race on. The panel
        // counts as shown while its y is below 20.
        bool ShowsAfter(double seconds)
        {
            _race.Seconds(seconds);
            return panel.AnchoredPosition.Y < 20;
        }
        Assert.False(ShowsAfter(0.1));
        _race.Engine.OnPowerupActivated.Raise();
        Assert.True(ShowsAfter(1.5));
        _race.Engine.OnPowerupActivated.Raise();
        // The tuple is evaluated from left to right, at 1.9 and 2.6 seconds after the second use.
        // The first of these is 3.4 seconds after the first use, so the icon stays just because
        // the second use began its time again.
        Assert.Equal((true, false), (ShowsAfter(1.9), ShowsAfter(0.7)));
    }

    [Fact]
    public void The_driver_cheers_at_big_finds_and_winces_at_a_wall_which_also_sparks()
    {
        var driver = _race.World.Find<DriverDisplay>()!.Object.Require<Animator>();
        // A single star is too small a find and leaves the driver idle.
        _race.Engine.OnStarsCollected.Raise(1);
        _race.Seconds(0.1);
        Assert.Equal("IdleInGame", driver.State);
        _race.Engine.OnMegaStarsCollected.Raise(6);
        _race.Seconds(0.1);
        Assert.Matches("cheer|wiggle", driver.State);

        _race.UntilDriving();
        _race.Seconds(2);
        // Steering is given again at each check, which holds the car hard to one side until it
        // meets the wall.
        _race.Player.Until(() =>
        {
            _race.Car.ControlSteer(-1);
            return driver.State == "drive-ouch";
        });
        var effect = _race.World.Find<RacingCollisionVFX>()!.Object;
        Assert.InRange(Vector3.Distance(effect.Position, _race.Car.Object.Position), 0, 1);
        _race.Seconds(0.1);
        Assert.NotEqual(0, effect.Require<ParticleEmitter>("Bump").Particles.Length);
        Assert.Equal(1, effect.Require<ParticleEmitter>("Flash").Particles.Length);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_engine_and_the_skid_are_heard_until_the_finish_or_the_way_home(bool finishes)
    {
        Assert.False(Effects.IsPlaying("CarEngine"));
        _race.UntilDriving();
        Assert.True(Effects.IsPlaying("CarEngine") && Effects.IsPlaying("CarRev"));
        _race.Car.OnSkidding.Raise(true, 0.3f);
        _race.Car.OnSkidding.Raise(true, 2);
        // The second event passes a strength of 2, and the voice's volume must still stop at 1.
        Assert.Equal(1, Effects.GetAudioForClip("CarSkid")!.Source!.Voice.Volume);
        if (finishes)
            _race.Car.StopAccelerating();
        else
        {
            // The start's voice line has turned the effects down.
            _race.Player.Press("PauseButton");
            _race.Player.Tap("HomeButton");
            _race.Player.UntilShown<LevelSelectView>();
            _race.Seconds(1.1);
            Assert.Equal(AudioChannel.HIGHEST_VOLUME, Effects.GetVolume());
        }
        Assert.False(Effects.IsPlaying("CarEngine") || Effects.IsPlaying("CarSkid"));
    }

    /// <summary>
    /// Nobody steers in this test, so by the later lap time the help overlay has appeared; the
    /// frames must be free of allocations with it and without it.
    /// </summary>
    [Theory]
    [InlineData(6.05f, false)]
    [InlineData(12.05f, true)]
    public void A_steady_frame_with_the_HUD_allocates_nothing(float lapTime, bool showsHand)
    {
        _race.World.RenderBackend = new NoScreen();
        _race.Player.Until(() => _race.Engine.ExactLapTime > lapTime);
        Assert.Equal(showsHand, Overlay<SimpleHelpOverlay>() is not null);
        Assert.Equal(0, Allocations.Measure(() => _race.Player.Game.Frames(5)));
    }

    /// <summary>
    /// Draws nothing, so that the measurement covers the game and its HUD and not a renderer.
    /// Capture isn't expected to be called, and throws if it is.
    /// </summary>
    sealed class NoScreen : IRenderBackend
    {
        public void Draw(World world, DrawList drawList) { }

        public Texture Capture(RenderTexture? source) => throw new NotSupportedException();
    }
}
