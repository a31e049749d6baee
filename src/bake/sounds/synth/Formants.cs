namespace Bake.Sounds;

/// <summary>Synthesizes vowel sounds by passing a soft tone through formant filters.</summary>
static class Formants
{
    /// <param name="jaw">First formant in hertz: about 350 for a closed mouth, 900 for a wide open one.</param>
    /// <param name="lips">Second formant in hertz: about 900 for "oo", 2400 for "ee".</param>
    public static Wave Sing(Curve hertz, Curve jaw, Curve lips, double seconds)
    {
        var breath = 0.06 * Noise.White(seconds, 5);
        var voice = Tone.Reed(hertz * Curve.Wobble(6, 0.008), seconds, 1.3) + breath;
        return voice.BandPass(jaw, 5)
            + 0.6 * voice.BandPass(lips, 8)
            + 0.08 * voice.BandPass(3400, 5)
            + 0.25 * voice.LowPass(hertz, 1);
    }
}
