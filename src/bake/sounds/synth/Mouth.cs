namespace Bake.Sounds;

/// <summary>Small creatures that hum, puff and gasp: a soft tone shaped by the two hollows of a mouth.</summary>
static class Mouth
{
    /// <param name="jaw">The pitch of the lower hollow: about 350 for a closed mouth, 900 for a wide open one.</param>
    /// <param name="lips">The pitch of the upper hollow: about 900 for "oo", 2400 for "ee".</param>
    public static Wave Sing(Curve hertz, Curve jaw, Curve lips, double seconds)
    {
        var breath = 0.06 * Noise.Hiss(seconds, 5);
        var voice = Tone.Reed(hertz * Curve.Wobble(6, 0.008), seconds, 1.3) + breath;
        return voice.Band(jaw, 5) + 0.6 * voice.Band(lips, 8) + 0.08 * voice.Band(3400, 5) + 0.25 * voice.Low(hertz, 1);
    }
}
