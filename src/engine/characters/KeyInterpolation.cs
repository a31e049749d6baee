namespace Engine;

/// <summary>Evaluates keyframe arrays at a given time.</summary>
static class KeyInterpolation
{
    /// <summary>Returns the value at a time, using the next key's ease or else a cubic Hermite spline.</summary>
    /// <param name="keys">The keys, sorted by time.</param>
    /// <param name="time">Seconds since the clip's start.</param>
    /// <param name="loopLength">The clip's length if it loops, otherwise 0.</param>
    public static float At(this ClipKey[] keys, float time, float loopLength)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (loopLength <= 0 && next == 0)
            return keys[0].Value;
        if (loopLength <= 0 && next == keys.Length)
            return keys[^1].Value;

        var from = keys.Wrapped(next - 1, loopLength);
        var to = keys.Wrapped(next, loopLength);
        var length = to.Time - from.Time;
        if (length <= 0)
            return to.Value;
        var t = (time - from.Time) / length;
        if (to.Ease is { } ease)
            return from.Value + (to.Value - from.Value) * ease.Evaluate(t);

        var (slopeFrom, slopeTo) = (keys.Slope(next - 1, loopLength) * length, keys.Slope(next, loopLength) * length);
        var (square, cube) = (t * t, t * t * t);
        return (2 * cube - 3 * square + 1) * from.Value
            + (cube - 2 * square + t) * slopeFrom
            + (3 * square - 2 * cube) * to.Value
            + (cube - square) * slopeTo;
    }

    /// <summary>
    /// Returns the name of the active child at a time. Before the first key, a looping clip uses its last key.
    /// </summary>
    public static string At(this ActiveChildKey[] keys, float time, bool loop)
    {
        var active = keys[loop ? ^1 : 0].Child;
        foreach (var key in keys)
            if (key.Time <= time)
                active = key.Child;
        return active;
    }

    /// <summary>
    /// Returns the spline's tangent at a key. It is zero at turning points, so that the curve never overshoots its
    /// keys.
    /// </summary>
    static float Slope(this ClipKey[] keys, int i, float loopLength)
    {
        if (loopLength <= 0 && (i == 0 || i == keys.Length - 1))
            return 0;
        var (before, at, after) = (
            keys.Wrapped(i - 1, loopLength),
            keys.Wrapped(i, loopLength),
            keys.Wrapped(i + 1, loopLength)
        );
        if (at.Time <= before.Time || after.Time <= at.Time)
            return 0;
        var slopeIn = (at.Value - before.Value) / (at.Time - before.Time);
        var slopeOut = (after.Value - at.Value) / (after.Time - at.Time);
        return slopeIn * slopeOut <= 0 ? 0 : 2 * slopeIn * slopeOut / (slopeIn + slopeOut);
    }

    /// <summary>
    /// Returns the key at an index that may wrap into the previous or next loop, with its time shifted to match.
    /// </summary>
    static ClipKey Wrapped(this ClipKey[] keys, int i, float loopLength)
    {
        var shift = i < 0 ? -1 : i / keys.Length;
        var key = keys[i - shift * keys.Length];
        return key with { Time = key.Time + shift * loopLength };
    }
}
