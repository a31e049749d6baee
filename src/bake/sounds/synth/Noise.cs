namespace Bake.Sounds;

/// <summary>Noise generators. The same seed gives the same sound on every machine.</summary>
static class Noise
{
    /// <summary>Returns white noise.</summary>
    /// <param name="period">Seconds after which the noise repeats, for looping sounds.</param>
    public static Wave White(double seconds, uint seed, double period = double.PositiveInfinity)
    {
        var random = new SeededRandom(seed);
        var frames = Wave.SampleCount(Math.Min(seconds, period));
        var cycle = new double[frames];
        for (var i = 0; i < frames; i++)
            cycle[i] = random.Next(-1, 1);
        var at = 0;
        return Wave.Of(seconds, _ => cycle[at++ % frames]);
    }

    /// <summary>Returns random clicks, like leaves, sand or splinters.</summary>
    public static Wave Rustle(double seconds, Curve perSecond, uint seed)
    {
        var random = new SeededRandom(seed);
        return Wave.Of(
            seconds,
            time => random.Next(0, 1) * Wave.Rate < perSecond.At(time) ? random.Next(-1, 1) * random.Next(0.3, 1) : 0
        );
    }

    /// <summary>Returns bubbling water. Each bubble is a short decaying tone of rising pitch.</summary>
    public static Wave Bubbles(double seconds, int count, double lowest, double highest, uint seed, double drift = 1.5)
    {
        var random = new SeededRandom(seed);
        var all = new Wave(new double[Wave.SampleCount(seconds + 0.25)]);
        for (var i = 0; i < count; i++)
        {
            // A drift above 1 puts more bubbles near the start.
            var start = seconds * Math.Pow(random.Next(0, 1), drift);
            var pitch = lowest * Math.Pow(highest / lowest, random.Next(0, 1));
            var length = Math.Min(0.2, 28 / pitch * random.Next(0.6, 1.6));
            var loudness = random.Next(0.2, 1) * Math.Sqrt(lowest / pitch);
            var rise = random.Next(1.1, 1.9);
            all +=
                loudness
                * Tone.Sine(Curve.Slide(pitch, pitch * rise, length), length * 1.2)
                    .Envelope(Curve.Decay(length, 0.001))
                    .At(start);
        }
        return all;
    }
}
