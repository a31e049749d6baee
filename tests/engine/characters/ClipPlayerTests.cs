using System.Numerics;

namespace Engine.Tests;

public sealed class ClipPlayerTests : IDisposable
{
    static readonly AnimationClip _rise = new()
    {
        Tracks = { [""] = new ClipTrack { Y = [new(0, 0), new(1, 10, Ease.Linear)] } },
    };

    readonly TestWorld _test = new();
    readonly ClipPlayer _player = new();
    readonly Listener _listener = new();
    readonly SceneObject _target;

    public ClipPlayerTests()
    {
        _target = _test.World.Add(new SceneObject("Thing", at: new Vector3(0, 5, 0)) { _player, _listener });
        _test.Frames(1);
        _listener.Frame = () => _test.World.Time.Frame - 1;
    }

    [Fact]
    public void A_clip_plays_once_and_raises_its_events_on_time()
    {
        var signals = new List<string>();
        _player.EventReached.Add((call, text) => signals.Add(call + text));
        _player.Add("rise", _rise with { Events = [new(0, "Say", "start"), new(0.5f, "Nobody"), new(1, "Done")] });

        _player.Play("unknown");
        Assert.False(_player.IsPlaying);
        _player.Play("rise");
        _test.Frames(30);
        Assert.Equal((0.5f, true), (_player.Progress, _player.IsPlaying));
        Assert.Equal(10, _target.LocalPosition.Y, 0.001);
        _test.Frames(60);

        Assert.Equal(["0 start", "60 done"], _listener.Calls);
        Assert.Equal(["Saystart", "Nobody", "Done"], signals);
        Assert.False(_player.IsPlaying);
        Assert.Equal(15, _target.LocalPosition.Y, 0.001);
    }

    [Fact]
    public void A_looping_clip_raises_each_event_once_per_loop()
    {
        _player.Add(
            "round",
            _rise with
            {
                Loop = true,
                Length = 0.25f,
                Events = [new(0, "Say", "a"), new(0.24f, "Say", "b")],
            }
        );
        _player.Speed = 0.7f;
        _player.Play("round");
        // Five seconds of clip time at this speed, rounded up to a whole frame.
        _test.Frames(429);
        Assert.Equal(20, _listener.Calls.Count(call => call.EndsWith('b')));
        Assert.InRange(_listener.Calls.Count(call => call.EndsWith('a')), 20, 21);
    }

    [Fact]
    public void An_event_may_start_the_next_clip_and_one_that_throws_does_not_stop_playback()
    {
        _player.Add("first", _rise with { Length = 0.1f, Events = [new(0.05f, "Fail"), new(0.1f, "Next")] });
        _player.Add("second", _rise);
        _listener.WhenNext = () => _player.Play("second");
        _player.Play();
        _test.Frames(7);

        Assert.Contains("Fail", _test.TakeError());
        Assert.True(_player.IsPlaying);
        Assert.InRange(_player.Progress, 0.01f, 0.02f);
    }

    [Fact]
    public void A_clip_can_be_sampled_or_played_in_real_time_while_the_game_is_paused()
    {
        _test.World.Time.Scale = 0;
        _player.Add("rise", _rise);
        _player.Sample("rise", 0.25);
        _test.Frames(5);
        Assert.Equal(7.5, _target.LocalPosition.Y, 0.001);
        _player.RealTime = true;
        _player.Play("rise");
        _test.Frames(30);
        Assert.Equal(10, _target.LocalPosition.Y, 0.001);
        _player.Stop();
        _test.Frames(5);
        Assert.Equal(10, _target.LocalPosition.Y, 0.001);
    }

    public void Dispose() => _test.Dispose();

    public sealed class Listener : Component
    {
        public Func<int> Frame = () => 0;
        public Action WhenNext = () => { };
        public List<string> Calls { get; } = [];

        public void Next() => WhenNext();

        public void Say(string text) => Calls.Add($"{Frame()} {text}");

        public void Done() => Calls.Add($"{Frame()} done");

        public void Fail() => throw new InvalidOperationException("Fail");
    }
}
