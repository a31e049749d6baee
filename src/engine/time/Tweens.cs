namespace Engine;

/// <summary>
/// A world's tweens, updated in the order in which they were started: of several on one value, the latest wins.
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

    // The sequence that is beginning a step. The step's tweens start at its due time, slightly before this frame.
    Sequence? _startingSequence;

    internal Tweens(World world)
    {
        _world = world;
        _sequences = _stages[^1];
    }

    /// <summary>The number of running tweens and sequences.</summary>
    public int Count => _stages.Sum(static stage => stage.Count(static tween => tween.IsRunning));

    /// <summary>
    /// Starts a tween of any value, read and written through its target. The tween ends when its owner (by default the
    /// target) is destroyed.
    /// </summary>
    public Tween Start<TTarget, T>(
        TTarget target,
        Func<TTarget, T> read,
        Action<TTarget, T> write,
        T end,
        Motion motion,
        EngineObject? owner = null
    )
        where TTarget : class
    {
        if (Blend.Values is not IBlend<T> blend)
            throw new NotSupportedException($"{typeof(T).Name} can't be tweened");
        var tween = new Tween<TTarget, T>(target, read, write, end, blend)
        {
            World = _world,
            Owner = owner ?? target as EngineObject,
            Target = CanonicalTarget(target),
            Motion = motion,
            RealTime = _startingSequence?.RealTime ?? motion.RealTime,
            StartTime = GetStartTime(motion.RealTime),
        };
        if (motion is { Seconds: <= 0, Delay: <= 0 })
            Advance(tween);
        if (tween.IsRunning)
            _stages[(int)motion.Stage].Add(tween);
        return tween;
    }

    /// <summary>
    /// Starts an empty sequence; add its steps before tweens are next updated. All its tweens use the sequence's choice
    /// of game time or real time.
    /// </summary>
    public Sequence Sequence(EngineObject owner, bool realTime = false)
    {
        var sequence = new Sequence
        {
            World = _world,
            Owner = owner,
            Target = owner,
            RealTime = _startingSequence?.RealTime ?? realTime,
        };
        sequence.Begin();
        _sequences.Add(sequence);
        return sequence;
    }

    // A UI rectangle is its object's transform, so both count as the same target.
    static object CanonicalTarget(object target) => target is UiRect rect ? rect.Object : target;

    /// <summary>Stops all tweens of a target: an object, component, material or anything else.</summary>
    public void Stop(object target, bool complete = false)
    {
        target = CanonicalTarget(target);
        foreach (var stage in _stages)
        {
            var count = stage.Count;
            for (var i = 0; i < count; i++)
                if (ReferenceEquals(stage[i].Target, target))
                    stage[i].Stop(complete);
        }
    }

    /// <summary>Pauses or resumes all tweens of a target.</summary>
    public void Pause(object target, bool paused = true)
    {
        target = CanonicalTarget(target);
        foreach (var stage in _stages)
        foreach (var tween in stage)
            if (ReferenceEquals(tween.Target, target))
                tween.Paused = paused;
    }

    public bool IsTweening(object target)
    {
        target = CanonicalTarget(target);
        foreach (var stage in _stages)
        foreach (var tween in stage)
            if (tween.IsRunning && ReferenceEquals(tween.Target, target))
                return true;
        return false;
    }

    internal double GetStartTime(bool realTime) => _startingSequence?.EndTime ?? _world.Time.GetTime(realTime);

    /// <summary>Starts a sequence's tween at the time that the sequence has reached, on the sequence's clock.</summary>
    internal Tween Begin(Func<Tween> begin, Sequence sequence)
    {
        var outer = _startingSequence;
        _startingSequence = sequence;
        try
        {
            return begin();
        }
        finally
        {
            _startingSequence = outer;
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
            // When a sequence's step has just ended, its next step begins in the same frame.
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
