namespace Engine;

/// <summary>
/// A coroutine: a timed behaviour written as an iterator of <see cref="Wait"/>s. It runs up to its first wait inside
/// the call that starts it, and ends when its component is destroyed or its object is deactivated.
/// </summary>
public sealed class Routine : ScheduledWork
{
    readonly World _world;
    readonly IEnumerator<Wait> _steps;
    readonly int _deactivationCount;
    Wait _wait;
    int _waitingSince;
    double _due;

    internal Routine(World world, Component owner, IEnumerator<Wait> steps)
        : base(owner)
    {
        _world = world;
        _steps = steps;
        _deactivationCount = owner.Object.DeactivationCount;
    }

    public override bool IsRunning => base.IsRunning && Owner.Object.DeactivationCount == _deactivationCount;

    internal override void Continue(bool atFrameEnd)
    {
        if (IsDue(atFrameEnd))
            Run();
    }

    bool IsDue(bool atFrameEnd)
    {
        if (_wait.What == Wait.Kind.FrameEnd)
            return atFrameEnd;
        if (atFrameEnd || _world.Time.Frame <= _waitingSince)
            return false;
        return _wait.What switch
        {
            Wait.Kind.Seconds => _world.Time.Now >= _due - Clock.Tolerance,
            Wait.Kind.RealSeconds => _world.Time.RealNow >= _due - Clock.Tolerance,
            Wait.Kind.Condition => ((Func<bool>)_wait.Subject!)(),
            Wait.Kind.Routine => !((Routine)_wait.Subject!).IsRunning,
            Wait.Kind.Tween => !((Tween)_wait.Subject!).IsRunning,
            _ => true,
        };
    }

    /// <summary>Runs the routine up to its next wait.</summary>
    internal void Run()
    {
        if (!_steps.MoveNext())
        {
            Stop();
            return;
        }
        var last = _wait.What;
        _wait = _steps.Current;
        _waitingSince = _world.Time.Frame;
        if (_wait.What is not (Wait.Kind.Seconds or Wait.Kind.RealSeconds))
            return;
        // Consecutive waits are timed from the previous due time, so that rounding to frames doesn't accumulate.
        var real = _wait.What == Wait.Kind.RealSeconds;
        var now = _world.Time.GetTime(real);
        var frame = real ? _world.Time.RealFrameTime : _world.Time.FrameTime;
        var begin = last == _wait.What && now - _due < frame - Clock.Tolerance ? Math.Min(now, _due) : now;
        _due = begin + _wait.Length;
    }
}
