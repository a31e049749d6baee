namespace Engine;

/// <summary>Reads the values between keys.</summary>
static class Keys
{
    /// <param name="keys">In order of time.</param>
    /// <param name="time">Seconds since the clip's start.</param>
    /// <param name="round">The clip's length when it runs round and round, else 0.</param>
    public static float At(this ClipKey[] keys, float time, float round)
    {
        var next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (round <= 0 && next == 0)
            return keys[0].Value;
        if (round <= 0 && next == keys.Length)
            return keys[^1].Value;

        var from = keys.Around(next - 1, round);
        var to = keys.Around(next, round);
        var length = to.Time - from.Time;
        if (length <= 0)
            return to.Value;
        var share = (time - from.Time) / length;
        if (to.Ease is { } ease)
            return from.Value + (to.Value - from.Value) * ease.At(share);

        var (slopeFrom, slopeTo) = (keys.Slope(next - 1, round) * length, keys.Slope(next, round) * length);
        var (square, cube) = (share * share, share * share * share);
        return (2 * cube - 3 * square + 1) * from.Value
            + (cube - 2 * square + share) * slopeFrom
            + (3 * square - 2 * cube) * to.Value
            + (cube - square) * slopeTo;
    }

    /// <summary>Which child shows at a time; before its first key, a round motion still shows its last.</summary>
    public static string At(this ShownKey[] keys, float time, bool round)
    {
        var shown = keys[round ? ^1 : 0].Child;
        foreach (var key in keys)
            if (key.Time <= time)
                shown = key.Child;
        return shown;
    }

    /// <summary>Level where the motion turns back, so that it never swings beyond its keys.</summary>
    static float Slope(this ClipKey[] keys, int i, float round)
    {
        if (round <= 0 && (i == 0 || i == keys.Length - 1))
            return 0;
        var (before, at, after) = (keys.Around(i - 1, round), keys.Around(i, round), keys.Around(i + 1, round));
        if (at.Time <= before.Time || after.Time <= at.Time)
            return 0;
        var slopeIn = (at.Value - before.Value) / (at.Time - before.Time);
        var slopeOut = (after.Value - at.Value) / (after.Time - at.Time);
        return slopeIn * slopeOut <= 0 ? 0 : 2 * slopeIn * slopeOut / (slopeIn + slopeOut);
    }

    /// <summary>The key of that number; before the first one comes the last of the round before.</summary>
    static ClipKey Around(this ClipKey[] keys, int i, float round)
    {
        var shift = i < 0 ? -1 : i / keys.Length;
        var key = keys[i - shift * keys.Length];
        return key with { Time = key.Time + shift * round };
    }
}
