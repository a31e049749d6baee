/*
 * Checks a screen's idle speech, its reaction to a paused game and its choice to show the top bar.
 * TalkingScreen records when it speaks and how often it hears of a pause, and passes both calls on
 * to the base class, whose behaviour is under test. Tests register a screen factory with the view
 * manager, request the screen and let simulated time pass.
 */
namespace Zorvane.Tests;

public sealed class BaseScreenTests : IDisposable
{
    readonly ViewsWorld _test = new();

    public void Dispose() => _test.Dispose();

    public sealed class TalkingScreen : BaseTarnwickView
    {
        public List<double> SpokeAt { get; } = [];

        public int Pauses { get; private set; }

        /// <summary>
        /// Idle time advances only through this call, so without it the screen would never speak.
        /// </summary>
        public override void UpdateLoop() => UpdateIdle();

        public override void PlayIdleVO(bool interrupt)
        {
            base.PlayIdleVO(interrupt);
            SpokeAt.Add(World.Time.Now);
        }

        protected override void HandleGamePaused()
        {
            Pauses++;
            base.HandleGamePaused();
        }
    }

    TalkingScreen Open()
    {
        _test.Add<TalkingScreen>(() => new SceneObject { new TalkingScreen(), new Knob() });
        return (TalkingScreen)_test.Manager.RequestView<TalkingScreen>()!;
    }

    [Fact]
    public void Says_something_whenever_nobody_has_touched_it_for_eight_seconds()
    {
        var screen = Open();
        _test.Seconds(0.5);
        var start = _test.World.Time.Now;
        // Times count from here. The screen speaks at 8 and 16, and input at 16.2 and again at
        // 24.1 restarts the wait, the second just before a turn at 24.2. The next turn, at 32.1,
        // meets the voice started at 31.7 and is skipped, so the last one comes at about 40.1,
        // before the test stops at 40.3.
        screen.BeginIdle = true;
        _test.Seconds(16.2);
        screen.HandleInputDown(new InputTracker(0, default, []));
        _test.Seconds(7.9);
        screen.HandleInputDown(new InputTracker(0, default, []));
        _test.Seconds(7.6);
        // Somebody else speaks just when it would: it waits for its next turn.
        var voice = Services.Sound.VOChannel.GetNextAvailableAudioSource().Voice;
        voice.Clip = new SoundClip("line", Engine.Tests.Sounds.Wav(1), "line");
        voice.Play();
        _test.Seconds(8.6);
        Assert.Equal([8, 16, 40], screen.SpokeAt.Select(time => Math.Round(time - start)));
    }

    [Fact]
    public void Takes_no_input_in_a_paused_game_and_hears_of_no_pause_once_it_has_closed()
    {
        var screen = Open();
        var knob = screen.Object.Require<Knob>();
        Services.State.PauseGame(true);
        Assert.False(knob.IsOn);
        Services.State.PauseGame(false);
        Assert.True(knob.IsOn);
        screen.OnHideComplete();
        _test.Frames(1);
        Services.State.PauseGame(true);
        // The one pause counted is the first; the resume and the pause after closing add nothing.
        Assert.Equal(1, screen.Pauses);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Brings_the_top_bar_unless_it_wants_none(bool wanted)
    {
        _test.Add<TalkingScreen>(() => new SceneObject { new TalkingScreen { ShowUIOverlayOnLoad = wanted } });
        _test.Manager.RequestView<TalkingScreen>();
        Assert.Equal(wanted, _test.Manager.IsOverlayShowing<GameUIOverlay>());
    }
}
