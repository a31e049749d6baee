/*
 * Tests how the game's state service drives behaviours: when they are updated, what pausing stops,
 * when delayed calls run and which touches they receive. Counter records each callback, and Add
 * puts one into the world on its own object. The tests then step frames or seconds and compare
 * counts and event strings. A step is a sixtieth of a second, and a behaviour gets no updates for
 * its first tenth of a second, so many tests run ten frames before they measure.
 */
namespace Zorvane.Tests;

/// <summary>Update order, pausing and input forwarding for behaviours.</summary>
public sealed class GameStateTests : IDisposable
{
    readonly GameWorld _game = new();

    public void Dispose() => _game.Dispose();

    sealed class Counter : VelmoBehaviour
    {
        public int Frames;
        public int Steps;
        public string Events = "";
        /// <summary>
        /// Runs after the frame is counted, so an update that throws or destroys its object still
        /// counts.
        /// </summary>
        public Action? DuringUpdate;

        public bool CanStartOverUI
        {
            // Sets the inherited field during construction, before the behaviour joins the world.
            init => _canStartOverUI = value;
        }

        public override void UpdateLoop()
        {
            Frames++;
            DuringUpdate?.Invoke();
        }

        public override void FixedUpdateLoop() => Steps++;

        public override void GamePaused() => Events += "paused ";

        public override void GameResumed() => Events += "resumed ";

        public override void HandleInputDown(InputTracker tracker) => Events += $"down{tracker.FingerId} ";

        public override void HandleInputUp(InputTracker tracker) => Events += $"up{tracker.FingerId} ";
    }

    Counter Add(Action? duringUpdate = null)
    {
        var counter = new Counter { DuringUpdate = duringUpdate };
        _game.World.Add(new SceneObject("Counter") { counter });
        return counter;
    }

    [Fact]
    public void A_behaviour_is_updated_from_a_tenth_of_a_second_after_its_start_and_not_while_paused()
    {
        var early = Add();
        // Six frames are the tenth of a second, so the first update is still to come; four more
        // leave room for two to four updates.
        _game.Frames(6);
        Assert.Equal(0, early.Frames);
        _game.Frames(4);
        Assert.InRange(early.Frames, 2, 4);

        Services.State.PauseGame(true);
        var (frames, steps) = (early.Frames, early.Steps);
        // Added during the pause. Its waiting time is game time, which stands still, so it still
        // has no updates five frames after resuming.
        var late = Add();
        _game.Seconds(1);
        Assert.Equal((frames, steps, 0f), (early.Frames, early.Steps, _game.World.Time.Scale));
        Assert.Equal(0, late.Frames);

        Services.State.PauseGame(false);
        _game.Frames(5);
        Assert.Equal((frames + 5, 0), (early.Frames, late.Frames));
        _game.Frames(5);
        Assert.True(late.Frames > 0);
        Assert.Equal("paused resumed ", early.Events);
    }

    [Fact]
    public void A_behaviour_that_throws_or_is_destroyed_does_not_stop_the_others()
    {
        Counter? joined = null;
        // The lambda below captures the variable, not its value, so it finds the counter that is
        // assigned afterwards.
        Counter leaving = null!;
        leaving = Add(() => leaving.Object.Destroy(immediately: true));
        Add(() => throw new InvalidOperationException("oops"));
        // Only the first update adds the new behaviour. Later ones find it in joined.
        var last = Add(() => joined ??= Join());
        _game.Frames(8);

        Assert.True(last.Frames > 0);
        Assert.Equal(1, leaving.Frames);
        // Equal counts mean that the joined behaviour was updated in the very frame it was
        // registered, without the usual wait.
        Assert.Equal(last.Frames, joined!.Frames);
        Assert.All(_game.Errors, error => Assert.Contains("oops", error));
        // One error per update of the last behaviour: the throwing one is neither dropped nor able
        // to end the round.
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
    public void A_behaviour_on_an_inactive_object_is_updated_but_a_disabled_one_is_not()
    {
        var (hidden, disabled) = (Add(), Add());
        _game.Frames(10);
        // Deactivates the whole object of one behaviour, but only the component of the other.
        hidden.Object.Active = disabled.Enabled = false;
        var (before, same) = (hidden.Frames, disabled.Frames);
        _game.Frames(5);
        Assert.Equal((before + 5, same), (hidden.Frames, disabled.Frames));
    }

    [Fact]
    public void A_delayed_call_uses_game_time_and_replaces_the_pending_one()
    {
        var calls = 0;
        var behaviour = Add();
        void Call() => calls++;
        behaviour.DelayedCall(Call, 1);
        // The same method again replaces the call due at 1 s, so nothing has run after 1.5 s. The
        // three paused seconds don't count, and 0.6 s more passes the 2 s mark once.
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
    public void Stopping_the_delayed_calls_spares_a_behaviours_other_calls()
    {
        var calls = "";
        var behaviour = Add();
        behaviour.DelayedCall(() => calls += "a", 1);
        behaviour.DelayedCall(() => calls += "b", 1);
        behaviour.CallLater(() => calls += "c", 1);
        // Drops "a" and "b", which are separate methods and so were both pending. "c" was
        // scheduled through CallLater and survives, and "d" shows that new delayed calls still
        // work.
        behaviour.StopAllDelayedCalls();
        behaviour.DelayedCall(() => calls += "d", 1.5f);
        _game.Seconds(2);
        Assert.Equal("cd", calls);
    }

    [Fact]
    public void A_second_finger_takes_over_from_the_first_unless_it_is_up_again_at_once()
    {
        var input = _game.World.Input;
        var position = _game.World.Display.Size / 2;
        var behaviour = Add();
        _game.Frames(10);
        input.Press(0, position);
        _game.Frames(2);
        // Pressed and released before a step, so the second finger is never noticed and the first
        // stays in charge.
        input.Press(1, position);
        input.Release(1, position);
        _game.Frames(3);
        Assert.Equal("down0 ", behaviour.Events);

        // This time the finger stays down and takes over. No "up0" is reported, neither now nor
        // when the first finger is really lifted.
        input.Press(1, position);
        _game.Frames(2);
        input.Release(0, position);
        _game.Frames(2);
        Assert.Equal("down0 down1 ", behaviour.Events);
        // Pausing reports the finger as released; its real release is not reported again.
        Services.State.PauseGame(true);
        input.Release(1, position);
        _game.Frames(2);
        Services.State.PauseGame(false);
        Assert.Equal("down0 down1 up1 paused resumed ", behaviour.Events);
    }

    [Fact]
    public void A_press_over_the_UI_reaches_only_behaviours_that_opt_in()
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
        // The touch area fills the canvas, so the press lands on the UI. Only the behaviour with
        // the option hears of it, and as no other finger is down, even a tap within one frame
        // gives both events.
        var (usual, eager) = (Add(), new Counter { CanStartOverUI = true });
        _game.World.Add(new SceneObject("Eager") { eager });
        _game.Frames(10);
        _game.World.Input.Press(0, _game.World.Display.Size / 2);
        _game.World.Input.Release(0, _game.World.Display.Size / 2);
        _game.Frames(2);
        Assert.Equal(("", "down0 up0 "), (usual.Events, eager.Events));
    }
}
