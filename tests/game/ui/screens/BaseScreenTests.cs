namespace Zorvane.Tests;

public sealed class BaseScreenTests : IDisposable
{
    readonly ViewsWorld _test = new();

    public void Dispose() => _test.Dispose();

    public sealed class TalkingScreen : BaseTarnwickView
    {
        public List<double> SpokeAt { get; } = [];

        public int Pauses { get; private set; }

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
        _test.Add<TalkingScreen>(() => new SceneObject { new TalkingScreen(), new TestInput() });
        return (TalkingScreen)_test.Manager.RequestView<TalkingScreen>()!;
    }

    [Fact]
    public void Plays_an_idle_line_after_every_eight_seconds_without_a_touch()
    {
        var screen = Open();
        _test.Seconds(0.5);
        var start = _test.World.Time.Now;
        screen.BeginIdle = true;
        _test.Seconds(16.2);
        screen.HandleInputDown(new InputTracker(0, default, []));
        _test.Seconds(7.9);
        screen.HandleInputDown(new InputTracker(0, default, []));
        _test.Seconds(7.6);
        // Another voice line is playing when the prompt is due, so that prompt is skipped.
        var voice = Services.Sound.VOChannel.GetNextAvailableAudioSource().Voice;
        voice.Clip = new SoundClip("line", Engine.Tests.TestSounds.Wav(1), "line");
        voice.Play();
        _test.Seconds(8.6);
        Assert.Equal([8, 16, 40], screen.SpokeAt.Select(time => Math.Round(time - start)));
    }

    [Fact]
    public void Disables_input_while_paused_and_unsubscribes_when_closed()
    {
        var screen = Open();
        var input = screen.Object.Require<TestInput>();
        Services.State.PauseGame(true);
        Assert.False(input.IsOn);
        Services.State.PauseGame(false);
        Assert.True(input.IsOn);
        screen.OnHideComplete();
        _test.Frames(1);
        Services.State.PauseGame(true);
        Assert.Equal(1, screen.Pauses);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Opens_the_top_bar_unless_told_not_to(bool wanted)
    {
        _test.Add<TalkingScreen>(() => new SceneObject { new TalkingScreen { ShowUIOverlayOnLoad = wanted } });
        _test.Manager.RequestView<TalkingScreen>();
        Assert.Equal(wanted, _test.Manager.IsOverlayShowing<GameUIOverlay>());
    }
}
