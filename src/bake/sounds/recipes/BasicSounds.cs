namespace Bake.Sounds;

/// <summary>Short sounds that several recipes use as building blocks.</summary>
static class BasicSounds
{
    /// <summary>Returns the short click at the start of an impact.</summary>
    public static Wave Tap(double hertz = 2500) =>
        Noise.White(0.014, 3).BandPass(hertz, 1).Envelope(Curve.Decay(0.014, 0.0005));

    /// <summary>Returns the sound of rushing air.</summary>
    public static Wave Whoosh(Curve hertz, Curve loudness, double seconds, uint seed = 1, double q = 1.6) =>
        1.5
        * Noise.White(seconds, seed).BandPass(hertz, q).BandPass(hertz, q * 0.7).LowPass(hertz * 3).Envelope(loudness);

    /// <summary>Returns the thud of something heavy and soft landing.</summary>
    public static Wave Thump(double hertz, double seconds = 0.12) =>
        Tone.Of(Curve.Slide(hertz * 1.8, hertz, seconds * 0.4), seconds, 1, 0.45, 0.25, 0.12)
            .Envelope(Curve.Decay(seconds, 0.002));

    /// <summary>Returns the sound of a vibrating spring.</summary>
    public static Wave Boing(double hertz, double seconds, double swing = 0.22, double perSecond = 13)
    {
        var bend = new Curve(time =>
            1 + swing * Math.Exp(-4 * time / seconds) * Math.Sin(2 * Math.PI * perSecond * time)
        );
        return Tone.Of(bend * hertz, seconds, 1, 0.5, 0.4, 0.2, 0.14, 0.08)
            .LowPass(bend * bend * bend * (hertz * 4))
            .Envelope(Curve.Decay(seconds, 0.004));
    }

    /// <summary>Returns the clatter of falling debris, thinning out over time.</summary>
    public static Wave Debris(Percussion material, int count, double lowest, double highest, double seconds, uint seed)
    {
        var random = new SeededRandom(seed);
        return Wave.Sum(
            Enumerable
                .Range(0, count)
                .Select(number =>
                {
                    var start = seconds * Math.Pow(random.Next(0, 1), 2.2);
                    var pitch = lowest * Math.Pow(highest / lowest, random.Next(0, 1));
                    var loudness = random.Next(0.3, 1) * (1 - 0.75 * start / seconds);
                    return loudness * material.Play(pitch, random.Next(0.3, 0.7), random.Next(0.6, 1.1)).At(start);
                })
        );
    }

    /// <summary>Plays space-separated notes one after another, <paramref name="step"/> seconds apart.</summary>
    public static Wave Arpeggio(
        Percussion material,
        double step,
        string notes,
        double hardness = 0.5,
        double ring = 1
    ) => Wave.Sum(notes.Split(' ').Select((note, number) => material.Play(note, hardness, ring).At(number * step)));

    /// <summary>Returns cog clicks at the given times in seconds.</summary>
    public static Wave Ratchet(IEnumerable<double> times, double hertz) =>
        Wave.Sum(
            times.Select(
                (time, number) => Percussion.Block.Play(hertz * (number % 2 == 0 ? 1 : 1.12), 0.6, 0.5).At(time)
            )
        );

    /// <summary>Returns a wet splat, like fruit hitting a wall. A larger size is lower and longer.</summary>
    public static Wave Splat(double size, uint seed)
    {
        var pitch = 1 / size;
        return Noise
                .White(0.16 * size, seed)
                .LowPass(Curve.Slide(3200 * pitch, 380 * pitch, 0.07 * size), 1.2)
                .Envelope(Curve.Decay(0.15 * size, 0.002))
            + 0.9 * Thump(130 * pitch, 0.11 * size)
            + 0.5 * Noise.Bubbles(0.16 * size, 16, 420 * pitch, 1900 * pitch, seed);
    }
}
