namespace Engine;

/// <summary>Something that a component has begun and that a later frame goes on with.</summary>
public abstract class Pending(Component owner)
{
    bool _isStopped;

    internal Component Owner { get; } = owner;

    public virtual bool IsRunning => !_isStopped && !Owner.IsDestroyed;

    public void Stop() => _isStopped = true;

    internal abstract void Continue(bool atFrameEnd);
}

/// <summary>A call that comes after some game time; switching the owner off doesn't stop it.</summary>
sealed class DelayedCall(World world, Component owner, Action action, double seconds) : Pending(owner)
{
    readonly double _due = world.Time.Now + seconds;
    readonly int _since = world.Time.Frame;

    internal Action Action { get; } = action;

    internal override void Continue(bool atFrameEnd)
    {
        if (atFrameEnd || world.Time.Frame <= _since || world.Time.Now < _due - Clock.Tolerance)
            return;
        Stop();
        Action();
    }
}
