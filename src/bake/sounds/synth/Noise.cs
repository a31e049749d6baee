namespace Bake.Sounds;

/// <summary>Hiss, rustle and drops. The same seed gives the same sound on every machine.</summary>
static class Noise
{
    /// <param name="period">After how long it repeats, for sounds that are to loop.</param>
    public static Wave Hiss(double seconds, uint seed, double period = double.PositiveInfinity)
    {
        var dice = new Dice(seed);
        var frames = Wave.Frames(Math.Min(seconds, period));
        var round = new double[frames];
        for (var i = 0; i < frames; i++)
            round[i] = dice.Next(-1, 1);
        var at = 0;
        return Wave.Of(seconds, _ => round[at++ % frames]);
    }

    /// <summary>Single crackles, as of leaves, sand or splinters.</summary>
    public static Wave Rustle(double seconds, Curve perSecond, uint seed)
    {
        var dice = new Dice(seed);
        return Wave.Of(
            seconds,
            time => dice.Next(0, 1) * Wave.Rate < perSecond.At(time) ? dice.Next(-1, 1) * dice.Next(0.3, 1) : 0
        );
    }

    /// <summary>Bubbles in water: each a short tone that rises while it dies.</summary>
    public static Wave Bubbles(double seconds, int count, double lowest, double highest, uint seed, double drift = 1.5)
    {
        var dice = new Dice(seed);
        var all = new Wave(new double[Wave.Frames(seconds + 0.25)]);
        for (var i = 0; i < count; i++)
        {
            // More of them at the beginning.
            var start = seconds * Math.Pow(dice.Next(0, 1), drift);
            var pitch = lowest * Math.Pow(highest / lowest, dice.Next(0, 1));
            var length = Math.Min(0.2, 28 / pitch * dice.Next(0.6, 1.6));
            var loudness = dice.Next(0.2, 1) * Math.Sqrt(lowest / pitch);
            var rise = dice.Next(1.1, 1.9);
            all +=
                loudness
                * Tone.Sine(Curve.Slide(pitch, pitch * rise, length), length * 1.2)
                    .Shape(Curve.Ring(length, 0.001))
                    .At(start);
        }
        return all;
    }
}
