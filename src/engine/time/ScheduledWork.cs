namespace Engine;

/// <summary>Work that a component has scheduled for later frames: a routine or a delayed call.</summary>
public abstract class ScheduledWork(Component owner)
{
    bool _isStopped;

    internal Component Owner { get; } = owner;

    public virtual bool IsRunning => !_isStopped && !Owner.IsDestroyed;

    public void Stop() => _isStopped = true;

    internal abstract void Continue(bool atFrameEnd);
}

/// <summary>A call that is made after a delay in game time, even if its owner has been deactivated.</summary>
sealed class DelayedCall(World world, Component owner, Action action, double seconds) : ScheduledWork(owner)
{
    readonly double _due = world.Time.Now + seconds;
    readonly int _startFrame = world.Time.Frame;

    internal Action Action { get; } = action;

    internal override void Continue(bool atFrameEnd)
    {
        if (atFrameEnd || world.Time.Frame <= _startFrame || world.Time.Now < _due - Clock.Tolerance)
            return;
        Stop();
        Action();
    }
}
