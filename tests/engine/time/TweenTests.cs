/*
 * Checks the timing, end values and callbacks of tweens and of sequences built from them. Tests
 * start motions on `_thing`, step the world by sixtieths of a second, then compare its transform
 * and the notes left by callbacks. A note carries the frame in which it was made, so it shows both
 * order and time. Taking the notes empties the list, and frame numbers keep counting through a
 * test.
 */
using System.Numerics;

namespace Engine.Tests;

public sealed class TweenTests : IDisposable
{
    readonly TestWorld _test = new();
    readonly SceneObject _thing;

    public TweenTests() => _thing = World.Create("thing");

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    /// <summary>
    /// The frame is read when the returned action runs, not when it is created, so one action can
    /// be handed to a motion ahead of time.
    /// </summary>
    Action Note(string text) => () => _test.Events.Add($"{text}@{World.Time.Frame}");

    [Fact]
    public void A_move_ends_in_its_frame_before_a_wait_of_the_same_length()
    {
        IEnumerator<Wait> Tick()
        {
            while (true)
            {
                // The target is the number of the frame in which the move must end, 30 frames on.
                // The exact comparison after the wait therefore fails if the move ends late or
                // stops just short of its target.
                _thing.MoveTo(new Vector3(World.Time.Frame + 30, 0, 0), new Motion(0.5f) { Done = Note("moved") });
                yield return Wait.Seconds(0.5);
                Note("tick")();
                Assert.Equal(World.Time.Frame, _thing.Position.X);
            }
        }
        _thing.Add<HookRecorder>().Run(Tick());
        _test.Frames(90);
        Assert.Equal("moved@30 tick@30 moved@60 tick@60 moved@90 tick@90", _test.TakeEvents());
    }

    [Fact]
    public void The_start_is_read_when_the_delay_is_over()
    {
        var tween = _thing.MoveTo(new Vector3(10, 0, 0), new Motion(1, Ease.Linear) { Delay = 0.5f });
        // Moved during the delay: a start read at the call would be 0 and give 5 at the end of the
        // test, while a start of 5 gives 5 + (10 - 5) / 2 = 7.5 halfway through.
        _thing.Position = new Vector3(5, 0, 0);
        _test.Frames(30);
        Assert.Equal(5, _thing.Position.X, 3);
        Assert.Equal(1, tween.Remaining, 3);
        _test.Frames(30);
        Assert.Equal(7.5f, _thing.Position.X, 3);
    }

    [Fact]
    public void A_tween_of_zero_length_completes_immediately_with_its_callbacks()
    {
        // No frame is stepped here, so both the value and the callback must come from within the
        // call.
        _thing.MoveTo(new Vector3(3, 0, 0), new Motion(0) { Done = Note("done") });
        Assert.Equal(3, _thing.Position.X);
        Assert.Equal("done@0", _test.TakeEvents());
    }

    [Fact]
    public void Of_two_tweens_on_one_value_the_later_one_wins()
    {
        _thing.MoveTo(new Vector3(100, 0, 0), 1);
        _thing.MoveTo(new Vector3(-1, 0, 0), 0.5f);
        // Exactly the length of the second tween. If the first still wrote its value, X would be
        // on its way to 100.
        _test.Frames(30);
        Assert.Equal(-1, _thing.Position.X, 3);
    }

    /// <summary>
    /// Four passes of 0.1 s are 24 frames. Restarting ends at the target, 10; going back and forth
    /// ends at the start after an even number of passes, 0; incrementing adds 10 per pass, 40.
    /// </summary>
    [Theory]
    [InlineData(4, false, false, 10)]
    [InlineData(4, true, false, 0)]
    [InlineData(4, false, true, 40)]
    public void Loops_restart_ping_pong_or_increment(int times, bool backAndForth, bool onward, float end)
    {
        _thing.MoveTo(
            new Vector3(10, 0, 0),
            new Motion(0.1f, Ease.Linear)
            {
                Loops = times,
                PingPong = backAndForth,
                Incremental = onward,
                Done = Note("done"),
            }
        );
        // One frame before the end, so a callback raised after a single pass would be caught.
        _test.Frames(23);
        Assert.Empty(_test.Events);
        _test.Frames(2);
        Assert.Equal("done@24", _test.TakeEvents());
        Assert.Equal(end, _thing.Position.X, 3);
    }

    [Fact]
    public void Stopping_leaves_the_value_or_completes_it()
    {
        var motion = new Motion(1, Ease.Linear) { Done = Note("done") };
        _thing.MoveTo(new Vector3(10, 0, 0), motion);
        _test.Frames(30);
        // A plain stop keeps the value reached halfway, 5, and drops the callback for good.
        World.Tweens.Stop(_thing);
        _test.Frames(60);
        Assert.Equal(5, _thing.Position.X, 3);
        Assert.Empty(_test.Events);

        _thing.MoveTo(new Vector3(10, 0, 0), motion);
        // Completing sets the end value and calls back within Stop, so the note bears frame 90,
        // the 30 and 60 frames stepped so far.
        World.Tweens.Stop(_thing, complete: true);
        Assert.Equal(10, _thing.Position.X, 3);
        Assert.Equal("done@90", _test.TakeEvents());

        // A motion that loops forever has no end to jump to, so completing it leaves X at 10 and
        // calls nothing.
        _thing.MoveTo(new Vector3(20, 0, 0), motion with { Loops = Motion.Forever });
        World.Tweens.Stop(_thing, complete: true);
        Assert.Equal(10, _thing.Position.X, 3);
        Assert.Empty(_test.Events);
    }

    [Fact]
    public void The_games_pause_holds_game_time_tweens_only_and_a_tweens_own_pause_outlives_it()
    {
        var game = _thing.MoveTo(new Vector3(10, 0, 0), new Motion(1, Ease.Linear));
        var other = World.Create("other");
        other.MoveTo(new Vector3(10, 0, 0), new Motion(1, Ease.Linear) { RealTime = true });
        World.Time.Scale = 0;
        _test.Frames(30);
        Assert.Equal((0, 5), (_thing.Position.X, other.Position.X));

        // Set before the scale returns to 1, so that the tween has no frame in which to move
        // between the two pauses.
        game.Paused = true;
        World.Time.Scale = 1;
        _test.Frames(30);
        Assert.Equal(0, _thing.Position.X);
        game.Paused = false;
        _test.Frames(30);
        Assert.Equal(5, _thing.Position.X, 3);
    }

    [Fact]
    public void A_tween_ends_silently_with_its_target()
    {
        _thing.MoveTo(new Vector3(10, 0, 0), new Motion(0.1f) { Done = Note("done") });
        _thing.Destroy();
        // Longer than the tween's 6 frames, so a tween that outlived its target would have called
        // back by now.
        _test.Frames(10);
        Assert.Empty(_test.Events);
        Assert.Equal(0, World.Tweens.Count);
    }

    [Fact]
    public void A_rotation_by_more_than_360_degrees_is_not_shortened()
    {
        _thing.TurnBy(new Vector3(0, 0, -720), new Motion(1, Ease.Linear));
        // A quarter of the time is -180 degrees, which turns the X axis around. Interpolating
        // between the two orientations would not move at all, since -720 degrees looks the same as
        // 0.
        _test.Frames(15);
        TestWorld.AssertNear(new Vector3(-1, 0, 0), _thing.PointToWorld(Vector3.UnitX));
        _test.Frames(45);
        TestWorld.AssertNear(Vector3.UnitX, _thing.PointToWorld(Vector3.UnitX));
    }

    [Fact]
    public void A_sequence_goes_step_by_step_without_losing_time()
    {
        // The steps last 0.025 s, then 0.1 s for the longer of the second move and the scaling
        // beside it, then 0.025 s: 0.15 s, or 9 frames. Rounding each step up to whole frames
        // would take 2 + 6 + 2 = 10. The last move changes nothing but still takes its 6 frames.
        var sequence = World
            .Tweens.Sequence(_thing)
            .Then(Note("begin"))
            .Then(() => _thing.MoveTo(new Vector3(1, 0, 0), 0.025f))
            .Then(() => _thing.MoveTo(new Vector3(2, 0, 0), 0.025f))
            .With(() => _thing.ScaleTo(2, 0.1f))
            .ThenWait(0.025f)
            .Then(Note("end"))
            .Then(() => _thing.MoveTo(new Vector3(2, 0, 0), 0.1f));
        sequence.Done = Note("done");
        _test.Frames(20);
        Assert.Equal("begin@1 end@9 done@15", _test.TakeEvents());
        Assert.Equal((2, 2), (_thing.Position.X, _thing.LocalScale.X));
    }

    [Fact]
    public void A_paused_sequence_resumes_where_it_was_and_its_tweens_share_its_clock()
    {
        var sequence = World
            .Tweens.Sequence(_thing, realTime: true)
            .ThenWait(0.5f)
            .Then(() => _thing.MoveTo(new Vector3(10, 0, 0), new Motion(1, Ease.Linear)));
        // The move inside the sequence doesn't ask for real time itself, so at this scale it can
        // only advance on the sequence's clock.
        World.Time.Scale = 0;
        _test.Frames(15);
        sequence.Paused = true;
        _test.Frames(100);
        sequence.Paused = false;
        // 15 frames finish the wait, of which 15 had passed before the pause; the other 30 are
        // half of the move.
        _test.Frames(45);
        Assert.Equal(5, _thing.Position.X, 3);
    }

    [Fact]
    public void A_callback_that_fails_ends_only_its_tween_also_when_that_is_completed_by_hand()
    {
        var motion = new Motion(1) { Done = () => throw new InvalidOperationException("slipped") };
        _thing.MoveTo(new Vector3(10, 0, 0), motion);
        World.Tweens.Stop(_thing, complete: true);
        Assert.Contains("slipped", _test.TakeError());

        _thing.MoveTo(new Vector3(10, 0, 0), motion);
        // Nothing is left to complete now, and the Stop that follows must return without throwing.
        _thing.Destroy(immediately: true);
        World.Tweens.Stop(_thing, complete: true);
    }

    [Fact]
    public void An_endless_sequence_repeats_until_it_or_its_target_is_stopped()
    {
        var sequence = World
            .Tweens.Sequence(_thing)
            .Then(() => _thing.MoveTo(new Vector3(1, 0, 0), 0.1f))
            .Then(() => _thing.MoveTo(new Vector3(0, 0, 0), new Motion(0.1f) { Done = Note("round") }));
        sequence.Loops = Motion.Forever;
        // A round is two moves of 6 frames, so two rounds end at 12 and 24 and a third has just
        // begun when the target's tweens are stopped.
        _test.Frames(25);
        Assert.Equal("round@12 round@24", _test.TakeEvents());
        World.Tweens.Stop(_thing);
        _test.Frames(25);
        Assert.False(sequence.IsRunning);
        Assert.Empty(_test.Events);
    }
}
