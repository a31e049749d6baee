/*
 * Builds the three sounds of the harbour's bundle. The barrel borrows HeroSounds.Splash, so a
 * change to that splash is heard here too.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for the sounds in the harbour's bundle.</summary>
static class HarbourSounds
{
    const string Bundle = "store/harbour";

    public static readonly Recipe[] All =
    [
        new("BuoyBell", Level.Play, () => Arpeggio(Percussion.Chime, 0.24, "D5 B4 D5").Reverb(0.15))
        {
            Bundle = Bundle,
        },
        new(
            "BarrelSplash",
            Level.Play,
            () => Thump(120) + Debris(Percussion.Plank, 7, 260, 760, 0.25, 301) + 0.9 * HeroSounds.Splash().At(0.12)
        )
        {
            Bundle = Bundle,
        },
        new("BoatHorn", Level.Touch, () => (Toot(0.16) + Toot(0.5).At(0.24)).Reverb(0.15)) { Bundle = Bundle },
    ];

    static Wave Toot(double seconds) => (Pipe("G4", seconds) + 0.8 * Pipe("B4", seconds)).LowPass(2200);

    /// <summary>
    /// The reed starts 6% flat and slides up within 0.06 seconds. Hold and release scale with
    /// `seconds`, while the attack stays at 0.025, so short and long toots start alike.
    /// </summary>
    static Wave Pipe(string note, double seconds) =>
        Tone.Reed(Note.Hertz(note) * Curve.Slide(0.94, 1, 0.06), seconds, 1.2)
            .Envelope(Curve.Swell(0.025, seconds * 0.6, seconds * 0.3));
}
