using System.Numerics;

namespace Engine;

/// <summary>
/// Recognises taps that can't be meant for what they hit, because a tap just before has opened or closed something
/// there. Small children tap twice, and grown-ups double-click.
/// </summary>
sealed class StrayTaps(World world)
{
    /// <summary>Real seconds from one press of a series within which the next follows.</summary>
    const double MaxInterval = 0.4;

    /// <summary>Real seconds from the end of a tap within which the next follows, however long the finger was down.</summary>
    const double MaxPause = 0.25;

    /// <summary>Real seconds from the end of its first tap after which a long series is heard again.</summary>
    const double MaxLength = 1;

    /// <summary>How far apart two taps at the same place may be, in points.</summary>
    const float MaxDistance = 60;

    /// <summary>The time of the first press, or of its release once that has come.</summary>
    double _start = double.NegativeInfinity;

    // The place of the first press, which is the only one that is meant for what it hits.
    Vector2 _point;
    int? _canvas;

    /// <summary>The time from which a press no longer belongs to the series.</summary>
    double _end;

    /// <summary>Starts a new series with a press that something responds to.</summary>
    public void Begin(Vector2 point, SceneObject over)
    {
        _start = world.Time.RealNow;
        _end = _start + MaxInterval;
        (_point, _canvas) = (point, CanvasOf(over));
    }

    /// <summary>Returns whether a press belongs to the series, whose first press has changed what lies there.</summary>
    /// <param name="point">Where the pointer was pressed.</param>
    /// <param name="over">The object under the pointer, or null.</param>
    public bool Continue(Vector2 point, SceneObject? over)
    {
        var now = world.Time.RealNow;
        if (now >= _end || now - _start >= MaxLength || Vector2.Distance(point, _point) > MaxDistance)
            return false;
        if (CanvasOf(over) == _canvas || CanvasOf(world.Ui.HitTest(_point)?.Object) == _canvas)
            return false;
        _end = now + MaxInterval;
        return true;
    }

    /// <summary>Called when a press of the series is released, which is when a button acts.</summary>
    /// <param name="isStray">False for the first press.</param>
    public void Release(bool isStray)
    {
        var now = world.Time.RealNow;
        if (!isStray)
            _start = now;
        _end = Math.Max(_end, now + MaxPause);
    }

    static int? CanvasOf(SceneObject? element) => element?.GetInParents<Canvas>()?.Id;
}
