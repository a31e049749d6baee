namespace Bake.Sounds;

/// <summary>Recipes for the rivals' chuckles and grumbles: a magpie's chatter, a toad's croak and a ram's bleat.</summary>
static class RivalSounds
{
    public static readonly Recipe[] All =
    [
        .. Voice("Filcha", hertz: 660, jaw: 900, lips: 1900, rattle: Curve.Wobble(48, 0.5)),
        .. Voice("Dumplock", hertz: 147, jaw: 480, lips: 900, rattle: Curve.Wobble(26, 0.7)),
        .. Voice("Tupwick", hertz: 330, jaw: 680, lips: 1800, rattle: Curve.Wobble(11, 0.45)),
    ];

    /// <param name="rattle">The tremor of the voice's loudness.</param>
    static Recipe[] Voice(string rival, double hertz, double jaw, double lips, Curve rattle)
    {
        // The three hoots keep time with the hops of the clip "gloat".
        return
        [
            Sound("Gloat", () => Hoot(1.12, 0) + Hoot(1.33, 0.33) + Hoot(1.12, 0.68) + 0.7 * Hoot(1, 0.88)),
            Sound("Sulk", () => Call(1.1, 1.2, 0.14) + Call(1.1, 1.2, 0.14).At(0.24) + Call(1.15, 0.66, 0.7).At(0.55)),
        ];

        Recipe Sound(string mood, Func<Wave> make) =>
            new(rival + mood, Level.Touch, () => make().LowPass(5000).Reverb(0.08)) { Bundle = "bundles/heroes" };

        Wave Hoot(double pitch, double start) => Call(pitch * 1.1, pitch * 0.9, 0.17).At(start);

        Wave Call(double from, double to, double seconds) =>
            Formants
                .Sing(
                    Curve.Slide(hertz * from, hertz * to, seconds),
                    Curve.Slide(jaw, jaw * 0.7, seconds),
                    lips,
                    seconds
                )
                .Envelope(Curve.Swell(0.015, seconds * 0.45, seconds * 0.45) * rattle);
    }
}
