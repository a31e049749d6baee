namespace Bake.Sounds;

/// <summary>Measures perceived loudness, in decibels relative to full scale.</summary>
static class Loudness
{
    /// <summary>Seconds over which power is averaged. Shorter sounds measure quieter, as they do to the ear.</summary>
    const double Window = 0.2;
    const int Hops = 10;

    /// <summary>Returns the loudness of the loudest window.</summary>
    public static double Peak(params double[][] channels) => Windows(channels).Max();

    /// <summary>Returns the average loudness, ignoring silent and very quiet windows.</summary>
    public static double Mean(params double[][] channels)
    {
        var windows = Windows(channels).Where(window => window > -70).ToList();
        var gate = Average(windows) - 10;
        return Average([.. windows.Where(window => window > gate)]);
    }

    static double Average(List<double> decibels) =>
        decibels.Count == 0 ? -100 : Decibels(decibels.Average(value => Math.Pow(10, value / 10)));

    static IEnumerable<double> Windows(double[][] channels)
    {
        var weighted = Array.ConvertAll(channels, KWeight);
        var hop = Wave.SampleCount(Window / Hops);
        var hops = new double[Math.Max(Hops, weighted[0].Length / hop)];
        foreach (var channel in weighted)
            for (var i = 0; i < Math.Min(channel.Length, hops.Length * hop); i++)
                hops[i / hop] += channel[i] * channel[i];
        for (var i = 0; i + Hops <= hops.Length; i++)
            // Mono plays on both speakers, so it counts twice.
            yield return Decibels(hops.AsSpan(i, Hops).ToArray().Sum() * (2.0 / channels.Length) / (hop * Hops));
    }

    static double Decibels(double power) => 10 * Math.Log10(power + 1e-12) - 0.7;

    /// <summary>
    /// Applies K-weighting for 48 kHz, which attenuates low frequencies and slightly boosts high ones.
    /// </summary>
    static double[] KWeight(double[] channel) =>
        Biquad(
            Biquad(channel, 1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585),
            1,
            -2,
            1,
            -1.99004745483398,
            0.99007225036621
        );

    static double[] Biquad(double[] channel, double b0, double b1, double b2, double a1, double a2)
    {
        var filtered = new double[channel.Length];
        var (first, second) = (0.0, 0.0);
        for (var i = 0; i < channel.Length; i++)
        {
            var value = channel[i];
            filtered[i] = b0 * value + first;
            first = b1 * value - a1 * filtered[i] + second;
            second = b2 * value - a2 * filtered[i];
        }
        return filtered;
    }
}
