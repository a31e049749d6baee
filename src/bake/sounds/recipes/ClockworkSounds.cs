/*
 * Builds the clock's sounds, all at the same level and in one bundle, which Sound fills in. The
 * cuckoo, party horn and train whistle share a chain: Rising bends the note, a flute or reed plays
 * it, and Blown shapes its loudness. A change to Rising or Blown is therefore heard in all three.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for the sounds in the clock's bundle.</summary>
static class ClockworkSounds
{
    public static readonly Recipe[] All =
    [
        Sound("Cuckoo", () => (Call() + Call().At(0.7)).Reverb(0.2)),
        Sound("Glug", () => Thump(170) + Noise.Bubbles(0.35, 5, 280, 620, 401).At(0.03)),
        Sound("Overflow", () => Splat(1, 402) + 0.7 * Noise.Bubbles(0.6, 14, 300, 1100, 403).At(0.05)),
        Sound("SpongePlop", () => Thump(140) + 0.5 * Boing(220, 0.3).At(0.02)),
        Sound(
            "IcingSquirt",
            () =>
                Whoosh(Curve.Slide(1500, 500, 0.5), Curve.Swell(0.05, 0.3, 0.15), 0.5, 404)
                + 0.8 * Splat(0.6, 405).At(0.35)
        ),
        Sound("Sprinkles", () => Debris(Percussion.Glass, 12, 1300, 2800, 0.4, 406)),
        Sound("CandlesLit", () => Arpeggio(Percussion.Chime, 0.11, "G5 B5 D6").Reverb(0.15)),
        Sound("PartFitted", () => Thump(190) + Arpeggio(Percussion.Tin, 0.09, "C5 G5")),
        Sound("KeyWound", () => Ratchet([0, 0.06, 0.12, 0.28, 0.34, 0.4], 1500)),
        Sound("PartyHorn", () => (Horn("C5", 0.14) + Horn("G5", 0.5).At(0.18)).Reverb(0.15)),
        Sound("TrainWhistle", () => (Whistle(0.2) + Whistle(0.6).At(0.3)).Reverb(0.2)),
    ];

    static Recipe Sound(string name, Func<Wave> make) => new(name, Level.Play, make) { Bundle = "store/clockwork" };

    /// <summary>
    /// The second note starts 0.05 seconds after the first ends, and the call is over at 0.52,
    /// which leaves a pause before the repeat at 0.7.
    /// </summary>
    static Wave Call() => Pipe("E5", 0.17) + Pipe("C5", 0.3).At(0.22);

    static Wave Whistle(double seconds) => Pipe("E5", seconds) + Pipe("G5", seconds) + 0.6 * Pipe("A5", seconds);

    static Wave Pipe(string note, double seconds) => Blown(Tone.Flute(Rising(note), seconds), seconds);

    static Wave Horn(string note, double seconds) => Blown(Tone.Reed(Rising(note), seconds), seconds).LowPass(2600);

    /// <summary>
    /// Starts 4% flat and reaches the note after 0.04 seconds, as breath does: 500 Hz would begin
    /// at 480.
    /// </summary>
    static Curve Rising(string note) => Note.Hertz(note) * Curve.Slide(0.96, 1, 0.04);

    static Wave Blown(Wave tone, double seconds) => tone.Envelope(Curve.Swell(0.02, seconds * 0.55, seconds * 0.35));
}
