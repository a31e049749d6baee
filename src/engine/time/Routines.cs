namespace Engine;

/// <summary>A world's routines and delayed calls, resumed in the order in which they were started.</summary>
public sealed class Routines
{
    readonly World _world;
    readonly List<ScheduledWork> _pending = [];

    internal Routines(World world) => _world = world;

    internal Routine Start(Component owner, IEnumerator<Wait> steps)
    {
        var routine = new Routine(_world, owner, steps);
        if (owner.IsDestroyed || !owner.Object.ActiveInTree)
        {
            _world.Log.Error($"{owner} is inactive or destroyed and can't start a routine");
            routine.Stop();
            return routine;
        }
        // Added before it first runs, so that routines which it starts come after it.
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

    /// <summary>Cancels the owner's scheduled calls of an action, or all its scheduled calls.</summary>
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

    /// <summary>Resumes the work that is due. Called after the frame hooks, and again after rendering.</summary>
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

    void Report(ScheduledWork pending, Exception failure)
    {
        pending.Stop();
        _world.Log.Error(pending.Owner.ToString(), failure);
    }
}
