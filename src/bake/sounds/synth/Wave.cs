namespace Bake.Sounds;

/// <summary>
/// A mono sample buffer. Every operation returns a new wave, so a recipe reads as a chain from source to effects.
/// </summary>
sealed class Wave(double[] samples)
{
    /// <summary>Sample rate in hertz. It matches the game's mixer, so playback needs no resampling.</summary>
    public const int Rate = 48000;

    public double[] Samples => samples;

    public static int SampleCount(double seconds) => (int)Math.Round(seconds * Rate);

    /// <summary>Builds a wave by calling <paramref name="at"/> with the time of each sample, in order.</summary>
    public static Wave Of(double seconds, Func<double, double> at)
    {
        var samples = new double[SampleCount(seconds)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = at((double)i / Rate);
        return new Wave(samples);
    }

    /// <summary>Mixes two waves. The result is as long as the longer one.</summary>
    public static Wave operator +(Wave a, Wave b)
    {
        var (longer, shorter) = a.Samples.Length >= b.Samples.Length ? (a, b) : (b, a);
        var samples = (double[])longer.Samples.Clone();
        for (var i = 0; i < shorter.Samples.Length; i++)
            samples[i] += shorter.Samples[i];
        return new Wave(samples);
    }

    public static Wave operator *(double amount, Wave wave) => wave.Map((value, _) => value * amount);

    public static Wave Sum(IEnumerable<Wave> waves) => waves.Aggregate((all, next) => all + next);

    /// <summary>Returns this wave delayed by <paramref name="seconds"/>.</summary>
    public Wave At(double seconds) => new([.. new double[SampleCount(seconds)], .. samples]);

    public Wave Take(double seconds, double from = 0)
    {
        var taken = new double[SampleCount(seconds)];
        var start = SampleCount(from);
        Array.Copy(samples, start, taken, 0, Math.Clamp(samples.Length - start, 0, taken.Length));
        return new Wave(taken);
    }

    public Wave Envelope(Curve loudness) => Map((value, time) => value * loudness.At(time));

    /// <summary>Applies soft clipping (tanh), which makes a sound thicker and warmer.</summary>
    public Wave Saturate(double amount) => Map((value, _) => Math.Tanh(value * amount) / Math.Tanh(amount));

    public Wave LowPass(Curve hertz, double q = 0.7) => Filter(hertz, q, (low, _, _, _) => low);

    public Wave HighPass(Curve hertz, double q = 0.7) => Filter(hertz, q, (_, _, high, _) => high);

    /// <summary>Applies a band-pass filter with unity gain at its centre frequency.</summary>
    public Wave BandPass(Curve hertz, double q) => Filter(hertz, q, (_, band, _, damping) => band * damping);

    public Wave Backwards() => new([.. Enumerable.Reverse(samples)]);

    /// <summary>
    /// Returns the second period of a wave that repeats every <paramref name="seconds"/>. It includes the tails of the
    /// first period, so it loops seamlessly.
    /// </summary>
    public Wave Loop(double seconds) => Take(seconds, from: seconds);

    /// <summary>Adds reverberation with the given gain and decay time.</summary>
    public Wave Reverb(double amount, double seconds = 0.5) => this + amount * Bake.Sounds.Reverb.Render(this, seconds);

    Wave Map(Func<double, double, double> map)
    {
        var mapped = new double[samples.Length];
        for (var i = 0; i < mapped.Length; i++)
            mapped[i] = map(samples[i], (double)i / Rate);
        return new Wave(mapped);
    }

    /// <summary>Applies a state-variable filter, whose cutoff can change quickly without clicks.</summary>
    Wave Filter(Curve hertz, double q, Func<double, double, double, double, double> output)
    {
        var (low, band, cutoff, step) = (0.0, 0.0, 0.0, 0.0);
        var damping = 1 / q;
        return Map(
            (value, time) =>
            {
                var now = hertz.At(time);
                if (now != cutoff)
                    (cutoff, step) = (now, Math.Tan(Math.PI * Math.Clamp(now, 10, Rate * 0.45) / Rate));
                var high = (value - (damping + step) * band - low) / (1 + step * (damping + step));
                var nowBand = band + step * high;
                var nowLow = low + step * nowBand;
                band = nowBand + step * high;
                low = nowLow + step * nowBand;
                return output(nowLow, nowBand, high, damping);
            }
        );
    }
}
