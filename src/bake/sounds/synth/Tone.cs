namespace Bake.Sounds;

/// <summary>Oscillators of constant amplitude whose pitch follows a curve.</summary>
static class Tone
{
    public static Wave Sine(Curve hertz, double seconds) => Of(hertz, seconds, 1);

    /// <summary>Returns a soft, flute-like tone with a few weak harmonics.</summary>
    public static Wave Flute(Curve hertz, double seconds) => Of(hertz, seconds, 1, 0.12, 0.16, 0.03, 0.04);

    /// <summary>Returns a sawtooth-like tone. Higher softness weakens the upper harmonics.</summary>
    public static Wave Reed(Curve hertz, double seconds, double softness = 1) =>
        Of(hertz, seconds, [.. Enumerable.Range(1, 40).Select(number => 1 / Math.Pow(number, softness))]);

    /// <param name="overtones">Gain of each harmonic, fundamental first. Harmonics above 16 kHz are left out.</param>
    public static Wave Of(Curve hertz, double seconds, params double[] overtones)
    {
        var phase = 0.0;
        return Wave.Of(
            seconds,
            time =>
            {
                var pitch = hertz.At(time);
                phase += pitch / Wave.Rate;
                phase -= Math.Floor(phase);
                var value = 0.0;
                for (var i = 0; i < overtones.Length && pitch * (i + 1) < 16000; i++)
                    value += overtones[i] * Math.Sin(2 * Math.PI * phase * (i + 1));
                return value;
            }
        );
    }

    /// <summary>Returns a frequency-modulated tone, for bells, springs and toy voices.</summary>
    /// <param name="ratio">The modulator's frequency as a multiple of the pitch.</param>
    /// <param name="depth">The modulation index.</param>
    public static Wave Fm(Curve hertz, double ratio, Curve depth, double seconds)
    {
        var (phase, modulatorPhase) = (0.0, 0.0);
        return Wave.Of(
            seconds,
            time =>
            {
                var pitch = hertz.At(time);
                phase += pitch / Wave.Rate;
                modulatorPhase += pitch * ratio / Wave.Rate;
                return Math.Sin(2 * Math.PI * phase + depth.At(time) * Math.Sin(2 * Math.PI * modulatorPhase));
            }
        );
    }
}
