namespace Bake.Sounds;

/// <summary>Changes the loudness. A look-ahead peak limiter applies the same gain to all channels.</summary>
static class Limiter
{
    /// <summary>Highest allowed amplitude. It leaves headroom for overshoot from lossy encoding.</summary>
    const double Ceiling = 0.8;

    const int LookAhead = 240;

    public static void Amplify(double decibels, params double[][] channels)
    {
        var amplitude = Math.Pow(10, decibels / 20);
        foreach (var channel in channels)
            for (var i = 0; i < channel.Length; i++)
                channel[i] *= amplitude;

        var length = channels[0].Length;
        var minGain = new double[length];
        Array.Fill(minGain, 1);
        for (var i = 0; i < length; i++)
        {
            var peak = channels.Max(channel => Math.Abs(channel[i]));
            if (peak <= Ceiling)
                continue;
            for (var near = Math.Max(0, i - LookAhead); near <= Math.Min(length - 1, i + LookAhead); near++)
                minGain[near] = Math.Min(minGain[near], Ceiling / peak);
        }
        // A moving average of the windowed minimum never exceeds the gain that a sample needs.
        var sum = minGain.Take(LookAhead).Sum() + LookAhead * minGain[0];
        for (var i = 0; i < length; i++)
        {
            sum += minGain[Math.Min(length - 1, i + LookAhead)];
            foreach (var channel in channels)
                channel[i] *= sum / (2 * LookAhead + 1);
            sum -= minGain[Math.Max(0, i - LookAhead)];
        }
    }
}
