namespace Engine;

/// <summary>A cubic Hermite curve through keys, for motions that no <see cref="Ease"/> describes.</summary>
public sealed class Curve(params CurveKey[] keys)
{
    /// <summary>The keys, sorted by time.</summary>
    public CurveKey[] Keys { get; } = keys;

    public float Evaluate(float time)
    {
        if (Keys.Length == 0)
            return 0;
        if (time <= Keys[0].Time)
            return Keys[0].Value;
        for (var i = 1; i < Keys.Length; i++)
            if (time < Keys[i].Time)
                return Interpolate(Keys[i - 1], Keys[i], time);
        return Keys[^1].Value;
    }

    static float Interpolate(CurveKey a, CurveKey b, float time)
    {
        var length = b.Time - a.Time;
        var t = (time - a.Time) / length;
        var t2 = t * t;
        var t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value
            + (t3 - 2 * t2 + t) * length * a.SlopeOut
            + (3 * t2 - 2 * t3) * b.Value
            + (t3 - t2) * length * b.SlopeIn;
    }
}

/// <summary>A key of a <see cref="Curve"/>, with its incoming and outgoing slopes.</summary>
public readonly record struct CurveKey(float Time, float Value, float SlopeIn = 0, float SlopeOut = 0);
