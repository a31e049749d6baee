/*
 * Shapes white noise into moving air. Blow is the shared filter: Wind feeds it a one-shot stretch
 * with a drawn pitch curve, and Breeze feeds it looped noise with slow wobbles. The callers of
 * Wind add the envelope themselves, since Wind returns air of even strength.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for swooshes, gusts and wind loops.</summary>
static class WindSounds
{
    /// <summary>
    /// Wobble rates in the loops are written as a whole number over Period, so they still close if
    /// this changes.
    /// </summary>
    const double Period = 4;

    /// <summary>
    /// In the one-shots the three swell times add up to the sound's length, as in 0.35 + 0.15 + 0.8
    /// = 1.3, so a new length needs a new swell and pitch curve too.
    /// </summary>
    public static readonly Recipe[] All =
    [
        new(
            "SFX/General/swoosh",
            Level.Play,
            () => Whoosh(Curve.Through((0, 600), (0.12, 1900), (0.32, 700)), Curve.Swell(0.09, 0.03, 0.2), 0.32, 101)
        ),
        new(
            "SFX/General/swoosh_2",
            Level.Play,
            () => Whoosh(Curve.Through((0, 1500), (0.14, 750), (0.42, 2100)), Curve.Swell(0.16, 0.05, 0.21), 0.42, 102)
        ),
        new(
            "SFX/General/SndWindGust1",
            Level.Play,
            () =>
                Wind(1.3, Curve.Through((0, 320), (0.45, 760), (1.3, 300)), 103).Envelope(Curve.Swell(0.35, 0.15, 0.8))
        ),
        new(
            "SFX/General/SndWindGust2",
            Level.Play,
            () =>
                Wind(1.7, Curve.Through((0, 420), (0.4, 620), (0.8, 480), (1.1, 900), (1.7, 330)), 104)
                    .Envelope(Curve.Swell(0.3, 0.7, 0.7))
        ),
        new(
            "SFX/General/SndWindStart1",
            Level.Play,
            () => Wind(1.5, Curve.Slide(240, 720, 1.1), 105).Envelope(Curve.Swell(0.95, 0.1, 0.45))
        ),
        new("SFX/General/SndWindLoop1", Level.Under, () => Breeze(430, 106), Loops: true),
        new("SFX/General/SorvelGlider", Level.Under, () => Breeze(620, 107) + 0.06 * Hum(196, 294), Loops: true),
        new("SFX/Sorvel/supersorvelgust_01", Level.Big, SuperGust),
    ];

    static Wave Wind(double seconds, Curve hertz, uint seed)
    {
        // One noise feeds all four bands of Blow, so they move together as a single wind.
        var air = Noise.White(seconds, seed);
        return Blow(air, hertz);
    }

    /// <summary>
    /// Filters noise into wind: a resonance at the given pitch, one above, one below, and a little hiss.
    /// </summary>
    static Wave Blow(Wave air, Curve hertz) =>
        2 * air.BandPass(hertz, 3).BandPass(hertz, 1.5)
        + air.BandPass(hertz * 1.9, 4).BandPass(hertz * 1.9, 2)
        + 0.8 * air.BandPass(hertz * 0.55, 1.5).LowPass(hertz)
        + 0.15 * air.BandPass(hertz * 4, 1).LowPass(hertz * 5);

    /// <summary>Returns a wind loop whose pitch and strength rise and fall.</summary>
    static Wave Breeze(double hertz, uint seed)
    {
        // The wobbles multiply, so the pitch stays within 0.69 to 1.37 times the base: about 295
        // to 588 Hz for 430.
        var wander = Curve.Wobble(1 / Period, 0.22) * Curve.Wobble(3 / Period, 0.12, 0.3);
        // Strength uses one and two cycles against the pitch's one and three, so loudness doesn't
        // simply track pitch.
        var strength = Curve.Wobble(1 / Period, 0.25, 0.1) * Curve.Wobble(2 / Period, 0.15, 0.6);
        return Blow(Noise.White(Period * 2, seed, Period), wander * hertz).Envelope(strength).Loop(Period);
    }

    /// <summary>
    /// Exactly one Period long, to match Breeze without a Loop. It closes because 196 and 294 Hz
    /// make 784 and 1176 cycles in 4 seconds.
    /// </summary>
    static Wave Hum(double low, double high) =>
        (Tone.Flute(low, Period) + 0.6 * Tone.Flute(high, Period)).Envelope(Curve.Wobble(8 / Period, 0.4));

    /// <summary>
    /// The wind carries the body, and the whoosh and glass run sit on top at half strength or less.
    /// The wind's swell ends at 2.05 s, just inside its 2.1.
    /// </summary>
    static Wave SuperGust() =>
        (
            Wind(2.1, Curve.Through((0, 280), (0.6, 980), (1.2, 760), (2.1, 300)), 108)
                .Envelope(Curve.Swell(0.45, 0.5, 1.1))
            + 0.5 * Whoosh(Curve.Slide(900, 3200, 0.8), Curve.Swell(0.5, 0.1, 0.7), 1.4, 109)
            + 0.14 * Arpeggio(Percussion.Glass, 0.11, "G5 B5 D6 E6 G6 A6", 0.4).At(0.2)
        ).Reverb(0.1, 0.9);
}
