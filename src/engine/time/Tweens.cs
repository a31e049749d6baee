namespace Engine;

/// <summary>
/// All tweens of a world, moved in the order in which they began: of several on one value, the later one wins.
/// </summary>
public sealed class Tweens
{
    readonly World _world;
    readonly List<Tween>[] _stages =
    [
        [],
        [],
        [],
    ];

    // Set while a sequence begins its next step, which was due a moment before this frame.
    double? _origin;
    bool _originIsReal;

    internal Tweens(World world) => _world = world;

    /// <summary>How many are alive.</summary>
    public int Count => _stages.Sum(static stage => stage.Count(static tween => tween.IsRunning));

    /// <summary>Moves a value that is read and written through its target; it ends when the target is destroyed.</summary>
    public Tween Start<TTarget, T>(
        TTarget target,
        Func<TTarget, T> read,
        Action<TTarget, T> write,
        T end,
        Motion motion,
        Thing? owner = null
    )
        where TTarget : class
    {
        if (Blend.Values is not IBlend<T> blend)
            throw new NotSupportedException($"{typeof(T).Name} can't be tweened");
        var tween = new Tween<TTarget, T>(target, read, write, end, blend)
        {
            World = _world,
            Owner = owner ?? target as Thing,
            Target = target,
            Motion = motion,
            Begun = Origin(motion.RealTime),
        };
        if (motion is { Seconds: <= 0, Delay: <= 0 })
            Advance(tween);
        if (tween.IsRunning)
            _stages[(int)motion.Stage].Add(tween);
        return tween;
    }

    /// <summary>A sequence that begins with the next frame; fill it with steps.</summary>
    public Sequence Sequence(Thing owner, bool realTime = false)
    {
        var sequence = new Sequence
        {
            World = _world,
            Owner = owner,
            Target = owner,
            RealTime = realTime,
        };
        sequence.Begin();
        _stages[0].Add(sequence);
        return sequence;
    }

    /// <summary>Stops whatever moves this object, component, material or other target.</summary>
    public void Stop(object target, bool complete = false)
    {
        foreach (var stage in _stages)
        {
            var count = stage.Count;
            for (var i = 0; i < count; i++)
                if (ReferenceEquals(stage[i].Target, target))
                    stage[i].Stop(complete);
        }
    }

    /// <summary>Pauses whatever moves this target, or lets it go on.</summary>
    public void Pause(object target, bool paused = true)
    {
        foreach (var stage in _stages)
        foreach (var tween in stage)
            if (ReferenceEquals(tween.Target, target))
                tween.Paused = paused;
    }

    public bool IsMoving(object target)
    {
        foreach (var stage in _stages)
        foreach (var tween in stage)
            if (tween.IsRunning && ReferenceEquals(tween.Target, target))
                return true;
        return false;
    }

    internal double Origin(bool realTime) =>
        _origin is { } origin && _originIsReal == realTime ? origin : _world.Time.At(realTime);

    /// <summary>Begins a tween as if it had been begun at that moment.</summary>
    internal Tween From(double origin, bool realTime, Func<Tween> begin)
    {
        (_origin, _originIsReal) = (origin, realTime);
        try
        {
            return begin();
        }
        finally
        {
            _origin = null;
        }
    }

    internal void Advance(TweenStage which)
    {
        var stage = _stages[(int)which];
        for (var i = 0; i < stage.Count; i++)
            Advance(stage[i]);
        stage.RemoveAll(static tween => !tween.IsRunning);
    }

    void Advance(Tween tween)
    {
        try
        {
            tween.Advance();
        }
        catch (Exception failure)
        {
            tween.Stop();
            _world.Log.Error($"Tween of {tween.Target}", failure);
        }
    }
}
