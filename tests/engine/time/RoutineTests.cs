/*
 * Checks when routines and delayed calls go on, end or fail, measured in frame numbers. Each test
 * starts work on `_owner`, steps the world by sixtieths of a second and compares the event list.
 * Taking the events empties that list, so each assert covers only what happened since the last
 * one.
 */
namespace Engine.Tests;

public sealed class RoutineTests : IDisposable
{
    readonly TestWorld _test = new();
    readonly HookRecorder _owner = new();

    public RoutineTests() => World.Add(new SceneObject("owner") { _owner });

    World World => _test.World;

    public void Dispose() => _test.Dispose();

    /// <summary>Records the frame in which each wait ends.</summary>
    IEnumerator<Wait> Steps(params Wait[] waits)
    {
        _test.Events.Add($"{World.Time.Frame}");
        foreach (var wait in waits)
        {
            yield return wait;
            _test.Events.Add($"{World.Time.Frame}");
        }
    }

    [Fact]
    public void Each_wait_ends_in_its_frame()
    {
        // Run goes as far as the first wait at once, hence "0" before any frame. Half a second is
        // 30 frames, from 2 to 32; the first FrameEnd still ends in frame 32, the second one frame
        // later.
        _owner.Run(Steps(Wait.Frame, Wait.Seconds(0), Wait.Seconds(0.5), Wait.FrameEnd, Wait.FrameEnd, Wait.Frame));
        Assert.Equal("0", _test.TakeEvents());
        _test.Frames(40);
        Assert.Equal("1 2 32 32 33 34", _test.TakeEvents());
    }

    [Fact]
    public void Short_waits_do_not_accumulate_delay()
    {
        // Each wait is 1.5 frames long and counts from the moment the last one was due: 1.5, 3,
        // 4.5 and 6 are rounded up to frames 2, 3, 5 and 6.
        _owner.Run(Steps(Wait.Seconds(0.025), Wait.Seconds(0.025), Wait.Seconds(0.025), Wait.Seconds(0.025)));
        _test.Frames(10);
        Assert.Equal("0 2 3 5 6", _test.TakeEvents());
    }

    [Fact]
    public void Game_time_waits_stand_still_while_frame_and_real_time_waits_go_on()
    {
        World.Time.Scale = 0;
        // The real-time wait takes 6 frames, from 1 to 7. The last wait gains nothing until the
        // scale is 1 again at frame 20, then needs 6 frames.
        _owner.Run(Steps(Wait.Frame, Wait.RealSeconds(0.1), Wait.Seconds(0.1)));
        _test.Frames(20);
        Assert.Equal("0 1 7", _test.TakeEvents());
        World.Time.Scale = 1;
        _test.Frames(6);
        Assert.Equal("26", _test.TakeEvents());
    }

    [Fact]
    public void A_routine_ends_when_its_object_is_deactivated_and_a_delayed_call_does_not()
    {
        _owner.Run(Steps(Wait.Seconds(0.1)));
        _owner.CallLater(() => _test.Events.Add("call"), 0.1);
        // No frame passes before the object is active again, so even a momentary deactivation ends
        // the routine.
        _owner.Object.Active = false;
        _owner.Object.Active = true;
        _test.Frames(20);
        Assert.Equal("0 call", _test.TakeEvents());
    }

    [Fact]
    public void Several_calls_of_one_action_can_be_scheduled_and_are_cancelled_together_or_with_their_owner()
    {
        void Ring() => _test.Events.Add("ring");
        _owner.CallLater(Ring, 0.1);
        _owner.CallLater(Ring, 0.2);
        _test.Frames(30);
        Assert.Equal("ring ring", _test.TakeEvents());

        _owner.CallLater(Ring, 0.1);
        _owner.CancelCalls(Ring);
        // Scheduled after the cancellation, so only the owner's destruction can stop this call.
        _owner.CallLater(Ring, 0.1);
        _owner.Object.Destroy();
        _test.Frames(30);
        Assert.Empty(_test.Events);
    }

    [Fact]
    public void A_routine_waits_for_another_and_survives_its_failure()
    {
        IEnumerator<Wait> Failing()
        {
            yield return Wait.Seconds(0.1);
            throw new InvalidOperationException("stumbled");
        }
        // The inner routine throws at frame 6, which ends the outer wait just as a normal end
        // would.
        _owner.Run(Steps(_owner.Run(Failing())));
        _test.Frames(8);
        Assert.Contains("stumbled", _test.TakeError());
        Assert.Equal("0 6", _test.TakeEvents());
    }
}
