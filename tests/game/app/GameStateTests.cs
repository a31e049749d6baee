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

        public bool CanStartOverUI
        {
            init => _canStartOverUI = value;
        }

        public override void UpdateLoop()
        {
            Frames++;
            DuringUpdate?.Invoke();
        }

        public override void FixedUpdateLoop() => Steps++;

        public override void GamePaused() => Heard += "paused ";

        public override void GameResumed() => Heard += "resumed ";

        public override void HandleInputDown(InputTracker tracker) => Heard += $"down{tracker.FingerId} ";

        public override void HandleInputUp(InputTracker tracker) => Heard += $"up{tracker.FingerId} ";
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

    [Fact]
    public void One_on_a_hidden_object_takes_part_and_a_disabled_one_does_not()
    {
        var (hidden, disabled) = (Add(), Add());
        _game.Frames(10);
        hidden.Object.Active = disabled.Enabled = false;
        var (before, same) = (hidden.Frames, disabled.Frames);
        _game.Frames(5);
        Assert.Equal((before + 5, same), (hidden.Frames, disabled.Frames));
    }

    [Fact]
    public void A_call_waits_for_the_game_and_only_once()
    {
        var calls = 0;
        var behaviour = Add();
        void Call() => calls++;
        behaviour.DelayedCall(Call, 1);
        behaviour.DelayedCall(Call, 2);
        _game.Seconds(1.5);
        Services.State.PauseGame(true);
        _game.Seconds(3);
        Services.State.PauseGame(false);
        Assert.Equal(0, calls);
        _game.Seconds(0.6);
        Assert.Equal(1, calls);
    }

    [Fact]
    public void A_second_finger_takes_over_from_the_first_unless_it_is_up_again_at_once()
    {
        var input = _game.World.Input;
        var place = _game.World.Display.Size / 2;
        var behaviour = Add();
        _game.Frames(10);
        input.Press(0, place);
        _game.Frames(2);
        input.Press(1, place);
        input.Release(1, place);
        _game.Frames(3);
        Assert.Equal("down0 ", behaviour.Heard);

        input.Press(1, place);
        _game.Frames(2);
        input.Release(0, place);
        _game.Frames(2);
        Assert.Equal("down0 down1 ", behaviour.Heard);
        // A pause lets go of it, and nobody hears of its end.
        Services.State.PauseGame(true);
        input.Release(1, place);
        _game.Frames(2);
        Services.State.PauseGame(false);
        Assert.Equal("down0 down1 up1 paused resumed ", behaviour.Heard);
    }

    [Fact]
    public void A_finger_on_the_interface_is_heard_of_only_by_those_who_want_it()
    {
        var camera = new Camera();
        _game.World.Add(new SceneObject("Camera") { camera });
        _game.World.Add(
            new SceneObject("Canvas")
            {
                UiRect.Fill(),
                new Canvas { Camera = camera },
                new TouchArea(),
            }
        );
        var (usual, eager) = (Add(), new Counter { CanStartOverUI = true });
        _game.World.Add(new SceneObject("Eager") { eager });
        _game.Frames(10);
        _game.World.Input.Press(0, _game.World.Display.Size / 2);
        _game.World.Input.Release(0, _game.World.Display.Size / 2);
        _game.Frames(2);
        Assert.Equal(("", "down0 up0 "), (usual.Heard, eager.Heard));
    }
}
