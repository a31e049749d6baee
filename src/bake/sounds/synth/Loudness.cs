namespace Bake.Sounds;

/// <summary>How loud something seems, in decibels below the loudest that a file can hold.</summary>
static class Loudness
{
    /// <summary>The ear's own way of adding up: what is shorter seems quieter than it is.</summary>
    const double Window = 0.2;
    const int Hops = 10;

    /// <summary>Of its loudest moment.</summary>
    public static double Peak(params double[][] channels) => Windows(channels).Max();

    /// <summary>Of the whole, without the pauses in it.</summary>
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
        var heard = Array.ConvertAll(channels, Hear);
        var hop = Wave.Frames(Window / Hops);
        var hops = new double[Math.Max(Hops, heard[0].Length / hop)];
        foreach (var channel in heard)
            for (var i = 0; i < Math.Min(channel.Length, hops.Length * hop); i++)
                hops[i / hop] += channel[i] * channel[i];
        for (var i = 0; i + Hops <= hops.Length; i++)
            // A single channel comes from both speakers.
            yield return Decibels(hops.AsSpan(i, Hops).ToArray().Sum() * (2.0 / channels.Length) / (hop * Hops));
    }

    static double Decibels(double power) => 10 * Math.Log10(power + 1e-12) - 0.7;

    /// <summary>Low tones seem quieter, high ones a little louder (the usual K curve at 48,000 frames a second).</summary>
    static double[] Hear(double[] channel) =>
        Bend(
            Bend(channel, 1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585),
            1,
            -2,
            1,
            -1.99004745483398,
            0.99007225036621
        );

    static double[] Bend(double[] channel, double b0, double b1, double b2, double a1, double a2)
    {
        var bent = new double[channel.Length];
        var (first, second) = (0.0, 0.0);
        for (var i = 0; i < channel.Length; i++)
        {
            var value = channel[i];
            bent[i] = b0 * value + first;
            first = b1 * value - a1 * bent[i] + second;
            second = b2 * value - a2 * bent[i];
        }
        return bent;
    }
}
