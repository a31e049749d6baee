namespace Engine;

/// <summary>All routines and delayed calls of a world, continued in the order in which they began.</summary>
public sealed class Routines
{
    readonly World _world;
    readonly List<Pending> _pending = [];

    internal Routines(World world) => _world = world;

    internal Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(_world, owner, steps);
        if (owner.IsDestroyed || !owner.Object.ActiveInTree)
        {
            _world.Log.Error($"{owner} is switched off and can't start a routine");
            routine.Stop();
            return routine;
        }
        // In the list before its first piece runs, so that what that piece starts comes after it.
        _pending.Add(routine);
        try
        {
            routine.Run();
        }
        catch (Exception failure)
        {
            Report(routine, failure);
        }
        return routine;
    }

    internal void Call(Component owner, Action action, double seconds) =>
        _pending.Add(new DelayedCall(_world, owner, action, seconds));

    /// <summary>Drops the owner's pending calls of this action, or all of them.</summary>
    internal void CancelCalls(Component owner, Action? action)
    {
        foreach (var pending in _pending)
            if (pending is DelayedCall call && call.Owner == owner && (action is null || action == call.Action))
                call.Stop();
    }

    internal void StopRoutines(Component owner)
    {
        foreach (var pending in _pending)
            if (pending is Routine && pending.Owner == owner)
                pending.Stop();
    }

    /// <summary>Goes on with what is due: once a frame after the frame hooks, and once after drawing.</summary>
    internal void Continue(bool atFrameEnd)
    {
        var count = _pending.Count;
        for (var i = 0; i < count; i++)
        {
            var pending = _pending[i];
            if (!pending.IsRunning)
                continue;
            try
            {
                pending.Continue(atFrameEnd);
            }
            catch (Exception failure)
            {
                Report(pending, failure);
            }
        }
        _pending.RemoveAll(static pending => !pending.IsRunning);
    }

    void Report(Pending pending, Exception failure)
    {
        pending.Stop();
        _world.Log.Error(pending.Owner.ToString(), failure);
    }
}
