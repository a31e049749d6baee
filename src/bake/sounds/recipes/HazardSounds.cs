/*
 * Builds the sounds of obstacles and power-ups from a few local voices, and Shared puts them all
 * into one bundle. Whistle carries much of the table: the order of its two pitches decides whether
 * it rises or falls, and Squeak is a very short Whistle with a fast warble. Whistle's hold time is
 * `seconds` minus 0.11, so it needs more than 0.11 seconds; Squeak, at 0.13, leaves just 0.02.
 * Puff and Hum add the pops and the magnetic drones.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for the race's obstacles and power-ups: slide whistles, springs and bubbles.</summary>
static class HazardSounds
{
    /// <summary>
    /// Repeated parts are timed to fit together. The sponge's five squeaks last 0.13 seconds and
    /// start 0.16 apart, rising first and then alternating. The muddle's whistle goes up for 0.2
    /// seconds and down for 0.2, and repeats at 0.4, so it runs on without a gap. The moths are
    /// three noise bands at 700, 1150 and 1600 Hz that flutter 13, 17 and 21 times a second. They
    /// take seeds 413 to 415, and a fourth moth would reach 416, which the rewind uses.
    /// </summary>
    public static readonly Recipe[] All =
    [
        Shared("SndPowerupPad", Level.Touch, () => Arpeggio(Percussion.Tongue, 0.05, "G4 D5 G5 B5").Reverb(0.1)),
        Shared("SndFurBall1", Level.Touch, () => Puff(392, 401)),
        Shared("SndFurBall2", Level.Touch, () => Puff(494, 402)),
        Shared(
            "SndBoost",
            Level.Play,
            () =>
                Whoosh(Curve.Slide(400, 2600, 0.7), Curve.Swell(0.1, 0.3, 0.6), 1, 403) + 0.3 * Whistle(294, 1175, 0.6)
        ),
        Shared(
            "SndStarMagnet",
            Level.Play,
            () => (0.4 * Hum(196, 0.9) + Arpeggio(Percussion.Glass, 0.09, "D5 G5 A5 D6 G6")).Reverb(0.15)
        ),
        Shared("SndShrink", Level.Play, () => Whistle(392, 1568, 0.4, 22) + 0.5 * Percussion.Glass.Play("G6").At(0.4)),
        Shared(
            "SndTeleport",
            Level.Play,
            () => (Puff(294, 404) + Arpeggio(Percussion.Glass, 0.035, "G6 D6 B5 G5 B5 D6 G6 B6")).Reverb(0.2)
        ),
        Shared(
            "SndSponge",
            Level.Play,
            () =>
                Wave.Sum(Enumerable.Range(0, 5).Select(i => Squeak(i % 2 == 0).At(i * 0.16)))
                + 0.6 * Noise.Bubbles(0.6, 14, 700, 1800, 405).At(0.6)
        ),
        Shared(
            "SndTailWhip",
            Level.Play,
            () =>
                Whoosh(Curve.Slide(600, 2400, 0.3), Curve.Swell(0.2, 0.05, 0.1), 0.35, 406)
                + Splat(0.8, 407).At(0.28)
                + 0.5 * Noise.Bubbles(0.4, 9, 500, 1400, 408).At(0.33)
        ),
        Shared("SndSlip", Level.Play, () => Splat(0.7, 409) + 0.5 * Whistle(1175, 392, 0.9, 7).At(0.05)),
        Shared("SndSticky", Level.Play, () => Splat(1.3, 410) + Boing(147, 0.9, 0.35, 8).At(0.1)),
        Shared(
            "SndFunnel",
            Level.Play,
            () =>
                0.5
                    * (Tone.Reed(196, 0.5, 1.3) + Tone.Reed(294, 0.5, 1.3))
                        .LowPass(1500)
                        .Envelope(Curve.Swell(0.04, 0.3, 0.15))
                + Whoosh(Curve.Slide(1500, 400, 0.8), Curve.Swell(0.05, 0.2, 0.6), 0.9, 411)
        ),
        Shared("SndRayCharge", Level.Touch, () => Whistle(392, 784, 0.45, 16)),
        Shared("SndMagnetPull", Level.Play, () => Hum(147, 1.6) + 0.5 * Percussion.Tin.Play(587, 0.4)),
        Shared(
            "SndMuddle",
            Level.Play,
            () =>
                Wave.Sum(
                    Enumerable
                        .Range(0, 2)
                        .Select(i => (Whistle(392, 784, 0.2) + Whistle(784, 392, 0.2).At(0.2)).At(i * 0.4))
                )
        ),
        Shared(
            "SndFreeze",
            Level.Play,
            () =>
                (
                    Debris(Percussion.Ice, 18, 1500, 4200, 0.4, 412)
                    + Arpeggio(Percussion.Ice, 0.08, "E6 B5 A5 E5").At(0.1)
                ).Reverb(0.2)
        ),
        Shared(
            "SndYawn",
            Level.Play,
            () =>
                Formants
                    .Sing(
                        Curve.Through((0, 294), (0.3, 392), (1.3, 165)),
                        Curve.Through((0, 450), (0.4, 850), (1.3, 350)),
                        Curve.Slide(1400, 850, 1.3),
                        1.3
                    )
                    .Envelope(Curve.Swell(0.15, 0.6, 0.55))
        ),
        Shared(
            "SndMoths",
            Level.Touch,
            () =>
                Wave.Sum(
                        Enumerable
                            .Range(0, 3)
                            .Select(i =>
                                Noise
                                    .White(2.4, (uint)(413 + i))
                                    .BandPass(700 + 450 * i, 2)
                                    .Envelope(Curve.Wobble(13 + 4 * i, 1))
                            )
                    )
                    .Envelope(Curve.Swell(0.15, 1.6, 0.65))
        ),
        Shared("SndRewind", Level.Play, () => (Whistle(1568, 294, 0.6, 18) + Puff(294, 416).At(0.6)).Reverb(0.15)),
    ];

    /// <summary>
    /// The level stays a parameter because the entries mix Touch and Play; the bundle is the same
    /// for all of them.
    /// </summary>
    static Recipe Shared(string name, Level level, Func<Wave> make) =>
        new(name, level, make) { Bundle = "bundles/shared" };

    /// <summary>Returns a slide whistle, optionally with so many warbles a second.</summary>
    static Wave Whistle(double from, double to, double seconds, double warble = 0) =>
        Tone.Flute(Curve.Slide(from, to, seconds) * Curve.Wobble(warble, 0.07), seconds)
            .Envelope(Curve.Swell(0.03, seconds - 0.11, 0.08));

    /// <summary>Returns the pop of a cork gun.</summary>
    static Wave Puff(double hertz, uint seed) =>
        Tone.Sine(Curve.Slide(hertz, hertz * 2, 0.06), 0.1).Envelope(Curve.Decay(0.1))
        + 0.5 * Noise.White(0.12, seed).LowPass(1400).Envelope(Curve.Decay(0.12));

    /// <summary>
    /// Pitch and loudness wobble at the same seven times a second, so they pulse together. The hold
    /// is whatever remains after 0.1 seconds of attack and 0.4 of release: a hum of 1.6 seconds
    /// holds for 1.1. `seconds` must therefore be at least 0.5.
    /// </summary>
    static Wave Hum(double hertz, double seconds) =>
        Tone.Reed(hertz * Curve.Wobble(7, 0.05), seconds, 1.6)
            .Envelope(Curve.Swell(0.1, seconds - 0.5, 0.4) * Curve.Wobble(7, 0.5));

    /// <summary>Returns one stroke on wet glass.</summary>
    static Wave Squeak(bool rises) => 0.6 * (rises ? Whistle(1175, 1568, 0.13, 45) : Whistle(1480, 1100, 0.13, 45));
}
