/*
 * Builds the sounds of the heroes' movements and special moves. Step, Leap, Flutter and Shimmer
 * are tuned by their arguments and serve several entries, while RollUp, WindUp, TailSlap, Swim and
 * Splash each describe one complete sound. Swim is the looping one: it repeats its strokes and
 * cuts the result to a period, and its entry sets Loops to match.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>
/// Recipes for the heroes' actions. Rennic sounds of fur and springs, Tavish of water and clockwork, Sorvel of wings
/// and glass.
/// </summary>
static class HeroSounds
{
    public static readonly Recipe[] All =
    [
        new("SFX/General/SndFootstep1", Level.Under, () => Step(170, 950, 31)),
        new(
            "SFX/General/SndFootstep2",
            Level.Under,
            () => Step(130, 620, 32) + 0.22 * Percussion.Block.Play(410, 0.2, 0.6).At(0.018)
        ),
        new("SFX/General/SndJump1", Level.Play, () => Leap(330, 720, 0.18)),
        new("SFX/General/SndJump2", Level.Play, () => Leap(392, 930, 0.16)),
        new("SFX/General/SndJump3", Level.Play, () => 0.8 * Boing(245, 0.38) + 0.5 * Leap(300, 620, 0.2)),
        new("SFX/General/SndJump4", Level.Play, () => 0.6 * Leap(440, 800, 0.2) + 0.9 * Flutter(0.3, 16, 900, 41)),
        new(
            "SFX/General/SndJump5",
            Level.Play,
            () => Leap(240, 880, 0.3) + 0.25 * Arpeggio(Percussion.Marimba, 0.05, "G4 B4 D5 G5", 0.4, 0.4)
        ),
        new("SFX/General/SndJump6", Level.Play, () => 0.8 * Leap(290, 650, 0.15) + 0.7 * Leap(420, 980, 0.15).At(0.09)),
        new(
            "SFX/General/SndJump7",
            Level.Play,
            () =>
                (
                    0.7 * Leap(260, 1050, 0.45) + 0.4 * Arpeggio(Percussion.Tongue, 0.07, "G4 D5 G5 B5 D6", 0.4, 0.6)
                ).Reverb(0.08)
        ),
        new(
            "SFX/General/SndLand1",
            Level.Play,
            () =>
                Thump(105, 0.16)
                + 0.5 * Step(150, 800, 33)
                + 0.3 * Noise.White(0.15, 34).BandPass(1700, 0.8).Envelope(Curve.Decay(0.14))
        ),
        new("SFX/General/SndRennicSpecial1", Level.Play, RollUp),
        new("SFX/General/SndTavishSpecial1", Level.Play, WindUp),
        new("SFX/General/SndTavishSpecial2", Level.Play, TailSlap),
        new(
            "SFX/General/SndSorvel1",
            Level.Play,
            () => Flutter(0.5, 17, 1100, 42) + 0.12 * Arpeggio(Percussion.Glass, 0.09, "B5 E6", 0.3, 0.5)
        ),
        new(
            "SFX/General/SndSorvelSpecial1",
            Level.Play,
            () => Shimmer("G5 B5 D6 E6 G6", Curve.Slide(500, 2100, 0.5), 43)
        ),
        new(
            "SFX/General/SndSorvelSpecial2",
            Level.Play,
            () => Shimmer("G6 E6 D6 B5 A5 G5", Curve.Through((0, 900), (0.25, 2300), (0.8, 500)), 44)
        ),
        new("SFX/General/TavishSwimming", Level.Under, Swim, Loops: true),
        new("SFX/Tavish/water_splash", Level.Play, Splash),
    ];

    /// <summary>
    /// `grass` is the centre of the noise band in hertz, and the rustle sits five times higher: 950
    /// puts it at 4750. The thump stays short and quiet so that the ground's texture carries the
    /// step.
    /// </summary>
    static Wave Step(double hertz, double grass, uint seed) =>
        0.55 * Thump(hertz, 0.06)
        + 0.8 * Noise.White(0.09, seed).BandPass(grass, 1.1).Envelope(Curve.Decay(0.08, 0.003))
        + 0.25 * Noise.Rustle(0.1, 2500, seed).BandPass(grass * 5, 0.8).Envelope(Curve.Decay(0.1, 0.006));

    /// <summary>Returns a rising whistle with a puff of air.</summary>
    static Wave Leap(double from, double to, double seconds) =>
        Tone.Flute(Curve.Through((0, from), (seconds * 0.8, to), (seconds * 1.2, to * 0.97)), seconds * 1.2)
            .Envelope(Curve.Swell(0.012, seconds * 0.35, seconds * 0.8))
        + 0.5
            * Whoosh(
                Curve.Slide(from * 1.5, to * 2.4, seconds),
                Curve.Swell(0.01, seconds * 0.2, seconds * 0.8),
                seconds * 1.1,
                35
            )
        + 0.5 * Thump(from * 0.45, 0.06);

    /// <summary>
    /// Every beat starts from silence, because the raised cosine is zero at time 0, and the power
    /// of 1.5 narrows the beats so that they stand apart. The filter wobbles at the same rate, so
    /// tone and loudness move together. Half a second at 17 beats a second gives 8.5 beats.
    /// </summary>
    static Wave Flutter(double seconds, double perSecond, double hertz, uint seed) =>
        Noise
            .White(seconds, seed)
            .BandPass(Curve.Wobble(perSecond, 0.35) * hertz, 1.2)
            .Envelope(
                new Curve(time => Math.Pow(0.5 - 0.5 * Math.Cos(2 * Math.PI * perSecond * time), 1.5))
                    * Curve.Swell(0.005, seconds * 0.5, seconds * 0.5)
            );

    /// <summary>Returns Rennic's special move: an accelerating roll that ends in a bounce.</summary>
    static Wave RollUp()
    {
        // The bracket counts turns, so the speed is its slope, 9 + 32 × time: 9 turns a second at
        // first and 25 after half a second, 8.5 turns in all. To change the acceleration, change
        // the slope and integrate it again.
        var faster = new Curve(time => 0.5 - 0.5 * Math.Cos(2 * Math.PI * (9 * time + 16 * time * time)));
        // Noise and flute share the same pulses, so they roll as one. Their fade runs from 0.42 to
        // 0.5 seconds, and the bounce enters at 0.46, inside it, which leaves no hole between roll
        // and jump.
        return Noise
                .White(0.5, 36)
                .BandPass(Curve.Slide(350, 1300, 0.5), 1.4)
                .Envelope(faster * Curve.Swell(0.02, 0.4, 0.08))
            + 0.5 * Tone.Flute(Curve.Slide(150, 420, 0.5), 0.5).Envelope(faster * Curve.Swell(0.02, 0.4, 0.08))
            + 0.9 * Boing(262, 0.45).At(0.46)
            + 0.5 * Leap(390, 900, 0.2).At(0.46);
    }

    static Wave WindUp()
    {
        // The square root brings the clicks closer and closer: the first gap is about 0.139
        // seconds and the last about 0.02. The divisor is written 13.0 because an integer division
        // would put all clicks but the last at zero.
        var turns = Enumerable.Range(0, 14).Select(number => 0.5 * Math.Sqrt(number / 13.0));
        // The flute's swell ends at 0.55 seconds, and the closing chord waits until 0.6, just
        // after the last click at 0.5 and the flute.
        return 0.7 * Ratchet(turns, 760)
            + 0.35 * Tone.Flute(Curve.Slide(190, 560, 0.55), 0.55).Envelope(Curve.Swell(0.05, 0.4, 0.1))
            + (0.8 * Percussion.Chime.Play("D6", 0.4, 0.5) + 0.6 * Percussion.Marimba.Play("D5", 0.5, 0.6)).At(0.6);
    }

    /// <summary>
    /// The water starts 0.02 seconds after the slap, so the hit is heard first.
    /// </summary>
    static Wave TailSlap() =>
        0.7 * Noise.White(0.1, 37).BandPass(900, 0.8).Envelope(Curve.Decay(0.07))
        + 0.8 * Thump(150, 0.12)
        + 0.5 * Percussion.Plank.Play(240, 0.3)
        + 0.6 * Noise.Bubbles(0.35, 26, 350, 1500, 38).At(0.02);

    /// <summary>Returns a whoosh with an arpeggio of glass notes.</summary>
    static Wave Shimmer(string notes, Curve air, uint seed) =>
        (
            0.9 * Whoosh(air, Curve.Swell(0.08, 0.25, 0.4), 0.75, seed)
            + 0.25 * Arpeggio(Percussion.Glass, 0.075, notes, 0.35, 0.8)
        ).Reverb(0.12, 0.8);

    static Wave Swim()
    {
        const double Period = 1.6;
        // Two strokes share a period, the second lower and quieter, like alternating arms. Each
        // whoosh lasts 0.6 seconds and they start 0.8 apart, so the strokes stay distinct.
        var strokes = Wave.Sum([Stroke(1, 51), 0.8 * Stroke(0.86, 52).At(Period / 2)]);
        // The strokes are laid down twice, so that whatever rings past the first period sounds
        // under the start of the second before the loop is made.
        return (strokes + strokes.At(Period)).Loop(Period);
    }

    /// <summary>
    /// `pitch` moves the frequencies but not the times, so both strokes keep the same rhythm.
    /// </summary>
    static Wave Stroke(double pitch, uint seed) =>
        0.5
            * Whoosh(
                Curve.Through((0, 500 * pitch), (0.2, 1300 * pitch), (0.6, 420 * pitch)),
                Curve.Swell(0.04, 0.14, 0.42),
                0.6,
                seed,
                1.1
            )
        + 0.7 * Noise.Bubbles(0.45, 22, 330 * pitch, 1300 * pitch, seed, 1).At(0.01);

    /// <summary>
    /// HarbourSounds mixes this in as well, which is why it is public. Noise and thump come first,
    /// the bubbles follow at 0.03 seconds, and the spray fades in slowly from 0.05.
    /// </summary>
    public static Wave Splash() =>
        0.8 * Noise.White(0.7, 53).BandPass(Curve.Slide(900, 2600, 0.3), 0.7).Envelope(Curve.Swell(0.01, 0.03, 0.5))
        + 0.7 * Thump(120, 0.14)
        + 0.9 * Noise.Bubbles(0.6, 60, 380, 2200, 54).At(0.03)
        + 0.3 * Noise.Rustle(0.8, 1500, 55).BandPass(3200, 1).Envelope(Curve.Swell(0.15, 0.1, 0.5)).At(0.05);
}
