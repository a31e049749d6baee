namespace Engine;

/// <summary>
/// All tweens of a world, moved in the order in which they began: of several on one value, the later one wins.
/// </summary>
public sealed class Tweens
{
    readonly World _world;

    // One list for each stage, and one for the sequences.
    readonly List<Tween>[] _stages =
    [
        [],
        [],
        [],
        [],
    ];

    readonly List<Tween> _sequences;

    // Set while a sequence begins its next step, which was due a moment before this frame.
    Sequence? _within;

    internal Tweens(World world)
    {
        _world = world;
        _sequences = _stages[^1];
    }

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
            Target = Whole(target),
            Motion = motion,
            RealTime = _within?.RealTime ?? motion.RealTime,
            Begun = Origin(motion.RealTime),
        };
        if (motion is { Seconds: <= 0, Delay: <= 0 })
            Advance(tween);
        if (tween.IsRunning)
            _stages[(int)motion.Stage].Add(tween);
        return tween;
    }

    /// <summary>A sequence that begins with the next frame; fill it with steps. Its clock is that of all its tweens.</summary>
    public Sequence Sequence(Thing owner, bool realTime = false)
    {
        var sequence = new Sequence
        {
            World = _world,
            Owner = owner,
            Target = owner,
            RealTime = _within?.RealTime ?? realTime,
        };
        sequence.Begin();
        _sequences.Add(sequence);
        return sequence;
    }

    // An element's rectangle is its object's place, so both are one target.
    static object Whole(object target) => target is UiRect rect ? rect.Object : target;

    /// <summary>Stops whatever moves this object, component, material or other target.</summary>
    public void Stop(object target, bool complete = false)
    {
        target = Whole(target);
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
        target = Whole(target);
        foreach (var stage in _stages)
        foreach (var tween in stage)
            if (ReferenceEquals(tween.Target, target))
                tween.Paused = paused;
    }

    public bool IsMoving(object target)
    {
        target = Whole(target);
        foreach (var stage in _stages)
        foreach (var tween in stage)
            if (tween.IsRunning && ReferenceEquals(tween.Target, target))
                return true;
        return false;
    }

    internal double Origin(bool realTime) => _within?.End ?? _world.Time.At(realTime);

    /// <summary>Begins a tween at the moment that its sequence has come to, on the sequence's clock.</summary>
    internal Tween Begin(Func<Tween> begin, Sequence within)
    {
        var outer = _within;
        _within = within;
        try
        {
            return begin();
        }
        finally
        {
            _within = outer;
        }
    }

    internal void Advance(TweenStage which)
    {
        var stage = _stages[(int)which];
        var next = 0;
        do
        {
            while (next < stage.Count)
                Advance(stage[next++]);
            // A step that has just ended leads on to the next one in the same frame.
            if (which == TweenStage.Frame)
                for (var i = 0; i < _sequences.Count; i++)
                    Advance(_sequences[i]);
        } while (next < stage.Count);
        stage.RemoveAll(static tween => !tween.IsRunning);
        if (which == TweenStage.Frame)
            _sequences.RemoveAll(static tween => !tween.IsRunning);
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
