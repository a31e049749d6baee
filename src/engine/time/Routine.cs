namespace Engine;

/// <summary>
/// A behaviour over time, written from top to bottom. Its first piece runs inside the call that starts it; it ends with
/// its object, or when the object is switched off.
/// </summary>
public sealed class Routine : Pending
{
    readonly World _world;
    readonly IEnumerator<Wait> _steps;
    readonly int _timesHidden;
    Wait _wait;
    int _waitingSince;
    double _due;

    internal Routine(World world, Component owner, IEnumerator<Wait> steps)
        : base(owner)
    {
        _world = world;
        _steps = steps;
        _timesHidden = owner.Object.TimesHidden;
    }

    public override bool IsRunning => base.IsRunning && Owner.Object.TimesHidden == _timesHidden;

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

    /// <summary>Runs on to the next wait.</summary>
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
        // A wait that follows on one just ended begins where that one was due, so that short steps don't add up late.
        var real = _wait.What == Wait.Kind.RealSeconds;
        var now = _world.Time.At(real);
        var frame = real ? _world.Time.RealFrameTime : _world.Time.FrameTime;
        var begin = last == _wait.What && now - _due < frame - Clock.Tolerance ? Math.Min(now, _due) : now;
        _due = begin + _wait.Length;
    }
}
