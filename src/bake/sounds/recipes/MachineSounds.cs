/*
 * Builds engine and machine loops, and the one-shot sounds of grabbers, horns, magnets and
 * vehicles. The loops share a scheme: they lay out two periods of sound and hand one period's
 * length to Loop. For the seam to match, anything that repeats within a loop must do so a whole
 * number of times per period, which is why wobble rates are written as a count divided by Period.
 * The one-shots instead line up their envelopes with a final clink or clunk.
 */
using static Bake.Sounds.BasicSounds;

namespace Bake.Sounds;

/// <summary>Recipes for machines and vehicles, which sound like toys of wood and tin.</summary>
static class MachineSounds
{
    /// <summary>Seconds before a loop's first click, so that the seam doesn't cut through the click.</summary>
    const double FirstClick = 0.004;

    /// <summary>
    /// The two engines differ mainly by their numbers: 26 bangs in 2 seconds make 13 a second with
    /// a loud tin rattle, and 56 make 28 a second with hardly any. Entries with `Loops: true` need
    /// a builder that ends in Loop.
    /// </summary>
    public static readonly Recipe[] All =
    [
        new("SFX/General/TavishMobile", Level.Under, () => Engine(2, 26, 175, 980, 0.8, 111), Loops: true),
        new("SFX/General/GenericEngine", Level.Under, () => Engine(2, 56, 140, 460, 0.06, 112), Loops: true),
        new("SFX/General/engineFX2", Level.Under, ElectricMotor, Loops: true),
        new("SFX/General/SndMirelHoverLoop1", Level.Under, Hover, Loops: true),
        new("SFX/Tavish/tavish_mobile_jet", Level.Play, Jet),
        new("SFX/UI/machinery_01", Level.Touch, Machinery, Loops: true),
        new("SFX/General/GrabberDown", Level.Play, () => GrabberDown(1)),
        new(
            "SFX/General/GrabberDownSpray",
            Level.Play,
            () =>
                GrabberDown(1.2)
                + 0.6
                    * Noise
                        .White(0.95, 113)
                        .BandPass(Curve.Slide(2200, 3400, 0.9), 0.9)
                        .Envelope(Curve.Swell(0.04, 0.5, 0.4))
                        .At(0.3)
        ),
        new("VacuumHum", Level.Under, VacuumHum, Loops: true) { Bundle = "store/orchard" },
        new("SFX/Driving/TestCarHorn", Level.Play, () => Beep(0.09) + Beep(0.2).At(0.15)),
        new("SFX/General/SndMagnet1", Level.Play, Magnet),
        new("SFX/General/SndZap1", Level.Play, Zap),
        new(
            "SFX/Driving/SndVehicleJump1",
            Level.Play,
            () =>
                0.8 * Boing(196, 0.4)
                + 0.6 * Whoosh(Curve.Slide(500, 1800, 0.35), Curve.Swell(0.06, 0.1, 0.25), 0.41, 114)
        ),
        new(
            "SFX/Driving/SndVehicleJump2",
            Level.Play,
            () =>
                0.8 * Boing(247, 0.35)
                + 0.35 * Tone.Flute(Curve.Slide(330, 740, 0.3), 0.35).Envelope(Curve.Swell(0.03, 0.1, 0.2))
                + 0.3 * Percussion.Tin.Play(700, 0.3, 0.3)
        ),
        new(
            "SFX/Driving/SndVehicleLand1",
            Level.Play,
            () =>
                Thump(110, 0.18)
                + 0.3 * Debris(Percussion.Tin, 4, 480, 1100, 0.15, 115)
                + 0.35 * Boing(150, 0.3, 0.12, 10).At(0.03)
        ),
        new(
            "SFX/Driving/SndVehicleLand2",
            Level.Play,
            () =>
                Thump(95, 0.2)
                + 0.5 * Thump(120, 0.14).At(0.12)
                + 0.35 * Debris(Percussion.Plank, 4, 260, 700, 0.16, 116)
        ),
    ];

    /// <summary>Returns a beep of a toy car's two-note horn.</summary>
    static Wave Beep(double seconds) =>
        (Tone.Reed(Note.Hertz("B4"), seconds, 1.2) + 0.8 * Tone.Reed(Note.Hertz("D5"), seconds, 1.2))
            .Envelope(Curve.Swell(0.01, seconds * 0.6, seconds * 0.3))
            .LowPass(3000);

    /// <summary>Returns an engine loop of <paramref name="bangs"/> slightly varied exhaust pulses per period.</summary>
    public static Wave Engine(double period, int bangs, double pipe, double body, double rattle, uint seed)
    {
        // Each bang draws its pitch, its rattle and its timing from this generator, in that order,
        // so an extra draw changes all later bangs.
        var random = new SeededRandom(seed);
        var once = Wave.Sum(
            Enumerable
                .Range(0, bangs)
                .Select(number =>
                {
                    // Every second bang is 7% higher and, below, a fifth quieter, which gives the
                    // putt-putt. `bangs` should be even, or two strong bangs meet at the seam.
                    var pitch = random.Next(0.97, 1.03) * (number % 2 == 0 ? 1 : 1.07);
                    var bang =
                        Thump(pipe * pitch, 0.08)
                        + 0.7
                            * Noise
                                .White(0.06, seed + (uint)number)
                                .BandPass(body * pitch, 2.5)
                                .Envelope(Curve.Decay(0.06, 0.003))
                        + rattle * random.Next(0.2, 1) * Percussion.Tin.Play(body * 2.3 * pitch, 0.1, 0.15);
                    // The 0.05 keeps the first bang from starting before zero: with the lowest
                    // jitter it starts at 0.02 of a step, about 1.5 milliseconds for 26 bangs in 2
                    // seconds.
                    return (number % 2 == 0 ? 1 : 0.8)
                        * bang.At(period * (number + random.Next(-0.03, 0.03) + 0.05) / bangs);
                })
        );
        // The second copy starts while the last bangs of the first still ring, and the filter runs
        // over both copies before the loop is cut, so it meets no sudden edge at the seam.
        return (once + once.At(period)).LowPass(2200).Loop(period);
    }

    static Wave ElectricMotor()
    {
        const double Period = 2;
        // One slow and 24 fast swings fit into the 2 seconds, and 185 Hz makes 370 whole cycles,
        // so pitch and phase can meet again at the seam. Keep these counts whole when retuning.
        var pitch = Curve.Wobble(1 / Period, 0.015) * Curve.Wobble(12, 0.006) * 185;
        // 32 clicks per period, 62.5 milliseconds apart, for two periods.
        var cogs = Ratchet(Enumerable.Range(0, 64).Select(number => number * Period / 32 + FirstClick), 1250);
        return (
            Tone.Reed(pitch, Period * 2, 1.2).BandPass(Curve.Wobble(2 / Period, 0.2) * 620, 1.2)
            + 0.4 * Tone.Flute(pitch * 0.5, Period * 2)
            + 0.13 * cogs
        )
            .LowPass(2600)
            .Loop(Period);
    }

    static Wave Hover()
    {
        const double Period = 3;
        // Two slow and 15 quick swings per period. All the layers use this one curve, so the chord
        // drifts as a whole and stays in tune with itself.
        var sway = Curve.Wobble(2 / Period, 0.012) * Curve.Wobble(15 / Period, 0.006);
        // The flutes stand in the ratio 2:3:4, a fifth and an octave, and 196, 294 and 392 Hz each
        // make whole cycles in 3 seconds. The noise is given the period too, since it has to fit
        // the loop like the tones.
        return (
            Tone.Flute(sway * 196, Period * 2).Envelope(Curve.Wobble(15 / Period, 0.3))
            + 0.55 * Tone.Flute(sway * 294, Period * 2).Envelope(Curve.Wobble(15 / Period, 0.35, 0.33))
            + 0.25 * Tone.Flute(sway * 392, Period * 2).Envelope(Curve.Wobble(4 / Period, 0.5, 0.5))
            + 0.35
                * Noise.White(Period * 2, 117, Period).BandPass(sway * 800, 2).Envelope(Curve.Wobble(15 / Period, 0.4))
        ).Loop(Period);
    }

    /// <summary>Returns a soft purr with a little air in it, which a child can think beside.</summary>
    static Wave VacuumHum()
    {
        const double Period = 3;
        // The sway is at most about 2%, and 110 and 165 Hz, a fifth apart, both follow it. The
        // purr itself is the 24 pulses per period below, eight a second.
        var sway = Curve.Wobble(1 / Period, 0.01) * Curve.Wobble(2 / Period, 0.008);
        return (
            Tone.Flute(sway * 110, Period * 2).Envelope(Curve.Wobble(24 / Period, 0.25))
            + 0.4 * Tone.Flute(sway * 165, Period * 2)
            + 0.5 * Noise.White(Period * 2, 120, Period).BandPass(sway * 420, 2).LowPass(900)
        ).Loop(Period);
    }

    /// <summary>
    /// The swell adds up to 1.08 seconds, just inside the 1.1 seconds of noise, so the jet fades
    /// out instead of being cut off.
    /// </summary>
    static Wave Jet() =>
        Noise
            .White(1.1, 118)
            .BandPass(Curve.Through((0, 400), (0.15, 1500), (1.1, 600)), 0.9)
            .Envelope(Curve.Swell(0.03, 0.35, 0.7) * Curve.Wobble(27, 0.3))
        + 0.7 * Thump(95, 0.25)
        + 0.5 * Noise.Bubbles(0.8, 36, 300, 1300, 119, 1.1).At(0.06);

    static Wave Machinery()
    {
        const double Period = 0.96;
        // Eight clicks per period, 0.12 seconds apart, for two periods.
        var cogs = Ratchet(Enumerable.Range(0, 16).Select(number => number * Period / 8 + FirstClick), 620);
        // A rod falls on every fourth click, 0.48 seconds apart, low and high in turn, so a period
        // holds one of each. Rods and cogs use the same FirstClick offset and stay together.
        var rods = Wave.Sum(
            Enumerable
                .Range(0, 4)
                .Select(number =>
                    Percussion.Plank.Play(number % 2 == 0 ? 230 : 290, 0.3).At(number * Period / 2 + FirstClick)
                )
        );
        return (0.6 * cogs + rods).Loop(Period);
    }

    /// <summary>
    /// `pitch` raises the motor and the ratchet but neither the clunk nor the timing. The 15 clicks
    /// end at 0.672 seconds, and the reed's swell (0.02 + 0.6 + 0.12) ends at 0.74, exactly when
    /// the clunk lands.
    /// </summary>
    static Wave GrabberDown(double pitch) =>
        0.4
            * Tone.Reed(Curve.Through((0, 230), (0.08, 330), (0.7, 190)) * pitch, 0.75, 1.5)
                .BandPass(900 * pitch, 1)
                .Envelope(Curve.Swell(0.02, 0.6, 0.12))
        + 0.35 * Ratchet(Enumerable.Range(0, 15).Select(number => number * 0.048), 830 * pitch)
        + (0.9 * Percussion.Plank.Play(210, 0.4) + 0.35 * Percussion.Tin.Play(520, 0.4, 0.5) + 0.7 * Thump(110)).At(
            0.74
        );

    /// <summary>Returns a rising hum that ends in the clink of something sticking to the magnet.</summary>
    static Wave Magnet()
    {
        // The same curve drives the pitch and, four times higher, the filter, which opens from 680
        // to 1560 Hz, so the tone keeps its colour as it rises.
        var pull = Curve.Slide(170, 390, 0.7);
        // The swell lasts 0.71 seconds and the clink comes at 0.71, so the hum stops as the object
        // sticks.
        return Tone.Of(pull * Curve.Wobble(13, 0.03), 0.72, 1, 0.5, 0.3, 0.15, 0.08)
                .LowPass(pull * 4)
                .Envelope(Curve.Swell(0.05, 0.6, 0.06) * Curve.Wobble(13, 0.45))
            + (0.7 * Percussion.Tin.Play(880, 0.4, 0.5) + 0.6 * Percussion.Block.Play(560, 0.4)).At(0.71);
    }

    /// <summary>Returns a harmless-sounding electric spark.</summary>
    static Wave Zap() =>
        (
            Tone.Fm(Curve.Slide(1300, 260, 0.26) * Curve.Wobble(38, 0.12), 1.5, Curve.Slide(2.2, 0.3, 0.26), 0.3)
                .Envelope(Curve.Decay(0.34, 0.003))
            + 0.4 * Noise.Rustle(0.25, Curve.Slide(5000, 300, 0.25), 120).BandPass(2800, 1)
        ).LowPass(4200);
}
