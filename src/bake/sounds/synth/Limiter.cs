namespace Bake.Sounds;

/// <summary>Turns down what is too loud, softly and a moment ahead, in all channels alike.</summary>
static class Limiter
{
    /// <summary>Leaves room for what the file's compression adds.</summary>
    const double Most = 0.8;

    const int Ahead = 240;

    public static void Apply(params double[][] channels)
    {
        var length = channels[0].Length;
        var lowest = new double[length];
        Array.Fill(lowest, 1);
        for (var i = 0; i < length; i++)
        {
            var loudest = channels.Max(channel => Math.Abs(channel[i]));
            if (loudest <= Most)
                continue;
            for (var near = Math.Max(0, i - Ahead); near <= Math.Min(length - 1, i + Ahead); near++)
                lowest[near] = Math.Min(lowest[near], Most / loudest);
        }
        // The mean of the lowest around a place is never above what this place needs.
        var sum = lowest.Take(Ahead).Sum() + Ahead * lowest[0];
        for (var i = 0; i < length; i++)
        {
            sum += lowest[Math.Min(length - 1, i + Ahead)];
            foreach (var channel in channels)
                channel[i] *= sum / (2 * Ahead + 1);
            sum -= lowest[Math.Max(0, i - Ahead)];
        }
    }
}
