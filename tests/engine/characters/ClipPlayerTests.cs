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
    readonly SceneObject _thing;

    public ClipPlayerTests()
    {
        _thing = _test.World.Add(new SceneObject("Thing", at: new Vector3(0, 5, 0)) { _player, _listener });
        _test.Frames(1);
        _listener.Frame = () => _test.World.Time.Frame - 1;
    }

    [Fact]
    public void Plays_once_and_calls_when_its_events_are_reached()
    {
        var signals = new List<string>();
        _player.Called.Add((call, text) => signals.Add(call + text));
        _player.Add("rise", _rise with { Events = [new(0, "Say", "start"), new(0.5f, "Nobody"), new(1, "Done")] });

        _player.Play("unknown");
        Assert.False(_player.IsPlaying);
        _player.Play("rise");
        _test.Frames(30);
        Assert.Equal((0.5f, true), (_player.Progress, _player.IsPlaying));
        Assert.Equal(10, _thing.LocalPosition.Y, 0.001);
        _test.Frames(60);

        Assert.Equal(["0 start", "60 done"], _listener.Heard);
        Assert.Equal(["Saystart", "Nobody", "Done"], signals);
        Assert.False(_player.IsPlaying);
        Assert.Equal(15, _thing.LocalPosition.Y, 0.001);
    }

    [Fact]
    public void A_round_clip_calls_once_a_round_however_the_frames_fall()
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
        // Five seconds of the clip's own time, and a frame for what the pace leaves over.
        _test.Frames(429);
        Assert.Equal(20, _listener.Heard.Count(heard => heard.EndsWith('b')));
        Assert.InRange(_listener.Heard.Count(heard => heard.EndsWith('a')), 20, 21);
    }

    [Fact]
    public void An_event_may_play_the_next_clip_and_a_failing_one_ends_nothing()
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
    public void Shows_a_clip_at_a_time_by_hand_also_while_paused()
    {
        _test.World.Time.Scale = 0;
        _player.Add("rise", _rise);
        _player.Show("rise", 0.25);
        _test.Frames(5);
        Assert.Equal(7.5, _thing.LocalPosition.Y, 0.001);
        _player.RealTime = true;
        _player.Play("rise");
        _test.Frames(30);
        Assert.Equal(10, _thing.LocalPosition.Y, 0.001);
        _player.Stop();
        _test.Frames(5);
        Assert.Equal(10, _thing.LocalPosition.Y, 0.001);
    }

    public void Dispose() => _test.Dispose();

    public sealed class Listener : Component
    {
        public Func<int> Frame = () => 0;
        public Action WhenNext = () => { };
        public List<string> Heard { get; } = [];

        public void Next() => WhenNext();

        public void Say(string text) => Heard.Add($"{Frame()} {text}");

        public void Done() => Heard.Add($"{Frame()} done");

        public void Fail() => throw new InvalidOperationException("Fail");
    }
}
