namespace Zorvane.Tests;

/// <summary>The loop over the game's behaviours: order, pause, fingers.</summary>
public sealed class GameStateTests : IDisposable
{
    readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

    sealed class Counter : VelmoBehaviour
    {
        public int Frames;
        public int Steps;
        public string Heard = "";
        public Action? DuringUpdate;

        public override void UpdateLoop()
        {
            Frames++;
            DuringUpdate?.Invoke();
        }

        public override void FixedUpdateLoop() => Steps++;

        public override void GamePaused() => Heard += "paused ";

        public override void GameResumed() => Heard += "resumed ";
    }

    Counter Add(Action? duringUpdate = null)
    {
        var counter = new Counter { DuringUpdate = duringUpdate };
        _game.World.Add(new SceneObject("Counter") { counter });
        return counter;
    }

    [Fact]
    public void A_behaviour_joins_a_tenth_of_a_second_after_its_start_and_stands_still_during_a_pause()
    {
        var early = Add();
        _game.Frames(6);
        Assert.Equal(0, early.Frames);
        _game.Frames(4);
        Assert.InRange(early.Frames, 2, 4);

        Services.State.PauseGame(true);
        var (frames, steps) = (early.Frames, early.Steps);
        var late = Add();
        _game.Seconds(1);
        Assert.Equal((frames, steps, 0f), (early.Frames, early.Steps, _game.World.Time.Scale));
        Assert.Equal(0, late.Frames);

        Services.State.PauseGame(false);
        _game.Frames(5);
        Assert.Equal((frames + 5, 0), (early.Frames, late.Frames));
        _game.Frames(5);
        Assert.True(late.Frames > 0);
        Assert.Equal("paused resumed ", early.Heard);
    }

    [Fact]
    public void One_that_fails_or_leaves_keeps_nobody_from_their_turn()
    {
        Counter? joined = null;
        Counter leaving = null!;
        leaving = Add(() => leaving.Object.Destroy(atOnce: true));
        Add(() => throw new InvalidOperationException("oops"));
        var last = Add(() => joined ??= Join());
        _game.Frames(8);

        Assert.True(last.Frames > 0);
        Assert.Equal(1, leaving.Frames);
        Assert.Equal(last.Frames, joined!.Frames);
        Assert.All(_game.Errors, error => Assert.Contains("oops", error));
        Assert.Equal(last.Frames, _game.Errors.Count);
        _game.Errors.Clear();

        Counter Join()
        {
            var counter = new Counter();
            _game.World.Add(new SceneObject("Joined") { counter });
            Services.State.RegisterBehaviour(counter);
            return counter;
        }
    }

    [Theory]
    [InlineData(2048, 256, "1x", 30)]
    [InlineData(1024, 2000, "1x", 30)]
    [InlineData(1025, 257, "2x", 60)]
    public void The_device_decides_how_finely_and_how_often_pictures_are_drawn(
        int width,
        int memory,
        string platform,
        int rate
    )
    {
        using var test = new TestWorld(new Device { GraphicsMegabytes = memory });
        test.World.Files = new GameFiles(Root.Baked, _game.Data);
        test.World.Display.Resize(width, 900);
        Game.Begin(test.World);
        test.Frames(3);
        Assert.Equal((platform, rate), (RenderingPlatform.Current, test.World.Time.Rate));
    }
}
