using System.Numerics;

namespace Engine;

/// <summary>
/// A motion that has begun. It ends silently with its owner, and can be stopped by hand or, through
/// <see cref="Tweens"/>, by its target.
/// </summary>
public abstract class Tween
{
    internal World World { get; init; } = null!;

    /// <summary>The component or object that it belongs to; it ends when that is destroyed.</summary>
    internal Thing? Owner { get; init; }

    internal object? Target { get; init; }

    internal bool RealTime { get; init; }

    public bool IsRunning { get; private protected set; } = true;

    /// <summary>It has reached its end; one that was stopped on the way has not.</summary>
    public bool IsComplete { get; private protected set; }

    /// <summary>Seconds that are missing to its end, 0 when it has ended. Of a sequence, to the end of the running step.</summary>
    public virtual float Remaining =>
        IsRunning ? (float)Math.Max(0, End - (Paused ? _pausedAt : World.Time.At(RealTime))) : 0;

    /// <summary>This tween's own pause; the game's pause leaves it alone.</summary>
    public virtual bool Paused
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            var now = World.Time.At(RealTime);
            if (value)
                _pausedAt = now;
            else
                Postpone(now - _pausedAt);
        }
    }

    double _pausedAt;

    /// <summary>The moment at which it ends, which can lie a little before the frame that shows it.</summary>
    internal abstract double End { get; }

    /// <summary>Ends it where it is, or at its end with its last callback. An endless one has no end and just stops.</summary>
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

/// <summary>A value on its way. It begins where the value stands when its delay is over.</summary>
abstract class ValueTween : Tween
{
    internal Motion Motion;
    internal double Begun;
    bool _began;

    internal override double End =>
        Motion.Times == Motion.Forever
            ? double.PositiveInfinity
            : Begun + Motion.Delay + (double)Motion.Seconds * Motion.Times;

    private protected override void Postpone(double seconds) => Begun += seconds;

    private protected override void Halt(bool complete)
    {
        if (!complete || Motion.Times == Motion.Forever)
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
        var elapsed = World.Time.At(RealTime) - Begun - Motion.Delay;
        if (elapsed < -Clock.Tolerance)
            return;
        Begin();
        if (!IsRunning)
            return;
        var length = Motion.Seconds;
        if (
            length <= 0
            || (Motion.Times != Motion.Forever && elapsed >= (double)length * Motion.Times - Clock.Tolerance)
        )
        {
            Finish();
            return;
        }
        var run = (int)((elapsed + Clock.Tolerance) / length);
        Show(run, (float)Math.Clamp(elapsed / length - run, 0, 1));
        Motion.Moved?.Invoke();
    }

    void Begin()
    {
        if (_began)
            return;
        _began = true;
        ReadStart();
        Motion.Began?.Invoke();
    }

    void Finish()
    {
        IsRunning = false;
        IsComplete = true;
        Show(Math.Max(1, Motion.Times) - 1, 1);
        Motion.Moved?.Invoke();
        Motion.Done?.Invoke();
    }

    void Show(int run, float time)
    {
        if (Motion.BackAndForth && run % 2 == 1)
            time = 1 - time;
        var share = Motion.Curve is { } curve ? curve.At(time) : Motion.Ease.At(time);
        Apply(Motion.Onward ? run + share : share);
    }

    private protected abstract void ReadStart();

    private protected abstract void Apply(float share);
}

/// <summary>A tween of one kind of value, read and written through its target.</summary>
sealed class Tween<TTarget, T>(TTarget target, Func<TTarget, T> read, Action<TTarget, T> write, T end, IBlend<T> blend)
    : ValueTween
    where TTarget : class
{
    T _start = default!;
    T _end = end;

    private protected override void ReadStart()
    {
        _start = read(target);
        if (Motion.By)
            _end = blend.Add(_start, _end);
    }

    private protected override void Apply(float share) => write(target, blend.Mix(_start, _end, share));
}

/// <summary>How values of one type are mixed and added.</summary>
interface IBlend<T>
{
    T Mix(T from, T to, float share);
    T Add(T a, T b);
}

sealed class Blend : IBlend<float>, IBlend<Vector2>, IBlend<Vector3>, IBlend<Vector4>, IBlend<Color>, IBlend<Quaternion>
{
    public static readonly Blend Values = new();

    public float Mix(float from, float to, float share) => from + (to - from) * share;

    public Vector2 Mix(Vector2 from, Vector2 to, float share) => from + (to - from) * share;

    public Vector3 Mix(Vector3 from, Vector3 to, float share) => from + (to - from) * share;

    public Vector4 Mix(Vector4 from, Vector4 to, float share) => from + (to - from) * share;

    public Color Mix(Color from, Color to, float share) => Color.Lerp(from, to, share);

    public Quaternion Mix(Quaternion from, Quaternion to, float share) => Quaternion.Slerp(from, to, share);

    public float Add(float a, float b) => a + b;

    public Vector2 Add(Vector2 a, Vector2 b) => a + b;

    public Vector3 Add(Vector3 a, Vector3 b) => a + b;

    public Vector4 Add(Vector4 a, Vector4 b) => a + b;

    public Color Add(Color a, Color b) => a + b;

    public Quaternion Add(Quaternion a, Quaternion b) => a * b;
}
