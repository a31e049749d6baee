/*
 * Checks the life of background work: its delay, its end through Stop, its callback and its
 * failure. ThreadManager.Start returns a routine that does nothing for the test until a component
 * runs it, and the test then moves time on by running frames. Ids count up from 0 in a new world,
 * which is why the tests can name the first work as 0.
 */
namespace Zorvane.Tests;

public sealed class ThreadManagerTests
{
    readonly TestWorld _test = new();

    [Fact]
    public void Finished_work_calls_back_once_in_a_later_frame()
    {
        using var _ = _test;
        var owner = Owner();
        var (ids, calls) = (new List<int>(), 0);
        for (var run = 0; run < 3; run++)
        {
            owner.Run(ThreadManager.Start(Work, () => calls++, delay: 0));
            // The callback must not come within the call that starts the work, only once frames
            // run.
            Assert.Equal(run, calls);
            _test.Frames(2);
            Assert.Equal(run + 1, calls);
        }
        _test.Frames(5);
        Assert.Equal(3, calls);
        Assert.Equal([0, 1, 2], ids);

        void Work(object? id)
        {
            ids.Add((int)id!);
            ThreadManager.Stop((int)id);
        }
    }

    [Fact]
    public void Work_stopped_during_its_delay_never_starts_but_calls_back()
    {
        using var _ = _test;
        var (began, called) = (false, false);
        Owner().Run(ThreadManager.Start(_ => began = true, () => called = true, delay: 0.5f));
        Assert.True(ThreadManager.IsRunning(0));
        ThreadManager.Stop(0);
        // The callback waits for the whole delay even after Stop: half a second is not over after
        // 29 frames, but it is after 31.
        _test.Frames(29);
        Assert.False(called);
        _test.Frames(2);
        Assert.Equal((false, true), (began, called));
    }

    [Fact]
    public void Work_that_throws_logs_an_error_and_the_game_continues()
    {
        using var _ = _test;
        var called = false;
        Owner().Run(ThreadManager.Start(_ => throw new InvalidDataException("no shape"), () => called = true, 0));
        _test.Frames(5);
        Assert.Contains("no shape", _test.TakeError());
        // Failed work gets no callback, but its id no longer counts as running.
        Assert.Equal((false, true), (called, ThreadManager.IsRunning(0)));
    }

    Component Owner()
    {
        var owner = new HookRecorder();
        _test.World.Add(new SceneObject("Owner") { owner });
        return owner;
    }
}
