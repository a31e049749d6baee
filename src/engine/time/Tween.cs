using System.Numerics;

namespace Engine;

/// <summary>
/// A started tween. It ends without callbacks when its owner is destroyed, and can be stopped directly or, through
/// <see cref="Tweens"/>, by its target.
/// </summary>
public abstract class Tween
{
    internal World World { get; init; } = null!;

    /// <summary>The object or component whose destruction ends the tween.</summary>
    internal EngineObject? Owner { get; init; }

    internal object? Target { get; init; }

    internal bool RealTime { get; init; }

    public bool IsRunning { get; private protected set; } = true;

    /// <summary>True if the tween has reached its end; false while it runs and after it was stopped early.</summary>
    public bool IsComplete { get; private protected set; }

    /// <summary>
    /// Seconds until the tween ends, or 0 if it has ended. For a sequence, until its current step ends.
    /// </summary>
    public virtual float Remaining =>
        IsRunning ? (float)Math.Max(0, EndTime - (Paused ? _pausedAt : World.Time.GetTime(RealTime))) : 0;

    /// <summary>Pauses this tween alone. Pausing the game doesn't change this flag.</summary>
    public virtual bool Paused
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            var now = World.Time.GetTime(RealTime);
            if (value)
                _pausedAt = now;
            else
                Postpone(now - _pausedAt);
        }
    }

    double _pausedAt;

    /// <summary>
    /// The clock time at which the tween ends, which can be slightly before the frame that completes it.
    /// </summary>
    internal abstract double EndTime { get; }

    /// <summary>Stops the tween.</summary>
    /// <param name="complete">True jumps to the end value and calls the completion callback. An endless tween only
    /// stops.</param>
    public void Stop(bool complete = false)
    {
        if (!IsRunning)
            return;
        try
        {
            Halt(complete && Owner is not { IsDestroyed: true });
        }
        catch (Exception failure)
        {
            World.Log.Error($"Tween of {Target}", failure);
        }
        IsRunning = false;
    }

    private protected abstract void Halt(bool complete);

    private protected abstract void Postpone(double seconds);

    internal abstract void Advance();
}

/// <summary>A tween of a single value. The start value is read when the delay is over.</summary>
abstract class ValueTween : Tween
{
    internal Motion Motion;
    internal double StartTime;
    bool _hasStarted;

    internal override double EndTime =>
        Motion.Loops == Motion.Forever
            ? double.PositiveInfinity
            : StartTime + Motion.Delay + (double)Motion.Seconds * Motion.Loops;

    private protected override void Postpone(double seconds) => StartTime += seconds;

    private protected override void Halt(bool complete)
    {
        if (!complete || Motion.Loops == Motion.Forever)
            return;
        Begin();
        if (IsRunning)
            Finish();
    }

    internal override void Advance()
    {
        if (Owner is { IsDestroyed: true })
            IsRunning = false;
        if (!IsRunning || Paused)
            return;
        var elapsed = World.Time.GetTime(RealTime) - StartTime - Motion.Delay;
        if (elapsed < -Clock.Tolerance)
            return;
        Begin();
        if (!IsRunning)
            return;
        var length = Motion.Seconds;
        if (
            length <= 0
            || (Motion.Loops != Motion.Forever && elapsed >= (double)length * Motion.Loops - Clock.Tolerance)
        )
        {
            Finish();
            return;
        }
        var loop = (int)((elapsed + Clock.Tolerance) / length);
        ApplyTime(loop, (float)Math.Clamp(elapsed / length - loop, 0, 1));
        Motion.Updated?.Invoke();
    }

    void Begin()
    {
        if (_hasStarted)
            return;
        _hasStarted = true;
        ReadStart();
        Motion.Started?.Invoke();
    }

    void Finish()
    {
        IsRunning = false;
        IsComplete = true;
        ApplyTime(Math.Max(1, Motion.Loops) - 1, 1);
        Motion.Updated?.Invoke();
        Motion.Done?.Invoke();
    }

    void ApplyTime(int loop, float time)
    {
        if (Motion.PingPong && loop % 2 == 1)
            time = 1 - time;
        var progress = Motion.Curve is { } curve ? curve.Evaluate(time) : Motion.Ease.Evaluate(time);
        Apply(Motion.Incremental ? loop + progress : progress);
    }

    private protected abstract void ReadStart();

    private protected abstract void Apply(float progress);
}

/// <summary>A tween of a value of type <typeparamref name="T"/>, read and written through its target.</summary>
sealed class Tween<TTarget, T>(TTarget target, Func<TTarget, T> read, Action<TTarget, T> write, T end, IBlend<T> blend)
    : ValueTween
    where TTarget : class
{
    T _start = default!;
    T _end = end;

    private protected override void ReadStart()
    {
        _start = read(target);
        if (Motion.Relative)
            _end = blend.Add(_start, _end);
    }

    private protected override void Apply(float progress) => write(target, blend.Lerp(_start, _end, progress));
}

/// <summary>Interpolation and addition for one type of value.</summary>
interface IBlend<T>
{
    T Lerp(T from, T to, float progress);
    T Add(T a, T b);
}

sealed class Blend : IBlend<float>, IBlend<Vector2>, IBlend<Vector3>, IBlend<Vector4>, IBlend<Color>, IBlend<Quaternion>
{
    public static readonly Blend Values = new();

    public float Lerp(float from, float to, float progress) => from + (to - from) * progress;

    public Vector2 Lerp(Vector2 from, Vector2 to, float progress) => from + (to - from) * progress;

    public Vector3 Lerp(Vector3 from, Vector3 to, float progress) => from + (to - from) * progress;

    public Vector4 Lerp(Vector4 from, Vector4 to, float progress) => from + (to - from) * progress;

    public Color Lerp(Color from, Color to, float progress) => Color.Lerp(from, to, progress);

    public Quaternion Lerp(Quaternion from, Quaternion to, float progress) => Quaternion.Slerp(from, to, progress);

    public float Add(float a, float b) => a + b;

    public Vector2 Add(Vector2 a, Vector2 b) => a + b;

    public Vector3 Add(Vector3 a, Vector3 b) => a + b;

    public Vector4 Add(Vector4 a, Vector4 b) => a + b;

    public Color Add(Color a, Color b) => a + b;

    public Quaternion Add(Quaternion a, Quaternion b) => a * b;
}
