/*
 * Mixes each snow, ice and bell sound from thumps, noise and struck instruments, most of them
 * imported from BasicSounds. InBundle wraps every row, so the whole table lands in one bundle and
 * a new row needs only a name, a level and a lambda.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for the sounds in the snow's bundle.</summary>
static class SnowSounds
{
    /// <summary>
    /// The noise seeds 401 to 405 differ, so no two layers here start from the same noise.
    /// </summary>
    public static readonly Recipe[] All =
    [
        InBundle("SnowThud", Level.Play, () => Thump(130) + 0.5 * Crunch(0.18, 401)),
        InBundle("SnowBurst", Level.Play, () => Thump(110, 0.2) + 0.7 * Crunch(0.5, 402) + 0.4 * Thump(190).At(0.22)),
        InBundle("IceKnock", Level.Play, () => Arpeggio(Percussion.Ice, 0.09, "E5 B4") + 0.5 * Thump(170)),
        InBundle("IceShatter", Level.Play, () => 0.6 * Thump(150) + Debris(Percussion.Ice, 10, 800, 2200, 0.35, 403)),
        InBundle(
            "IceThaw",
            Level.Play,
            () => Debris(Percussion.Ice, 3, 900, 1500, 0.1, 404) + Noise.Bubbles(0.4, 6, 600, 1300, 405).At(0.1)
        ),
        InBundle("LampPing", Level.Touch, () => Arpeggio(Percussion.Glass, 0.07, "G5 D6")),
        InBundle(
            "SleighBells",
            Level.Touch,
            () => Arpeggio(Percussion.Chime, 0.09, "E6 G6 E6 G6 D6 G6 C6").Reverb(0.15)
        ),
    ];

    static Recipe InBundle(string name, Level level, Func<Wave> make) =>
        new(name, level, make) { Bundle = "store/snow" };

    /// <summary>
    /// The length sets both the rustle and its decay, so a longer crunch also fades more slowly.
    /// </summary>
    static Wave Crunch(double seconds, uint seed) =>
        Noise.Rustle(seconds, 900, seed).LowPass(2400).Envelope(Curve.Decay(seconds, 0.01));
}
